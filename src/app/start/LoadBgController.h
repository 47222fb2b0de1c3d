#pragma once

// What lies behind the board: the view of the level's land, in which its two landmarks take turns every ten levels.

#include "engine/core/Component.h"

#include <map>
#include <string>

class LoadBgController : public Component
{
public:
	// The places of the landmarks, by the name that DataBase::GetBackgroundInfo gives.
	std::map<std::string, Vec2> Places;
	Ref<Object> Landmark;

	void Awake() override;
};
