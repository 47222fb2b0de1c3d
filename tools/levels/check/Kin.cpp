// The rules between levels: twins and shared lists are the same, and everything else is a drawing of its own.

#include "Inspection.h"

#include <algorithm>
#include <map>
#include <tuple>

namespace {

constexpr float NearCopy = 0.9f;
// Two boards that are this much alike however their cells are arranged cannot help looking the same.
constexpr float NoRoom = 0.8f;

// A board as the eye takes it: pushed into the top left corner, and without what only tells teleporters apart or
// fixes the colour of a piece.
class Drawing
{
public:
	explicit Drawing(const LevelDesign& level)
	{
		int left = Side, right = 0, top = 0;
		const auto forCells = [&](auto visit) {
			for (int column = 0; column < level.Columns; column++)
				for (int row = 0; row < level.Rows; row++)
					if (level.Map(column, row) != CellCodes::NoCell)
						visit(column, row);
		};
		forCells([&](int column, int row) {
			left = std::min(left, column);
			right = std::max(right, column);
			top = std::max(top, row);
		});
		forCells([&](int column, int row) {
			int look = level.Map(column, row);
			if (CellCodes::IsTeleporter(look))
				look = CellCodes::IsEntrance(look) ? 101 : 102;
			else if (CellCodes::IsFiller(look) || CellCodes::Footprint(look) != Cell{1, 1})
				look = look > 1000 ? 1053 : look == 36 || look == 37 ? 37 : look < 54 ? 53 : 55;
			else if (look >= -8 && look <= -3)
				look = CellCodes::Plain;
			look = (look * 32 + level.MapTop(column, row)) * 32 + level.MapDown(column, row);
			// From the bottom up: that is where boards differ first.
			const int line = (Side - 1 - top + row) * Side;
			cells[static_cast<std::size_t>(line + column - left)] = look;
			mirrored[static_cast<std::size_t>(line + right - column)] = look;
			census[look]++;
			size++;
		});
	}

	// The share of cells in which both agree, also seen in a mirror. Gives up, with 0, once it is sure to be below
	// `least`.
	float Likeness(const Drawing& other, float least) const
	{
		const auto mostDifferent = static_cast<int>((1 - least) * Side * Side) + 1;
		float best = 0;
		for (const Looks* looks : {&cells, &mirrored}) {
			int same = 0, different = 0;
			for (std::size_t i = 0; i < cells.size() && different <= mostDifferent; i++) {
				if ((*looks)[i] != other.cells[i])
					different++;
				else if (other.cells[i])
					same++;
			}
			if (same && different <= mostDifferent)
				best = std::max(best, static_cast<float>(same) / static_cast<float>(same + different));
		}
		return best;
	}

	// Nine cells in ten are alike, although what the boards hold leaves room for another drawing; or all of them.
	bool IsNearCopy(const Drawing& other, int gridCells) const
	{
		const float likeness = Likeness(other, NearCopy);
		if (likeness < NearCopy)
			return false;
		int unavoidable = 0;
		for (const auto& [look, count] : census)
			if (const auto found = other.census.find(look); found != other.census.end())
				unavoidable += std::max(0, count + found->second - gridCells);
		return likeness == 1 || static_cast<float>(unavoidable) < NoRoom * static_cast<float>(size);
	}

private:
	static constexpr int Side = 10;
	using Looks = std::array<int, Side * Side>;
	Looks cells = {};
	Looks mirrored = {};
	std::map<int, int> census;
	int size = 0;
};

int GridCells(const LevelDesign& one, const LevelDesign& other)
{
	return std::max(one.Columns * one.Rows, other.Columns * other.Rows);
}

bool HaveOneBoard(const LevelDesign& one, const LevelDesign& other)
{
	const auto sameList = [&](const NamedList& list) { return one.*list.cells == other.*list.cells; };
	const auto things = [](const LevelDesign& l) {
		return std::tie(l.Map, l.MapTop, l.MapDown, l.AllDrop, l.SuperCell, l.DropperLocations);
	};
	return things(one) == things(other) && std::ranges::all_of(NamedLists, sameList);
}

auto Settings(const LevelDesign& l)
{
	return std::tie(l.RealColums, l.FixColums, l.FixRow, l.DifficultyLevelGrade, l.ShowHint, l.PreSpawnLevel,
	    l.JewelTypes, l.Colors, l.MaxMoves, l.TimeLimit, l.TargetScore, l.Score2Star, l.Score3Star, l.Goals,
	    l.BombDropInterval, l.BombPhase, l.TimeBonusInterval, l.ButterflyDropInterval, l.LilipadDropInterval,
	    l.LilipadDropLevel, l.LilipadDropMax, l.LilipadDropColumn, l.GiftboxDropInterval, l.GiftboxDropType,
	    l.GiftboxDropLevel, l.BananaCount, l.BananaHaveMax, l.PuzzleType, l.PuzzleLock, l.PuzzleDegree, l.PuzzleHide,
	    l.SwitchLock, l.LaserRatio);
}

// The level whose map this one shares on purpose, else its own number.
int MapOwner(const Inspection& board)
{
	if (board.needs.mapOf)
		return board.needs.mapOf;
	return board.needs.boardOf ? board.needs.boardOf : board.level.LevelNumber;
}

void CheckTwins(Inspection& board, const std::map<int, const LevelDesign*>& numbers)
{
	const LevelNeeds& needs = board.needs;
	const auto find = [&](int number) -> const LevelDesign* {
		const auto found = numbers.find(number);
		if (found == numbers.end())
			board.Fault("twin", "there is no level " + std::to_string(number));
		return found != numbers.end() ? found->second : nullptr;
	};
	if (const LevelDesign* twin = needs.mapOf ? find(needs.mapOf) : nullptr; twin && twin->Map != board.level.Map)
		board.Fault("twin", "must have the map of level " + std::to_string(needs.mapOf));
	if (const LevelDesign* twin = needs.boardOf ? find(needs.boardOf) : nullptr)
		if (!HaveOneBoard(board.level, *twin) || Settings(board.level) != Settings(*twin))
			board.Fault("twin", "must be level " + std::to_string(needs.boardOf) + " in everything");
	for (const LevelNeeds::SameList& same : needs.sameLists) {
		const std::vector<DropLocation>* own = FindList(board.level, same.list);
		if (const LevelDesign* other = find(same.level); !own || (other && *own != *FindList(*other, same.list)))
			board.Fault("twin", "must have the '" + same.list + "' of level " + std::to_string(same.level));
	}
}

} // namespace

void CheckKin(std::vector<Inspection>& boards)
{
	std::map<int, const LevelDesign*> numbers;
	for (Inspection& board : boards)
		if (!numbers.emplace(board.level.LevelNumber, &board.level).second)
			board.Fault("number", "was written before");

	std::vector<std::pair<const Inspection*, Drawing>> before;
	for (Inspection& board : boards) {
		CheckTwins(board, numbers);
		Drawing drawing(board.level);
		for (const auto& [other, seen] : before)
			if (drawing.IsNearCopy(seen, GridCells(board.level, other->level)) && MapOwner(*other) != MapOwner(board))
				board.Fault("copy", "looks like level " + std::to_string(other->level.LevelNumber));
		before.emplace_back(&board, std::move(drawing));
	}
}
