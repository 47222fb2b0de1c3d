#pragma once

// All that play tells about one level, and which of the rules of fairness it breaks.

#include <cstdint>
#include <string>
#include <vector>

class Level;

struct Verdict
{
	int level = 0;
	int budget = 0;
	// The automatic player. Shares are 0 to 1.
	float need = 0;
	float wins = 0;
	float winsAtLast = 0;        // with free moves
	float winsAfterFailures = 0; // the same after five failures, which take a colour away
	float deals = 0;             // in 100 moves
	// The thoughtful player.
	float thoughtfulWins = 0;
	float twoStars = 0; // of its wins
	float threeStars = 0;
	int hangs = 0;

	// `games` of the automatic player, and fewer of the other kinds.
	static Verdict Of(const Level& level, int games, std::uint64_t series = 1);

	// The rules that no board may break; empty if it keeps them all.
	std::vector<std::string> Breaches() const;
	static const char* Heading();
	std::string Line() const;

	static constexpr float LeastWinsAtLast = 0.95f;
	static constexpr float MostDeals = 8;
	static constexpr int GamesForOneWin = 400;
	static constexpr int Failures = 5;
};
