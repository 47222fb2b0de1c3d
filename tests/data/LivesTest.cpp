// Lives come back with the time that passes, whether anybody looks or not.

#include "data/player/Lives.h"
#include "platform/Device.h"

#include <gtest/gtest.h>

namespace {

struct Case
{
	const char* what;
	int life;
	float timer;
	double away;
	int lifeAfter;
	const char* countdown;
};

TEST(Lives, ComeBackWhileNobodyLooks)
{
	for (const Case& the : {
	         Case{"nothing yet", 3, 100, 50, 3, "00:49"},
	         Case{"one", 3, 100, 700, 4, "19:59"},
	         Case{"two, the second with the next second", 3, 100, 2000, 5, ""},
	         Case{"all", 0, 1800, 100'000, 5, ""},
	         Case{"the clock was ahead", 4, 100, -50'000, 4, "01:39"},
	         Case{"an earlier version has counted that", 4, 31'537'796, 0, 4, "29:59"},
	     }) {
		TestDevice device;
		Lives lives;
		lives.LoadLives();
		EXPECT_EQ(lives.life, 5) << "a new player has all of them";
		lives.life = the.life;
		lives.timer = the.timer;
		lives.LeaveLives();

		// The game is closed and started again.
		device->calendar.Advance(the.away);
		Lives later;
		later.LoadLives();
		later.WatchLives();
		later.TickLives();
		EXPECT_EQ(later.life, the.lifeAfter) << the.what;
		EXPECT_EQ(later.Countdown(), the.countdown) << the.what;
	}
}

TEST(Lives, AreLostOneByOneAndNeverWhileTheyAreEndless)
{
	TestDevice device;
	Lives lives;
	lives.LoadLives();
	EXPECT_TRUE(lives.ChangeLife(-1));
	EXPECT_EQ(lives.Countdown(), "30:00");

	lives.AddInfinite(600);
	EXPECT_FLOAT_EQ(lives.timerInfinite, 600);
	EXPECT_FALSE(lives.ChangeLife(-1));
	EXPECT_EQ(lives.life, 4);
	lives.AddInfinite(7200);
	EXPECT_EQ(lives.Countdown(), "02:10:00");
	lives.AddInfinite(600'000);
	EXPECT_FLOAT_EQ(lives.timerInfinite, Lives::LongestInfinite);

	// They survive a killed process, and end when their time is over.
	device->calendar.Advance(Lives::LongestInfinite - 10);
	Lives later;
	later.LoadLives();
	later.WatchLives();
	later.TickLives();
	EXPECT_EQ(later.Countdown(), "00:09");
	for (int second = 0; second < 9; ++second)
		later.TickLives();
	EXPECT_FALSE(later.IsInfinite());
	EXPECT_TRUE(later.ChangeLife(-1));

	// Or while nobody looks.
	later.AddInfinite(60);
	device->calendar.Advance(61);
	later.WatchLives();
	later.TickLives();
	EXPECT_FALSE(later.IsInfinite());
}

} // namespace
