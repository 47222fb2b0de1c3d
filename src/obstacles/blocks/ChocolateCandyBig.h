#pragma once

// Makes an obstacle fill four cells, and fall apart into four smaller ones when it breaks.

#include "engine/core/Component.h"

#include <string>

class ChocolateCandyBig : public Component
{
public:
	std::string Replacement; // what each of the four cells gets; empty = nothing

	void BoulderDestroy(int column, int row);
};
