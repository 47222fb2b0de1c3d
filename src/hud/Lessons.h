#pragma once

// What the lessons say and show, as one table. A lesson has one or two steps: a move that the player makes, or
// something that is lit up and explained. NoviceGuideController gives them.

#include "level/Level.h"

#include <vector>

struct LessonStep
{
	enum Kind
	{
		Move,   // the first two cells change places; the others are what they line up with
		Pieces, // explained: what stands in the cells is lit up
		Blocks, // likewise, and it pulses
		Marked, // likewise, and it gets a ring
		Tiles,  // of a picture
		Cells   // whatever stands there
	};
	const char* words; // completes the key of a text
	Kind kind;
	std::vector<Cell> cells;
	int specials = 0;              // of a move: how many of the two are special pieces
	std::vector<Cell> others = {}; // of a move: pieces that it is about, lit up too
};

struct Lesson
{
	int level;
	std::vector<LessonStep> steps;
	bool pointsAtGoal = false; // at the second one, and shows the hammer
	bool playsBetween = false; // until a tile of a picture stands upright

	// None for most levels.
	static const Lesson* Of(int level);
};
