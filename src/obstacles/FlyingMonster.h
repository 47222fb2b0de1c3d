#pragma once

// A monster that hovers over a cell. The piece under it is locked; a hit of the cell reaches both. The level knows
// where each one is, and the monster moves its own entry when it flies on.

#include "engine/Component.h"

class FlyingMonster : public Component
{
public:
	int column = -1;
	int row = -1;
	bool neighbors = false;         // a match in the next cell hits it too
	bool IsButterflyAttack = false; // something flies towards it

	virtual void SetLocation(int newColumn, int newRow)
	{
		column = newColumn;
		row = newRow;
	}
	virtual void OnHit(int /*powerup*/) {}
	// Once after each counted move.
	virtual void TakeTurn() {}
};
