// A board must hold what its `needs` lines have settled.

#include "Inspection.h"

#include <algorithm>
#include <map>

namespace {

// Up to this level the `needs` name every empty outer column, every list and every placement.
constexpr int LastSettledLevel = 1000;

void CheckCount(Inspection& board, int needed, std::ptrdiff_t found, const std::string& what)
{
	if (found != needed)
		board.Fault("needs", "needs " + std::to_string(needed) + " " + what + ", has " + std::to_string(found));
}

void CheckCensus(Inspection& board)
{
	const LevelNeeds& needs = board.needs;
	if (needs.cells.empty())
		return;
	std::map<int, int> needed(needs.cells.begin(), needs.cells.end());
	std::map<int, int> found;
	board.ForCells([&](int, int, int code) {
		found[code]++;
		if (code != CellCodes::NoCell && code != CellCodes::Plain)
			needed.try_emplace(code, 0);
	});
	for (const auto& [code, count] : needed)
		CheckCount(board, count, found[code], "cells of code " + std::to_string(code));
}

void CheckPinnedCells(Inspection& board)
{
	const LevelNeeds& needs = board.needs;
	for (const LevelNeeds::CodesAt& pinned : needs.codesAt)
		for (const auto [column, row] : pinned.cells)
			if (!board.IsOn(column, row) || !std::ranges::count(pinned.codes, board.Code(column, row)))
				board.Fault("needs", "needs code " + std::to_string(pinned.codes[0]) + " at " + Place(column, row));
	for (const auto [column, row] : needs.solid)
		if (board.IsHole(column, row))
			board.Fault("needs", "needs a cell at " + Place(column, row));
}

void CheckEdges(Inspection& board)
{
	const LevelNeeds& needs = board.needs;
	const LevelDesign& level = board.level;
	std::set<int> columns, rows; // that have a cell
	board.ForCells([&](int column, int row, int code) {
		if (code != CellCodes::NoCell) {
			columns.insert(column);
			rows.insert(row);
		}
	});
	// If the `needs` settle every cell of a line, they say whether it is empty.
	const auto isPinned = [&](int Cell::*line, int number, int Cell::*along, int length) {
		std::set<int> named;
		for (const LevelNeeds::CodesAt& pinned : needs.codesAt)
			for (const Cell cell : pinned.cells)
				if (cell.*line == number)
					named.insert(cell.*along);
		return std::ssize(named) == length;
	};
	if (needs.noEmptyEdge || level.LevelNumber <= LastSettledLevel)
		for (const int column : {0, level.Columns - 1})
			if (!columns.contains(column) && !isPinned(&Cell::Column, column, &Cell::Row, level.Rows))
				board.Fault("needs", "needs a cell in column " + std::to_string(column));
	if (needs.noEmptyEdge)
		for (const int row : {0, level.Rows - 1})
			if (!rows.contains(row) && !isPinned(&Cell::Row, row, &Cell::Column, level.Columns))
				board.Fault("needs", "needs a cell in row " + std::to_string(row));
}

// Some of the list's cells, or all of them in their order.
void CheckNamedCells(
    Inspection& board, const std::string& what, const std::vector<DropLocation>& list, const std::vector<Cell>& named)
{
	for (std::size_t i = 0; i < named.size(); i++) {
		const auto [column, row] = named[i];
		if (!HasCell(list, column, row))
			board.Fault("needs", what + ": needs one at " + Place(column, row));
		else if (named.size() == list.size() && named[i] != Cell{list[i].column, list[i].row})
			board.Fault("needs", what + ": " + Place(column, row) + " is out of order");
	}
}

void CheckList(Inspection& board, const LevelNeeds::List& need)
{
	const std::vector<DropLocation>* list = FindList(board.level, need.list);
	if (!list) {
		board.Fault("needs", "unknown list '" + need.list + "'");
		return;
	}
	CheckCount(board, need.count, std::ssize(*list), need.list);
	CheckNamedCells(board, need.list, *list, need.at);
	std::set<int> columns, rows;
	for (const DropLocation& cell : *list) {
		columns.insert(cell.column);
		rows.insert(cell.row);
		if ((need.strength || need.bare) && cell.level != need.strength)
			board.Fault("needs", need.list + ": " + Place(cell.column, cell.row) + " has another strength");
		for (int row = cell.row + 1; need.topmost && row < board.level.Rows; row++)
			if (!board.IsHole(cell.column, row))
				board.Fault("needs", need.list + ": there is a cell above " + Place(cell.column, cell.row));
	}
	const auto differ = [](const std::vector<int>& needed, const std::set<int>& found) {
		return !needed.empty() && std::set(needed.begin(), needed.end()) != found;
	};
	if (differ(need.columns, columns) || differ(need.rows, rows))
		board.Fault("needs", need.list + ": they lie in other columns or rows than they should");
}

void CheckPlacements(Inspection& board)
{
	const LevelNeeds& needs = board.needs;
	for (const LevelNeeds::Placement& need : needs.placements) {
		std::vector<DropLocation> found;
		std::ranges::copy_if(board.level.AllDrop, std::back_inserter(found),
		    [&](const DropLocation& cell) { return cell.dropName == need.name; });
		CheckCount(board, need.count, std::ssize(found), need.name);
		CheckNamedCells(board, need.name, found, need.at);
		for (const DropLocation& cell : found)
			if (need.on && board.Code(cell.column, cell.row) != need.on)
				board.Fault("needs", need.name + ": " + Place(cell.column, cell.row) + " has another code");
	}
}

// Things are built in the order of their list, so it decides which of two in one cell comes first.
void CheckPlacementOrder(Inspection& board)
{
	if (board.level.LevelNumber > LastSettledLevel)
		return;
	const std::vector<DropLocation>& placed = board.level.AllDrop;
	auto before = placed.begin();
	for (const LevelNeeds::Placement& need : board.needs.placements) {
		const auto first = std::ranges::find(placed, need.name, &DropLocation::dropName);
		if (first < before)
			board.Fault("needs", need.name + " is placed too early");
		before = first == placed.end() ? before : first;
	}
}

// What is not named is not there.
void CheckNothingElse(Inspection& board)
{
	const LevelNeeds& needs = board.needs;
	if (needs.cells.empty() || board.level.LevelNumber > LastSettledLevel)
		return;
	for (const NamedList& list : NamedLists)
		if (std::ranges::find(needs.lists, list.word, &LevelNeeds::List::list) == needs.lists.end())
			CheckCount(board, 0, std::ssize(board.level.*list.cells), std::string(list.word));
	for (const DropLocation& cell : board.level.AllDrop)
		if (std::ranges::find(needs.placements, cell.dropName, &LevelNeeds::Placement::name) == needs.placements.end())
			board.Fault("needs", "needs no " + cell.dropName);
}

} // namespace

void CheckNeeds(Inspection& board)
{
	CheckCensus(board);
	CheckPinnedCells(board);
	CheckEdges(board);
	for (const LevelNeeds::List& need : board.needs.lists)
		CheckList(board, need);
	CheckPlacements(board);
	CheckPlacementOrder(board);
	CheckNothingElse(board);
}
