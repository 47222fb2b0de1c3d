#pragma once

// How a screen leaves for another scene: "Splash", "LevelMap" or "PlayNew". It never refuses; whoever has a button for
// it looks first whether a change is already under way (DataBase::WaitLoading).

#include "engine/core/Component.h"

#include <string>

class SceneJumpController : public Component
{
public:
	std::string scene;

	// openWindow "ShopLife": the map then offers lives.
	void PerformTransition(const std::string& openWindow = {});
	void SetMapName(const std::string& name) { scene = name; }
};
