#pragma once

// Knows every rule that a level must keep to be sound and winnable, and finds all breaches at once. A level that breaks
// a rule on purpose says so in its text (`allow <rule>`); an exception that nothing needs any more is a breach too.

#include "catalogue/LevelText.h"

#include <map>
#include <set>
#include <string>
#include <vector>

// What can be written into a level's maps and placements.
struct LevelVocabulary
{
	struct Code
	{
		bool leaves = false;   // lays leaves on the cell
		bool obstacle = false; // something stands in the cell, not only a piece
	};
	std::map<int, Code> codes;
	std::set<std::string> items;

	// From the tables of cell codes and of items.
	static LevelVocabulary Read(const std::string& cells, const std::string& items);
};

struct LevelFault
{
	std::string place; // file:line: level n
	std::string rule;
	std::string text;
};

std::vector<LevelFault> CheckLevels(const std::vector<WrittenLevel>& levels, const LevelVocabulary& vocabulary);
