#pragma once

// Points out a move: its pieces pulse, and while a lesson runs a hand shows how to swap them, or an arrow where to tap.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"
#include "level/Match.h"

class Guidefinger : public Component
{
public:
	// A lesson runs: hints come with the hand, and stay. Others go by themselves.
	bool PointsWithHand = false;

	void ShowHint(const Match& hint);
	// The arrow at a place of the world. changePic, offered: from now on it looks like a hand.
	void ShowTap(Vec2 place, float rotation, bool changePic = false);
	void ShowHand(Vec2 place); // offered

	Ref<Object> HandSprite;
	Ref<Object> ArrowSprite;
	Sprite ArrowHandSprite;

private:
	void Point(const Match& hint);
	void Place(Vec2 place, float rotation, bool hand);
};
