/*
 * Turns a recipe into a flat list of traits, each a kind with a value and an amount, so that
 * levels can be measured alike. AddTraits covers what follows from cells, goals, moves, colours
 * and stars, and the solver calls it again whenever it enters a changed recipe. LastingTraits
 * covers the lists and layers of the written level, and for a finished one also how they lie on
 * its map. KindNamed and ReadValue turn words and text into the same kinds and values, so both
 * sides must pack pairs alike.
 */
#include "recipes/Traits.h"

#include "check/Inspection.h"
#include "layout/Gallery.h"

#include <algorithm>

using enum Trait::Kind;

namespace {

// In the order of Trait::Kind, since KindNamed casts a position to a kind. The assertion below
// only checks the length, so a swapped pair of words would go unnoticed.
constexpr std::string_view KindWords[] = {"cells", "codes", "playing", "plain-share", "lone-torches", "goal", "spare",
    "idle", "unlit", "alone", "together", "goals", "counters", "fruit", "fruit-to-come", "moves", "colours", "stars",
    "two-stars", "three-stars", "star-ratio", "moves-at", "bonus", "entries", "horizontal-ropes", "vertical-ropes",
    "crocodiles", "fruit-exits", "seeds", "figures", "hairballs", "placed-leaves", "curtains", "top", "under",
    "droppers", "dropped", "capped", "covered-entries", "horizontal-ropes-by-holes", "vertical-ropes-by-holes",
    "crocodile-on", "seed-on", "figure-on", "empty-columns", "empty-top", "empty-bottom", "mirrored-outline",
    "mirrored"};
static_assert(std::size(KindWords) == static_cast<std::size_t>(Mirrored) + 1);

// Packs two numbers into one value. Pairs stay distinct as long as the second is from 0 to below
// PairBase.
std::int64_t Both(int first, int second)
{
	return first * Trait::PairBase + second;
}

void AddGoals(const Recipe& recipe, std::vector<Trait>& traits)
{
	constexpr int fire = GoalNamed("Fire");
	// Starts as all that the board holds. Each goal asked for is taken out in the loop, so what
	// remains afterwards is held but not asked for.
	Recipe::Holdings idle = recipe.Held();
	for (const Recipe::Goal& goal : recipe.goals) {
		traits.push_back({Goal, goal.name, goal.count});
		// With 12 on the board and a goal of 10, the spare is 2 and the idle amount becomes 0.
		const int spare = std::exchange(idle[goal.name], 0) - goal.count;
		if (spare > 0 && !IsEndless(goal.name))
			traits.push_back({Spare, goal.name, spare});
		if (goal.name == fire && goal.count == 0)
			traits.push_back({Unlit});
		// Takes each pair once, with the lower goal first, which is the order that ReadValue gives
		// to a pair.
		for (const Recipe::Goal& other : recipe.goals)
			if (goal.name < other.name)
				traits.push_back({Together, Both(goal.name, other.name)});
	}
	for (std::size_t goal = 0; goal < idle.size(); goal++)
		if (idle[goal] > 0)
			traits.push_back({Idle, static_cast<int>(goal), idle[goal]});
	const int goals = static_cast<int>(recipe.goals.size());
	if (goals == 1)
		traits.push_back({Alone, recipe.goals[0].name});
	traits.push_back({Goals, goals, goals});
	traits.push_back({Counters, goals + (recipe.fruit > 0)});
}

// How its lists lie on its map, and its outline.
void AddDrawing(const Inspection& board, std::vector<Trait>& traits)
{
	const Level& level = board.level;
	const auto addIf = [&](bool holds, Trait::Kind kind) {
		if (holds)
			traits.push_back({kind});
	};
	const auto isOpen = [&](int column, int row) {
		return board.IsHole(column, row) || board.Code(column, row) == CellCodes::Gap;
	};
	// Row 0 is the bottom, so row + 1 is the cell above the entry.
	for (const DropLocation& entry : level.DropLocations)
		addIf(!board.IsHole(entry.column, entry.row + 1), CoveredEntries);
	// A horizontal rope is tested against its own cell and the one above, a vertical one against
	// its own and the next column. Each rope adds at most one trait.
	for (const DropLocation& rope : level.HorizontalRopes)
		addIf(isOpen(rope.column, rope.row) || isOpen(rope.column, rope.row + 1), HorizontalRopesByHoles);
	for (const DropLocation& rope : level.VerticalRopes)
		addIf(isOpen(rope.column, rope.row) || isOpen(rope.column + 1, rope.row), VerticalRopesByHoles);

	std::set<int> columns, rows; // that have a cell
	board.ForCells([&](int column, int row, int code) {
		if (code == CellCodes::NoCell)
			return;
		columns.insert(column);
		rows.insert(row);
		if (HasCell(level.Chrocodiles, column, row))
			traits.push_back({CrocodileOn, code});
		if (HasCell(level.LeavesSpreadDrop, column, row))
			traits.push_back({SeedOn, code});
		// Adds a trait for each cell under a figure, so one that covers four cells adds four.
		for (const Sheet& figure : board.figures)
			if (figure.Covers(column, row))
				traits.push_back({FigureOn, code});
	});
	// Has to follow the walk over the cells, which fills both sets. If both outer columns are
	// empty, the trait is added twice.
	for (const int column : {0, level.Columns - 1})
		addIf(!columns.contains(column), EmptyColumns);
	addIf(!rows.contains(level.Rows - 1), EmptyTop);
	addIf(!rows.contains(0), EmptyBottom);
	addIf(HasMirroredOutline(level), MirroredOutline);
	addIf(IsMirroredCodeByCode(level), Mirrored);
}

} // namespace

Trait::Kind Trait::KindNamed(std::string_view word)
{
	const auto found = std::ranges::find(KindWords, word);
	if (found == std::end(KindWords))
		throw std::invalid_argument("no such trait: " + std::string(word));
	return static_cast<Kind>(found - std::begin(KindWords));
}

std::int64_t Trait::ReadValue(const std::string& text)
{
	// Goals joined by a plus may come in either order: "blue+red" and "red+blue" both pack 19 for
	// red before 20 for blue.
	if (const std::size_t plus = text.find('+'); plus != text.npos) {
		const int one = GoalNamed(text.substr(0, plus)), other = GoalNamed(text.substr(plus + 1));
		return Both(std::min(one, other), std::max(one, other));
	}
	// The order of the two numbers is kept here. The first stoi can take the whole text, as it
	// stops at the stroke.
	if (const std::size_t stroke = text.find('/'); stroke != text.npos)
		return Both(std::stoi(text), std::stoi(text.substr(stroke + 1)));
	// Text that does not begin with a letter is read as a number, which lets negative codes
	// through. Empty text throws from at.
	return std::isalpha(text.at(0)) ? GoalNamed(text) : std::stoi(text);
}

// Appends without clearing, so a caller that reuses its vector has to empty it first.
void AddTraits(const Recipe& recipe, std::vector<Trait>& traits)
{
	for (const Recipe::Portion& portion : recipe.cells) {
		traits.push_back({Cells, portion.code, portion.count});
		traits.push_back({Codes, portion.code});
	}
	if (const int plain = recipe.Plain(); plain > 0)
		traits.push_back({Cells, CellCodes::Plain, plain});
	traits.push_back({Playing, 0, recipe.Playing()});
	// Percent of the playing cells, rounded to the nearest: 30 plain of 80 give 200 * 30 / 80 =
	// 75, then 76 / 2 = 38. The max avoids a division by 0.
	traits.push_back({PlainShare, 0, (200 * recipe.Plain() / std::max(recipe.Playing(), 1) + 1) / 2});
	for (const int torch : SmallTorches)
		if (recipe.Count(torch) > 0 && recipe.Count(torch + 1) == 0)
			traits.push_back({LoneTorches, torch, recipe.Count(torch)});
	AddGoals(recipe, traits);
	if (recipe.fruit > 0)
		traits.push_back({Fruit, recipe.fruit, recipe.fruit});
	if (recipe.fruit > recipe.Fruits())
		traits.push_back({FruitToCome, 0, recipe.fruit - recipe.Fruits()});

	traits.push_back({Moves, recipe.moves, recipe.moves});
	traits.push_back({Colours, recipe.colours, recipe.colours});
	traits.push_back({Stars, Both(recipe.twoStars, recipe.threeStars)});
	traits.push_back({TwoStars, recipe.twoStars, recipe.twoStars});
	traits.push_back({ThreeStars, recipe.threeStars, recipe.threeStars});
	// In thousandths, rounded to the nearest by adding half the divisor: 3000 and 5000 give
	// 5001500 / 3000 = 1667. Two stars must not be 0, nor may the moves below.
	const int ratio = (1000 * recipe.threeStars + recipe.twoStars / 2) / recipe.twoStars;
	traits.push_back({StarRatio, ratio, ratio});
	traits.push_back({MovesAt, recipe.colours, recipe.moves});
	const int bonus = recipe.threeStars / recipe.moves;
	traits.push_back({Bonus, bonus, bonus});
}

std::vector<Trait> LastingTraits(const Recipe& recipe)
{
	const Inspection board(*recipe.written);
	const Level& level = board.level;
	std::vector<Trait> traits;
	// Leaves out amounts of 0 or false, so absent things add no trait; true becomes an amount of
	// 1.
	const auto add = [&](Trait::Kind kind, auto amount, int value = 0) {
		if (amount != decltype(amount){})
			traits.push_back({kind, value, static_cast<int>(amount)});
	};
	add(Entries, level.DropLocations.size());
	add(HorizontalRopes, level.HorizontalRopes.size());
	add(VerticalRopes, level.VerticalRopes.size());
	add(Crocodiles, level.Chrocodiles.size());
	add(FruitExits, level.FruitDrop.size());
	add(Seeds, level.LeavesSpreadDrop.size());
	add(Figures, recipe.furniture.figures);
	add(Hairballs, recipe.furniture.hairballs);
	add(Curtains, board.curtains.size());
	for (const DropLocation& placement : level.AllDrop)
		add(PlacedLeaves, placement.dropName->ends_with("Leaves"));
	board.ForCells([&](int column, int row, int) {
		add(Top, level.MapTop(column, row) != 0, level.MapTop(column, row));
		add(Under, level.MapDown(column, row) != 0, level.MapDown(column, row));
	});
	add(Droppers, level.DropperLocations.size());
	for (const DropperLocation& dropper : level.DropperLocations) {
		for (const int code : dropper.dropList)
			add(Dropped, 1, code);
		// Steps by two, because only the first entry of each two is used as the value.
		for (std::size_t i = 0; i < dropper.dropMax.size(); i += 2)
			add(Capped, 1, dropper.dropMax[i]);
	}
	// Only a finished level has a map on which the places of its lists can be judged.
	if (recipe.written->finished)
		AddDrawing(board, traits);
	return traits;
}
