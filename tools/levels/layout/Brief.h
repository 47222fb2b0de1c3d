#pragma once

// What an open level asks of its board, in the terms of somebody who draws: its `needs`, and all that follows from the
// lists that it has already.

#include "catalogue/LevelText.h"
#include "layout/Area.h"
#include "layout/Materials.h"

// The cells that a list still lacks.
struct ListBrief
{
	int count = 0;
	Area given;                // stand in the level already
	Area pinned;               // must be among the new ones
	Area allowed;              // where the new ones may lie
	std::vector<Area> touched; // each of these must have one
	bool topmost = false;
	bool bare = false;
	int strength = 1;

	// Rows and columns that would be left without one.
	int Misses(Area chosen) const;
};

struct PlacementBrief
{
	std::string name;
	int count = 0;
	int on = 0; // the code that it must lie on; 0 = any
	Area pinned;
	Cell size; // of a buried figure; else nothing

	bool IsFigure() const { return size.Column > 0; }
};

struct Brief
{
	explicit Brief(const WrittenLevel& open);

	WrittenLevel open;
	Area grid;
	Bounds frame; // the grid without the edges that must stay empty

	Area holes;  // there must be no cell
	Area solid;  // there must be one
	Area loose;  // and a loose piece in it
	Area buried; // by the figures that the level has already
	int fewestHoles = 0;
	int mostHoles = 0;

	Stocks stocks;                          // all but plain cells, and what is pinned
	std::vector<std::pair<Cell, int>> pins; // codes that have their cell
	std::vector<int> portals;               // the codes of the entrances

	ListBrief entries, exits, seeds, leaves, verticalRopes, horizontalRopes, crocodiles;
	std::vector<PlacementBrief> placements;

	const Level& GetLevel() const { return open.level; }
	int Count(Role role) const;

private:
	void ReadCells();
	void ReadPins();
	void ReadLists();
	void ReadPlacements();
};

// The columns and rows of "PenguinS_2x3"; nothing for what is no figure.
Cell FigureSize(const std::string& name);
