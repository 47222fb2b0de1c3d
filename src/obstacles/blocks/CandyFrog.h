#pragma once

// The colour of a painted crate: its tag, which decides what can hit it, and its picture.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

#include <string_view>
#include <vector>

class CandyFrog : public Component
{
public:
	std::vector<Sprite> crateSprites; // in the order of Colors::Pictures

	void SetColor(std::string_view color);
};
