/*
 * Makes small boards at random from a seed and checks that their goals stay within reach.
 * MixtureOf lays obstacles over each other and names goals without amounts, since what survives is
 * not known until the board is built. AskForEverything then sets each goal to what the started
 * board holds, and GoalOutOfReach can be asked during play. Both count through Supply, so the
 * amounts and the check follow the same rule.
 */
#include "Mixtures.h"

#include "level/CellCode.h"
#include "obstacles/blocks/Frog.h"
#include "obstacles/CollectItemController.h"
#include "pieces/CandyController.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>
#include <random>

namespace {

struct Wanted
{
	const char* goal;
	std::vector<int> codes;
};

const std::vector<Wanted> wanted = {{"lilipad", {115, 116, 1007}}, {"lilipad2", {1013, 1015}},
    {"GiftBox", {2100, 2113}}, {"Dirt", {16, 117}}, {"BombJewel", {5, 6}}, {"random", {-19, 2030}}, {"Crate", {20, 22}},
    {"ColorCrate", {25, 27}}, {"SoftRock", {40, 43, 1202}}, {"HardRock", {46, 1111}}, {"Skull", {56, 57}},
    {"Angry", {75, 77}}, {"Fire", {30, 31, 33, 49}}, {"Web", {15, 19}}, {"Leaves", {17, 1004, 1101, 1901}},
    {"Penguin", {17, 20}}, {"EggBox", {1153, 1911}}, {"Flower", {407}}, {"Eye", {114}}, {"BlackGhost", {68, 69, 79}},
    {"Spider", {72, 73}}, {"LadybugBomb", {74}}};
// What takes pieces away, throws them, or stands in the way.
const std::vector<int> meddlers = {79, 111, 74, 69, 72, 400, 405, 406, 408, 80, 30, 49, 633, 635, 673, 674, 675, 676,
    677, 502, 5020, 10, 0, -2, 2, 3, 4, 2041, 2141};
const std::vector<int> dropped = {1, 115, 1013, -19, 2, 3, 4, 5, 6, 12, 2030, 2041, 2141, 2110, 633, 675};

// A snake, a friend in need, two boulders and a cage; each is two columns wide.
struct Large
{
	// The code goes into the lower left cell and the filler into the rest. The first entry laid at
	// 0,0 puts 36 there and 37 into the other five cells.
	int code;
	int filler;
	int rows;
};
const std::vector<Large> large = {{36, 37, 3}, {1036, 37, 3}, {52, 53, 2}, {54, 55, 2}, {1052, 1053, 2}};

void Lay(LevelDesign& level, const Large& thing, int column, int row)
{
	for (int c = column; c < column + 2; c++) {
		for (int r = row; r < row + thing.rows; r++) {
			level.Map(c, r) = c == column && r == row ? thing.code : thing.filler;
			level.MapTop(c, r) = 0;
		}
	}
}

// How often the board can still count this goal.
int Supply(const MainGamePlay& board, std::string_view goal)
{
	// Markers in the cells count by name, frogs that still hold leaves count for "Leaves", and
	// pieces by their goal. A bomb counts as "BombJewel" alone, whatever its goal name is.
	int supply = 0;
	const Object& cells = *board.Cells;
	cells.ForEach<CollectItemController>([&](const auto* marker) { supply += marker->ObstacleName == goal; });
	if (goal == "Leaves")
		cells.ForEach<Frog>([&](const Frog* block) { supply += block->LeavesLevel > 0; });
	PlayPoolFactory::current->ForEach(
	    [&](const CandyController& piece) { supply += (piece.IsBomb() ? "BombJewel" : piece.GoalName()) == goal; });
	return supply;
}

} // namespace

LevelDesign MixtureOf(unsigned seed)
{
	// All choices draw from this one generator in turn. A draw added or moved changes everything
	// after it, so the same seed then gives another board.
	std::mt19937 chance(seed);
	const auto below = [&chance](std::size_t count) { return static_cast<int>(chance() % count); };
	const auto oneOf = [&](const auto& list) { return list[static_cast<std::size_t>(below(list.size()))]; };
	const int size = 5 + below(3);
	LevelDesign level(size, size);
	level.MaxMoves = 30;
	level.BombPhase = 40;
	level.JewelTypes = 4 + below(2);
	// The top row lets pieces in.
	const auto anywhere = [&] { return DropLocation{below(size), below(size - 1)}; };
	// A cell that is already taken is overwritten, so an earlier code can vanish, even one that a
	// goal needs.
	const auto scatter = [&](int code) {
		const DropLocation cell = anywhere();
		level.Map(cell.column, cell.row) = code;
		return cell;
	};

	for (int count = 1 + below(3); count > 0; count--)
		for (int code = oneOf(meddlers), copies = 1 + below(4); copies > 0; copies--)
			scatter(code);
	std::vector<Wanted> kinds;
	std::sample(wanted.begin(), wanted.end(), std::back_inserter(kinds), 3, chance);
	for (const Wanted& kind : kinds) {
		level.Goals.push_back({kind.goal});
		for (int count = 1 + below(3); count > 0; count--) {
			const DropLocation cell = scatter(oneOf(kind.codes));
			// The count runs down to 1, so each level with this goal gets exactly one penguin, in
			// the cell scattered last.
			if (std::string_view(kind.goal) == "Penguin" && count == 1)
				level.AllDrop.push_back({cell.column, cell.row, 1, "PenguinS_1x1"});
		}
	}
	for (int count = below(3); count > 0; count--)
		level.Chrocodiles.push_back(anywhere());
	for (int count = below(3); count > 0; count--) {
		const DropLocation cell = anywhere();
		// Only a cell with code 1 gets a cover; elsewhere the top layer is set to 0.
		level.MapTop(cell.column, cell.row) = level.Map(cell.column, cell.row) == 1 ? oneOf(std::array{1, 2, 15}) : 0;
	}
	// The count runs from -2 to 2, so three times in five there are no ropes.
	for (int count = below(5) - 2; count > 0; count--) {
		level.HorizontalRopes.push_back(anywhere());
		level.VerticalRopes.push_back(anywhere());
	}
	if (below(4) == 0) {
		const int column = below(size);
		level.Map(column, 0) = 101;
		// The column wraps around: in a board of five, 101 in column 4 puts 102 in column 1.
		level.Map((column + 2) % size, size - 2) = 102;
	}
	if (below(4) == 0)
		level.BananaCount = 2;
	if (below(4) == 0) {
		level.PuzzleType[0] = 10;
		scatter(90 + below(10));
	}
	for (int count = below(5) - 2; count > 0; count--)
		level.AllDrop.push_back(
		    {below(size - 2), below(2), 1, "Curtain32", count == 1 ? "red" : "blue", count == 1 ? 4 : 6});
	if (below(3) == 0) {
		const Large thing = oneOf(large);
		const int column = below(size - 1);
		// The ranges keep the thing inside and the top row free. Three rows in a board of five
		// start at row 0 or 1 and end at row 3 at most.
		Lay(level, thing, column, below(size - thing.rows));
	}
	if (below(3) == 0) {
		const int code = oneOf(dropped);
		level.DropperLocations.push_back({below(size), size - 1, true, {code, 1}, {{CellCode::Of(code).group, 3}}});
	}
	return level;
}

void AskForEverything(MainGamePlay& board)
{
	for (Level::Goal& goal : board.level->Goals)
		goal.left = Supply(board, goal.name);
}

std::string GoalOutOfReach(const MainGamePlay& board)
{
	const Level& level = *board.level;
	// The first goal that wants more than is left is reported. An empty text means that all can
	// still be met.
	for (const Level::Goal& goal : level.Goals)
		if (const int supply = Supply(board, goal.name); goal.left > supply)
			return goal.name + " asks for " + std::to_string(goal.left) + ", the board has " + std::to_string(supply);
	if (level.BananaLeftAll > level.BananaLeft + PlayPoolFactory::current->GetActiveFruitCount())
		return "a fruit is lost";
	return {};
}
