#pragma once

// Makes everything that a level names: pieces and covers by the code of a cell, obstacles, monsters and covers by name.
// level/CellCode.h says what they are.

#include "level/LevelDesign.h"

#include <string_view>

class CandyController;
struct PieceDesign;

namespace Items {

struct Options
{
	std::string_view target = {}; // what a gun or a curtain collects, and how many
	int count = 0;
	GunDirection direction = GunDirection::Up;
};

// All that the code says, in a new cell.
void Create(int code, int column, int row);
// Only another piece, if it is a cell of plain pieces. avoidMatches: never a colour that would make a line of three
// here; else only now and then.
void DealAnew(int code, int column, int row, bool avoidMatches);

// An unknown name makes nothing.
void Add(std::string_view name, int column, int row, const Options& options = {});

// Spreading leaves, if the cell takes them.
void SpreadLeaves(int column, int row);

// A piece out of the pool, in this colour if it has one, that has yet to be placed; and what makes a placed one
// special.
CandyController* Take(const PieceDesign& design, std::string_view color);
void Empower(CandyController& piece, const PieceDesign& design);

// An odd code is an entrance, the next one its exit.
void AddTeleporter(int code, int column, int row);
void AddSwitch(int code, int column, int row);

} // namespace Items
