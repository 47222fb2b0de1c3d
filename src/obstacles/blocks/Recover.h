#pragma once

// An obstacle that heals: when the board has been quiet for a while, a lost life grows back. Unlike the monsters it
// does not wait for the player, since it is just their thinking that keeps the board quiet. All of it is offered.

#include "obstacles/blocks/Frog.h"

class Recover : public Frog
{
public:
	int HealTime = 6; // seconds
	int MaxLives = 2;

	void Update() override;

private:
	void React(const BlockHit& hit) override;
	float HealCounter = 0; // seconds until the next life
};
