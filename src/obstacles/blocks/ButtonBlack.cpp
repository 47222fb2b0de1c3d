#include "obstacles/blocks/ButtonBlack.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "level/Level.h"
#include "obstacles/CollectItemController.h"
#include "pieces/Effects.h"

namespace {

// Clockwise: the four sides, then the four corners. Corner i lies between the sides i and i + 1.
constexpr std::size_t Sides = 4;
constexpr Cell Ways[2 * Sides] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}, {1, 1}, {1, -1}, {-1, -1}, {-1, 1}};

const auto buttonBlackDescription = Describe<ButtonBlack, Frog>("ButtonBlack")
                                        .Field("Threads", &ButtonBlack::ConnectPic)
                                        .Field("ExplodeTime", &ButtonBlack::explodeTime)
                                        .Operation("OnHitForce", &ButtonBlack::OnHitForce);

// The tens of a button's code are its group; those that a level places by name are all of one. 0 for other cells.
int GroupOf(int column, int row)
{
	const Level& level = *MainGamePlay::current->level;
	const bool isButton = level.IsOnBoard(column, row) && dynamic_cast<ButtonBlack*>(level.BlockMap(column, row).Get());
	return isButton ? level.GetLevelMapCodeAtLocation(column, row) / 10 : 0;
}

} // namespace

// A thread runs straight where it can, and across a corner only where nothing lies between.
void ButtonBlack::SetConnect()
{
	const int group = GroupOf(column, row);
	for (std::size_t i = 0; i < std::size(Ways); i++)
		Connect[i] = group != 0 && GroupOf(column + Ways[i].Column, row + Ways[i].Row) == group;
	for (std::size_t side = 0; side < Sides; side++)
		if (Connect[side] || Connect[(side + 1) % Sides])
			Connect[Sides + side] = false;
	for (std::size_t i = 0; i < std::size(Ways); i++)
		if (ConnectPic[i])
			ConnectPic[i]->SetActive(Connect[i]);
}

void ButtonBlack::React(const BlockHit& hit)
{
	if (isTorn || !NoteHit(LongGuardTime))
		return;
	if (hit.force == Force::Piercing || HitLives < 2) {
		Tear();
		return;
	}
	LoseLife();
	Effects::Animate(*object, "DotHit");
}

void ButtonBlack::OnHitForce()
{
	if (!isTorn)
		Tear();
}

void ButtonBlack::Tear()
{
	isTorn = true;
	ShowBreak();
	// From here on only the effect is seen.
	object->ForEach<SpriteRenderer>([](SpriteRenderer* picture) { picture->enabled = false; });
	FreeCells();
	Run(PullThreads());
}

Routine ButtonBlack::PullThreads()
{
	MainGamePlay& board = *MainGamePlay::current;
	const Hold hold = board.holds.Take("a thread", explodeTime + 1);
	co_await Seconds(explodeTime);
	for (std::size_t i = 0; i < std::size(Ways); i++) {
		if (!Connect[i])
			continue;
		auto* next =
		    dynamic_cast<ButtonBlack*>(board.level->GetBlockAtLocation(column + Ways[i].Column, row + Ways[i].Row));
		if (next && !next->isTorn)
			next->Tear();
	}
	CollectItemController::MarkBroken(*object);
	object->Destroy();
}
