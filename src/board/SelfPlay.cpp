/*
 * Gathers unbroken rest in fixed steps until testDelay is reached, then tries one move and counts
 * anew.
 */
#include "board/SelfPlay.h"

#include "board/Boosters.h"
#include "board/Hints.h"
#include "board/MainGamePlay.h"
#include "engine/core/World.h"
#include "pieces/CandyController.h"

void SelfPlay::Step()
{
	if (!board.testMode || board.GameMode != GameModes::Play)
		return;
	// One frame of unrest throws away the time gathered so far.
	waited = board.IsLanded && board.HasBegun() ? waited + Time::FixedStep : 0;
	if (waited < board.testDelay)
		return;
	waited = 0;
	if (board.testPass) {
		board.OnMove();
		board.boosters->Sweep();
	} else if (const Match& move = board.hints->Show()) {
		board.SwipeJewels(move.jewels[0], move.jewels[1]);
	}
}
