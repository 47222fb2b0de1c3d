#pragma once

// The game's one source of chance. With the same seed, the same draws in the same order give the same game.

#include <cstddef>
#include <cstdint>
#include <utility>
#include <vector>

namespace Random {

void Seed(std::uint64_t seed);

// A whole number in [from, to), to itself excluded. An empty range gives from.
int Whole(int from, int to);

// A number in [from, to], both ends included.
float Real(float from, float to);

template <class T>
void Shuffle(std::vector<T>& items)
{
	for (std::size_t i = items.size(); i > 1; i--)
		std::swap(items[i - 1], items[static_cast<std::size_t>(Whole(0, static_cast<int>(i)))]);
}

// Lets a test say what chance will deal: these numbers are used first, one a draw, each brought into the asked range.
void Deal(std::vector<int> numbers);

} // namespace Random
