#pragma once

// A rope between two cells: no swap and no falling piece crosses it. A horizontal one lies between its cell and the one
// above, a vertical one between its cell and the one to the right.

#include "engine/core/Component.h"
#include "level/Level.h"

class RopeController : public Component
{
public:
	bool IsHorizontal = false;
	int Column = -1;
	int Row = -1;
	// Each end is either loose or tied to the next rope.
	Ref<Object> LeftEnd, LeftKnot, RightEnd, RightKnot;

	void Init(bool horizontal, int column, int row, const std::vector<DropLocation>& allRopes);
	void SwingLeft();
	void SwingRight();

private:
	void Swing(float way);
};
