#pragma once

// What holds a drawing together: each cell has an image that looks like it. A symmetry also knows all stamps that keep
// it: every motif in every place, together with its image.

#include "layout/Area.h"

#include <vector>

struct Motif;

struct Stamp
{
	Area cells;
	float cost = 0;
	short motif = 0; // of Motifs()
	short corners = 0;
};

class Symmetry
{
public:
	enum Kind
	{
		Mirror,
		Flip,    // top and bottom
		Turn,    // by half a circle
		Rising,  // about the diagonal that rises to the right; the frame must be square
		Falling, // and about the other one
		Rooms,   // left and right are each mirrored in themselves
		None
	};

	// Made at the first call. wall: of Rooms, the last column of the left one and the first of the right one.
	static const Symmetry& Get(Kind kind, Bounds frame, std::pair<int, int> wall = {});

	Area Image(Area cells) const;
	// The cells that are their own image: an odd number of things needs one of them.
	Area Axis() const { return axis; }
	// The cheap ones first.
	const std::vector<Stamp>& Stamps() const;

	const Kind kind;

private:
	Symmetry(Kind kind, Bounds frame, std::pair<int, int> wall);
	Cell Image(Cell cell) const;
	bool Suits(const Motif& motif) const;
	void AddStamps(int motif, Area shape, std::vector<Stamp>& all) const;

	Bounds frame;
	std::pair<int, int> wall;
	Area axis;
	mutable std::vector<Stamp> stamps;
};
