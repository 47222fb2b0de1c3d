// The rules for where pieces come in and where they can go, once everything that can be broken is gone.

#include "Inspection.h"

#include <algorithm>

using namespace CellCodes;

namespace {

using Cells = std::vector<Cell>;

bool Contains(const Cells& cells, Cell cell)
{
	return std::ranges::find(cells, cell) != cells.end();
}

class Ways
{
public:
	explicit Ways(const Inspection& board) : board(board), level(board.level) {}

	// Where new pieces come in. A teleporter in the top row only gives what goes into it.
	Cells Sources(bool droppersToo) const
	{
		Cells cells;
		board.ForCells([&](int column, int row, int code) {
			const bool isTop = row == level.Rows - 1 && !IsTeleporter(code);
			const bool hasDropper = HasCell(level.DropperLocations, column, row);
			if (board.Opens(column, row) &&
			    (hasDropper ? droppersToo : isTop || HasCell(level.DropLocations, column, row)))
				cells.push_back({column, row});
		});
		return cells;
	}

	// Straight down, through a gap or a teleporter, or aslant into a cell that nothing falls into for the time being.
	Cells Falls(Cell from, bool aslant) const
	{
		const auto [column, row] = from;
		Cells cells;
		if (const int code = board.Code(column, row); IsEntrance(code))
			board.ForCells([&](int c, int r, int other) {
				if (other == code + 1)
					cells.push_back({c, r});
			});
		if (board.Code(column, row - 1) == Gap && board.Opens(column, row - 2))
			cells.push_back({column, row - 2});
		if (HasCell(level.HorizontalRopes, column, row - 1))
			return cells;
		if (board.Opens(column, row - 1))
			cells.push_back({column, row - 1});
		if (aslant)
			std::ranges::copy(Beside({column, row - 1}), std::back_inserter(cells));
		return cells;
	}

	Cells Beside(Cell cell) const
	{
		Cells cells;
		for (const int column : {cell.Column - 1, cell.Column + 1})
			if (board.Opens(column, cell.Row) && !HasCell(level.VerticalRopes, std::min(column, cell.Column), cell.Row))
				cells.push_back({column, cell.Row});
		return cells;
	}

	bool IsExit(Cell cell) const
	{
		return (cell.Row == 0 || HasCell(level.FruitDrop, cell.Column, cell.Row)) &&
		    !IsTeleporter(board.Code(cell.Column, cell.Row)) && !HasCell(level.Chrocodiles, cell.Column, cell.Row);
	}

	// All cells that so many steps lead to, the first ones included.
	template <class Step>
	Cells Reach(Cells cells, Step step) const
	{
		Grid<char> seen(level.Columns, level.Rows);
		for (const Cell cell : cells)
			seen(cell.Column, cell.Row) = true;
		for (std::size_t i = 0; i < cells.size(); i++)
			for (const Cell next : step(cells[i]))
				if (!std::exchange(seen(next.Column, next.Row), true))
					cells.push_back(next);
		return cells;
	}

private:
	const Inspection& board;
	const Level& level;
};

void CheckOpenings(Inspection& board)
{
	const Level& level = board.level;
	for (const DropLocation& cell : level.DropLocations) {
		const bool isShut = board.IsHole(cell.column, cell.row + 1) ||
		    StaysForEver(level, board.Code(cell.column, cell.row + 1)) ||
		    HasCell(level.HorizontalRopes, cell.column, cell.row);
		if (!isShut)
			board.Fault("entry", "pieces also fall into the entry " + Place(cell.column, cell.row) + " from above");
	}
	for (const DropLocation& cell : level.FruitDrop) {
		int row = 0;
		while (row < cell.row && board.IsHole(cell.column, row))
			row++;
		if (row < cell.row)
			board.Fault("exit", "there are cells below the exit " + Place(cell.column, cell.row));
	}
}

// A cell that begins with a piece must get new ones.
void CheckFeeding(Inspection& board, const Ways& ways)
{
	const Cells fed = ways.Reach(ways.Sources(true), [&](Cell cell) { return ways.Falls(cell, true); });
	board.ForCells([&](int column, int row, int code) {
		if (CellCode::Of(code).piece && !Contains(fed, {column, row}))
			board.Fault("feeding", "no new piece ever comes to " + Place(column, row));
	});
}

// A piece goes through a teleporter once a turn. What its exit gives must not fall back into it, or pieces only go
// round, and the cells on their way run dry.
void CheckLoops(Inspection& board, const Ways& ways)
{
	const auto straight = [&](Cell cell) { return ways.Falls(cell, false); };
	Cells exits;
	board.ForCells([&](int column, int row, int code) {
		if (IsTeleporter(code) && !IsEntrance(code))
			exits.push_back({column, row});
	});
	Cells above = ways.Sources(true);
	std::ranges::copy(exits, std::back_inserter(above));
	const Cells fed = ways.Reach(above, straight);
	for (const Cell exit : exits) {
		// Once its column is full, the exit fills those beside it into which nothing else falls.
		Cells given = ways.Falls(exit, true);
		std::erase_if(given, [&](Cell cell) { return cell.Column != exit.Column && Contains(fed, cell); });
		given.push_back(exit);
		for (const Cell cell : ways.Reach(given, straight))
			if (board.Code(cell.Column, cell.Row) == board.Code(exit.Column, exit.Row) - 1)
				board.Fault("loop", "what comes out at " + Place(exit.Column, exit.Row) + " falls back in");
	}
}

// Wherever a fruit begins or comes in, and wherever it drops from there, falls and swaps must lead it to an exit.
void CheckFruitWays(Inspection& board, const Ways& ways)
{
	const Level& level = board.level;
	Cells starts;
	board.ForCells([&](int column, int row, int code) {
		if (IsFruit(code))
			starts.push_back({column, row});
	});
	if (static_cast<int>(starts.size()) < level.BananaCount) {
		std::ranges::copy(ways.Sources(false), std::back_inserter(starts));
		for (const DropperLocation& dropper : level.DropperLocations)
			if (std::ranges::any_of(dropper.dropList, IsFruit) && board.Opens(dropper.column, dropper.row))
				starts.push_back({dropper.column, dropper.row});
		if (starts.empty())
			board.Fault("fruit-way", "no fruit ever comes");
	}

	const auto drops = [&](Cell cell) { return ways.IsExit(cell) ? Cells() : ways.Falls(cell, false); };
	const auto steps = [&](Cell cell) {
		Cells cells = ways.Falls(cell, true);
		std::ranges::copy(ways.Beside(cell), std::back_inserter(cells));
		return cells;
	};
	for (const Cell cell : ways.Reach(starts, drops))
		if (drops(cell).empty() &&
		    std::ranges::none_of(ways.Reach({cell}, steps), [&](Cell c) { return ways.IsExit(c); }))
			board.Fault("fruit-way", "a fruit at " + Place(cell.Column, cell.Row) + " has no way out");
}

} // namespace

void CheckFlow(Inspection& board)
{
	const Ways ways(board);
	CheckOpenings(board);
	CheckFeeding(board, ways);
	CheckLoops(board, ways);
	if (board.level.BananaCount > 0)
		CheckFruitWays(board, ways);
}
