// The road that every player walks, by touches and with a picture of each screen: from the start through the first
// three levels to the map, and back there another day. KEEP_SHOTS=1 keeps the pictures.

#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/Keys.h"
#include "engine/core/Random.h"
#include "engine/run/Runner.h"
#include "GoodMove.h"
#include "platform/Device.h"

#include <filesystem>
#include <gmock/gmock.h>

namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;

const fs::path folder = fs::temp_directory_path() / ("glimmerway-road" + std::to_string(getpid()));

// A game with one player, who reads the steps of a script and knows how to play a level.
struct Visit
{
	explicit Visit(const std::string& script)
	    : runner({.headless = true, .script = SOURCE_DIR "/tests/app/" + script, .shots = folder / "shots"})
	{
		Random::Seed(7);
		LevelFactory::CurrentLevel = 1;
		runner.world.At(World::Phase::Input, [] { Device::Get().Frame(); });
		runner.world.LoadScene("Splash");
		for (int frame = 0; frame < 5000 && !runner.script.IsOver() && !runner.script.HasFailed(); frame++)
			runner.Frame();
		EXPECT_TRUE(runner.script.IsOver() && !runner.script.HasFailed()) << script;
	}
	// Swipes what the board itself would propose, until the level's last window shows this button.
	void PlayLevel(const char* button)
	{
		Script finger;
		for (int frame = 0; frame < 10000 && !Object::Find(button); frame++) {
			runner.Frame();
			if (MainGamePlay::current)
				SwipeGoodMove(*MainGamePlay::current, finger);
		}
		ASSERT_TRUE(Object::Find(button)) << "level " << LevelFactory::CurrentLevel << " does not end";
	}
	void Do(const std::string& steps)
	{
		runner.script.Add(steps).Play();
		for (int frame = 0; frame < 2000 && !runner.script.IsOver(); frame++)
			runner.Frame();
		EXPECT_FALSE(runner.script.HasFailed()) << steps;
	}
	Runner runner;
};

struct RoadTest : testing::Test
{
	TestDevice device{folder / "home"};

	~RoadTest() override
	{
		if (std::getenv("KEEP_SHOTS"))
			std::printf("The pictures are in %s\n", (folder / "shots").c_str());
		else
			fs::remove_all(folder);
	}
	static std::vector<std::string> Screens()
	{
		std::vector<std::string> names;
		for (const auto& file : fs::directory_iterator(folder / "shots")) {
			names.push_back(file.path().stem());
			EXPECT_GT(file.file_size(), 60000u) << "next to nothing is to be seen in " << names.back();
		}
		std::ranges::sort(names);
		return names;
	}
};

TEST_F(RoadTest, LeadsThroughThreeLevelsToTheMapAndBackThereAnotherDay)
{
	{
		Visit first("newcomer.txt");
		EXPECT_EQ(device->preferences.GetInt(Keys::sound_on), 0);
		for (const int level : {1, 2, 3}) {
			EXPECT_EQ(LevelFactory::CurrentLevel, level);
			ASSERT_NO_FATAL_FAILURE(first.PlayLevel("NextBtn"));
			first.Do("wait 120\nshot won-" + std::to_string(level) + "\n");
			EXPECT_EQ(DataBase::Instance()->openedLevel, level + 1);
			if (level < 3)
				first.Do("tap NextBtn\nuntil LoadingChangeBg(Clone)\ngone LoadingChangeBg(Clone)\n");
		}
		first.Do("tap MapBtn\nuntil MapScene\ngone LoadingChangeBg(Clone)\nwait 150\nshot map\n");
	}
	Visit another("returning.txt");
	EXPECT_THAT(Screens(),
	    ElementsAre("bar", "leaving", "level", "loading", "map", "map-again", "panel", "pause", "privacy",
	        "start-window", "won-1", "won-2", "won-3"));
	EXPECT_EQ(DataBase::Instance()->openedLevel, 4);
}

} // namespace
