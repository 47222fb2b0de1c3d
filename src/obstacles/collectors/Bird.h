#pragma once

// A gun that is alive; all of it is offered. It fidgets while it waits, gets angry when it has most of what it
// collects, and goes off in the way of its colour (the tag):
//
//	green          its row and column
//	red            everything around it, two cells far
//	yellow         the cells beside it, and flies on to where it is needed
//	pink           all pink pieces, and those of a second colour, which it picks and shows when it gets angry
//	blue, others   its row and column, with the force of a butterfly; pieces above it feel only that of a line

#include "obstacles/collectors/RocketGun.h"
#include "pieces/Beam.h"

#include <array>

class SpriteRenderer;

class Bird : public RocketGun
{
public:
	float PerNum = 0.7f;                   // from this part of its count on it is angry
	std::array<int, 2> IdelPer = {50, 80}; // of 100: below the first it plays Idle1, below the second Idle2, else Idle3
	float BirdDieWait = 0.5f;
	Sprite Angry;
	std::string ClickSoundAngry;
	Ref<Object> Tuowei;         // the yellow one's trail
	Ref<SpriteRenderer> Charge; // the pink one's second colour

	void OnTouchAni() override;
	void Start() override;

private:
	void Turn() override {}
	void ShowArrival() override;
	void GetAngry();
	// Plays that clip, then idles again.
	void Act(std::string clip);
	Routine Idle(std::string first);
	Routine CountDown();

	// ---- The shots ----
	Routine PlayFull() override;
	// It takes its last breath.
	void Die();
	void HitOwnCell();
	// Its row and column, from the inside out. Calls hit for each cell, with the piece that stands there, if any;
	// leaves that lie in the cell then go on along the arm.
	Routine Cross(void (*hit)(Beam::Arm& arm, CandyController* piece));
	Routine PlayFullBirdGreen();
	Routine PlayFullBirdRed();
	Routine PlayFullBirdYellow();
	Routine PlayFullBirdPink();
	Routine PlayFullBird2();

	Running idling;
	bool IsAngry = false;
	std::string lightningColor;
	int arrived = 0;
	int counted = 0; // of those, as many as its number has counted down
};
