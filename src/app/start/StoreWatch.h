#pragma once

// Tells the player, once each, that the saved game was damaged or that progress cannot be kept just now.

#include "engine/core/Component.h"

class StoreWatch : public Component
{
public:
	// From now on, in every scene.
	static void Begin();

	void Start() override { Run(Watch()); }

private:
	static Routine Watch();
};
