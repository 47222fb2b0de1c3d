#pragma once

// Points out a move: its pieces pulse, and while a lesson runs a hand shows how to swap them, or an arrow where to tap.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"
#include "level/Match.h"

class Guidefinger : public Component
{
public:
	// A lesson runs: hints come with the hand.
	bool PointsWithHand = false;

	// repeats: again and again until it is hidden; else it goes by itself after a while.
	void ShowHint(const Match& hint, bool repeats);
	// The arrow at a place of the world. changePic: from now on it looks like a hand.
	void ShowTap(Vec2 place, float rotation, bool changePic = false);
	void ShowHand(Vec2 place);

	Ref<Object> HandSprite;
	Ref<Object> ArrowSprite;
	Sprite ArrowHandSprite;

private:
	void Point(const Match& hint);
	void Place(Vec2 place, float rotation, bool hand);
	Routine Repeat(Match hint);
};
