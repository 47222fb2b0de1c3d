#pragma once

// What the lessons say and show, as one table. A lesson has one or two steps: a move that the player makes, or
// something that is lit up and explained. NoviceGuideController gives them.

#include "level/Level.h"

#include <vector>

struct LessonMessage
{
	enum Entry
	{
		WithSound,
		Quietly,
		WordsOnly // in the bubble of the step before
	};

	const char* words; // completes the key of a text
	float height;      // of the screen, from its foot: clear of what is lit up
	Entry entry = WithSound;
};

struct LessonStep
{
	enum Kind
	{
		Move,   // the first two cells change places; the others are what they line up with
		Pieces, // explained: the pieces in the cells are lit up
		Marked, // the blocks in them, each with a ring
		Tiles,  // the tiles of a picture
		Cells,  // whatever stands there
		Blocks  // likewise, and the blocks pulse
	};

	LessonMessage message;
	Kind kind;
	std::vector<Cell> cells;
	int specials = 0;              // of a move: how many of the two are special pieces
	std::vector<Cell> others = {}; // of a move: pieces that it is about, lit up too
};

struct Lesson
{
	enum Manner
	{
		Plain,
		KeepsSceneryBright, // only the board goes dark
		Unhurried,          // looks whether the move was made only when the hand has shown it once more
		PointsAtGoal,       // at the second one, and shows the hammer
		PlaysBetween        // until a tile of a picture stands upright
	};

	int level;
	std::vector<LessonStep> steps;
	Manner manner = Plain;

	// None for most levels.
	static const Lesson* Of(int level);
};
