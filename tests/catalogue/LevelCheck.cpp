/*
 * Tests written levels against the rules of the board and turns each broken rule into a LevelFault
 * with file, line, rule name and text. LevelVocabulary::Read must come first, since its tables say
 * which cell codes and placement names exist. CheckLevels then makes one Check for each level,
 * adds the faults that need other levels, and calls Run, which goes through the single-level
 * rules. Nearly all faults pass through Fault, which drops those the level allows but remembers
 * that the rule was broken. Rows count upwards from row 0 at the bottom, so row + 1 is the cell
 * above.
 */
#include "LevelCheck.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <functional>
#include <nlohmann/json.hpp>

namespace {

using nlohmann::json;

// Cells of a large object that hold nothing of their own.
constexpr int Fillers[] = {37, 53, 55, 1053, 1055};

// The cell with this code is the lower left corner; the object reaches columns to the right and
// rows upwards from it.
struct LargeObject
{
	int code;
	int columns;
	int rows;
};
// Each cell of an object other than its corner must hold one of the Fillers. Code 36, for
// instance, is 2 by 3 and so needs five of them.
constexpr LargeObject LargeObjects[] = {
    {36, 2, 3}, {52, 2, 2}, {54, 2, 2}, {86, 2, 2}, {88, 2, 2}, {1036, 2, 3}, {1052, 2, 2}, {1054, 2, 2}};

// What counts for a goal: cells whose code lies in one of the ranges, each so many times. Puzzle tiles of these numbers
// turn into it once a mystery puzzle (pictures 10 and 15) is solved.
struct GoalSource
{
	const char* goal;
	// A large object shows its code in one cell but may count for several, so a single 52 gives 4
	// SoftRock.
	int each;
	// Both ends of a range belong to it.
	std::vector<std::pair<int, int>> codes;
	// Puzzle n, counted from 0, has its tile t at code n * 100 + 90 + t.
	std::vector<int> tiles;
};
// A goal may have several rows here, and CountGoal adds them up. Three cells of code 44 and one of
// 54 make 3 * 1 + 1 * 4 = 7 HardRock.
const GoalSource GoalSources[] = {
    {"Crate", 1, {{20, 22}}, {1}},
    {"SoftRock", 1, {{40, 43}, {1101, 1103}, {1201, 1203}, {1301, 1303}, {1401, 1402}, {1501, 1502}, {1601, 1602}},
        {4}},
    {"SoftRock", 4, {{52, 52}}, {}},
    {"HardRock", 1, {{44, 48}, {1111, 1113}, {1211, 1213}, {1311, 1313}}, {2, 3}},
    {"HardRock", 4, {{54, 54}}, {}},
    {"Fire", 1, {{30, 35}, {49, 51}}, {}},
    {"Skull", 1, {{56, 67}, {1701, 1703}, {1801, 1803}}, {5}},
    {"Spider", 1, {{72, 73}}, {7, 9}},
    {"BlackGhost", 1, {{68, 71}, {79, 79}, {111, 113}}, {6, 8}},
    {"Eye", 1, {{114, 114}}, {}},
    {"Angry", 1, {{75, 78}}, {}},
    {"LadybugBomb", 1, {{74, 74}}, {}},
    {"BombJewel", 1, {{5, 7}}, {}},
    {"ColorCrate", 1, {{25, 27}, {-28, -23}, {1901, 1903}}, {}},
    {"CageBox", 8, {{1052, 1052}, {1054, 1054}}, {}},
    {"Web", 1, {{15, 15}}, {}},
    {"Dirt", 1, {{16, 16}, {117, 118}}, {}},
    {"GiftBox", 1, {{2100, 2129}}, {}},
    {"lilipad", 1, {{115, 116}, {1007, 1012}}, {}},
    {"lilipad2", 1, {{1013, 1015}}, {}},
    {"EggBox", 1, {{1151, 1155}, {1161, 1164}, {1910, 1913}}, {}},
    {"Snake", 6, {{36, 36}}, {}},
    {"Flower", 1, {{407, 407}}, {}},
};

constexpr std::string_view ColourNames[] = {"blue", "green", "red", "pink", "yellow", "white"};
// The order of ColourNames matters: red has index 2, so its trophy is 402. White comes last
// because its index would give 405, which is not treated as a trophy.
constexpr int FirstTrophy = 400; // one for each colour in that order, without white
constexpr int RandomTrophy = 408;

bool IsTeleporter(int code)
{
	return (code >= 100 && code <= 109) || (code >= 200 && code <= 209) || (code >= 300 && code <= 309);
}

std::string Place(int column, int row)
{
	return std::to_string(column) + "," + std::to_string(row);
}

// Holds references to the level and the vocabulary, so both must outlive it. Use one object per
// level and call Run once, as Run moves the faults out.
class Check
{
public:
	Check(const WrittenLevel& written, const LevelVocabulary& vocabulary)
	    : written(written), level(written.level), vocabulary(vocabulary)
	{}

	std::vector<LevelFault> Run()
	{
		CheckSettings();
		// An unfinished level is judged by its settings alone; its board and lists may still be
		// incomplete.
		if (written.finished) {
			CheckMap();
			CheckLargeObjects();
			CheckTeleporters();
			CheckSwitchesAndTiles();
			CheckLists();
			CheckPlacements();
			CheckDroppersAndGuns();
			CheckFeeding();
			CheckGoals();
			CheckNeeds();
		}
		// This has to follow all the checks, because only then is broken complete. The fault is
		// pushed directly rather than through Fault, so a level cannot allow away an allowance
		// that nothing needs.
		for (const std::string& rule : written.allowed)
			if (written.finished && !broken.contains(rule))
				faults.push_back({Where(), "allow", "nothing breaks the rule '" + rule + "'"});
		return std::move(faults);
	}

	void Fault(const std::string& rule, const std::string& text)
	{
		// Recorded even when the rule is allowed; otherwise Run would report every used allowance
		// as useless.
		broken.insert(rule);
		if (std::find(written.allowed.begin(), written.allowed.end(), rule) == written.allowed.end())
			faults.push_back({Where(), rule, text});
	}

private:
	std::string Where() const
	{
		return written.file + ":" + std::to_string(written.line) + ": level " + std::to_string(level.LevelNumber);
	}

	bool IsOn(int column, int row) const { return level.Map.Has(column, row); }
	// A place off the board reads as 0, the same as a hole. Checks can therefore look at
	// neighbours past the edge without testing the bounds first.
	int Code(int column, int row) const { return IsOn(column, row) ? level.Map(column, row) : 0; }
	bool IsHole(int column, int row) const { return Code(column, row) == 0; }
	// A gap, code -2, is neither a hole nor a playable cell: pieces pass through it but do not
	// stay.
	bool IsPlayable(int column, int row) const { return !IsHole(column, row) && Code(column, row) != -2; }

	// Visits holes and gaps too, column by column and from the bottom up.
	void ForCells(const std::function<void(int, int, int)>& visit) const
	{
		for (int column = 0; column < level.Columns; column++)
			for (int row = 0; row < level.Rows; row++)
				visit(column, row, level.Map(column, row));
	}
	// Counts the cells whose code lies from from to to, both included; pass the same number twice
	// to count a single code.
	int Count(int from, int to) const
	{
		int count = 0;
		ForCells([&](int, int, int code) { count += code >= from && code <= to; });
		return count;
	}

	void CheckSettings()
	{
		if (level.Columns != level.Rows || level.Columns < 7 || level.Columns > 10)
			Fault("size", "the board must be square, of 7 to 10 cells");
		if (level.MaxMoves < 1)
			Fault("moves", "no moves");
		if (level.Score2Star < 1 || level.Score3Star <= level.Score2Star)
			Fault("stars", "three stars need more than two, and two need something");
		// Only the first JewelTypes entries of Colors are drawn, as IsDrawn shows, so there must
		// be at least that many.
		if (level.JewelTypes < 3 || level.JewelTypes > static_cast<int>(level.Colors.size()))
			Fault("colours", std::to_string(level.JewelTypes) + " colours of " + std::to_string(level.Colors.size()));
		for (const std::string& colour : level.Colors)
			if (std::find(std::begin(ColourNames), std::end(ColourNames), colour) == std::end(ColourNames))
				Fault("colours", "unknown colour '" + colour + "'");
		// Names and counts alternate in this list, so an odd size means that the last name stands
		// alone. It also means that the list is not empty, which back() needs.
		if (level.ObstacleName.size() % 2)
			Fault("goals-in-pairs", "'" + level.ObstacleName.back() + "' has no count");
		// Each pair takes one counter, and fruit and a hidden puzzle take theirs as well. Two
		// pairs with fruit make 3 and pass; a hidden puzzle on top of that is too much.
		if (level.ObstacleName.size() / 2 + (level.BananaCount > 0) + level.PuzzleHide > 3)
			Fault("counters", "more than three goals");
	}

	void CheckMap()
	{
		ForCells([&](int column, int row, int code) {
			bool filler = std::find(std::begin(Fillers), std::end(Fillers), code) != std::end(Fillers);
			// Codes -2 to 0 and the fillers have a meaning here without an entry in the
			// vocabulary.
			if (code < -2 || code > 0)
				if (!filler && !vocabulary.codes.contains(code))
					Fault("code", "unknown cell code " + std::to_string(code) + " at " + Place(column, row));
			int top = level.MapTop(column, row), under = level.MapDown(column, row);
			// What remains valid on top is 0 to 3, 6 to 8, 11 to 13, 15, 16 and 21 to 23.
			if (top < 0 || top == 4 || top == 5 || top == 9 || top == 10 || top == 14 || (top > 16 && top < 21) ||
			    top > 23)
				Fault("code", "unknown top code " + std::to_string(top) + " at " + Place(column, row));
			// Underneath, 0, 6 to 8 and 11 to 13 are valid.
			if (under != 0 && (under < 6 || under > 13 || under == 9 || under == 10))
				Fault("code", "unknown code " + std::to_string(under) + " under " + Place(column, row));
			// Pieces fall through a gap from the cell above it to the one below.
			if (code == -2 && (!IsPlayable(column, row + 1) || !IsPlayable(column, row - 1)))
				Fault("gap", "no cell above or below the gap at " + Place(column, row));
		});
		// Codes 0, -1 and -2 alone do not make a board.
		if (!Count(1, 20000) && !Count(-30, -3))
			Fault("code", "an empty board");
	}

	void CheckLargeObjects()
	{
		// Counts how many objects claim each filler.
		Grid<int> filled(level.Columns, level.Rows);
		ForCells([&](int column, int row, int code) {
			for (const LargeObject& object : LargeObjects)
				if (object.code == code)
					for (int c = column; c < column + object.columns; c++)
						for (int r = row; r < row + object.rows; r++) {
							// The corner holds the code of the object itself, not a filler.
							if (c == column && r == row)
								continue;
							// Any filler will do, whichever object it is. A cell off the board
							// reads as 0 and is reported here, so filled is not asked for a place
							// it does not have.
							if (std::find(std::begin(Fillers), std::end(Fillers), Code(c, r)) == std::end(Fillers))
								Fault("large-object",
								    "the object at " + Place(column, row) + " lacks its cell " + Place(c, r));
							else if (filled(c, r)++)
								Fault("large-object", "two objects share the cell " + Place(c, r));
						}
		});
		// Needs a second pass, since a filler can be visited before the object that claims it.
		ForCells([&](int column, int row, int code) {
			if (std::find(std::begin(Fillers), std::end(Fillers), code) != std::end(Fillers) && !filled(column, row))
				Fault("large-object", "the filler at " + Place(column, row) + " belongs to nothing");
		});
	}

	void CheckTeleporters()
	{
		ForCells([&](int column, int row, int code) {
			if (!IsTeleporter(code))
				return;
			// An odd code is the entrance and the next even one its exit: 101 leads to 102.
			bool entrance = code % 2;
			int partner = entrance ? code + 1 : code - 1;
			// Two entrances with the same code are reported at both places, and so is an exit that
			// has two entrances.
			if (Count(code, code) != 1 || Count(partner, partner) != 1)
				Fault("teleporter",
				    "the teleporter " + std::to_string(code) + " at " + Place(column, row) +
				        " is not one of exactly two");
			// An entrance needs a hole below it and an exit a hole above it. The edge of the board
			// counts as a hole, so an entrance may stand in row 0.
			if (!IsHole(column, row + (entrance ? -1 : 1)))
				Fault("teleporter-end",
				    "the teleporter at " + Place(column, row) + " does not stand at the end of its column");
		});
	}

	void CheckSwitchesAndTiles()
	{
		const int types[] = {level.PuzzleType, level.PuzzleType2, level.PuzzleType3, level.PuzzleType4};
		ForCells([&](int column, int row, int code) {
			// A switch is odd and its torch is the even code before it: 83 needs an 82 somewhere
			// on the board.
			if (code >= 80 && code <= 89 && code % 2 && !Count(code - 1, code - 1))
				Fault("switch", "the switch at " + Place(column, row) + " has no torch");
			// The hundreds choose the puzzle, so 293 belongs to PuzzleType3, and a negative type
			// means no picture. The limit of 400 keeps the index within the four types.
			if (code >= 90 && code < 400 && code % 100 >= 90 && types[code / 100] < 0)
				Fault("tile", "the puzzle of the tile at " + Place(column, row) + " has no picture");
		});
	}

	void CheckCells(const char* name, const std::vector<DropLocation>& list)
	{
		// Being off the board is tested first, because Code would make such a place look like a
		// hole and the fault would get the wrong rule.
		for (const DropLocation& cell : list)
			if (!IsOn(cell.column, cell.row))
				Fault("off-board", std::string(name) + ": " + Place(cell.column, cell.row) + " is not on the board");
			else if (!IsPlayable(cell.column, cell.row))
				Fault("on-hole", std::string(name) + ": there is no cell at " + Place(cell.column, cell.row));
	}

	void CheckLists()
	{
		CheckCells("entries", level.DropLocations);
		CheckCells("vertical-ropes", level.VerticalRopes);
		CheckCells("horizontal-ropes", level.HorizontalRopes);
		CheckCells("crocodiles", level.Chrocodiles);
		CheckCells("fruit-exits", level.FruitDrop);
		CheckCells("seeds", level.LeavesSpreadDrop);
		CheckCells("leaves", level.LeavesDrop);
		// The cell above an entry must be a hole or lie off the board, or the column would be fed
		// twice.
		for (const DropLocation& cell : level.DropLocations)
			if (!IsHole(cell.column, cell.row + 1))
				Fault("entry", "pieces also fall into the entry " + Place(cell.column, cell.row) + " from above");
		// Everything below an exit must be a hole. A gap counts as a cell here, and one fault per
		// exit is enough.
		for (const DropLocation& cell : level.FruitDrop)
			for (int row = 0; row < cell.row; row++)
				if (!IsHole(cell.column, row)) {
					Fault("exit", "there are cells below the exit " + Place(cell.column, cell.row));
					break;
				}
		for (const DropLocation& cell : level.Chrocodiles)
			if (cell.row != 0)
				Fault("crocodile", "the crocodile at " + Place(cell.column, cell.row) + " is not in the bottom row");
		// For leaves, level holds the number of layers.
		for (const DropLocation& cell : level.LeavesDrop)
			if (cell.level < 1 || cell.level > 3)
				Fault("leaves", "leaves have one to three layers");
	}

	// Tells whether something hides a figure at this cell: an obstacle, leaves, a layer above or
	// below, or another placement. Codes that the vocabulary does not know count as covered.
	bool IsCovered(int column, int row) const
	{
		auto code = vocabulary.codes.find(Code(column, row));
		if (code == vocabulary.codes.end() || code->second.leaves || code->second.obstacle)
			return true;
		if (level.MapTop(column, row) || level.MapDown(column, row))
			return true;
		auto here = [&](const DropLocation& cell) { return cell.column == column && cell.row == row; };
		// A penguin does not count as cover; otherwise each figure would hide its own first cell.
		return std::any_of(level.LeavesDrop.begin(), level.LeavesDrop.end(), here) ||
		    std::any_of(level.AllDrop.begin(), level.AllDrop.end(), [&](const DropLocation& cell) {
			    return here(cell) && cell.dropName && !cell.dropName->starts_with("Penguin");
		    });
	}

	// Calls visit for each cell of a thing whose name ends in its size, such as "PenguinS_2x3".
	void ForFigure(const DropLocation& figure, int columns, int rows, const std::function<void(int, int)>& visit)
	{
		// The figure's place is its lower left corner. Only cells on the board reach visit, so
		// callers may index their grids without a test; each of the others gives a fault.
		for (int column = figure.column; column < figure.column + columns; column++)
			for (int row = figure.row; row < figure.row + rows; row++)
				if (IsOn(column, row))
					visit(column, row);
				else
					Fault("off-board",
					    *figure.dropName + " at " + Place(figure.column, figure.row) + " leaves the board");
	}

	void CheckPlacements()
	{
		Grid<int> figures(level.Columns, level.Rows);
		Grid<int> curtains(level.Columns, level.Rows);
		for (const DropLocation& cell : level.AllDrop) {
			const std::string& name = *cell.dropName;
			// The part after a colon is not looked up. Without a colon, find gives npos and substr
			// takes the whole name.
			std::string item = name.substr(0, name.find(':'));
			bool turned = item == "Rotation" || item == "Horizontal" || item == "Vertical";
			bool bonus = item == "TimeBonus" || item == "TimeBonus3" || item == "CollectBonus";
			if (!turned && !bonus && item != "Send" && !vocabulary.items.contains(item))
				Fault("name", "unknown placement '" + name + "'");
			if (!IsOn(cell.column, cell.row)) {
				Fault("off-board", name + " at " + Place(cell.column, cell.row) + " is not on the board");
				continue;
			}
			if (item.starts_with("Penguin")) {
				// The size must be single digits right after the underscore with one character
				// between them: "PenguinS_2x3" gives 2 columns and 3 rows.
				std::size_t size = item.find('_') + 1;
				ForFigure(cell, item[size] - '0', item[size + 2] - '0', [&](int column, int row) {
					if (figures(column, row)++)
						Fault("figure", "two figures lie at " + Place(column, row));
					if (!IsCovered(column, row))
						Fault("figure", name + ": nothing covers " + Place(column, row));
				});
			} else if (item.starts_with("Curtain")) {
				// "Curtain" has seven letters, so the digits follow at 7 and 8: "Curtain23" is 2
				// columns wide and 3 rows high. Holes under a curtain are no fault.
				ForFigure(cell, item[7] - '0', item[8] - '0', [&](int column, int row) {
					if (curtains(column, row)++)
						Fault("curtain", "two curtains hang over " + Place(column, row));
				});
			} else if (!IsPlayable(cell.column, cell.row)) {
				Fault("on-hole", name + ": there is no cell at " + Place(cell.column, cell.row));
			}
		}
	}

	void CheckDroppersAndGuns()
	{
		std::set<int> columns;
		for (const DropperLocation& dropper : level.DropperLocations) {
			if (!IsPlayable(dropper.column, dropper.row))
				Fault("dropper", "there is no cell below the dropper at " + Place(dropper.column, dropper.row));
			// insert reports false in second if the column was already there.
			if (!columns.insert(dropper.column).second)
				Fault("dropper", "two droppers in column " + std::to_string(dropper.column));
			for (int code : dropper.dropList)
				if (!vocabulary.codes.contains(code))
					Fault("code", "unknown code " + std::to_string(code) + " in a dropper");
		}
		std::set<std::pair<int, int>> guns;
		for (const SC& gun : level.SuperCell) {
			if (!guns.insert({gun.column, gun.row}).second)
				Fault("gun", "two guns at " + Place(gun.column, gun.row));
			int code = Code(gun.column, gun.row);
			// A gun with show set brings its own prefab, so the map code under it does not matter.
			// Without show, the map itself must hold a gun, code 633 to 643.
			if (!IsOn(gun.column, gun.row))
				Fault("off-board", "the gun at " + Place(gun.column, gun.row) + " is not on the board");
			else if (!gun.show && (code < 633 || code > 643))
				Fault("gun", "no gun stands at " + Place(gun.column, gun.row));
			if (gun.show && !gun.prefab.empty() && !vocabulary.items.contains(gun.prefab))
				Fault("name", "unknown gun '" + gun.prefab + "'");
			if (gun.targetNum < 1)
				Fault("gun", "the gun at " + Place(gun.column, gun.row) + " collects nothing");
		}
	}

	// Every cell for pieces must get new ones: from the top, an entry, a dropper or a teleporter, or from a cell above
	// it or beside that one. Obstacles are gone one day and let them through.
	void CheckFeeding()
	{
		Grid<char> fed(level.Columns, level.Rows);
		auto isFed = [&](int column, int row) { return fed.Has(column, row) && fed(column, row); };
		// Tells whether pieces reach the cell by other means than falling from the row above. A
		// teleporter gets nothing from being in the top row; an exit is fed once its entrance, the
		// code before it, is fed.
		auto comesIn = [&](int column, int row, int code) {
			auto here = [&](const auto& cell) { return cell.column == column && cell.row == row; };
			if (std::any_of(level.DropLocations.begin(), level.DropLocations.end(), here) ||
			    std::any_of(level.DropperLocations.begin(), level.DropperLocations.end(), here))
				return true;
			if (!IsTeleporter(code))
				return row == level.Rows - 1;
			bool teleported = false;
			if (code % 2 == 0)
				ForCells([&](int c, int r, int other) { teleported |= other == code - 1 && fed(c, r); });
			return teleported;
		};
		// Rows go from top to bottom, so plain falling is settled in one pass. An exit may be
		// visited before its entrance, however, and then needs another pass. A pass that feeds
		// nothing new ends the loop.
		for (bool more = true; more;) {
			more = false;
			for (int row = level.Rows - 1; row >= 0; row--)
				for (int column = 0; column < level.Columns; column++) {
					// Gaps are not skipped, so they hand the feed on to the cell below.
					if (fed(column, row) || IsHole(column, row))
						continue;
					fed(column, row) = isFed(column, row + 1) || isFed(column - 1, row + 1) ||
					    isFed(column + 1, row + 1) || comesIn(column, row, level.Map(column, row));
					more |= fed(column, row);
				}
		}
		ForCells([&](int column, int row, int code) {
			if (level.HoldsPieces(column, row) && code != -1 && !fed(column, row))
				Fault("feeding", "no new piece ever comes to " + Place(column, row));
		});
	}

	// Counts cells, not layers: a cell with leaves in the map, on top and in a list still adds 1.
	int CountLeaves() const
	{
		Grid<int> leaves(level.Columns, level.Rows);
		ForCells([&](int column, int row, int code) {
			auto known = vocabulary.codes.find(code);
			auto lays = [](int layer) { return layer >= 6 && layer <= 8; };
			leaves(column, row) = (known != vocabulary.codes.end() && known->second.leaves) ||
			    lays(level.MapTop(column, row)) || lays(level.MapDown(column, row));
		});
		for (const DropLocation& cell : level.LeavesDrop)
			if (IsOn(cell.column, cell.row))
				leaves(cell.column, cell.row) = 1;
		// These names must match in full, unlike the prefixes in CountPlacements.
		for (const DropLocation& cell : level.AllDrop)
			if (IsOn(cell.column, cell.row) &&
			    (*cell.dropName == "Leaves" || *cell.dropName == "BrownLeaves" || *cell.dropName == "PileLeaves"))
				leaves(cell.column, cell.row) = 1;
		int count = 0;
		ForCells([&](int column, int row, int) { count += leaves(column, row); });
		return count;
	}

	int CountPlacements(std::string_view begin) const
	{
		return static_cast<int>(std::count_if(level.AllDrop.begin(), level.AllDrop.end(),
		    [&](const DropLocation& cell) { return cell.dropName->starts_with(begin); }));
	}

	// How much of a goal the board holds; -1 if it is no goal that the board holds.
	int CountGoal(std::string_view goal) const
	{
		if (goal == "Leaves")
			return CountLeaves();
		if (goal == "Penguin")
			return CountPlacements("Penguin");
		if (goal == "HairBall") {
			int count = CountPlacements("HairBall");
			ForCells([&](int column, int row, int) {
				count += level.MapTop(column, row) == 15 || level.MapTop(column, row) == 16;
			});
			return count;
		}
		// Spreading leaves can be asked for on each playable cell, so the whole board is the
		// amount held.
		if (goal == "LeavesSpread") {
			int count = 0;
			ForCells([&](int column, int row, int) { count += IsPlayable(column, row); });
			return count;
		}
		int count = -1;
		const int types[] = {level.PuzzleType, level.PuzzleType2, level.PuzzleType3, level.PuzzleType4};
		for (const GoalSource& source : GoalSources) {
			if (source.goal != goal)
				continue;
			// Lifts -1 to 0 as soon as the goal is found in the table. A known goal with nothing
			// on the board thus gives 0, while an unknown one stays at -1.
			count = std::max(count, 0);
			for (auto [from, to] : source.codes)
				count += source.each * Count(from, to);
			// Only pictures 10 and 15 add tiles. If PuzzleType2 is 10, a Crate tile is code 1 *
			// 100 + 90 + 1 = 191.
			for (int puzzle = 0; puzzle < 4; puzzle++)
				if (types[puzzle] == 10 || types[puzzle] == 15)
					for (int tile : source.tiles)
						count += Count(puzzle * 100 + 90 + tile, puzzle * 100 + 90 + tile);
		}
		return count;
	}

	// Looks at the first JewelTypes colours and relies on Colors having at least that many.
	bool IsDrawn(std::string_view colour) const
	{
		return std::find(level.Colors.begin(), level.Colors.begin() + level.JewelTypes, colour) !=
		    level.Colors.begin() + level.JewelTypes;
	}

	void CheckGoal(const std::string& goal, const std::string& count)
	{
		int wanted = 0;
		// from_chars does not throw; text without a number and a number too large for int both
		// show in ec.
		if (std::from_chars(count.data(), count.data() + count.size(), wanted).ec != std::errc()) {
			Fault("goal", "'" + count + "' is no count for " + goal);
			return;
		}
		auto colour = std::find(std::begin(ColourNames), std::end(ColourNames), goal);
		if (colour != std::end(ColourNames)) {
			int trophy = FirstTrophy + static_cast<int>(colour - std::begin(ColourNames));
			// A colour needs exactly one source, pieces or trophies. Its count is not compared
			// with the board.
			const bool trophies = goal != "white" && Count(trophy, trophy);
			if (!IsDrawn(goal) && !trophies)
				Fault("goal", "no " + goal + " piece ever comes");
			if (IsDrawn(goal) && trophies)
				Fault("goal", "the trophies and the pieces are both " + goal);
			return;
		}
		if (goal == "random" || goal == "Mail") {
			int source = goal == "Mail" ? 5020 : RandomTrophy;
			if (!Count(source, source))
				Fault("goal", "nothing on the board gives " + goal);
			return;
		}
		int held = CountGoal(goal);
		// When more can drop in, the board may hold less than the goal asks for. Holding more is
		// still reported as spare.
		bool drops = (goal == "lilipad" && level.LilipadDropInterval > 0) ||
		    (goal == "GiftBox" && level.GiftboxDropInterval > 0) || !level.DropperLocations.empty();
		// The unknown goal must be ruled out first, or its -1 would be compared as an amount. With
		// 8 held and no drops, asking for 10 breaks "goal" and asking for 6 breaks "spare".
		if (held < 0)
			Fault("goal", "unknown goal '" + goal + "'");
		// Fire that nobody has lit yet counts nothing; the counter follows the fires once they spread.
		else if (wanted > held && !drops)
			Fault("goal", "asks for " + count + " " + goal + ", the board holds " + std::to_string(held));
		else if (wanted < held && !(goal == "Fire" && wanted == 0))
			Fault("spare", "asks for " + count + " " + goal + ", the board holds " + std::to_string(held));
	}

	void CheckGoals()
	{
		bool spreads = false;
		// i + 1 keeps a last name without a count out of the loop; CheckSettings has reported it.
		for (std::size_t i = 0; i + 1 < level.ObstacleName.size(); i += 2) {
			CheckGoal(level.ObstacleName[i], level.ObstacleName[i + 1]);
			spreads |= level.ObstacleName[i] == "LeavesSpread";
		}
		// True when just one of the two is there, the goal or the seeds.
		if (spreads != !level.LeavesSpreadDrop.empty())
			Fault("seeds", "spreading leaves must be a goal, and the goal needs seeds");
		if (level.ObstacleName.size() < 2 && level.BananaCount < 1 && !level.PuzzleHide)
			Fault("goal", "nothing to do");
		// Fewer fruits than the goal are no fault, but more are.
		if (Count(8, 9) > level.BananaCount)
			Fault("fruit",
			    std::to_string(Count(8, 9)) + " fruits lie on the board, the goal is " +
			        std::to_string(level.BananaCount));
		// Codes 5 to 7 are the bombs; a phase equal to the number of moves is already too late.
		if (Count(5, 7) && level.BombPhase >= level.MaxMoves)
			Fault("bombs", "no bomb can go off before the moves end");
	}

	// Gives a pointer into the level, or null for an unknown word. The words are the same as those
	// in the faults of CheckLists.
	const std::vector<DropLocation>* FindList(const std::string& word) const
	{
		const std::pair<const char*, const std::vector<DropLocation>*> lists[] = {{"entries", &level.DropLocations},
		    {"vertical-ropes", &level.VerticalRopes}, {"horizontal-ropes", &level.HorizontalRopes},
		    {"crocodiles", &level.Chrocodiles}, {"fruit-exits", &level.FruitDrop}, {"seeds", &level.LeavesSpreadDrop},
		    {"leaves", &level.LeavesDrop}};
		for (auto [name, list] : lists)
			if (word == name)
				return list;
		return nullptr;
	}

	void CheckNeeds()
	{
		const LevelNeeds& needs = written.needs;
		std::map<int, int> codes;
		ForCells([&](int, int, int code) { codes[code]++; });
		// Stating no cells means no demand on the map. Once one is stated, the map must match the
		// whole statement.
		if (!needs.cells.empty()) {
			std::map<int, int> needed(needs.cells.begin(), needs.cells.end());
			// Reading codes[code] adds an entry of 0 for a code that the map lacks, which is why
			// the next loop skips counts of 0.
			for (auto [code, count] : needed)
				if (codes[code] != count)
					Fault("needs",
					    "needs " + std::to_string(count) + " cells of code " + std::to_string(code) + ", has " +
					        std::to_string(codes[code]));
			for (auto [code, count] : codes)
				if (count && code != 0 && code != 1 && !needed.contains(code))
					Fault("needs", "needs no cell of code " + std::to_string(code));
		}
		for (const LevelNeeds::List& need : needs.lists) {
			const std::vector<DropLocation>* list = FindList(need.list);
			if (!list) {
				Fault("needs", "unknown list '" + need.list + "'");
				continue;
			}
			if (static_cast<int>(list->size()) != need.count)
				Fault("needs",
				    "needs " + std::to_string(need.count) + " " + need.list + ", has " + std::to_string(list->size()));
			for (const DropLocation& cell : *list) {
				// An empty list of columns or rows permits any place.
				auto lies = [](const std::vector<int>& where, int here) {
					return where.empty() || std::find(where.begin(), where.end(), here) != where.end();
				};
				if (!lies(need.columns, cell.column) || !lies(need.rows, cell.row))
					Fault("needs", need.list + ": " + Place(cell.column, cell.row) + " lies elsewhere than it should");
				// A strength of 0 means that none is demanded.
				if (need.strength && cell.level != need.strength)
					Fault("needs", need.list + ": " + Place(cell.column, cell.row) + " has another strength");
			}
		}
		// Compares the whole name, including what follows a colon.
		for (const auto& [name, count] : needs.placements) {
			auto found = std::count_if(level.AllDrop.begin(), level.AllDrop.end(),
			    [&name = name](const DropLocation& cell) { return cell.dropName == name; });
			if (found != count)
				Fault("needs", "needs " + std::to_string(count) + " " + name + ", has " + std::to_string(found));
		}
	}

	const WrittenLevel& written;
	const Level& level;
	const LevelVocabulary& vocabulary;
	std::vector<LevelFault> faults;
	// Rules broken at least once, allowed or not; Run compares them with the allowances.
	std::set<std::string> broken;
};

} // namespace

// Takes the paths of two JSON files whose top-level keys are the cell codes and the item names. An
// unreadable or malformed file makes json::parse throw, and a key that is no number makes stoi
// throw.
LevelVocabulary LevelVocabulary::Read(const std::string& cells, const std::string& items)
{
	LevelVocabulary vocabulary;
	const json itemTable = json::parse(std::ifstream(items));
	const json cellTable = json::parse(std::ifstream(cells));
	for (auto& [name, item] : itemTable.items())
		vocabulary.items.insert(name);
	for (auto& [text, cell] : cellTable.items()) {
		Code& code = vocabulary.codes[std::stoi(text)];
		// A cell without a piece is an obstacle, and so is one with any layer, even if it holds a
		// piece.
		code.obstacle = !cell.contains("piece");
		if (cell.contains("item"))
			code.leaves = cell["item"].get<std::string>().find("Leaves") != std::string::npos;
		// Cells without layers yield an empty array here, so the loop does nothing for them.
		for (const json& layer : cell.value("layers", json::array())) {
			code.obstacle = true;
			code.leaves |= layer.get<std::string>().find("Leaves") != std::string::npos;
		}
	}
	return vocabulary;
}

// The level whose map this one shares on purpose, else its own number.
static int MapOwner(const WrittenLevel& written)
{
	// mapOf goes before boardOf, and 0 means not set. Only one step is followed: if level 12 names
	// 5 and level 20 names 12, their owners are 5 and 12, so levels sharing a map must all name
	// the same owner.
	if (written.needs.mapOf)
		return written.needs.mapOf;
	return written.needs.boardOf ? written.needs.boardOf : written.level.LevelNumber;
}

std::vector<LevelFault> CheckLevels(const std::vector<WrittenLevel>& levels, const LevelVocabulary& vocabulary)
{
	std::vector<LevelFault> faults;
	std::vector<const WrittenLevel*> finished;
	std::set<int> numbers;
	for (const WrittenLevel& written : levels) {
		// Such an entry is passed over entirely: it takes no number and is not compared with other
		// maps.
		if (written.to)
			continue;
		Check check(written, vocabulary);
		// Must come before Run, which hands the faults over and judges the allowances.
		if (!numbers.insert(written.level.LevelNumber).second)
			check.Fault("number", "was written before");
		if (written.finished) {
			for (const WrittenLevel* other : finished)
				if ((other->level.Map == written.level.Map) != (MapOwner(*other) == MapOwner(written)))
					check.Fault("same-map",
					    (other->level.Map == written.level.Map ? "has the map of level "
					                                           : "must have the map of level ") +
					        std::to_string(other->level.LevelNumber));
			// Added after the loop so that a level is not compared with itself.
			finished.push_back(&written);
		}
		std::vector<LevelFault> found = check.Run();
		faults.insert(faults.end(), found.begin(), found.end());
	}
	return faults;
}
