#pragma once

// Shows a good move when the player waits on a resting board, and plays it when the board plays by itself.

#include "engine/core/Routine.h"
#include "level/Match.h"

class MainGamePlay;

class Hints
{
public:
	explicit Hints(MainGamePlay& board) : board(board) {}

	// Once a frame.
	void Step();
	Routine ShowAtRest();
	// The player has done something.
	void Forget();

private:
	float Patience() const;
	void Show();
	MainGamePlay& board;
	Match shown; // good for the version of the board on which it was found
	unsigned version = 0;
	float waited = 0;
	bool isFirst = true; // nothing was played or shown yet
};
