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

#include "level/Level.h"

#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

// What a level must hold once its board is laid out, whoever does it.
struct LevelNeeds
{
	struct List
	{
		std::string list; // the word of the list, such as "entries"
		int count = 0;
		int strength = 0;         // of leaves
		std::vector<int> columns; // where its cells lie; empty = anywhere
		std::vector<int> rows;
	};

	std::vector<std::pair<int, int>> cells; // code, how many; no other codes but 0 and 1
	std::vector<List> lists;
	std::vector<std::pair<std::string, int>> placements;
	int boardOf = 0; // has the board and lists of this level
	int mapOf = 0;   // has the map of this level
};

struct WrittenLevel
{
	Level level;
	// Its board is laid out. A level without one has only what was settled for it so far.
	bool finished = false;
	// For `default` blocks: the numbers whose unfinished levels play this design.
	int from = 0;
	int to = 0;

	LevelNeeds needs;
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

// One level without its first line; it is level 1.
Level ReadLevel(std::string_view text);
