#pragma once

// The first companion, for a game without a HUD: pieces that go off fill its bar, and when that is full it sends one
// shot at what the goals want most.

#include "engine/core/Routine.h"

class MainGamePlay;

class Companion
{
public:
	// Listens to the board for as long as that plays.
	explicit Companion(MainGamePlay& board);
	Companion(const Companion&) = delete;

private:
	void Gain(int powerUp);
	Routine Shoot();

	MainGamePlay& board;
	float bar = 0;
};
