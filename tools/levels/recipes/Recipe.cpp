/*
 * Reads a written level into counts of cells and goals, lets those counts be changed, and writes
 * the result back as lines of level text. A finished level is counted off its map, any other is
 * taken from the cells that it needs. Plain cells are left out of the list and worked out as the
 * rest of the board. Held adds what the furniture brings to what GoalsOf gives for each code. The
 * written level is kept by pointer and read again later, so it must outlive the recipe.
 */
#include "recipes/Recipe.h"

#include "check/Inspection.h"
#include "layout/Brief.h"
#include "LevelFiles.h"

#include <algorithm>
#include <unordered_map>

using namespace CellCodes;

namespace {

constexpr int Entrances[] = {101, 103, 105, 107, 201, 203};
// Anchor and filler. Two anchors share filler 53, so its count has to be moved by a difference and
// cannot be set from one anchor alone.
constexpr std::pair<int, int> FillerOf[] = {{36, 37}, {52, 53}, {86, 53}, {54, 55}, {1052, 1053}, {1054, 1055}};
constexpr std::pair<std::string_view, int> Givers[] = {
    {"blue", 400}, {"green", 401}, {"red", 402}, {"pink", 403}, {"yellow", 404}, {"random", 408}, {"Mail", 5020}};

// Keeps the portions sorted by code, one for each code, and drops a portion whose count falls to 0
// or below. The binary search needs that order, and HasCellsOf can compare lists directly because
// equal contents make equal lists.
void Put(std::vector<Recipe::Portion>& cells, int code, int count)
{
	const auto place = std::ranges::lower_bound(cells, code, {}, &Recipe::Portion::code);
	if (place == cells.end() || place->code != code) {
		if (count > 0)
			cells.insert(place, {code, count});
	} else if (count > 0) {
		place->count = count;
	} else {
		cells.erase(place);
	}
}

Recipe::Furniture FurnitureOf(const WrittenLevel& written)
{
	const Inspection board(written);
	Recipe::Furniture furniture;
	board.ForCells([&](int column, int row, int code) {
		// Cells whose own code has leaves are passed over, since Held adds what the codes give on
		// top of this.
		furniture.leaves += board.HasLeaves(column, row) && !HasLeaves(code);
		furniture.hairballs += board.HasHairBall(column, row);
	});
	const auto bury = [&](const std::string& name, int count) {
		furniture.figures += count;
		furniture.figureCells += count * FigureSize(name).Column * FigureSize(name).Row;
	};
	for (const Sheet& figure : board.figures)
		bury(figure.name, 1);
	// Without figures on the board, the placements asked for stand in for them; taking both would
	// count figures twice.
	if (board.figures.empty())
		for (const LevelNeeds::Placement& placement : written.needs.placements)
			if (placement.name.starts_with("Penguin"))
				bury(placement.name, placement.count);
	return furniture;
}

} // namespace

Recipe::Recipe(const WrittenLevel& written)
    : written(&written),
      furniture(FurnitureOf(written)),
      fruit(written.level.BananaCount),
      moves(written.level.MaxMoves),
      colours(written.level.JewelTypes),
      twoStars(written.level.Score2Star),
      threeStars(written.level.Score3Star)
{
	const Level& level = written.level;
	if (written.finished)
		Inspection(written).ForCells([&](int, int, int code) { Put(cells, code, Count(code) + 1); });
	else
		for (const auto& [code, count] : written.needs.cells)
			Put(cells, code, count);
	// Plain() subtracts every portion from the board, so a plain portion left in the list would be
	// missing from its result.
	Put(cells, CellCodes::Plain, 0);
	// Names and counts take turns in one list. A last name without a count is passed over, and an
	// unknown name throws.
	for (std::size_t i = 0; i + 1 < level.ObstacleName.size(); i += 2)
		goals.push_back({GoalNamed(level.ObstacleName[i]), std::stoi(level.ObstacleName[i + 1])});
}

int Recipe::Count(int code) const
{
	const auto found = std::ranges::find(cells, code, &Portion::code);
	return found == cells.end() ? 0 : found->count;
}

int Recipe::Plain() const
{
	int plain = written->level.Columns * written->level.Rows;
	for (const Portion& portion : cells)
		plain -= portion.count;
	return plain;
}

int Recipe::Playing() const
{
	return written->level.Columns * written->level.Rows - Count(NoCell) - Count(Gap);
}

int Recipe::Amount(int code) const
{
	if (code != FirstTeleporter)
		return Count(code);
	// Counts the entrance codes present, not their cells, as each code stands for one pair.
	return static_cast<int>(std::ranges::count_if(cells, IsEntrance, &Portion::code));
}

void Recipe::SetAmount(int code, int amount)
{
	if (code == FirstTeleporter) {
		// An amount of 2 puts one cell each of 101 to 104 and takes the other pairs out. Anything
		// above 6 still gives six pairs.
		for (const int entrance : Entrances) {
			Put(cells, entrance, amount > 0);
			Put(cells, entrance + 1, amount > 0);
			amount--;
		}
		return;
	}
	// Taken before Put changes the count. If an anchor of 2 by 2 cells goes from 1 to 3, more is 2
	// and its filler grows by 2 * 3 = 6.
	const int more = std::max(amount, 0) - Count(code);
	Put(cells, code, amount);
	for (const auto& [anchor, filler] : FillerOf)
		if (anchor == code)
			Put(cells, filler, Count(filler) + more * (Footprint(code).Column * Footprint(code).Row - 1));
}

bool Recipe::HasCellsOf(const Recipe& other) const
{
	// Compares which goals are asked for but not their counts, so a recount alone does not make
	// the cells differ.
	return cells == other.cells && fruit == other.fruit && GoalSet() == other.GoalSet();
}

void Recipe::TakeCellsOf(const Recipe& other)
{
	cells = other.cells;
	fruit = other.fruit;
	goals = other.goals;
}

Recipe::Holdings Recipe::Held() const
{
	constexpr int leaves = GoalNamed("Leaves"), figures = GoalNamed("Penguin"), hairballs = GoalNamed("HairBall"),
	              spreading = GoalNamed("LeavesSpread");
	Holdings held{};
	held[leaves] = furniture.leaves;
	held[figures] = furniture.figures;
	held[hairballs] = furniture.hairballs;
	held[spreading] = written->level.LeavesSpreadDrop.empty() ? 0 : Playing();
	for (const Portion& portion : cells)
		for (const Goal& goal : GoalsOf(portion.code))
			held[goal.name] += goal.count * portion.count;
	return held;
}

bool Recipe::Asks(int goal) const
{
	return GoalSet() >> goal & 1;
}

std::uint32_t Recipe::GoalSet() const
{
	// The 32 goals just fill the 32 bits; one more name would need a wider type here and in
	// IsEndless.
	std::uint32_t set = 0;
	for (const Goal& goal : goals)
		set |= 1u << goal.name;
	return set;
}

std::vector<std::pair<std::string, std::string>> Recipe::Lines() const
{
	const Level& level = written->level;
	std::string palette = std::to_string(colours);
	if (level.Colors != Level().Colors)
		for (const std::string& colour : level.Colors)
			palette += " " + colour;
	std::vector<std::pair<std::string, std::string>> lines = {{"moves", std::to_string(moves)}, {"colours", palette},
	    {"stars", std::to_string(twoStars) + " " + std::to_string(threeStars)}};
	if (!isOpen)
		return lines;

	std::string census;
	std::vector<Portion> all = cells;
	Put(all, CellCodes::Plain, Plain());
	for (const Portion& portion : all)
		census += (census.empty() ? "" : " ") + CodeText(portion.code) + "*" + std::to_string(portion.count);
	lines.emplace_back("needs cells", census);
	lines.emplace_back("fruit", fruit ? std::to_string(fruit) + " " + std::to_string(level.BananaHaveMax) : "");

	// Goals that stay keep their order, and with it a word that has no count.
	if (const Recipe before(*written); before.GoalSet() != GoalSet() ||
	    !std::ranges::is_permutation(goals, before.goals, {}, &Goal::count, &Goal::count)) {
		std::vector<Goal> sorted = goals;
		std::ranges::sort(sorted, {}, &Goal::name);
		std::string text;
		for (const Goal& goal : sorted)
			text += (text.empty() ? "" : " ") + std::string(GoalNames[goal.name]) + " " + std::to_string(goal.count);
		lines.emplace_back("goals", text);
	}
	return lines;
}

const std::vector<Recipe::Goal>& GoalsOf(int code)
{
	// Worked out once for each code. References handed out stay valid as the map grows, because
	// rehashing does not move its elements.
	static std::unordered_map<int, std::vector<Recipe::Goal>> known;
	const auto [place, isNew] = known.try_emplace(code);
	if (isNew) {
		// Wherever a recipe has tiles, they are those of mystery puzzles.
		Level mystery;
		mystery.PuzzleType = mystery.PuzzleType2 = mystery.PuzzleType3 = mystery.PuzzleType4 = 10;
		// Endless goals are left to the Givers below, which add 1 for each piece; taking them here
		// too could list a goal twice.
		for (const std::string_view goal : GoalNames)
			if (const int count = Gives(mystery, code, goal); count > 0 && !IsEndless(GoalNamed(goal)))
				place->second.push_back({GoalNamed(goal), count});
		for (const auto& [goal, giver] : Givers)
			if (giver == code)
				place->second.push_back({GoalNamed(goal), 1});
	}
	return place->second;
}

bool IsEndless(int goal)
{
	static const std::uint32_t endless = [] {
		std::uint32_t set = 1u << GoalNamed("white");
		for (const auto& [name, giver] : Givers)
			set |= 1u << GoalNamed(name);
		return set;
	}();
	return endless >> goal & 1;
}
