/*
 * Holds one generator state that every draw advances, so an extra or missing draw changes those
 * that follow. A number from the dealer takes no draw.
 */
#include "engine/core/Random.h"

namespace {

std::uint64_t state = 0x9E3779B97F4A7C15u;
Random::Dealer dealer;

std::uint32_t Draw()
{
	// A permuted congruential generator: small, quick, and the same on every machine.
	const std::uint64_t old = state;
	state = old * 6364136223846793005u + 1442695040888963407u;
	const auto mixed = static_cast<std::uint32_t>(((old >> 18u) ^ old) >> 27u);
	const auto turn = static_cast<std::uint32_t>(old >> 59u);
	// The & 31 turns a shift by 32, which is undefined for 32 bits, into a shift by 0 when turn is
	// 0.
	return (mixed >> turn) | (mixed << ((32u - turn) & 31u));
}

} // namespace

void Random::Seed(std::uint64_t seed)
{
	state = seed * 2 + 1;
	Draw();
	state += seed;
	Draw();
	dealer = nullptr;
}

int Random::Whole(int from, int to, std::string_view what)
{
	if (to <= from)
		return from;
	const auto range = static_cast<std::uint32_t>(to - from);
	if (dealer)
		if (const std::optional<int> dealt = dealer(what, from, to))
			return *dealt;
	// The upper half of the product scales the draw to the range: a draw of 0x80000000 with range
	// 6 gives 3.
	return from + static_cast<int>((static_cast<std::uint64_t>(Draw()) * range) >> 32u);
}

float Random::Real(float from, float to)
{
	// 24 bits fit a float exactly, and 16777215 is their largest value, which is how the upper end
	// can be reached.
	return from + (to - from) * (static_cast<float>(Draw() >> 8u) / 16777215.0f);
}

void Random::DealBy(Dealer newDealer)
{
	dealer = std::move(newDealer);
}
