#pragma once

// How a piece is hit.

#include "level/Force.h"
#include "level/Match.h"

class CandyController;

struct PieceHit
{
	// The piece that causes it. For a colour bomb, its partner in the swap.
	Ref<CandyController> by;
	float delay = 0;
	Force force = Force::Match;           // with which a cover on the cell is hit; lily pads feel if it is piercing
	PowerUpCode comesBackAs = PlainPiece; // at once, as this special piece; else it is gone
	bool comesBackHorizontal = false;
	bool hitsCell = true;     // what else lies in the cell is hit too
	bool isEffect = false;    // from a special piece's effect: what stands next to the cell is not hit
	bool throughLock = false; // reaches a piece under a lock or a cover
	bool isDoubleTap = false; // offered: leaves a locked piece and its lock alone
	bool spreadsLeaves = false;
	bool noScore = false;
	bool showCrush = true;
	bool playSound = true;
};
