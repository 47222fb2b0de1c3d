#pragma once

#include "engine/core/Random.h"

#include <vector>

// One of them by chance, or null if there is none. `what` names the draw, as in Random::Whole.
template <class T>
T* AnyOf(const std::vector<T*>& things, std::string_view what)
{
	const int count = static_cast<int>(things.size());
	return count == 0 ? nullptr : things[static_cast<std::size_t>(Random::Whole(0, count, what))];
}
