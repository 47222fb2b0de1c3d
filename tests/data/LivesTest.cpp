// What lasts, and what is waited for, goes by the time that passes: whether anybody looks or not, and whatever becomes
// of the device's clock meanwhile.

#include "data/player/Lives.h"
#include "data/player/DoubleBuff.h"
#include "data/settings/Keys.h"
#include "economy/daily/Cooldown.h"
#include "platform/Device.h"

#include <cstdlib>
#include <functional>
#include <gtest/gtest.h>

namespace {

// One comes back every half an hour.
struct FiveLives : Lives
{
	// The limits of the other tests' player, too: half an hour is 1800 seconds, from which the
	// countdowns below follow.
	FiveLives() { maxLife = 5, lifeRecoveryMinute = 30; }
};

TEST(Lives, ComeBackWhileNobodyLooks)
{
	// In "one", 700 seconds cover the remaining 100, which brings a life, and 600 of the next
	// 1800, so 20:00 are left. A full set has an empty countdown. A clock that went back by 50'000
	// seconds still ends in a full set, and a timer longer than half an hour counts as one whole
	// wait.
	const struct
	{
		const char* what;
		int life;
		float timer;
		double away;
		int lifeAfter;
		const char* countdown;
	} cases[] = {
	    {"nothing yet", 3, 100, 50, 3, "00:50"},
	    {"one", 3, 100, 700, 4, "20:00"},
	    {"two", 3, 100, 2000, 5, ""},
	    {"all", 0, 1800, 100'000, 5, ""},
	    {"the clock was ahead", 4, 100, -50'000, 5, ""},
	    {"an earlier version has counted that", 4, 31'537'796, 0, 4, "30:00"},
	};
	for (const auto& the : cases) {
		TestDevice device;
		FiveLives lives;
		lives.LoadLives();
		EXPECT_EQ(lives.LivesLeft(), 5) << "a new player has all of them";
		lives.ChangeLife(the.life - 5);
		// Replaces the remaining seconds after the lives are set, so that the later start finds
		// the case's own value.
		device->preferences.SetFloat(Keys::stringTimer, the.timer);

		// The game is closed and started again.
		device->calendar.Advance(the.away);
		FiveLives later;
		later.LoadLives();
		EXPECT_EQ(later.LivesLeft(), the.lifeAfter) << the.what;
		EXPECT_EQ(later.Countdown(), the.countdown) << the.what;
	}
}

TEST(Lives, AreLostOneByOneAndNeverWhileTheyAreEndless)
{
	TestDevice device;
	FiveLives lives;
	lives.LoadLives();
	EXPECT_TRUE(lives.ChangeLife(-1));
	EXPECT_EQ(lives.Countdown(), "30:00");

	// While endless lives run, ChangeLife takes nothing and returns false. Spans add up, 600 +
	// 7200 seconds being 02:10:00, until the sum reaches LongestInfinite.
	lives.AddInfinite(600);
	EXPECT_EQ(lives.InfiniteLeft(), 600);
	EXPECT_FALSE(lives.ChangeLife(-1));
	EXPECT_EQ(lives.LivesLeft(), 4);
	lives.AddInfinite(7200);
	EXPECT_EQ(lives.Countdown(), "02:10:00");
	lives.AddInfinite(600'000);
	EXPECT_EQ(lives.InfiniteLeft(), Lives::LongestInfinite);

	// They survive a killed process, and end when their time is over.
	device->calendar.Advance(Lives::LongestInfinite - 10);
	FiveLives later;
	later.LoadLives();
	EXPECT_EQ(later.Countdown(), "00:10");
	device->calendar.Advance(10);
	EXPECT_FALSE(later.IsInfinite());
	EXPECT_TRUE(later.ChangeLife(-1));
}

TEST(DoubleJoy, RunsOutThoughItBeganWithAClockThatWasAhead)
{
	TestDevice device;
	DoubleBuff().AddItem18EndTime(30);
	// The moves add up. After the step back by 400 days the stored end lies far ahead, and the
	// rest is cut to 5400 seconds. The next rounds count down from there with fresh objects, so
	// the cut must be kept on the device.
	for (const auto& [later, left] : {std::pair(-400 * 86400, 5400), {600, 4800}, {4800, 0}}) {
		device->calendar.Advance(later);
		DoubleBuff joy;
		joy.LoadDoubleBuff();
		EXPECT_EQ(joy.GetItem18EndTimeInt(), left);
	}
}

TEST(Waits, AreAsLongAsEverWhateverTheClockDoes)
{
	const char* here = std::getenv("TZ");
	const auto in = [](const char* zone) { setenv("TZ", zone, 1); };
	// Looks up the device when it is called, because each case makes its own later.
	const auto correct = [](double seconds) { Device::Get().calendar.Correct(seconds); };
	const struct
	{
		const char* what;
		const char* date;
		std::function<void()> happens;
		const char* dateAfter;
	} cases[] = {
	    {"summer time ends", "2026/10/25 02:50:00", [] {}, "2026/10/25 02:00:00"},
	    {"summer time begins", "2026/03/29 01:55:00", [] {}, "2026/03/29 03:05:00"},
	    {"a flight to the west", "2026/05/05 18:00:00", [=] { in("America/Los_Angeles"); }, "2026/05/05 09:10:00"},
	    {"a flight to the east", "2026/05/05 18:00:00", [=] { in("Asia/Tokyo"); }, "2026/05/06 01:10:00"},
	    {"back by a day", "2026/05/05 18:00:00", [=] { correct(-86400); }, "2026/05/04 18:10:00"},
	    {"ahead by a month", "2026/05/05 18:00:00", [=] { correct(30 * 86400.0); }, "2026/06/04 18:10:00"},
	};
	for (const auto& the : cases) {
		SCOPED_TRACE(the.what);
		// The zone is set before the date is parsed, since the dates are meant as Berlin time.
		in("Europe/Berlin");
		TestDevice device;
		device->calendar.Set(*DateTime::ParseAny(the.date));
		FiveLives lives;
		lives.LoadLives();
		lives.ChangeLife(-3);
		DoubleBuff joy;
		joy.AddItem18EndTime(30);
		FreeSpinClock.Restart();
		the.happens();
		device->calendar.Advance(600);
		EXPECT_EQ(device->calendar.Now().Text(), the.dateAfter);
		EXPECT_EQ(lives.LivesLeft(), 2);
		EXPECT_EQ(lives.Countdown(), "20:00");
		EXPECT_EQ(joy.GetItem18EndTimeInt(), 1200);
		EXPECT_EQ(FreeSpinClock.SecondsLeft(), 6 * 3600 - 600);
	}
	// setenv needs a text, so a TZ that was not set is replaced by the system's zone file.
	in(here ? here : ":/etc/localtime");
}

} // namespace
