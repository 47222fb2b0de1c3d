#pragma once

// From the loading screen before a level to the window at its end, without playing it.

#include "board/MainGamePlay.h"
#include "economy/MapGame.h"

// Returns `seconds` after the window has opened.
inline void EndLevel(MapGame& game, bool won, int score = 0, float seconds = 3)
{
	game.WaitFor([] { return MainGamePlay::current && !DataBase::WaitLoading(); });
	game.Seconds(1);
	MainGamePlay& board = *MainGamePlay::current;
	if (won) {
		// No moves are left that would add to the score.
		board.MovesLeft = 0;
		board.Score = score;
		board.LevelWin();
		board.QuickEnd();
	} else {
		board.LevelLose();
		game.WaitFor([] { return MapGame::Shows("LevelFail1(Clone)"); });
		game.Seconds(0.5f);
		game.Do("tap GiveUpBtn");
	}
	game.WaitFor([] { return MapGame::Shows("LevelEndWindow(Clone)"); });
	game.Seconds(seconds);
}
