// What a level still asks for, and who else waits for it.

#include "board/MainGamePlay.h"
#include "level/CellCode.h"
#include "level/Level.h"
#include "level/Machines.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>

bool Level::StillAsksFor(std::string_view goal) const
{
	return std::ranges::any_of(Goals, [goal](const Goal& one) { return one.name == goal && one.left > 0; });
}

// A gun under a cover counts as waiting here, though CurtainsCollect passes it over.
bool Level::IsWaitedFor(std::string_view goal) const
{
	const auto waits = [goal](const Collector* one) { return one && !one->IsFull() && one->TargetName == goal; };
	return StillAsksFor(goal) || std::ranges::any_of(curtains, waits) || std::ranges::any_of(rocketguns, waits);
}

Level::Goal Level::GoalAt(std::size_t slot) const
{
	Goal goal = slot < Goals.size() ? Goals[slot] : Goal();
	if (goal.name == "LeavesSpread") {
		// Only the copy changes. With a most of 40, 10 cells covered and 4 of them sown, left is
		// 30 and most becomes 36; taken in the other order, left would be 26.
		goal.left = goal.most - LeavesSpreadNum;
		// What was sown before the first move is not the player's doing.
		goal.most -= static_cast<int>(LeavesSpreadDrop.size());
	}
	return goal;
}

bool Level::MapContainsBlocks() const
{
	if (std::ranges::any_of(Goals, [](const Goal& goal) { return goal.left > 0; }))
		return true;
	if (LeavesSpreadNum == 0)
		return false;
	// Without a goal that says how far they must go, spreading leaves are never done.
	const auto goal = std::ranges::find(Goals, "LeavesSpread", &Goal::name);
	return goal == Goals.end() || LeavesSpreadNum < goal->most;
}

// Calls visit(Block&) for each tile of a puzzle, 1 to 4, or of all of them, 0.
template <class Visit>
static void ForTiles(const Level& level, int puzzle, Visit&& visit)
{
	for (int column = 0; column < level.Columns; column++)
		for (int row = 0; row < level.Rows; row++) {
			// The hundreds of a tile's code tell its puzzle: 205 would belong to puzzle 3, since
			// 205 / 100 is 2. A cell whose block has gone is passed over.
			const int code = level.GetLevelMapItemAtLocation(column, row);
			if (CellCode::Of(code).kind != CellCode::PuzzleTile || (puzzle && code / 100 != puzzle - 1))
				continue;
			if (Block* block = level.GetBlockAtLocation(column, row))
				visit(*block);
		}
}

static bool IsResolved(const Block& block)
{
	// Any other block counts as unresolved. GetBlockAtLocation gives the upper block, so a cover
	// over a tile keeps its puzzle open until it goes.
	const auto* tile = dynamic_cast<const PuzzleTile*>(&block);
	return tile && tile->IsResolved();
}

bool Level::IsPuzzleSolved(int puzzle) const
{
	bool solved = true;
	ForTiles(*this, puzzle, [&](const Block& tile) { solved &= IsResolved(tile); });
	return solved;
}

int Level::GetMapContainsPuzzle() const
{
	int open = 0;
	ForTiles(*this, 0, [&](const Block& tile) { open += !IsResolved(tile); });
	return open;
}

void Level::RevealPuzzles(int puzzle)
{
	// A tile that is revealed may put something else into its cell.
	std::vector<Ref<PuzzleTile>> tiles;
	ForTiles(*this, puzzle, [&](Block& block) {
		if (auto* tile = dynamic_cast<PuzzleTile*>(&block))
			tiles.push_back(tile);
	});
	// Each reference is tested again, because an earlier Reveal may have emptied it.
	for (const Ref<PuzzleTile>& tile : tiles)
		if (tile)
			tile->Reveal();
}

bool Level::TakesFruit(int most) const
{
	const int fruits = PlayPoolFactory::current->GetActiveFruitCount();
	// Both limits hold: with a most of 2 and a BananaHaveMax of 1, a single fruit on the board
	// already stops the next.
	return BananaLeft >= 1 && fruits <= most && fruits < BananaHaveMax;
}

bool Level::GoalsMet() const
{
	const int score = MainGamePlay::current->Score;
	// A score of 0 never wins, even where TargetScore is 0.
	if (score == 0 || score < TargetScore || MapContainsBlocks())
		return false;
	if (AsksForPuzzles() && GetMapContainsPuzzle() > 0)
		return false;
	return BananaLeft < 1 && PlayPoolFactory::current->GetActiveFruitCount() < 1;
}

std::vector<Collector*> Level::CurtainsCollect(std::string_view goal)
{
	std::vector<Collector*> collectors;
	const auto waits = [goal](const Collector* one) { return one && one->TargetName == goal; };
	if (const auto found = std::ranges::find_if(curtains, waits); found != curtains.end()) {
		// Fetched before erase, which makes the iterator invalid. A full curtain leaves the list,
		// so that the next item goes to another, but it is still returned for the icon that flies
		// to it.
		Collector* curtain = *found;
		curtain->UpdateNum();
		if (curtain->IsFull())
			curtains.erase(found);
		collectors.push_back(curtain);
	}
	// A full gun stays in the list and is skipped; one under a cover gets nothing until MapTop is
	// 0 in its cell.
	const auto gun = std::ranges::find_if(rocketguns, [this, waits](const Collector* one) {
		return waits(one) && !one->IsFull() && !GetTopReinforceLevelBool(one->column, one->row);
	});
	if (gun != rocketguns.end()) {
		(*gun)->UpdateNum();
		collectors.push_back(*gun);
	}
	return collectors;
}
