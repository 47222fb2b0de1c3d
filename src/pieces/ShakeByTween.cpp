#include "pieces/ShakeByTween.h"

#include "engine/Describe.h"
#include "engine/Tween.h"
#include "engine/World.h"

#include <algorithm>

static const auto description = Describe<ShakeByTween>("ShakeByTween");

void ShakeByTween::ShakeScccreen(float duration, int num, float x, float y)
{
	constexpr float leastGap = 0.5f;
	if (Time::Now() < restsUntil)
		return;
	restsUntil = Time::Now() + std::max(duration, leastGap);
	Tween(object).Shake(duration, num, {x, y});
}
