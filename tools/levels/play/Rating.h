#pragma once

// What many games of one player say about a level. The seeds are always the same, so a rating can be repeated, and made
// more exact later by playing on.

#include "play/Game.h"

#include <vector>

struct LevelDesign;

// Free moves end here: a game that is not won by then counts as never won.
constexpr int FreeMoves = 400;

class Rating
{
public:
	// Each series has seeds of its own.
	Rating(const LevelDesign& level, const GameRules& rules, std::uint64_t series = 1)
	    : level(level), rules(rules), series(series)
	{}

	// Until there are so many games in all.
	Rating& Play(int games);

	int Games() const { return static_cast<int>(results.size()); }
	int Wins() const;       // within the level's own moves
	int WinsAtLast() const; // with all the moves that the rules allow
	int Hangs() const;
	// The median of the moves that a win took, by the level's own moves. A game that was not won took more than any.
	float Need() const;
	int MostMoves() const;         // for tests
	float DealsIn100Moves() const; // of the level's own
	// At least. Scores mean something only with GameRules::bonusShow.
	int WinsWith(int score) const;

private:
	const LevelDesign& level;
	GameRules rules;
	std::uint64_t series;
	std::vector<GameResult> results;
};
