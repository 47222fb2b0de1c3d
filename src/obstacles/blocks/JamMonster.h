#pragma once

// Fire that grows when it is left alone. Every few moves in which a plain piece stands beside it, it takes one of them
// (fire), all of them (inferno), or runs from piece to piece across the board (blaze).

#include "obstacles/blocks/Frog.h"

enum class FireKind
{
	Fire,
	Inferno,
	Blaze
};

class JamMonster : public Frog
{
public:
	FireKind Kind = FireKind::Fire;
	int SpreadDelay = 5;

	void TakeTurn() override;

	// A new fire of that kind takes the place of a piece.
	static void Burn(FireKind kind, CandyController& piece);
	static bool CanBurn(const CandyController* piece);
	// Fire takes one plain piece of these cells, inferno all of them. False if there is none.
	static bool Spread(FireKind kind, Vec3 from, const std::vector<Cell>& cells);

private:
	void React(const BlockHit& hit) override;
	static void ReachOver(Vec3 from, FireKind kind, CandyController& piece);
	Routine MoveSpread();
	Routine RunOn();

	int counter = 0;
};
