#pragma once

// A rope between two cells: no swap and no falling piece crosses it. A horizontal one lies between its cell and the one
// above, a vertical one between its cell and the one to the right.

#include "engine/Component.h"
#include "level/Level.h"

class RopeController : public Component
{
public:
	bool IsHorizontal = false;
	int Column = -1;
	int Row = -1;

	// Its ends and knots depend on whether the rope goes on in the next cells.
	void Init(bool horizontal, int column, int row, const std::vector<DropLocation>& allRopes);
	void SwingLeft();
	void SwingRight();
};
