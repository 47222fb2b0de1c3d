#pragma once

// The tortoise feels special pieces only, and now and then digs itself in, where nothing reaches it for some moves. All
// of it is offered.

#include "obstacles/blocks/Frog.h"

class TortoiseMonster : public Frog
{
public:
	Sprite Level0;           // dug in
	int UndergroundMax = 3;  // moves after the one in which it dug in
	int UndergroundPre = 30; // percent

	bool FeelsHits() const override { return CurType == 0; }
	void TakeTurn() override;

private:
	void React(const BlockHit& hit) override;
	Routine Move();
	int CurType = 0; // 0 above the ground, else how many moves below
};
