// A win is safe from the verdict on, whenever the process dies, and is paid once.

#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/player/UnrecordedWin.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "hud/Foresight.h"
#include "platform/Device.h"
#include "platform/FolderLock.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <thread>

namespace {

constexpr int GiftLevel = 4; // passing it brings three of the first booster

[[noreturn]] void WinAndDie(const std::filesystem::path& home, int framesAfterVerdict)
{
	TestDevice device(home);
	World world;
	world.At(World::Phase::Input, [] { Device::Get().Frame(); });
	Random::Seed(1);
	DataBase::Instance()->SaveFirstLoading(1);
	DataBase::Instance()->SaveOpendedLevel(LevelFactory::CurrentLevel = GiftLevel);
	DataBase::Instance()->SaveStock(ItemId::Item1, 0);
	world.LoadScene("PlayNew");
	for (int frame = 0; frame < 300; frame++)
		world.Frame();
	MainGamePlay::current->LevelWin();
	for (int frame = 0; frame < framesAfterVerdict; frame++)
		world.Frame();
	// Here half a second is over before the show has been foreseen, which takes real time.
	const auto isNoted = [] { return !UnrecordedWin::Load() || UnrecordedWin::Load()->score > 0; };
	for (int wait = 0; wait < 200 && framesAfterVerdict > 1 && !isNoted(); wait++) {
		std::this_thread::sleep_for(std::chrono::milliseconds(50));
		world.Frame();
	}
	if (framesAfterVerdict > 1)
		world.Frame();
	raise(SIGKILL);
	std::abort();
}

TEST(Verdict, IsKeptWheneverTheGameIsKilled)
{
	const auto home = std::filesystem::temp_directory_path() / ("verdict-" + std::to_string(getpid()));
	int watched = 0;
	for (const int frames : {3000, 200, 40, 1, 0}) {
		SCOPED_TRACE(frames);
		const pid_t child = fork();
		if (child == 0)
			WinAndDie(home, frames);
		waitpid(child, nullptr, 0);
		for (int start = 0; start < 2; start++) {
			TestDevice device(home);
			World world;
			world.LoadScene("Splash");
			for (int frame = 0; frame < 60; frame++)
				world.Frame();
			DataBase& data = *DataBase::Instance();
			EXPECT_EQ(data.openedLevel, GiftLevel + 1);
			EXPECT_EQ(data.Stock(ItemId::Item1), 3);
			if (watched == 0)
				watched = data.GetLevelScore(GiftLevel);
			if (frames > 1) {
				EXPECT_EQ(data.GetLevelScore(GiftLevel), watched);
			}
		}
		std::filesystem::remove_all(home);
	}
	EXPECT_GT(watched, 1000);
}

TEST(Verdict, TheGameCanBeStartedAgainAsSoonAsItIsKilled)
{
	const auto home = std::filesystem::temp_directory_path() / ("killed-" + std::to_string(getpid()));
	const pid_t child = fork();
	if (child == 0) {
		const World world;
		const FolderLock lock(home);
		Foresight foresight;
		foresight.Begin([] { return sleep(5) != 0; }, [] { return ""; });
		std::this_thread::sleep_for(std::chrono::milliseconds(50));
		raise(SIGKILL);
	}
	waitpid(child, nullptr, 0);
	std::this_thread::sleep_for(std::chrono::milliseconds(200));
	EXPECT_FALSE(FolderLock(home).IsTaken());
	std::filesystem::remove(home);
}

} // namespace
