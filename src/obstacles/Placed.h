#pragma once

// What a level lays into a cell, and that tells the level itself where it stands.

class Placed
{
public:
	virtual ~Placed() = default;
	virtual void SetLocation(int newColumn, int newRow) = 0;

	int column = -1; // of several cells, the lowest and leftmost
	int row = -1;
};
