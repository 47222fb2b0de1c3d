#pragma once

// A monster that hovers over a cell. The piece under it is locked; a hit of the cell reaches both. The level knows
// where each one is, and the monster moves its own entry when it flies on.

#include "engine/draw/Sprite.h"
#include "level/Force.h"
#include "level/Level.h"
#include "obstacles/Placed.h"
#include "pieces/FlightTarget.h"

#include <optional>
#include <string>
#include <vector>

class FlyingMonster : public FlightTarget, public Placed
{
public:
	bool neighbors = false; // offered: a match in the next cell hits it too

	int HitPoints = 3;
	float MoveInterval = 10;              // seconds between its actions, and up to 5.5 more by chance
	float moveSpeed = 1;                  // of a flight, which takes 1 / moveSpeed seconds
	std::vector<Sprite> HitSprites;       // entry n - 1: with n hit points
	Ref<Object> Picture;                  // turns round to where it flies
	bool LooksLeft = false;               // as it is drawn
	std::vector<std::string> HitSounds;   // entry n - 1: a hit leaves n hit points
	std::vector<std::string> BreakSounds; // all at once
	std::string HitEffect, BreakEffect;

	void SetLocation(int newColumn, int newRow) override;
	// Most feel special pieces only.
	virtual void OnHit(Force force);
	bool FeelsHits() const override { return !isMoving; } // not on its way
	bool IsBusy() const override;
	// It is on its way, or does something to the board.
	virtual bool IsActing() const { return isMoving; }
	// Once after each counted move.
	virtual void TakeTurn() {}
	// Its clips are "Idle", "Walk" (also for those that fly), "Hit" and "Shrug".
	void Awake() override;

protected:
	// The piece in a cell, if a monster can do something to it. Special pieces are no safer than others.
	static CandyController* VictimAt(int column, int row);
	// A cell elsewhere on the board with a piece that it can hover over; none if there is none.
	std::optional<Cell> GetDestination() const;
	// The seconds that a frame adds to its clock and its flights.
	virtual float Tick() const;
	// Once a frame. True when it is time to act; chance then draws the next time. The clock rests while the player
	// thinks.
	bool StepClock();
	// Another cell is its own from the first moment; then it flies there.
	void TakeCell(Cell cell);
	Routine FlyToCell();
	void Face(float way);

	virtual void TakeHit();
	// A hit has reached it that does not hurt it.
	void Shrug() const;
	void ShowHitPoints();

	bool isMoving = false;
	float NextMove = 0;
	float LastHitTime = -1;

private:
	void Explode();
};
