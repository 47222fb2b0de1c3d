#pragma once

// A figure buried under a rectangle of cells. It is free as soon as no obstacle and no leaves lie on any of them; then
// it flies to its counter.

#include "engine/core/Component.h"

#include <vector>

class DinosaurController : public Component
{
public:
	int penguinWidth = 1;
	int penguinHeight = 1;
	int column = -1; // lowest and leftmost cell
	int row = -1;
	Ref<Object> penguinPic;         // what flies to the counter
	std::vector<Ref<Object>> signs; // show where it is while it is buried

	void SetLocation(int newColumn, int newRow)
	{
		column = newColumn;
		row = newRow;
	}
	// Frees it once, when its cells are clear.
	void CollectCheck();

private:
	Routine FlyAway();
	bool free = false;
};
