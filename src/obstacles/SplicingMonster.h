#pragma once

// A tile of a picture, turned on its side. Every hit turns it by a quarter, until it stands upright; when all tiles of
// a picture do, it is solved, and may turn into something else.

#include "engine/Sprite.h"
#include "engine/Template.h"
#include "level/Machines.h"

#include <vector>

class SpriteRenderer;

class SplicingMonster : public PuzzleTile
{
public:
	Ref<SpriteRenderer> spriteRenderer;    // what turns
	std::vector<Sprite> Scrambled, Solved; // by index; a single one serves all tiles
	Ref<SpriteRenderer> PuzzleType;        // tells the puzzles of a level apart
	std::vector<Sprite> Res;
	std::string Replacement;
	Template ChainPrefab{"UI/Play/Blocks/Chain"};
	Template ChainLockPrefab{"UI/Play/Blocks/ChainLock"};
	Template SwitchPrefab{"UI/Play/Blocks/Switch"};
	Ref<Object> Child; // a chain or lock takes the hits first

	void OnHit(const BlockHit& hit) override;
	bool TakesProjectiles() const override { return true; }
	void SetIndex(int newIndex, int puzzle) override;
	void AddChain() override { Lay(ChainPrefab); }
	void AddChainLock() override { Lay(ChainLockPrefab); }
	bool IsResolved() const override { return (degree + PuzzleDegree) % 360 == 0 && !Child; }
	void Reveal() override;

private:
	Routine Rotate();
	void Lay(const Template& layer);
	void ShowSolved();
	void PlaceSwitch();
	int index = 0;
	int degree = 90;
	bool IsRotating = false;
};
