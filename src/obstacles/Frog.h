#pragma once

// The obstacle that takes several hits. One class, set up by its template, is the crate, the rock, the skull, the fire, the
// web, the egg box, the flower, the reinforcement over a piece, and the chain and the lock that lie on any of them.

#include "engine/Template.h"
#include "obstacles/Block.h"

#include <string>
#include <vector>

class ChocolateCandyBig;

class Frog : public Block
{
public:
	int HitLives = 1;
	int LeavesLevel = 0;           // what it leaves behind: 1 leaves, 2 brown leaves, 3 a pile
	bool AllowNeighborHit = false; // a match next to it counts
	bool ColorSensitive = false;   // only pieces of its own colour (its tag) count
	bool IsReinforce = false;      // lies over a piece, in the top layer
	bool IsBigWindmill = false;    // a butterfly takes one life, not all
	bool IsDynamic = false;        // lives are shown by objects, not by pictures
	bool AddDust = false;
	bool IsAnimation = false;      // the pieces that break off are animated, not pushed

	std::vector<std::string> HitSprites; // entry n - 1: its picture with n lives
	std::vector<Ref<Object>> HitDynamic; // entry n - 1 is shown with n lives
	std::vector<Ref<Object>> BreakEffect2;     // entry n - 1: what flies off when n lives are left
	std::vector<Ref<Object>> BreakLevelEffect;
	std::vector<Ref<Object>> ExplosionBits;
	Ref<Object> BreakEffect;
	Ref<Object> LeavesPic;
	Ref<Object> HighLightObj;
	Template ParticleBreakPrefab;
	std::string HitSound, CrackSound;

	Template ChainPrefab, ChainLockPrefab;
	Ref<Object> Child;  // the chain or lock on it, which takes the hits first
	Ref<Object> Parent; // set on a chain: what it lies on

	// A flower takes one hit of each of its colours.
	std::vector<std::string> LemonFlower;
	std::vector<Ref<Object>> LemonFlowerAni;
	Ref<Object> FlowerHitAni;
	float FlowerFlyWait = 0.45f;
	std::vector<std::string> CurHitColor;

	void OnHit(const BlockHit& hit) override;
	virtual void SetLives(int lives, int leaves);
	void AddChain();
	void AddChainLock();
	void Awake() override;
	void TakeTurn() override;
	bool TakesProjectiles() const override { return true; }

protected:
	void DestroyThis();
};
