#pragma once

// A cage on four cells, full of gems. Every hit sets one free, which counts; with the last one the cage opens.

#include "obstacles/blocks/Frog.h"

class CageBox : public Frog
{
public:
	std::vector<Ref<Object>> GemList; // entry n is let out when n are left

private:
	void React(const BlockHit& hit) override;
};
