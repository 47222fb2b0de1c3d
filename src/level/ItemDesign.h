#pragma once

// What a name in a level stands for, be it an obstacle, a monster or a cover: its row in resources/tables/items.json.

#include "engine/core/Template.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct ItemDesign
{
	std::string name;
	Template made;
	std::vector<std::string> oneOf;  // any of these, by chance
	std::vector<std::string> colors; // pieces that it can't do without
	std::string color;
	std::string target; // what a gun collects
	std::string under;  // a chain that has to go first: Chain or ChainLock
	int lives = 0;      // the hits that it takes
	int leaves = 0;     // left behind: 1 leaves, 2 brown leaves, 3 a pile
	int columns = 1;
	int rows = 1;
	bool isOnTop = false;
	bool isHolding = false; // the piece in its cell
	bool isDirt = false;
	std::map<std::string, int, std::less<>> gives; // how often it counts for which goals
	std::optional<int> code;                       // what the map says afterwards; the same as before if none

	int Gives(std::string_view goal) const
	{
		const auto found = gives.find(goal);
		return found == gives.end() ? 0 : found->second;
	}
	// None for an unknown name.
	static const ItemDesign* Find(std::string_view name);
	static const std::map<std::string, ItemDesign, std::less<>>& All();
	// Reads the table anew, as CellCode::ReadTables does with the others.
	static void ReadTable();
};
