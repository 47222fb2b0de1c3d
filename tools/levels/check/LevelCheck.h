#pragma once

// Knows every rule that a level must keep to be sound and winnable, and finds all breaches at once. A level that breaks
// a rule on purpose says so in its text (`allow <rule>`); an exception that nothing needs any more is a breach too.

#include "catalogue/LevelText.h"

#include <string>
#include <vector>

struct LevelFault
{
	std::string place; // file:line: level n
	std::string rule;
	std::string text;
};

// What each of them shows by itself, and all together: twins, shared lists, copies.
std::vector<LevelFault> CheckLevels(const std::vector<WrittenLevel>& levels);
