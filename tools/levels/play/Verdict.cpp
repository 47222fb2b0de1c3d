#include "play/Verdict.h"

#include "level/Level.h"
#include "play/Rating.h"

#include <algorithm>
#include <cstdio>

static float Share(int part, int whole)
{
	return static_cast<float>(part) / static_cast<float>(std::max(whole, 1));
}

Verdict Verdict::Of(const Level& level, int games, std::uint64_t series)
{
	Rating automatic(level, {.mostMoves = FreeMoves}, series);
	automatic.Play(games);

	// One lost game in a few says little: then there are as many as of the first kind.
	Rating afterFailures(level, {.mostMoves = FreeMoves, .failures = Failures}, series);
	if (afterFailures.Play(games / 5).WinsAtLast() < afterFailures.Games())
		afterFailures.Play(games);

	Rating thoughtful(level, {.player = Player::Thoughtful, .bonusShow = true}, series);
	thoughtful.Play(games * 2 / 5);
	while (thoughtful.Wins() == 0 && thoughtful.Games() < std::min(4 * games, GamesForOneWin))
		thoughtful.Play(thoughtful.Games() + 1);

	return {.level = level.LevelNumber,
	    .budget = level.MaxMoves,
	    .need = automatic.Need(),
	    .wins = Share(automatic.Wins(), games),
	    .winsAtLast = Share(automatic.WinsAtLast(), games),
	    .winsAfterFailures = Share(afterFailures.WinsAtLast(), afterFailures.Games()),
	    .deals = automatic.DealsIn100Moves(),
	    .thoughtfulWins = Share(thoughtful.Wins(), thoughtful.Games()),
	    .twoStars = Share(thoughtful.WinsWith(level.Score2Star), thoughtful.Wins()),
	    .threeStars = Share(thoughtful.WinsWith(level.Score3Star), thoughtful.Wins()),
	    .hangs = automatic.Hangs() + afterFailures.Hangs() + thoughtful.Hangs()};
}

std::vector<std::string> Verdict::Breaches() const
{
	std::vector<std::string> breaches;
	if (thoughtfulWins == 0)
		breaches.emplace_back("never-won");
	if (std::min(winsAtLast, winsAfterFailures) < LeastWinsAtLast)
		breaches.emplace_back("endless");
	if (hangs > 0)
		breaches.emplace_back("hangs");
	if (deals > MostDeals)
		breaches.emplace_back("deals");
	return breaches;
}

const char* Verdict::Heading()
{
	return "level moves  need  won  free  failed deals | thoughtful 2-stars 3-stars";
}

std::string Verdict::Line() const
{
	char figures[128];
	std::snprintf(figures, sizeof figures, "%5d %5d %5.2f %3.0f%% %4.0f%% %5.0f%% %6.1f | %9.0f%% %6.0f%% %6.0f%%",
	    level, budget, need, 100 * wins, 100 * winsAtLast, 100 * winsAfterFailures, deals, 100 * thoughtfulWins,
	    100 * twoStars, 100 * threeStars);
	std::string line = figures;
	for (const std::string& breach : Breaches())
		line += "  " + breach;
	return line;
}
