// A level that a finger plays from start to end, once with nobody looking and once in a window with everything that is
// there for the eye. Both must tell the same story.

#include "catalogue/LevelFactory.h"
#include "engine/run/Runner.h"
#include "GoodMove.h"
#include "HeadlessGame.h"

#include <algorithm>
#include <cstdlib>
#include <gtest/gtest.h>

namespace {

std::vector<std::string> PlayByTouch(int level, bool watched)
{
	Policy host;
	Effects::Shown = watched;
	LevelFactory::CurrentLevel = level;
	Runner runner({.headless = !watched, .hurries = true});
	Random::Seed(5);
	runner.world.LoadScene("Board");
	runner.Frame();
	MainGamePlay& board = *MainGamePlay::current;
	board.host = &host;
	std::vector<std::string> log;
	board.Listen(
	    [&log](const PlayEvent& event) { log.push_back(std::to_string(Time::Frame()) + " " + ToText(event)); });
	Script finger;
	for (int frame = 0; frame < 20000 && !host.isOver; frame++) {
		runner.Frame();
		SwipeGoodMove(board, finger);
	}
	EXPECT_TRUE(host.isOver) << "the level does not end";
	return log;
}

TEST(Touch, ALevelPlaysTheSameWithAndWithoutAWindow)
{
	const std::vector<std::string> log = PlayByTouch(4, false);
	EXPECT_GT(log.size(), 100u);
	if (!std::getenv("DISPLAY"))
		GTEST_SKIP() << "there is no display to open a window on";
	const std::vector<std::string> watched = PlayByTouch(4, true);
	// From where they part, since only the first lines are printed.
	const auto [dark, seen] = std::ranges::mismatch(log, watched);
	EXPECT_EQ(std::vector(seen, watched.end()), std::vector(dark, log.end()));
}

} // namespace
