#pragma once

// Shows the companion who came along, glad or sad with the player.

#include "engine/core/Component.h"

#include <string>

class ChosenCompanion : public Component
{
public:
	// The clip that it plays over and over: "joy" or "loss".
	std::string Mood;

	void Awake() override;
};
