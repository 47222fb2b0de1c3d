#pragma once

// How hard each level may be, and how hard it should be. The measure is the need of Rating.h: the moves that the
// automatic player takes, by the level's own.

#include <array>

class Level;

struct FairRange
{
	int first, last;
	float leastNeed, mostNeed; // of one board; a few may miss it
	float leastMedian, mostMedian;
};

inline constexpr std::array<FairRange, 5> FairRanges = {{{12, 30, 0, 0.8f, 0.35f, 0.7f}, {31, 100, 0, 1.5f, 0.6f, 1.1f},
    {101, 500, 0.5f, 2.0f, 0.85f, 1.25f}, {501, 1000, 0.5f, 2.0f, 1.0f, 1.45f}, {1001, 1985, 0.5f, 1.8f, 1.0f, 1.45f}}};

struct Aim
{
	float need = 1;
	float least = 0;
	float most = 2;
	float weight = 1; // how much of its looks a board gives up to come near `need`

	// Hard and easy alternate around the middle of the range; a level that the map marks as hard is near the limit.
	static Aim For(const Level& level);
};
