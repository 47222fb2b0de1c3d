#pragma once

// What was settled for a level, and holds for whoever draws its board: its `needs` lines.

#include "catalogue/LevelText.h"

#include <string>
#include <utility>
#include <vector>

class Words;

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
	std::vector<CodesAt> codesAt;
	std::vector<Cell> solid; // any code but 0
	bool noEmptyEdge = false;
	std::vector<List> lists;
	std::vector<Placement> placements;
	std::vector<SameList> sameLists;
	int boardOf = 0; // is this level once more, in everything but the number
	int mapOf = 0;   // has the map of this level

	// A mistake in them throws a LevelTextError.
	void Read(const WrittenLevel& written);

private:
	void Read(Words& words, const LevelDesign& level);
};
