/*
 * Plays a level again and again with seeds that follow from the series and the number of the game,
 * and keeps the results, from which the other methods draw their figures at each call.
 */
#include "play/Rating.h"

#include "level/Level.h"

#include <algorithm>

static constexpr std::uint64_t SeedsInASeries = 10'000;

Rating& Rating::Play(int games)
{
	// Game 3 of series 2 gets seed 10,003. Series stay apart while none has more than 10,000
	// games.
	while (Games() < games)
		results.push_back(PlayGame(level, rules, (series - 1) * SeedsInASeries + results.size() + 1));
	return *this;
}

int Rating::Wins() const
{
	return static_cast<int>(std::ranges::count_if(results, &GameResult::inTime));
}

int Rating::WinsAtLast() const
{
	return static_cast<int>(std::ranges::count_if(results, &GameResult::won));
}

int Rating::Hangs() const
{
	return static_cast<int>(std::ranges::count_if(results, &GameResult::hung));
}

float Rating::Need() const
{
	if (results.empty())
		return 0;
	std::vector<int> moves;
	for (const GameResult& result : results)
		moves.push_back(result.won ? result.moves : std::max(rules.mostMoves, level.MaxMoves) + 1);
	std::ranges::sort(moves);
	// With 20 moves in the level, games of 18, 22 and 30 moves and a lost one give (30 + 22) / 2 /
	// 20 = 1.3. With an odd number of games, both indices are the middle one.
	return static_cast<float>(moves[moves.size() / 2] + moves[(moves.size() - 1) / 2]) / 2 /
	    static_cast<float>(level.MaxMoves);
}

int Rating::MostMoves() const
{
	return results.empty() ? 0 : std::ranges::max(results, {}, &GameResult::moves).moves;
}

float Rating::DealsIn100Moves() const
{
	int deals = 0, moves = 0;
	for (const GameResult& result : results) {
		deals += result.deals;
		moves += std::min(result.moves, level.MaxMoves);
	}
	return 100.0f * static_cast<float>(deals) / static_cast<float>(std::max(moves, 1));
}

int Rating::WinsWith(int score) const
{
	return static_cast<int>(
	    std::ranges::count_if(results, [score](const GameResult& one) { return one.inTime && one.score >= score; }));
}
