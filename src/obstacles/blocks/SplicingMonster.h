#pragma once

// A tile of a picture, turned on its side. Every hit turns it by a quarter, until it stands upright; when all tiles of
// a picture do, it is solved, and may turn into something else.

#include "level/Machines.h"

class SplicingMonster : public PuzzleTile
{
public:
	SplicingMonster() { AllowNeighborHit = true; }
	std::vector<Sprite> Scrambled, Solved; // by index; a single one serves all tiles
	Ref<SpriteRenderer> PuzzleType;        // tells the puzzles of a level apart
	std::vector<Sprite> Res;
	Ref<Object> MoveBg; // if there is one, it rises with every hit, and nothing turns
	// What each tile of a solved picture turns into: an item's name, or a word for what goes by its index ("Mystery",
	// "Mystery2", "Switch", "SwitchSmall"). Empty if it stays.
	std::string Replacement;

	bool IsBusy() const override { return IsRotating; }
	void SetIndex(int newIndex, int puzzle, int turn) override;
	bool IsResolved() const override { return degree == 0 && !Child; }
	void Reveal() override;

private:
	void React(const BlockHit& hit) override;
	// In a picture of three by three, no match comes beside the middle tile, nor beside the one that it stands on.
	// These two are upright from the start.
	bool IsGiven() const { return Scrambled.size() == 9 && (index == 4 || index == 7); }
	bool TakesChain() const override { return !IsGiven(); }
	Routine Rotate();
	Routine TurnOver();
	std::string Hidden() const;
	void GiveWay();
	void ShowSolved();
	int index = 0;
	int degree = 0;
	bool IsRotating = false;
	Running turningOver;
};
