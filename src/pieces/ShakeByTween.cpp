/*
 * Starts a camera shake unless an earlier one still holds the camera; a request that comes too
 * early is dropped, not kept for later.
 */
#include "pieces/ShakeByTween.h"

#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/motion/Tween.h"

#include <algorithm>

static const auto shakeByTweenDescription = Describe<ShakeByTween>("ShakeByTween");

void ShakeByTween::ShakeScccreen(float duration, int num, float x, float y)
{
	constexpr float leastGap = 0.5f;
	if (Time::Now() < restsUntil)
		return;
	// A shake of 0.2 seconds keeps others away for 0.5, one of 2 seconds for 2.
	restsUntil = Time::Now() + std::max(duration, leastGap);
	Tween(object).Shake(duration, num, {x, y});
}

void ShakeByTween::KeepStill(float seconds)
{
	// The later end wins, so a short call cannot cut a longer rest.
	restsUntil = std::max(restsUntil, Time::Now() + seconds);
}
