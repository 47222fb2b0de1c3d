/*
 * Judges one level by three sets of games from the same series: the automatic player, the same
 * player after failures, and the thoughtful one, which goes on playing while it has no win. Their
 * counts become shares under the columns of the heading, and a word is added for each limit that
 * the level breaks. ReadTrials in Cooking.cpp parses such lines by position, so the order of the
 * columns matters there too.
 */
#include "play/Verdict.h"

#include "level/Level.h"
#include "play/Rating.h"

#include <algorithm>
#include <climits>
#include <cstdio>

namespace {

constexpr int Failures = 5;
constexpr int GamesForOneWin = 400;
constexpr float LeastWinsAtLast = 0.95f;
constexpr float MostDeals = 8;

// Of the levels up to `last`.
struct Limits
{
	int last;
	float leastNeed, mostNeed;
};
// Sorted by `last`, as the binary search needs: level 30 takes the first entry, level 31 the
// second. INT_MAX at the end makes sure that there is one for any number.
constexpr Limits NeedLimits[] = {{30, 0, 0.8f}, {100, 0, 1.5f}, {1000, 0.5f, 2}, {INT_MAX, 0.5f, 1.8f}};

// A whole of 0 counts as 1, so that no games or no wins give a share of 0 and not a division by
// zero.
float Share(int part, int whole)
{
	return static_cast<float>(part) / static_cast<float>(std::max(whole, 1));
}

} // namespace

const char* const VerdictHeading = "level moves  need  won  free  failed deals | thoughtful 2-stars 3-stars";

std::string VerdictOn(const LevelDesign& level, int games, std::uint64_t series)
{
	Rating automatic(level, {.mostMoves = FreeMoves}, series);
	automatic.Play(games);

	// One lost game in a few says little: then there are as many as of the first kind.
	Rating afterFailures(level, {.mostMoves = FreeMoves, .failures = Failures}, series);
	if (afterFailures.Play(games / 5).WinsAtLast() < afterFailures.Games())
		afterFailures.Play(games);

	Rating thoughtful(level, {.player = Player::Thoughtful, .bonusShow = true}, series);
	thoughtful.Play(games * 2 / 5);
	// Stops at the first win, or at the smaller of four times `games` and 400: that is 200 for 50
	// games, and 400 from 100 on.
	while (thoughtful.Wins() == 0 && thoughtful.Games() < std::min(4 * games, GamesForOneWin))
		thoughtful.Play(thoughtful.Games() + 1);

	const float need = automatic.Need(), deals = automatic.DealsIn100Moves();
	const float winsAtLast = Share(automatic.WinsAtLast(), automatic.Games());
	const float winsAfterFailures = Share(afterFailures.WinsAtLast(), afterFailures.Games());
	char figures[128];
	// The star shares are of the won games, not of all: 10 wins in 20 games, 5 of them with two
	// stars, show 50% and 50%.
	std::snprintf(figures, sizeof figures, "%5d %5d %5.2f %3.0f%% %4.0f%% %5.0f%% %6.1f | %9.0f%% %6.0f%% %6.0f%%",
	    level.LevelNumber, level.MaxMoves, need, 100 * Share(automatic.Wins(), automatic.Games()), 100 * winsAtLast,
	    100 * winsAfterFailures, deals, 100 * Share(thoughtful.Wins(), thoughtful.Games()),
	    100 * Share(thoughtful.WinsWith(level.Score2Star), thoughtful.Wins()),
	    100 * Share(thoughtful.WinsWith(level.Score3Star), thoughtful.Wins()));
	std::string line = figures;

	const Limits& limits = *std::ranges::lower_bound(NeedLimits, level.LevelNumber, {}, &Limits::last);
	const std::pair<const char*, bool> words[] = {
	    {"never-won", thoughtful.Wins() == 0},
	    {"endless", std::min(winsAtLast, winsAfterFailures) < LeastWinsAtLast},
	    {"hangs", automatic.Hangs() + afterFailures.Hangs() + thoughtful.Hangs() > 0},
	    {"deals", deals > MostDeals},
	    {"hard", need > limits.mostNeed},
	    {"easy", need < limits.leastNeed},
	};
	for (const auto& [word, holds] : words)
		if (holds)
			line += std::string("  ") + word;
	return line;
}
