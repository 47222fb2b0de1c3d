#pragma once

// A friend behind ten rows of stones: each hit takes one away, the last one frees all six cells. All of it is offered.

#include "engine/draw/Sprite.h"
#include "obstacles/Block.h"

#include <string>
#include <vector>

class SpriteRenderer;

class FriendRescue : public Block
{
public:
	std::vector<Ref<Object>> Stones;
	Ref<Object> Friend;
	Ref<SpriteRenderer> Hits;
	std::vector<Sprite> HitSprites; // entry n - 1: with n rows left
	std::string HitSound;

	void Awake() override { ShowRowsLeft(); }

private:
	void React(const BlockHit& hit) override;
	void ShowRowsLeft();

	std::size_t rowsTaken = 0;
};
