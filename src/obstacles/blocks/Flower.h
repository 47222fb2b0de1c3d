#pragma once

// An obstacle that takes one hit of each of its colours, and flies off with the last one.

#include "obstacles/blocks/Frog.h"

class Flower : public Frog
{
public:
	std::vector<std::string> LemonFlower;
	std::vector<Ref<Object>> LemonFlowerAni; // entry n is shown once colour n was taken
	float FlowerFlyWait = 0.45f;

protected:
	bool Feel(const BlockHit& hit) override;
	void Break() override;

private:
	Routine Wither();
	std::vector<std::string> CurHitColor; // taken so far
};
