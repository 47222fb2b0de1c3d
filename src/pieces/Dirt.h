#pragma once

// A clod that fills a cell, falls straight down and never matches. The first hit cracks it, the second one clears it.

#include "pieces/CandyController.h"

class Dirt : public CandyController
{
public:
	int HitPoints = 2;

	void OnHit(const PieceHit& hit) override;
	void AddShatterEffect() override;
	void OnEnable() override;
};
