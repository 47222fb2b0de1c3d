#pragma once

// A cell of the board, and where it lies. Row 0 is the bottom row.

#include "engine/core/Vec.h"

#include <cmath>

struct Cell
{
	int Column = 0;
	int Row = 0;
	bool operator==(const Cell&) const = default;
};

// Where the middle of a cell lies on the board, which has one unit a cell.
inline Vec3 PlaceOf(int column, int row, float depth = 0)
{
	return {static_cast<float>(column), static_cast<float>(row), depth};
}
// The cell at that place; there need not be one on the board.
inline Cell CellAt(Vec2 place)
{
	return {static_cast<int>(std::floor(place.x + 0.5f)), static_cast<int>(std::floor(place.y + 0.5f))};
}
