#pragma once

// The workshop's own dice, apart from the game's. They give the same numbers with every compiler.

#include <cstdint>
#include <iterator>

class Chance
{
public:
	explicit Chance(std::uint64_t seed, std::uint64_t branch = 0) : state(Mix(Mix(seed) + branch)) {}

	std::uint64_t Next() { return Mix(state += 0x9E3779B97F4A7C15u); }
	// In [0, count), and in [0, most).
	int Below(int count) { return static_cast<int>(Next() % static_cast<std::uint64_t>(count)); }
	float UpTo(float most) { return most * Fraction(Next()); }
	bool Happens(float share) { return UpTo(1) < share; }
	template <class List>
	const auto& OneOf(const List& list)
	{
		return list[Next() % std::size(list)];
	}

	// In [0, 1), and always the same for the same key.
	static float Of(std::uint64_t key) { return Fraction(Mix(key)); }

private:
	static std::uint64_t Mix(std::uint64_t x)
	{
		x = (x ^ x >> 30) * 0xBF58476D1CE4E5B9u;
		x = (x ^ x >> 27) * 0x94D049BB133111EBu;
		return x ^ x >> 31;
	}
	static float Fraction(std::uint64_t x) { return static_cast<float>(x >> 40) / (1 << 24); }

	std::uint64_t state;
};
