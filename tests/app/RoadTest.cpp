// The road that every player walks, by touches and with a picture of each screen. KEEP_SHOTS=1 keeps the pictures.

#include "catalogue/LevelFactory.h"
#include "data/Keys.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Runner.h"
#include "platform/Device.h"

#include <filesystem>
#include <gmock/gmock.h>

namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;

struct RoadTest : testing::Test
{
	fs::path folder = fs::temp_directory_path() / ("glimmerway-road" + std::to_string(getpid()));
	TestDevice device{folder / "home"};
	int errors = Log::ErrorCount();

	~RoadTest() override
	{
		EXPECT_EQ(Log::ErrorCount(), errors);
		if (std::getenv("KEEP_SHOTS"))
			std::printf("The pictures are in %s\n", (folder / "shots").c_str());
		else
			fs::remove_all(folder);
	}
	void Play(const char* script)
	{
		Random::Seed(7);
		LevelFactory::CurrentLevel = 1;
		Runner runner(
		    {.headless = true, .script = SOURCE_DIR "/tests/app/" + std::string(script), .shots = folder / "shots"});
		runner.world.At(World::Phase::Input, [] { Device::Get().Frame(); });
		runner.world.LoadScene("Splash");
		runner.Run(5000);
		EXPECT_TRUE(runner.world.HasQuit() && !runner.script.HasFailed()) << script;
	}
	// A screen on which nothing is to be seen makes a tiny file.
	std::vector<std::string> Screens() const
	{
		std::vector<std::string> names;
		for (const auto& file : fs::directory_iterator(folder / "shots"))
			if (file.file_size() > 60000)
				names.push_back(file.path().stem());
		std::ranges::sort(names);
		return names;
	}
};

TEST_F(RoadTest, LeadsANewcomerIntoTheFirstLevelAndGreetsThemLater)
{
	Play("newcomer.txt");
	EXPECT_THAT(Screens(), ElementsAre("bar", "level", "loading", "pause"));
	EXPECT_EQ(device->preferences.GetInt(Keys::sound_on), 0);
	Play("returning.txt");
	EXPECT_THAT(Screens(), ElementsAre("bar", "leaving", "level", "loading", "panel", "pause"));
}

} // namespace
