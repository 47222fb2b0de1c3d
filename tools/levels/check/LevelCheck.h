#pragma once

// Knows every rule that a level must keep to be sound and winnable, and finds all breaches at once. A level that breaks
// a rule on purpose says so in its text (`allow <rule>`); an exception that nothing needs any more is a breach too.
// Nothing is played here, so it is quick enough to sift candidates with, from any thread.

#include "catalogue/LevelText.h"

#include <string>
#include <vector>

struct LevelFault
{
	std::string place; // file:line: level n
	std::string rule;
	std::string text;
};

// All that one level shows by itself. Of a level that is not finished only the settings are looked at.
std::vector<LevelFault> CheckLevel(const WrittenLevel& written);

// That for each of them, and what they show together: twins, shared lists, copies.
std::vector<LevelFault> CheckLevels(const std::vector<WrittenLevel>& levels);

// The share of cells in which two boards agree, 0 to 1, wherever they stand in their grids and also seen in a mirror.
float Likeness(const Level& one, const Level& other);
// Nine cells in ten are alike, although what the boards hold leaves room for another drawing; or all of them.
bool IsNearCopy(const Level& one, const Level& other);
