/*
 * Keeps one 64-bit state that each draw moves on, and turns the draws into whole or real numbers.
 * Dealt numbers are used up before Whole draws at all, while Real passes them by.
 */
#include "engine/Random.h"

namespace {

std::uint64_t state = 0x9E3779B97F4A7C15u;
std::vector<int> dealt;
std::size_t nextDealt = 0;

std::uint32_t Draw()
{
	// A permuted congruential generator: small, quick, and the same on every machine.
	const std::uint64_t old = state;
	state = old * 6364136223846793005u + 1442695040888963407u;
	const auto mixed = static_cast<std::uint32_t>(((old >> 18u) ^ old) >> 27u);
	const auto turn = static_cast<std::uint32_t>(old >> 59u);
	return (mixed >> turn) | (mixed << ((32u - turn) & 31u));
}

} // namespace

void Random::Seed(std::uint64_t seed)
{
	state = seed * 2 + 1;
	Draw();
	state += seed;
	Draw();
	dealt.clear();
	nextDealt = 0;
}

int Random::Whole(int from, int to)
{
	if (to <= from)
		return from;
	const auto range = static_cast<std::uint32_t>(to - from);
	if (nextDealt < dealt.size()) {
		const int number = dealt[nextDealt++];
		return from + static_cast<int>(static_cast<std::uint32_t>(number) % range);
	}
	// The high half of the product lies below range without a division: a draw of 0x80000000 with
	// a range of 6 gives 3.
	return from + static_cast<int>((static_cast<std::uint64_t>(Draw()) * range) >> 32u);
}

float Random::Real(float from, float to)
{
	return from + (to - from) * (static_cast<float>(Draw() >> 8u) / 16777215.0f);
}

void Random::Deal(std::vector<int> numbers)
{
	dealt = std::move(numbers);
	nextDealt = 0;
}
