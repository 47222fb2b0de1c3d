#pragma once

// How a piece is hit.

#include "engine/core/Ref.h"
#include "level/Force.h"

class CandyController;

struct PieceHit
{
	// The piece that causes it. For a colour bomb, its partner in the swap.
	Ref<CandyController> by;
	float delay = 0;
	Force force = Force::Match; // with which a cover on the cell is hit; lily pads feel if it is piercing
	// Comes back at once as this special piece; 0 = it is gone.
	int comesBackAs = 0;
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
