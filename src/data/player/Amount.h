#pragma once

// How much there can be of anything that a player counts. Amounts from outside are brought within it where they are
// read, so that no sum ever turns over.

#include <algorithm>

constexpr int MostOfAnything = 1'000'000;

constexpr int SoundAmount(int amount)
{
	return std::clamp(amount, 0, MostOfAnything);
}
