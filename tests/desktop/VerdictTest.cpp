// A win is safe from the verdict on, however the game ends, and is paid once.

#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/events/weekly/WeeklyCollection.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "Errors.h"
#include "platform/Device.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/wait.h>

namespace {

constexpr int GiftLevel = 4; // passing it brings three of the first booster

enum class End
{
	Killed,
	Hidden, // and killed then
	Closed,
};

[[noreturn]] void WinAndLeave(const std::filesystem::path& home, int framesAfterVerdict, End end)
{
	TestDevice device(home);
	World world;
	world.At(World::Phase::Input, [] { Device::Get().Frame(); });
	// The same seed for each win, so that all shows are worth the same and can be compared.
	Random::Seed(1);
	DataBase::Instance()->SaveFirstLoading(1);
	DataBase::Instance()->SaveOpendedLevel(LevelFactory::CurrentLevel = GiftLevel);
	// Starts from none, so the three of the gift are found as exactly 3, and a second payment as
	// 6.
	DataBase::Instance()->SaveStock(ItemId::Item1, 0);
	WeeklyCollection::GetOtherData();
	BaseConfig::Instance()->AddItem18EndTime(1);
	world.LoadScene("PlayNew");
	for (int frame = 0; frame < 300; frame++)
		world.Frame();
	MainGamePlay::current->LevelWin();
	for (int frame = 0; frame < framesAfterVerdict; frame++)
		world.Frame();
	if (end == End::Hidden)
		world.Pause(true);
	else if (end == End::Closed)
		world.Quit();
	// An ordinary exit instead of a death by signal, by which the parent knows that errors were
	// logged.
	if (!TakeErrors().empty())
		_exit(1);
	// Even a closed game ends this way, so no destructor can save what was not saved by then.
	raise(SIGKILL);
	std::abort();
}

struct Worth
{
	int score = 0;
	int hearts = 0; // for the weekly event
	bool operator==(const Worth&) const = default;
};

Worth WorthOfWin(int framesAfterVerdict, End end)
{
	SCOPED_TRACE(std::to_string(framesAfterVerdict) + " frames, end " + std::to_string(static_cast<int>(end)));
	const auto home = std::filesystem::temp_directory_path() / ("verdict-" + std::to_string(getpid()));
	const pid_t child = fork();
	if (child == 0)
		WinAndLeave(home, framesAfterVerdict, end);
	int status = 0;
	waitpid(child, &status, 0);
	EXPECT_TRUE(WIFSIGNALED(status)) << "an error is in its log";
	Worth worth;
	// The first start may still pay out what the win brought. The second must find the same again,
	// or it was paid twice.
	for (int start = 0; start < 2; start++) {
		TestDevice device(home);
		// By now, double joy is over.
		device->calendar.Set(device->calendar.Now().PlusSeconds(3600));
		World world;
		world.LoadScene("Splash");
		for (int frame = 0; frame < 60; frame++)
			world.Frame();
		DataBase& data = *DataBase::Instance();
		// Asked after every kind of end, so level and gift have to be stored even when the game is
		// killed 0 frames after the verdict.
		EXPECT_EQ(data.openedLevel, GiftLevel + 1);
		EXPECT_EQ(data.Stock(ItemId::Item1), 3);
		const Worth found{data.GetLevelScore(GiftLevel), device->preferences.GetInt("collect_won")};
		EXPECT_TRUE(start == 0 || found == worth);
		worth = found;
	}
	// The next win uses the same folder name and has to begin without a store.
	std::filesystem::remove_all(home);
	return worth;
}

TEST(Verdict, IsWorthItsWholeShowUnlessTheGameIsKilled)
{
	// 3000 frames let the show run to its end, so even a kill takes nothing from it.
	const Worth watched = WorthOfWin(3000, End::Killed);
	EXPECT_GT(watched.score, 1000);
	EXPECT_GT(watched.hearts, 10);
	int kept = 0;
	for (const int frames : {0, 1, 40, 200, 400}) {
		EXPECT_EQ(WorthOfWin(frames, End::Hidden), watched);
		EXPECT_EQ(WorthOfWin(frames, End::Closed), watched);
		// A kill may cost score, but a later one must not leave less than an earlier one.
		const int score = WorthOfWin(frames, End::Killed).score;
		EXPECT_GE(score, kept);
		kept = score;
	}
	EXPECT_GT(kept, 0) << "what the show had come to";
}

} // namespace
