#pragma once

// On a fixed page, the stars of a won level rise in the middle of the screen and fly to their counter one by one. Then
// it is gone.

#include "engine/core/Component.h"

#include <array>

class ClipPlayer;

class MapStarsFlyController : public Component
{
public:
	std::array<Ref<ClipPlayer>, 3> Stars;
	std::array<float, 3> StarFlyTime = {1, 1, 1};
	std::array<float, 3> StarFlyWaitTime = {0.5f, 0.5f, 0.5f}; // after each has been counted
	Ref<ClipPlayer> starShowAni;

	void PlayAni(int starLev);
	// Called at the end of the clip that PlayAni plays.
	Routine StarsFlyToBtn();

private:
	int StarLevel = 3;
};
