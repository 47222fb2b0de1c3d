#include "board/Judge.h"

#include "board/Dealing.h"
#include "board/Ending.h"
#include "board/MainGamePlay.h"
#include "board/Refill.h"
#include "engine/core/World.h"
#include "level/Level.h"

static constexpr float ClocksRunOn = 0.5f; // after the board has come to rest

void Judge::Step()
{
	if (board.GameMode != GameModes::Play || board.IsAnythingUnderWay())
		return;
	const Level& level = *board.level;
	pause += Time::FixedStep;
	const std::pair now = {level.Version(), changes};
	if (last == now)
		return;
	last = now;

	hasMove = true;
	board.refill->AllowFruit();
	if (!board.BombsRunOut().empty())
		board.ending->BombsAtZero();
	else if (!board.IsTimed() && board.MovesLeft <= 0)
		board.ending->OutOfMoves();
	else if (level.HasMove())
		fruitlessDeals = 0;
	else if (!board.dealing->EnsureMove(fruitlessDeals++))
		hasMove = !!level.FindButterflyPair(); // if false, the clocks run on: a monster may fly away and free a piece
}

void Judge::PlayerHasMoved()
{
	fruitlessDeals = 0;
	pause = 0;
}

bool Judge::IsPlayerAwaited() const
{
	return hasMove && pause > ClocksRunOn && !board.holds.Any();
}
