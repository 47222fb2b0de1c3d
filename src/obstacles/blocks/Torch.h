#pragma once

// A machine that sets fire to the board: every few moves to one plain piece beside it, or to all of them. It takes hits
// from special pieces only. Its switch puts it out for good.

#include "level/Machines.h"

class Torch : public TorchBlock
{
public:
	bool FastSpread = false;         // inferno, all around
	bool BigSpread = false;          // stands on four cells
	int SpreadDelay = 5;             // moves
	Ref<Object> TorchOverlay, Smoke; // shown while it burns, and when it is out

	void TakeTurn() override;
	bool TakesTurnFirst() const override { return true; }
	void TurnOn() override;
	void TurnOff() override;
	// Forgets that a machine has lit something in this move, so that another one may.
	void FirstInit(); // offered

private:
	void React(const BlockHit& hit) override;
	Routine MoveSpread();
	int counter = 0;
};

class TorchSwitch : public TorchSwitchBlock
{
public:
	bool IsOn = true; // offered: one that begins off

	bool FeelsHits() const override { return !isSolved; }
	void Init() override;

private:
	void React(const BlockHit& hit) override;
	Routine Turn();
	bool isSwitching = false;
	bool isSolved = false;
};
