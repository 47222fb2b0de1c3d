// What a projectile flies to: whatever brings the open goals forward.

#include "level/AnyOf.h"
#include "level/GoalKind.h"
#include "level/Level.h"
#include "level/Machines.h"
#include "obstacles/blocks/CandyBox.h"
#include "obstacles/blocks/SugarStrandMonster.h"
#include "obstacles/CollectItemController.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/Projectiles.h"

#include <algorithm>
#include <vector>

namespace {

using Projectiles::Shot;
using Found = std::vector<Object*>;

// What inCell(column, row) names, all over the board.
template <class InCell>
Found Search(InCell&& inCell)
{
	// Goes through the columns from 0 and through each from row 0, so the order of the finds is
	// fixed. Null is left out. The same object can be in the list twice, as when one piece blocks
	// two fruits.
	const Level& level = TheLevel();
	Found found;
	for (int column = 0; column < level.Columns; column++)
		for (int row = 0; row < level.Rows; row++)
			if (Object* object = inCell(column, row))
				found.push_back(object);
	return found;
}

template <class Thing>
Object* ObjectOf(Thing* thing)
{
	// Lets a search pass on a missing piece or block as null, which Search then drops.
	return thing ? thing->object : nullptr;
}

// A piece that a hit can reach and that nobody else flies to.
CandyController* FreePiece(int column, int row)
{
	CandyController* piece = TheLevel().GetJewel(column, row, true);
	const bool isFree = piece && piece->IsLanded && piece->FeelsHits() && !piece->IsButterflyAttack;
	return isFree && !Board().IsCurtain(column, row) ? piece : nullptr;
}

Block* FreeBlock(const Shot& shot, int column, int row)
{
	Block* block = TheLevel().GetBlockAtLocation(column, row);
	if (!block || block->IsButterflyAttack || !block->TakesProjectiles() || !block->FeelsHits())
		return nullptr;
	// Candy boxes are passed over just for shots that spare trophies; for others they are blocks
	// like the rest.
	const bool isSpared = shot.sparesTrophies && dynamic_cast<const CandyBox*>(block);
	return Board().IsCurtain(column, row) || isSpared ? nullptr : block;
}

const Frog* CrateAt(int column, int row)
{
	return dynamic_cast<const Frog*>(TheLevel().GetBlockAtLocation(column, row));
}

// A crate in the cell goes before the piece.
Object* CrateOrPiece(const Shot& shot, int column, int row)
{
	// If the crate cannot be hit now, the cell gives nothing. The piece is not tried in its place.
	return CrateAt(column, row) ? ObjectOf(FreeBlock(shot, column, row)) : ObjectOf(FreePiece(column, row));
}

// The first thing that keeps a fruit from falling.
Object* BelowFruit(const Shot& shot, const CandyController& fruit)
{
	const Level& level = TheLevel();
	// A locked fruit would stay where it is even with a free way below, so it is the target
	// itself.
	if (fruit.IsLocked())
		return fruit.object;
	const int column = fruit.Column();
	// Rows count down to 0 at the bottom. The walk begins in the fruit's own cell, because a block
	// may be there too. With a fruit in row 4, a null cell in row 3 and a free piece in row 2, and
	// nothing to hit in row 4, it returns the piece in row 2.
	for (int row = fruit.Row(); row >= 0; row--) {
		if (level.IsNullCell(column, row))
			continue;
		CandyController* piece = FreePiece(column, row);
		// A piece with a ghost in its cell is not taken; the cell's block is tried next, then the
		// row below.
		if (piece && !level.GetGhostAtLocation(column, row))
			return piece->object;
		if (Block* block = FreeBlock(shot, column, row))
			return block->object;
	}
	return nullptr;
}

Found ForFruits(const Shot& shot)
{
	return Search([&shot](int column, int row) -> Object* {
		const CandyController* fruit = TheLevel().GetJewel(column, row, true);
		// FreePiece is not asked here: the fruit need not be landed or feel hits, since the target
		// is mostly something below it.
		const bool waits = fruit && fruit->IsFruit() && !fruit->IsButterflyAttack && !Board().IsCurtain(column, row);
		return waits ? BelowFruit(shot, *fruit) : nullptr;
	});
}

// Dirt and hard lily pads are always in the way.
Found ForPieces(std::string_view goal)
{
	return Search([goal](int column, int row) -> Object* {
		const CandyController* piece = FreePiece(column, row);
		const bool counts = piece && (piece->GoalName() == goal || piece->IsDirt() || piece->IsLilipadHard());
		return counts ? piece->object : nullptr;
	});
}

Found ForLeaves(const Shot& shot)
{
	return Search([&shot](int column, int row) -> Object* {
		const Level& level = TheLevel();
		const Frog* crate = CrateAt(column, row);
		// Leaves count in the cell as well as on the crate itself. A cell for which
		// GetTopReinforceLevelBool is true is left out, whatever leaves it has.
		const bool hasLeaves = level.GetLeavesAtLocation(column, row) || (crate && crate->LeavesLevel > 0);
		return hasLeaves && !level.GetTopReinforceLevelBool(column, row) ? CrateOrPiece(shot, column, row) : nullptr;
	});
}

Found ForSpreadingLeaves(const Shot& shot)
{
	return Search([&shot](int column, int row) -> Object* {
		const Level& level = TheLevel();
		// A crate is a target here whether or not it has leaves.
		if (CrateAt(column, row))
			return ObjectOf(FreeBlock(shot, column, row));
		CandyController* piece = level.GetJewel(column, row);
		// A cell that has spread leaves already would bring this goal no further. Elsewhere a
		// piece must feel hits, unless the shot brings leaves along: then the leaves count and not
		// the hit.
		const bool isCovered = level.GetLeavesSpreadAtLocation(column, row) || Board().IsCurtain(column, row);
		return piece && !isCovered && (piece->FeelsHits() || shot.spreadsLeaves) ? piece->object : nullptr;
	});
}

// Buried figures: whatever lies over them.
Found ForFigures(const Shot& shot)
{
	return Search([&shot](int column, int row) -> Object* {
		const Level& level = TheLevel();
		// A figure with neither crate nor leaves over it gives no target.
		const bool isCovered = CrateAt(column, row) || level.GetLeavesAtLocation(column, row);
		const bool hasFigure = level.GetPenguinCoverAtLocation(column, row);
		return hasFigure && isCovered ? CrateOrPiece(shot, column, row) : nullptr;
	});
}

// Monsters first, then snakes and the obstacles that the goal asks for, then any other.
Found ForObstacles(const Shot& shot, std::string_view goal)
{
	// A single free monster is enough to keep all blocks out of the choice.
	Found monsters = Search([](int column, int row) -> Object* {
		const FlyingMonster* monster = TheLevel().GetGhostAtLocation(column, row);
		return monster && !monster->IsButterflyAttack ? monster->object : nullptr;
	});
	if (!monsters.empty())
		return monsters;
	Found blocks = Search([&shot](int column, int row) { return ObjectOf(FreeBlock(shot, column, row)); });
	Found wanted;
	// Snakes are wanted under any goal, other blocks just when their marker bears its name. If
	// none is wanted, every free block will do, so a shot still has something to hit.
	std::ranges::copy_if(blocks, std::back_inserter(wanted), [goal](const Object* block) {
		const auto* marker = block->Get<CollectItemController>();
		return block->Get<SugarStrandMonster>() || (marker && marker->ObstacleName == goal);
	});
	return wanted.empty() ? blocks : wanted;
}

Found ForGoal(const Shot& shot, std::string_view goal)
{
	// A goal of time bombs passes the names below as well and ends in ForObstacles, which puts
	// monsters first.
	const GoalKind* kind = GoalKind::Find(goal);
	// Time bombs are no targets: bats throw more and more of them, so the bats go first.
	if (kind && kind->piece && kind->piece != PieceKind::TimeBomb)
		return ForPieces(goal);
	if (goal == "Leaves")
		return ForLeaves(shot);
	if (goal == "LeavesSpread")
		return ForSpreadingLeaves(shot);
	if (goal == "Penguin")
		return ForFigures(shot);
	return ForObstacles(shot, goal);
}

// The last open one goes first.
std::string OpenGoal()
{
	const Level& level = TheLevel();
	// With 3, 0 and 2 left in the list, the third goal is taken; once that is done, the first.
	// Spreading leaves without an entry in the list come after all of these.
	for (auto goal = level.Goals.rbegin(); goal != level.Goals.rend(); ++goal)
		if (goal->left > 0)
			return goal->name;
	return level.LeavesSpreadNum > 0 ? "LeavesSpread" : "";
}

} // namespace

// Tries fruits, then the open goal, then a random power-up and at last a random plain piece. Each
// step is reached when the one before found nothing.
Projectiles::Target Projectiles::Choose(const Shot& shot)
{
	const Level& level = TheLevel();
	// The first find is taken and not a random one, so shots work on the same fruit until its way
	// is free or its target is claimed.
	if (level.BananaLeftAll > 0)
		if (const Found found = ForFruits(shot); !found.empty())
			return {.object = found[0], .freesFruit = true};

	const std::string goal = OpenGoal();
	if (Object* object = AnyOf(ForGoal(shot, goal), "target"))
		return {.object = object, .spreadsLeaves = goal == "LeavesSpread" && shot.spreadsLeaves};

	// These pieces serve no goal. If both calls give null, the target stays empty, which tells the
	// caller that nothing is there to hit.
	CandyController* piece = level.GetRandomPowerUpJewel();
	return {.object = ObjectOf(piece ? piece : level.GetRandomNonePowerUpJewel())};
}
