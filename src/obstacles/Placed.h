#pragma once

// What a level lays into a cell.

class Placed
{
public:
	virtual ~Placed() = default;
	virtual void SetLocation(int newColumn, int newRow)
	{
		column = newColumn;
		row = newRow;
	}

	int column = -1; // of several cells, the lowest and leftmost
	int row = -1;
};
