#pragma once

// What the codes of a map mean to somebody who lays out or checks a board, without playing it.

#include "level/Level.h"

#include <string>
#include <string_view>

namespace CellCodes {

constexpr int NoCell = 0;
constexpr int Plain = 1;
constexpr int Empty = -1; // a cell that begins without a piece
constexpr int Gap = -2;   // pieces fall through

struct Meaning
{
	bool piece = false;  // the cell begins with a piece
	bool leaves = false; // it has leaves, or gets them when its block goes
	bool block = false;  // something stands there instead of a piece; also the fillers of large objects
	bool held = false;   // its piece is in a chain or a web
};

// Nothing at all for a code that the tables lack.
const Meaning& Of(int code);
bool IsKnown(int code);
bool IsItem(const std::string& name);
bool HasPuzzlePicture(int type);

// Cells of a large object that hold nothing of their own.
bool IsFiller(int code);
// Columns and rows that the object of this code fills, to the right of its cell and above it.
Cell Footprint(int code);

bool IsTeleporter(int code);
bool IsEntrance(int code); // of a teleporter; its exit has the next code
bool IsFruit(int code);
bool IsTimeBomb(int code);
// The picture of the puzzle that a tile belongs to; -1 if that has none, or the code is no tile's.
int PuzzleOf(const Level& level, int code);
bool IsTile(int code);
// A block that no hit ever takes away.
bool StaysForEver(const Level& level, int code);

// Whether cell codes count for this goal at all, and how much of it one cell of a code gives.
bool IsGoal(std::string_view goal);
int Gives(const Level& level, int code, std::string_view goal);

} // namespace CellCodes
