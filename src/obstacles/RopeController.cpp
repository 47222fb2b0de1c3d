/*
 * Shows a rope with each end loose or knotted to its neighbour, and swings it when asked. Init
 * must run before a swing, since the swing takes its resting angle from IsHorizontal.
 */
#include "obstacles/RopeController.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tween.h"
#include "pieces/Effects.h"

#include <algorithm>

static const auto description = Describe<RopeController>("RopeController")
                                    .Field("LeftEnd", &RopeController::LeftEnd)
                                    .Field("LeftKnot", &RopeController::LeftKnot)
                                    .Field("RightEnd", &RopeController::RightEnd)
                                    .Field("RightKnot", &RopeController::RightKnot);

void RopeController::Init(bool horizontal, int column, int row, const std::vector<DropLocation>& allRopes)
{
	IsHorizontal = horizontal;
	Column = column;
	Row = row;
	// A vertical rope is a horizontal one turned to the right: its left end is the upper one.
	const auto tie = [&](int steps, Object* end, Object* knot) {
		// A step of -1 goes left, or up for a vertical rope, as rows grow upwards: from row 4 it
		// looks at row 5. Only cells are compared, not the way a rope lies.
		const int c = column + (horizontal ? steps : 0);
		const int r = row - (horizontal ? 0 : steps);
		const bool tied = std::any_of(allRopes.begin(), allRopes.end(),
		    [&](const DropLocation& rope) { return rope.column == c && rope.row == r; });
		if (end)
			end->SetActive(!tied);
		if (knot)
			knot->SetActive(tied);
	};
	tie(-1, LeftEnd, LeftKnot);
	tie(1, RightEnd, RightKnot);
}

void RopeController::SwingLeft()
{
	Swing(-1);
}

void RopeController::SwingRight()
{
	Swing(1);
}

void RopeController::Swing(float way)
{
	Effects::Sound("IncorrectMove");
	if (!Effects::Shown)
		return;
	// A swing still running is stopped first. The angles are absolute, so the new one still ends
	// at rest: a vertical rope going right turns to -86, -93, -89 and -90.
	Tween::StopAll(object);
	const float rest = IsHorizontal ? 0.0f : -90.0f;
	Tween(object)
	    .TurnTo(rest + 4 * way, 0.07f)
	    .TurnTo(rest - 3 * way, 0.1f)
	    .TurnTo(rest + way, 0.09f)
	    .TurnTo(rest, 0.08f);
}
