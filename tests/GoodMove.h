/*
 * Starts a script with one swipe if the board is in play and at rest and the last script is over;
 * at other times a call does nothing.
 */
#pragma once

// A finger that swipes a good move whenever the board rests.

#include "board/MainGamePlay.h"
#include "engine/run/Script.h"
#include "level/Level.h"
#include "pieces/CandyController.h"

inline void SwipeGoodMove(MainGamePlay& board, Script& finger)
{
	if (!finger.IsOver() || board.GameMode != GameModes::Play || board.WhyNotAtRest())
		return;
	const Match move = board.level->GetHintList();
	if (!move)
		return;
	// Column before row: jewels at column 2, row 3 and column 3, row 3 give "swipe world 2 3 3 3
	// 5".
	std::string steps = "swipe world";
	for (const std::size_t i : {0, 1})
		steps += " " + std::to_string(move.jewels[i]->Column()) + " " + std::to_string(move.jewels[i]->Row());
	finger = Script(steps + " 5\nwait 2");
	finger.Play();
}
