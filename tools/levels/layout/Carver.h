#pragma once

// Takes an exact number of cells out of a region so that they form a figure: one stamp if one fits, else a stamp and a
// touch-up. Every choice has a cost, which grows with all that would look accidental; the sum says how well a board is
// drawn.

#include "layout/Chance.h"
#include "layout/Symmetry.h"

#include <functional>
#include <string_view>

// What is added to the cost of each motif: one board likes rings, the next one pyramids.
using Taste = std::vector<float>;
Taste AnyTaste(Chance& chance, float strength);

struct Wish
{
	enum Kind
	{
		Figure, // stands in the open, which must stay fit for play
		Inlay,  // a part of a figure
		Accent  // a few cells
	};
	Kind kind = Figure;
	Area region;
	int count = 0;
	float height = -1; // 0 to 1 of the board; less = in the middle of the region
	Area around;       // what stands already: a figure may pass behind it
	Area shunned;      // it had better not touch these
	Area included;     // it must have these
	// More cost, for a choice that has the whole count.
	std::function<float(Area)> objection;
};

struct Carving
{
	Area cells;
	float cost = 0;
	float taste = 0; // not in the cost
	std::string_view motif;
};

class Carver
{
public:
	Carver(const Symmetry& symmetry, Area board, const Taste& taste, Chance& chance)
	    : symmetry(symmetry), board(board), taste(taste), chance(chance)
	{}

	// The region must have enough cells.
	Carving Carve(const Wish& wish) const { return Carve(wish, 0); }

private:
	class Contest;
	Carving Carve(const Wish& wish, int depth) const;
	Carving TouchUp(const Wish& wish, Carving carving, int depth) const;
	Carving CellByCell(const Wish& wish) const;
	float TouchUpCost() const;
	float LoneCell() const;

	const Symmetry& symmetry;
	Area board;
	const Taste& taste;
	Chance& chance;
};
