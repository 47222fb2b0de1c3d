#pragma once

// The game's one source of chance. With the same seed, the same draws in the same order give the same game.

#include <cstdint>
#include <functional>
#include <optional>
#include <string_view>

namespace Random {

void Seed(std::uint64_t seed);

// A whole number in [from, to), to itself excluded. An empty range gives from, without a draw. `what` tells a
// test's Dealer what the number is for.
int Whole(int from, int to, std::string_view what = {});

// A number in [from, to], both ends included.
float Real(float from, float to);

// Lets a test say what chance will deal. It is asked at every draw of a whole number, and leaves to chance what it does
// not care for. Seed ends it.
using Dealer = std::function<std::optional<int>(std::string_view what, int from, int to)>;
void DealBy(Dealer dealer);

} // namespace Random
