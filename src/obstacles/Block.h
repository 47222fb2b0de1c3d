#pragma once

// Anything that occupies a cell of the board and reacts to hits: crates, rocks, fires, webs, reinforcements, curtains,
// puzzle tiles, guns. The level knows it in every cell that it covers; it clears those entries itself when it goes.

#include "level/Force.h"
#include "obstacles/Placed.h"
#include "pieces/FlightTarget.h"

#include <string_view>

class CandyController;
struct Cell;

struct BlockHit
{
	// The piece whose clearing causes the hit; none for boosters, projectiles and waves.
	CandyController* jewel = nullptr;
	bool neighbor = false; // from the cell next to it
	Force force = Force::Match;
	bool everywhere = false; // part of a wave over the whole board, which no filter stops
};

class Block : public FlightTarget, public Placed
{
public:
	void OnHit(const BlockHit& hit)
	{
		IsButterflyAttack = false;
		React(hit);
	}
	bool IsBusy() const override;
	// Once after each counted move, for those that spread, move or hide.
	virtual void TakeTurn() {}
	virtual bool TakesTurnFirst() const { return false; }
	// A finger has touched it: for the eye only.
	virtual void OnTouchAni() {}
	// A projectile that lands in its cell hits it.
	virtual bool TakesProjectiles() const { return false; }
	// Which of its cells a projectile flies to.
	virtual Cell Aim() const;

	int columns = 1; // that it covers
	int rows = 1;

	// NoteHit counts no hit for the next 0.2 seconds.
	void SetHitCoolDown(); // offered

protected:
	virtual void React(const BlockHit& hit) = 0;
	// Turns its cells into plain ones and lays what is left of it into each. A figure buried there may be free now.
	void FreeCells(std::string_view replacement = {}) const { FreeCells(column, row, columns, rows, replacement); }
	static void FreeCells(int column, int row, int columns, int rows, std::string_view replacement = {});
	// Remembers a hit. False if the last one is not that many seconds ago: what hits a block several times in one blast
	// hits it once.
	bool NoteHit(float guard);
	static constexpr float GuardTime = 0.1f;
	static constexpr float LongGuardTime = 0.2f;

private:
	float lastHitTime = -1;
	float coolsUntil = 0;
};
