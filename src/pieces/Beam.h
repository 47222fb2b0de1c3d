#pragma once

// Something that runs outward from a cell, along one or more arms at once. Whoever sends it waits between the steps:
//
//	Beam beam({column, row}, {Left, Right}, level.Columns, false);
//	while (beam.Step(Sweep{.by = this}))
//		co_await Seconds(LineStep);

#include "level/Level.h"

#include <initializer_list>
#include <vector>

// From one cell to the next, in seconds, as fast as the light of "Effects/beam".
constexpr float LineStep = 0.03f;

class Beam
{
public:
	struct Arm
	{
		Cell way;
		Cell cell; // which it has reached; there need not be one on the board
		bool spreadsLeaves = false;
		bool isOver = false;
		bool IsUp() const { return way.Row > 0; }
		// What is going off escapes, and so does what is falling, unless the arm runs up to meet it.
		bool Misses(const CandyController& piece) const;
	};

	Beam(Cell from, std::initializer_list<Cell> ways, int reach, bool spreadsLeaves) : stepsLeft(reach - 1)
	{
		for (const Cell& way : ways)
			arms.push_back({way, from, spreadsLeaves});
	}

	// Calls hit(arm) for the next cell of each arm. False at the end, which comes when it has run across a whole board,
	// wherever the arms ended.
	template <class Hit>
	bool Step(Hit&& hit)
	{
		if (stepsLeft <= 0)
			return false;
		--stepsLeft;
		for (Arm& arm : arms) {
			arm.cell = {arm.cell.Column + arm.way.Column, arm.cell.Row + arm.way.Row};
			if (!arm.isOver)
				hit(arm);
		}
		return true;
	}

private:
	std::vector<Arm> arms;
	int stepsLeft;
};

// What a line piece does to the cells of its beam. A hard lily pad ends the arm, unless it lies under a cover.
struct Sweep
{
	CandyController* by = nullptr;
	// It hits every piece that belongs to a cell, even one that still falls there. Otherwise it hits what is seen
	// there.
	bool whileFalling = false;
	void operator()(Beam::Arm& arm) const;
};
