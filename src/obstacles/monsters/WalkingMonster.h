#pragma once

// Monsters that walk from cell to cell. They rather enter a cell without a web, and do not turn straight back if there
// is another way.

#include "obstacles/monsters/FlyingMonster.h"

class WalkingMonster : public FlyingMonster
{
public:
	WalkingMonster()
	{
		HitPoints = 2;
		moveSpeed = 2;
	}
	bool FeelsHits() const override { return true; }

protected:
	void MoveAround(int steps);
	// It has gone on from this cell.
	virtual void LeaveCell(Cell /*cell*/) {}

private:
	Routine Walk(int steps);
	std::optional<Cell> ChooseStep() const;
	Cell lastCell = {-1, -1};
};

// The spider. Every quarter of a minute it walks one to three cells and leaves a web on each; only special pieces hurt
// it.
class CaterpillarMonster : public WalkingMonster
{
public:
	CaterpillarMonster() { MoveInterval = 15; }
	void OnHit(Force force) override;
	void Start() override;
	void Update() override;

private:
	void LeaveCell(Cell cell) override;
};

// The furball. It takes a step after each move of the player, and every hit hurts it.
class FurballMonster : public WalkingMonster
{
public:
	void OnHit(Force force) override;
	void TakeTurn() override;
};
