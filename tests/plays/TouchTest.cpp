// A level that a finger plays from start to end, once with nobody looking and once in a window with everything that is
// there for the eye. Both must tell the same story.

#include "catalogue/LevelFactory.h"
#include "engine/run/Runner.h"
#include "engine/ui/Input.h"
#include "HeadlessGame.h"
#include "pieces/CandyController.h"

#include <algorithm>
#include <cstdlib>
#include <gtest/gtest.h>

namespace {

// Swipes a good move whenever the board rests.
void TouchBoard(MainGamePlay& board, Script& finger)
{
	if (!finger.IsOver() || board.GameMode != GameModes::Play || board.WhyNotAtRest())
		return;
	const Match move = board.level->GetHintList();
	if (!move)
		return;
	std::string steps = "swipe world";
	for (const std::size_t i : {0, 1})
		steps += " " + std::to_string(move.jewels[i]->Column()) + " " + std::to_string(move.jewels[i]->Row());
	finger = Script(steps + " 5\nwait 2");
	finger.Play();
}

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
		TouchBoard(board, finger);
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
