#pragma once

// Shows a good move when the player waits on a resting board.

#include "engine/core/Routine.h"
#include "level/Match.h"

class MainGamePlay;

class Hints
{
public:
	// early: all of them come soon, as in the first level, and not only the first one.
	Hints(MainGamePlay& board, bool early) : board(board), early(early) {}

	// Once a frame.
	void Step();
	// At once. Empty if there is no move: then the judge has the pieces dealt anew.
	const Match& Show();
	Routine ShowAtRest();
	// Called for whatever the player does.
	void Forget();

private:
	MainGamePlay& board;
	bool early;
	Match shown; // good for the version of the board on which it was found
	unsigned version = 0;
	float waited = 0;
	bool isFirst = true; // nothing was played or shown yet
};
