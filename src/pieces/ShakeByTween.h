#pragma once

// Shakes the board's camera. One shake begins at most every half second, and a long one, as of two colour bombs, is not
// disturbed by others.

#include "engine/core/Component.h"

class ShakeByTween : public Component
{
public:
	// x, y: how far, at first. It always ends where it began.
	void ShakeScccreen(float duration, int num, float x, float y);
	void KeepStill(float seconds);

private:
	float restsUntil = 0;
};
