// The rules for a level's settings, and for what stands and lies on its board.

#include "Inspection.h"
#include "pieces/Colors.h"

#include <algorithm>

using namespace CellCodes;

namespace {

void CheckCodes(Inspection& board)
{
	board.ForCells([&](int column, int row, int code) {
		if (!IsKnown(code))
			board.Fault("code", "unknown cell code " + std::to_string(code) + " at " + Place(column, row));
		static const std::set<int> tops = {0, 1, 2, 3, 6, 7, 8, 11, 12, 13, 15, 16, 21, 22, 23};
		static const std::set<int> unders = {0, 6, 7, 8, 11, 12, 13};
		const int top = board.level.MapTop(column, row), under = board.level.MapDown(column, row);
		if (top && !tops.contains(top))
			board.Fault("code", "unknown top code " + std::to_string(top) + " at " + Place(column, row));
		if (under && !unders.contains(under))
			board.Fault("code", "unknown code " + std::to_string(under) + " under " + Place(column, row));
		if ((top || under) && !board.IsPlayable(column, row))
			board.Fault("on-hole", "a layer: there is no cell at " + Place(column, row));
		// Pieces fall through a gap from the cell above it to the one below.
		if (code == Gap && (!board.IsPlayable(column, row + 1) || !board.IsPlayable(column, row - 1)))
			board.Fault("gap", "no cell above or below the gap at " + Place(column, row));
		if (code >= 80 && code <= 89 && code % 2 && !board.Count(code - 1))
			board.Fault("switch", "the switch at " + Place(column, row) + " has no torch");
		if (IsTile(code) && PuzzleOf(board.level, code) < 0)
			board.Fault("tile", "the puzzle of the tile at " + Place(column, row) + " has no picture");
	});
}

// Coloured pieces that match go off behind the goal panel, before anybody has seen the board.
void CheckMatches(Inspection& board)
{
	const auto color = [&](int column, int row) {
		const CellCode& cell = CellCode::Of(board.Code(column, row));
		return cell.piece ? std::string_view(cell.piece->color) : std::string_view();
	};
	board.ForCells([&](int column, int row, int) {
		const auto around = [&](int right, int up) { return color(column + right, row + up); };
		if (const std::string_view own = color(column, row);
		    !own.empty() && std::ranges::count(Colors::ThatWouldMatch(around), own))
			board.Fault("match", "the " + std::string(own) + " piece at " + Place(column, row) + " matches at once");
	});
}

void CheckLargeObjects(Inspection& board)
{
	Grid<int> filled(board.level.Columns, board.level.Rows);
	board.ForCells([&](int column, int row, int code) {
		const Cell size = Footprint(code);
		for (int c = column; c < column + size.Column; c++) {
			for (int r = row + (c == column); r < row + size.Row; r++) {
				if (!IsFiller(board.Code(c, r)))
					board.Fault(
					    "large-object", "the object at " + Place(column, row) + " lacks its cell " + Place(c, r));
				else if (filled(c, r)++)
					board.Fault("large-object", "two objects share the cell " + Place(c, r));
			}
		}
	});
	board.ForCells([&](int column, int row, int code) {
		if (IsFiller(code) && !filled(column, row))
			board.Fault("large-object", "the filler at " + Place(column, row) + " belongs to nothing");
	});
}

void CheckTeleporters(Inspection& board)
{
	board.ForCells([&](int column, int row, int code) {
		if (!IsTeleporter(code))
			return;
		const bool entrance = IsEntrance(code);
		if (board.Count(code) != 1 || board.Count(entrance ? code + 1 : code - 1) != 1)
			board.Fault("teleporter",
			    "the teleporter " + std::to_string(code) + " at " + Place(column, row) + " is not one of exactly two");
		if (!board.IsHole(column, row + (entrance ? -1 : 1)))
			board.Fault("teleporter-end",
			    "the teleporter at " + Place(column, row) + " does not stand at the end of its column");
	});
}

void CheckList(Inspection& board, const std::string& word, const std::vector<DropLocation>& list)
{
	for (auto cell = list.begin(); cell != list.end(); ++cell) {
		const auto fault = [&](const char* rule, const char* text) {
			board.Fault(rule, word + ": " + Place(cell->column, cell->row) + text);
		};
		const bool isSheet =
		    word == "place" && (cell->dropName.starts_with("Penguin") || cell->dropName.starts_with("Curtain"));
		if (!board.IsOn(cell->column, cell->row))
			fault("off-board", " is not on the board");
		else if (!isSheet && !board.IsPlayable(cell->column, cell->row))
			fault("on-hole", " is no cell");
		if (std::any_of(list.begin(), cell, [&](const DropLocation& before) {
			    return before.column == cell->column && before.row == cell->row &&
			        (word != "place" || before.dropName == cell->dropName);
		    }))
			fault("twice", " is written twice");
	}
}

void CheckLists(Inspection& board)
{
	const LevelDesign& level = board.level;
	for (const NamedList& list : NamedLists)
		CheckList(board, std::string(list.word), level.*list.cells);
	CheckList(board, "place", level.AllDrop);
	for (const DropLocation& cell : level.Chrocodiles)
		if (cell.row != 0)
			board.Fault("crocodile", "the crocodile at " + Place(cell.column, cell.row) + " is not in the bottom row");
	for (const DropLocation& cell : level.LeavesDrop)
		if (cell.level < 1 || cell.level > 3)
			board.Fault("leaves", "leaves have one to three layers");
	for (const DropLocation& cell : level.AllDrop) {
		static const std::set<std::string> forms = {
		    "Rotation", "Horizontal", "Vertical", "TimeBonus", "TimeBonus3", "CollectBonus", "Send"};
		if (!ItemDesign::Find(cell.dropName) && !forms.contains(cell.dropName))
			board.Fault("name", "unknown placement '" + cell.dropName + "'");
	}
}

// A hairball makes its cell a plain one: what stood there would stay as a ghost. And a curtain writes over the top
// layer before that is read.
void CheckCovers(Inspection& board)
{
	board.ForCells([&](int column, int row, int code) {
		if ((IsBlock(code) || CellCode::Of(code).isHeld) && board.HasHairBall(column, row))
			board.Fault("cover", "the hairball at " + Place(column, row) + " lies on no free piece");
		const int top = board.level.MapTop(column, row);
		const bool isReinforcement = top <= 3 || top > 20;
		if (!isReinforcement &&
		    std::ranges::any_of(board.curtains, [&](const Sheet& curtain) { return curtain.Covers(column, row); }))
			board.Fault("cover", "the top layer at " + Place(column, row) + " is lost under its curtain");
	});
}

// Tells of those that leave the board or overlap, and visits all their cells on it.
template <class Visit>
void CheckSheets(Inspection& board, const std::vector<Sheet>& sheets, const std::string& rule, Visit visit)
{
	Grid<int> taken(board.level.Columns, board.level.Rows);
	for (const Sheet& sheet : sheets) {
		if (!board.IsOn(sheet.column + sheet.columns - 1, sheet.row + sheet.rows - 1))
			board.Fault("off-board", sheet.name + " at " + Place(sheet.column, sheet.row) + " leaves the board");
		board.ForCells([&](int column, int row, int code) {
			if (!sheet.Covers(column, row))
				return;
			if (taken(column, row)++)
				board.Fault(rule, "two of them at " + Place(column, row));
			visit(sheet, column, row, code);
		});
	}
}

void CheckFiguresAndCurtains(Inspection& board)
{
	CheckSheets(board, board.figures, "figure", [&](const Sheet& figure, int column, int row, int code) {
		if (StaysForEver(board.level, code))
			board.Fault("figure", figure.name + ": what stands at " + Place(column, row) + " never goes");
		else if (!IsBlock(code) && !CellCode::Of(code).isHeld && !board.HasLeaves(column, row) &&
		    !board.level.MapTop(column, row))
			board.Fault("figure", figure.name + ": nothing covers " + Place(column, row));
	});
	CheckSheets(board, board.curtains, "curtain", [](const Sheet&, int, int, int) {});
}

void CheckDroppers(Inspection& board)
{
	std::set<int> columns;
	for (const DropperLocation& dropper : board.level.DropperLocations) {
		if (!board.Opens(dropper.column, dropper.row))
			board.Fault("dropper", "there is no cell below the dropper at " + Place(dropper.column, dropper.row));
		if (!columns.insert(dropper.column).second)
			board.Fault("dropper", "two droppers in column " + std::to_string(dropper.column));
		for (const int code : dropper.dropList)
			if (!IsKnown(code))
				board.Fault("code", "unknown code " + std::to_string(code) + " in a dropper");
	}
}

void CheckGuns(Inspection& board)
{
	std::set<std::pair<int, int>> cells;
	for (const SC& gun : board.level.SuperCell) {
		const std::string place = Place(gun.column, gun.row);
		const int code = board.Code(gun.column, gun.row);
		if (!cells.insert({gun.column, gun.row}).second)
			board.Fault("gun", "two guns at " + place);
		if (!board.IsOn(gun.column, gun.row))
			board.Fault("off-board", "the gun at " + place + " is not on the board");
		else if (!gun.show && !IsGun(code))
			board.Fault("gun", "no gun stands at " + place);
		else if (gun.show && (CellCode::Of(code).piece || IsBlock(code)))
			board.Fault("gun", "the gun at " + place + " is made in a cell that is taken");
		if (gun.show && !gun.prefab.empty() && !ItemDesign::Find(gun.prefab))
			board.Fault("name", "unknown gun '" + gun.prefab + "'");
		if (gun.targetNum < 1)
			board.Fault("gun", "the gun at " + place + " collects nothing");
	}
}

} // namespace

// Outer columns may have no cells; then the level moves the view.
static void CheckView(Inspection& board)
{
	const LevelDesign& level = board.level;
	int first = level.Columns - 1;
	int last = 0;
	board.ForCells([&](int column, int, int code) {
		if (code == 0)
			return;
		first = std::min(first, column);
		last = std::max(last, column);
	});
	const float aside = static_cast<float>(first + last - (level.Columns - 1)) / 2;
	if (aside != level.FixColums)
		board.Fault(
		    "camera", "the board stands aside: its middle is " + std::to_string(aside) + " columns to the right");
	const int width = last - first + 1, inView = level.RealColums ? level.RealColums : level.Columns;
	if (width > inView)
		board.Fault("camera",
		    "the board is " + std::to_string(width) + " columns wide, and the view " + std::to_string(inView));
}

void CheckSettings(Inspection& board)
{
	CheckView(board);
	const LevelDesign& level = board.level;
	if (level.Columns != level.Rows || level.Columns < 7 || level.Columns > 10)
		board.Fault("size", "the board must be square, of 7 to 10 cells");
	if (level.MaxMoves < 1 || board.written.lacksMoves)
		board.Fault("moves", "no moves");
	if (level.Score2Star < 1 || level.Score3Star <= level.Score2Star)
		board.Fault("stars", "three stars need more than two, and two need something");
	if (level.JewelTypes < 3 || level.JewelTypes > static_cast<int>(level.Colors.size()))
		board.Fault("colours", std::to_string(level.JewelTypes) + " colours of " + std::to_string(level.Colors.size()));
	if (level.Goals.size() + (level.BananaCount > 0) + level.PuzzleHide > 3)
		board.Fault("counters", "more than three goals");
	for (const int type : level.PuzzleType)
		if (type >= 0 && !HasPuzzlePicture(type))
			board.Fault("tile", "puzzle " + std::to_string(type) + " has no template");
	for (const int turn : level.PuzzleDegree)
		if (turn != 0 && turn != 90 && turn != 180)
			board.Fault("tile", "turned by " + std::to_string(turn) + ", a tile is never solved, or at once");
}

void CheckThings(Inspection& board)
{
	CheckCodes(board);
	CheckMatches(board);
	CheckLargeObjects(board);
	CheckTeleporters(board);
	CheckLists(board);
	CheckCovers(board);
	CheckFiguresAndCurtains(board);
	CheckDroppers(board);
	CheckGuns(board);
}
