#pragma once

// What lies behind the board: another picture every ten levels, and others again after a hundred.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

#include <map>
#include <string>
#include <vector>

class LoadBgController : public Component
{
public:
	// By the name that DataBase::GetBackgroundInfo gives.
	std::map<std::string, std::vector<Sprite>> Pictures;

	void Awake() override;
};
