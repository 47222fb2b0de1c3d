#pragma once

// The obstacle that takes several hits. One class, set up by its template, is the crate, the rock, the skull, the fire,
// the web, the egg box, the reinforcement over a piece, and the chain and the lock that lie on any of them.

#include "engine/core/Template.h"
#include "engine/draw/Sprite.h"
#include "obstacles/Block.h"

#include <string>
#include <vector>

class SpriteRenderer;

class Frog : public Block
{
public:
	int HitLives = 1;
	int LeavesLevel = 0;           // what it leaves behind: 1 leaves, 2 brown leaves, 3 a pile
	bool AllowNeighborHit = false; // a match next to it counts
	bool ColorSensitive = false;   // only pieces of its own colour (its tag) count
	bool IsReinforce = false;      // lies over a piece, in the top layer
	bool IsBigWindmill = false;    // offered: a butterfly takes one life, not all
	bool IsDynamic = false;        // offered: lives are shown by objects, not by pictures

	std::vector<Sprite> HitSprites;      // entry n - 1: its picture with n lives
	std::vector<Ref<Object>> HitDynamic; // entry n - 1 is shown with n lives
	Ref<SpriteRenderer> spriteRenderer;  // its own, if none is named
	// What a hit that leaves lives looks and sounds like, and the last one; names of effects and of sounds.
	std::string HitEffect, BreakEffect;
	std::string HitSound, CrackSound;

	Template ChainPrefab{"UI/Play/Blocks/Chain"};
	Template ChainLockPrefab{"UI/Play/Blocks/ChainLock"};
	Template LeavesPic{"UI/Play/Blocks/LeavesBelow"}; // lies below it when it will leave leaves behind
	Ref<Frog> Child;                                  // the chain or lock on it, which takes the hits first
	Ref<Object> Parent;                               // set on a chain: what it lies on

	void SetLives(int lives, int leaves);
	void AddChain();
	void AddChainLock();
	void Lock(int lock); // as a level says it: 1 a chain, 2 a chain lock, else nothing
	void Awake() override;
	bool TakesProjectiles() const override { return true; }

protected:
	void React(const BlockHit& hit) override;
	// Whether a hit counts for it, and for the chain or the lock on it.
	bool Accepts(const BlockHit& hit) const;
	// Plays out a hit that counts.
	void TakeHit(const BlockHit& hit);
	// The chain or the lock on it takes the hit. False if there is none.
	bool GiveToChain(const BlockHit& hit);
	// A hit has come through to it. False if that costs no life.
	virtual bool Feel(const BlockHit& /*hit*/) { return true; }
	// The last life is gone.
	virtual void Break() { DestroyThis(); }
	// NoteHit for those that a blast hits once. A chain or a lock on them takes every hit.
	bool NoteBlast() { return NoteHit(Child ? 0 : LongGuardTime); }
	void ShowLives();
	void LoseLife();
	// Counts it for its goal and frees its cells.
	void DestroyThis();
	void ShowBreak(bool withBits = true);
	virtual bool TakesChain() const { return true; }

private:
	void Lay(const Template& layer);
	void Lift();
};
