#pragma once

// Levels as people write them. resources/levels/README.md explains every word; here is a small one:
//
//	level 12
//		moves 20
//		goals Crate 3
//		map
//			1  1  1
//			r 20  b
//
// The same text serves the built-in levels and the boards of the tests.

#include "level/LevelDesign.h"

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

struct WrittenLevel
{
	LevelDesign level;
	// For `default` blocks: the numbers without a level that play this design.
	int from = 0;
	int to = 0;

	bool lacksMoves = true; // the text does not say them
	// What was settled for a level, and holds for whoever draws its board: only tools/levels/check reads it.
	std::vector<std::string> needs;
	std::vector<std::string> allowed; // rules that the level breaks on purpose
	std::string file;
	int line = 0;
};

// Says file, line and level.
class LevelTextError : public std::runtime_error
{
public:
	using std::runtime_error::runtime_error;
};

std::vector<WrittenLevel> ReadLevels(std::string_view text, const std::string& file);
// Every .txt file there.
std::vector<WrittenLevel> ReadLevelFolder(const std::string& folder);

// For tests: one level without its first line; it is level 1.
LevelDesign ReadLevel(std::string_view text);
