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
#include <utility>
#include <vector>

// What was settled for a level, and holds for whoever draws its board.
struct LevelNeeds
{
	struct List
	{
		std::string list; // the word of the list, such as "entries"
		int count = 0;
		int strength = 0;         // of leaves
		std::vector<int> columns; // its cells lie in these, and in each of them; empty = anywhere
		std::vector<int> rows;
		bool topmost = false; // the board has no cell above any of them
		bool bare = false;    // they have no level and no name
		std::vector<Cell> at; // these are among them; if that is all of them, in this order
	};
	struct Placement
	{
		std::string name;
		int count = 0;
		int on = 0; // the code of the cell that each of them names; 0 = any
		std::vector<Cell> at;
	};
	// Each of the cells has one of the codes.
	struct CodesAt
	{
		std::vector<int> codes;
		std::vector<Cell> cells;
	};
	struct SameList
	{
		std::string list; // the word of a list, or "place"
		int level = 0;
	};

	std::vector<std::pair<int, int>> cells; // code, how many; no other codes but 0 and 1
	std::vector<CodesAt> codesAt;           // also the empty columns and rows, as code 0
	std::vector<Cell> solid;                // any code but 0
	bool noEmptyEdge = false;
	std::vector<List> lists;
	std::vector<Placement> placements;
	std::vector<SameList> sameLists;
	int boardOf = 0; // is this level once more, in everything but the number
	int mapOf = 0;   // has the map of this level
};

struct WrittenLevel
{
	LevelDesign level;
	// For `default` blocks: the numbers without a level that play this design.
	int from = 0;
	int to = 0;

	bool lacksMoves = false; // the text does not say them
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

// For tests: one level without its first line; it is level 1.
LevelDesign ReadLevel(std::string_view text);
