#pragma once

// Finds room for things of several cells, such as cages and buried figures: in line with each other, and in pairs where
// the symmetry has them.

#include "layout/Chance.h"
#include "layout/Symmetry.h"

#include <optional>

struct Packing
{
	std::vector<Cell> corners; // bottom left, in the order of the sizes
	Area cells;
	float cost = 0;
};

// wantedRow: of their middles. None if they do not go in.
std::optional<Packing> Pack(
    const std::vector<Cell>& sizes, Area region, const Symmetry& symmetry, float wantedRow, Chance& chance);

inline Area Footprint(Cell corner, Cell size)
{
	return Area::Within({corner.Column, corner.Row, corner.Column + size.Column - 1, corner.Row + size.Row - 1});
}
