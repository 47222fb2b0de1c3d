#pragma once

// The box above a cell that gives out fixed pieces. Its window shows which kinds.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

#include <vector>

class Dropper : public Component
{
public:
	std::vector<Sprite> DropperRes; // by DropperIcon
	Ref<Object> IconsObj;           // the window

	// dropMax: as in a DropperLocation, pairs of a kind's code and a number.
	void SetIcons(const std::vector<int>& dropMax);
};
