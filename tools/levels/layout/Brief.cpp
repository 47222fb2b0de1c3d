/*
 * Works out what the board of an open level has to look like before it is drawn: which cells must
 * be holes or must exist, how much of each material remains to be laid, and what the lists still
 * lack. The constructor runs four readers in a fixed order over shared fields: ReadCells fills the
 * stocks, ReadPins takes pinned cells out of them, and ReadLists needs the pinned holes. The sets
 * may overlap or pass the edge of the grid until the constructor trims them at the end.
 */
#include "layout/Brief.h"

#include "check/CellCodes.h"

#include <map>

namespace {

// Where the count of holes is free, a board keeps so many plain cells at least, unless its leaves are room enough.
constexpr int LeastGround = 14;
constexpr int MostFreeHoles = 30;

Area AreaOf(const std::vector<Cell>& cells)
{
	Area area;
	for (const Cell cell : cells)
		area |= Area::At(cell);
	return area;
}

ListBrief ReadList(const WrittenLevel& open, std::string_view word, const std::vector<DropLocation>& given, Area grid)
{
	ListBrief list{.given = Area::Of(given)};
	list.allowed = grid - list.given;
	for (const LevelNeeds::List& need : open.needs.lists) {
		if (need.list != word)
			continue;
		// The need names a total, so 5 entries with 2 in the level leave 3 to add.
		list.count = need.count - static_cast<int>(given.size());
		list.pinned = AreaOf(need.at) - list.given;
		list.topmost = need.topmost;
		list.bare = need.bare;
		list.strength = std::max(need.strength, 1);
		for (const auto& [lines, line] : {std::pair(&need.rows, &Area::Row), std::pair(&need.columns, &Area::Column)}) {
			Area all;
			for (const int number : *lines)
				all |= list.touched.emplace_back(line(number));
			// No rows or no columns named means no limit, so an empty union must not clear the
			// allowed cells. Rows 2 and 3 with column 5 leave just the two crossings.
			if (all)
				list.allowed &= all;
		}
	}
	return list;
}

} // namespace

Cell FigureSize(const std::string& name)
{
	// In "PenguinS_2x3" the underscore has index 8, so the digits are read at 9 and 11; a side has
	// one digit.
	const std::size_t size = name.find('_') + 1;
	return name.starts_with("Penguin") ? Cell{name[size] - '0', name[size + 2] - '0'} : Cell{};
}

int ListBrief::Misses(Area chosen) const
{
	return static_cast<int>(std::ranges::count_if(touched, [&](Area line) { return !(line & (chosen | given)); }));
}

Brief::Brief(const WrittenLevel& open)
    : open(open), grid(Area::Within({0, 0, open.level.Columns - 1, open.level.Rows - 1}))
{
	ReadCells();
	ReadPins();
	ReadLists();
	ReadPlacements();
	holes &= grid;
	// A cell that is asked for both as a hole and as a solid one ends as a hole.
	solid = ((solid | loose | buried) & grid) - holes;
	frame = (grid - holes).Box();
}

int Brief::Count(Role role) const
{
	int count = 0;
	for (const Stock& stock : stocks)
		count += stock.material->GetRole() == role ? stock.count : 0;
	return count;
}

void Brief::ReadCells()
{
	std::map<int, int> census(open.needs.cells.begin(), open.needs.cells.end());
	for (const auto& [code, count] : census) {
		if (CellCodes::IsEntrance(code))
			portals.push_back(code);
		else if (code != CellCodes::NoCell && code != CellCodes::Plain && !CellCodes::IsTeleporter(code))
			stocks.push_back({&Material::Of(code), count});
	}
	// Cells left for plain ones and holes together; an entrance takes two. With 81 cells, 20 in
	// stock and one entrance, 59 are left, and 50 plain ones then fix the holes at 9.
	const int rest = grid.Count() - CountOf(stocks) - 2 * static_cast<int>(portals.size());
	const std::vector<std::string>& goals = open.level.ObstacleName;
	// The text after this goal is its number. With 81 cells, one gap and a goal of 60, exactly 20
	// holes are left; if "spare" is allowed, 19 at most, which keeps at least one cell more than
	// the goal.
	const auto spread = std::ranges::find(goals, "LeavesSpread");
	if (census.contains(CellCodes::NoCell))
		fewestHoles = mostHoles = census[CellCodes::NoCell];
	else if (census.contains(CellCodes::Plain))
		fewestHoles = mostHoles = rest - census[CellCodes::Plain];
	else if (spread != goals.end() && std::ranges::find(open.allowed, "spare") == open.allowed.end())
		fewestHoles = mostHoles = grid.Count() - Count(Role::Gap) - std::stoi(spread[1]);
	else if (spread != goals.end())
		mostHoles = grid.Count() - Count(Role::Gap) - std::stoi(spread[1]) - 1;
	else
		mostHoles = std::clamp(rest - std::max(0, LeastGround - Count(Role::Ground) - Count(Role::Pattern)),
		    std::min(rest, LeastGround), MostFreeHoles);
}

void Brief::ReadPins()
{
	solid |= AreaOf(open.needs.solid);
	for (const LevelNeeds::CodesAt& need : open.needs.codesAt)
		for (const Cell cell : need.cells) {
			if (need.codes == std::vector{CellCodes::NoCell}) {
				holes |= Area::At(cell);
				continue;
			}
			solid |= Area::At(cell);
			// Stocks were filled from a map, so the lowest permitted code that still has stock
			// wins; if none has, the pin is a plain cell.
			const auto stock = std::ranges::find_if(stocks, [&](const Stock& one) {
				return one.count > 0 && std::ranges::find(need.codes, one.material->code) != need.codes.end();
			});
			pins.emplace_back(cell, stock == stocks.end() ? CellCodes::Plain : stock->material->code);
			if (stock != stocks.end())
				stock->count--;
		}
	// Composer takes a non-empty list to mean that something is left to lay, so used up stocks
	// must go.
	std::erase_if(stocks, [](const Stock& stock) { return stock.count == 0; });
}

void Brief::ReadLists()
{
	const Level& level = open.level;
	entries = ReadList(open, "entries", level.DropLocations, grid);
	exits = ReadList(open, "fruit-exits", level.FruitDrop, grid);
	seeds = ReadList(open, "seeds", level.LeavesSpreadDrop, grid);
	leaves = ReadList(open, "leaves", level.LeavesDrop, grid);
	verticalRopes = ReadList(open, "vertical-ropes", level.VerticalRopes, grid);
	horizontalRopes = ReadList(open, "horizontal-ropes", level.HorizontalRopes, grid);
	crocodiles = ReadList(open, "crocodiles", level.Chrocodiles, grid);

	const auto known = [](const ListBrief& list) { return list.given | list.pinned; };
	if (std::ranges::find(open.allowed, "entry") == open.allowed.end())
		holes |= ((known(entries) - holes) - known(horizontalRopes)).Up();
	// An exit in row 2 clears rows 0 and 1 below it; in row 0 the box is empty.
	for (const Cell exit : known(exits))
		holes |= Area::Within({exit.Column, 0, exit.Column, exit.Row - 1});
	solid |= known(entries) | known(exits) | known(verticalRopes) | known(horizontalRopes) | Area::Of(level.SuperCell);
	// A rope along a hole would separate nothing.
	solid |= known(verticalRopes).Right() | known(horizontalRopes).Up();
	loose |= known(seeds) | known(leaves) | known(crocodiles) | Area::Of(level.DropperLocations);
	for (const Cell cell : grid)
		if (level.MapTop(cell.Column, cell.Row) || level.MapDown(cell.Column, cell.Row))
			solid |= Area::At(cell);
}

void Brief::ReadPlacements()
{
	for (const DropLocation& placed : open.level.AllDrop) {
		const Cell size = FigureSize(*placed.dropName);
		// What is no figure has size 0, which makes the box empty. A figure of 2x3 at column 4,
		// row 1 hides columns 4 to 5 and rows 1 to 3.
		buried |= Area::Within({placed.column, placed.row, placed.column + size.Column - 1, placed.row + size.Row - 1});
		(placed.dropName->starts_with("HairBall") ? loose : solid) |= Area::At(placed.column, placed.row);
	}
	for (const LevelNeeds::Placement& need : open.needs.placements) {
		PlacementBrief placement{need.name, need.count, need.on, AreaOf(need.at), FigureSize(need.name)};
		for (const DropLocation& placed : open.level.AllDrop)
			if (placed.dropName == need.name) {
				placement.count--;
				placement.pinned -= Area::At(placed.column, placed.row);
			}
		(need.name.starts_with("HairBall") ? loose : solid) |= placement.pinned;
		if (placement.count > 0)
			placements.push_back(placement);
	}
}
