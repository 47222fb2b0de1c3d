#pragma once

// What the cell codes are to somebody who draws: each belongs to a family, and the family's role says where on a board
// it looks and plays well. A new obstacle needs one line in Materials.cpp.

#include <string_view>
#include <utility>
#include <vector>

enum class Role
{
	Ground,  // plain pieces, on leaves or not: the room to play in
	Pattern, // pieces of a fixed or changing colour, woven into the ground
	Wall,    // comes in numbers and is drawn as large figures
	Hollow,  // cells that begin empty: they need a wall above them
	Prize,   // few, and best kept inside a wall
	Treat,   // special pieces, which invite a first move or reward a breakthrough
	Fixture, // wants open cells around it
	Fruit,
	Gap,
	Large, // of several cells
	Filler,
	Portal
};

struct Family
{
	std::string_view name;
	Role role;
	float height; // where it likes to be: 0 at the bottom, 1 at the top
	std::vector<std::pair<int, int>> codes;
	bool alike = false; // one member may stand opposite another
};

struct Material
{
	int code = 0;
	const Family* family = nullptr;
	int depth = 0;  // what has more lies inside what has less
	int leaves = 0; // layers
	int hits = 0;   // to clear the cell of all but its piece

	static const Material& Of(int code);
	Role GetRole() const { return family->role; }
	bool Covers() const; // hides a buried figure
};

// So many cells of one material.
struct Stock
{
	const Material* material;
	int count;
};
using Stocks = std::vector<Stock>;

int CountOf(const Stocks& stocks);
