#pragma once

// A snake on two by three cells, in six parts under a crust. The first hit of a part breaks its crust, the second sends
// it flying, which counts and frees its cell: from the top down.

#include "engine/draw/Sprite.h"
#include "obstacles/Block.h"

#include <string>
#include <vector>

class SpriteRenderer;

class SugarStrandMonster : public Block
{
public:
	std::vector<Ref<Object>> Bits; // crust and part in turn
	std::string HitSound;

	void OnHit(const BlockHit& hit) override;
	bool TakesProjectiles() const override { return true; }
	Cell Aim() const override; // the part that the next hit reaches

private:
	int HitPoints = 0; // hits that it has taken
};

// A friend behind ten rows of stones: each hit takes one away, the last one frees all six cells.
class FriendRescue : public Block
{
public:
	std::vector<Ref<Object>> Stones;
	Ref<Object> Friend;
	Ref<SpriteRenderer> Hits;
	std::vector<Sprite> HitSprites; // entry n - 1: with n rows left
	std::string HitSound;

	void OnHit(const BlockHit& hit) override;
	void Awake() override { ShowRowsLeft(); }

private:
	void ShowRowsLeft();

	int HitPoints = 0;
};
