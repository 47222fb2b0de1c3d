#pragma once

// Tells the player that the saved game was damaged, and each time that progress begins to be kept no more.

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
