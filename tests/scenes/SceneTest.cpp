// A scene with a little of everything is played by a script, without a window and in one, and must tell the same story
// and look the same.

#include "engine/core/Log.h"
#include "engine/core/Template.h"
#include "engine/draw/Text.h"
#include "engine/run/Runner.h"
#include "engine/sound/Audio.h"
#include "engine/ui/ScrollList.h"

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <SDL.h>
#include <sstream>

using testing::AllOf;
using testing::ElementsAre;
using testing::EndsWith;
using testing::Gt;
using testing::Le;

namespace {

void Tell(const std::string& text)
{
	Log::Info(std::to_string(Time::Frame()) + ": " + text);
}

class Host : public Component
{
public:
	void Say(const std::string& text) { Tell(text); }
	void Open(const std::string& window) { Template(window).Make(object); }
	void Leave()
	{
		Tell("the window goes");
		object->Destroy();
	}
	void OnDestroy() override { Tell(object->Name() + " has gone"); }
	void OnApplicationPause(bool paused) override
	{
		if (object->Name() == "Canvas")
			Tell(std::string(paused ? "hidden" : "seen") + (Audio::IsPaused() ? ", silent" : ""));
	}
};

class NumberedRow : public Component, public ScrollCell
{
public:
	void ScrollCellIndex(int shown) override
	{
		index = shown;
		object->Child("Number")->Get<Text>()->text = "Row " + std::to_string(index);
	}
	void Go() { Tell("row " + std::to_string(index)); }
	int index = 0;
};

const auto host =
    Describe<Host>("Host").Operation("Say", &Host::Say).Operation("Open", &Host::Open).Operation("Leave", &Host::Leave);
const auto row = Describe<NumberedRow>("NumberedRow").Operation("Go", &NumberedRow::Go);

struct Story
{
	std::vector<std::string> log;
	std::map<std::string, std::string> pictures;
	std::size_t rows = 0;
};

std::string ReadAll(const std::filesystem::path& path)
{
	std::ostringstream text;
	text << std::ifstream(path, std::ios::binary).rdbuf();
	return text.str();
}

Story Play(bool headless, const std::filesystem::path& shots)
{
	const std::string folder = SOURCE_DIR "/tests/scenes";
	Template::SetFolder(folder + "/templates");
	Story story;
	Log::Listen([&story](char, const std::string& text) { story.log.push_back(text); });
	{
		Runner runner({.headless = headless, .hurries = true, .script = folder + "/play.txt", .shots = shots.string()});
		runner.world.LoadScene("Playground");
		runner.Run(3000);
		if (const Object* rows = Object::Find("Rows"))
			story.rows = rows->Get<ScrollList>()->content->Children().size();
	}
	Log::Listen(nullptr);
	Template::SetFolder("");
	for (const char* name : {"start", "scrolled", "window"})
		story.pictures[name] = ReadAll(shots / (std::string(name) + ".png"));
	return story;
}

} // namespace

TEST(Scene, PlaysTheSameWithAndWithoutAWindow)
{
	const auto shots = std::filesystem::temp_directory_path() / ("scene" + std::to_string(getpid()));
	const Story story = Play(true, shots / "headless");
	EXPECT_THAT(story.log,
	    ElementsAre(EndsWith("the star has popped"), EndsWith("row 0"), EndsWith("the window goes"),
	        EndsWith("Greeting(Clone) has gone"), EndsWith("row 12"), "done", EndsWith("Canvas has gone"),
	        EndsWith("Star has gone")));
	EXPECT_THAT(story.rows, AllOf(Gt(0u), Le(9u))) << "of 2000";
	for (const auto& [name, picture] : story.pictures)
		EXPECT_GT(picture.size(), 50000u) << name;

	if (std::getenv("DISPLAY")) {
		const Story seen = Play(false, shots / "window");
		EXPECT_EQ(seen.log, story.log);
		EXPECT_EQ(seen.rows, story.rows);
		for (const auto& [name, picture] : story.pictures)
			EXPECT_TRUE(seen.pictures.at(name) == picture) << name << " differs in the folders of " << shots;
	}
	if (!HasFailure())
		std::filesystem::remove_all(shots);
	if (!std::getenv("DISPLAY"))
		GTEST_SKIP() << "there is no display to open a window on";
}

TEST(Scene, AWindowHandsOnTheMouseAndRestsWhileHidden)
{
	if (!std::getenv("DISPLAY"))
		GTEST_SKIP() << "there is no display to open a window on";
	Template::SetFolder(SOURCE_DIR "/tests/scenes/templates");
	Runner runner({.hurries = true});
	runner.world.LoadScene("Playground");
	runner.Run(20);
	std::uint32_t window = 1;
	while (!SDL_GetWindowFromID(window))
		ASSERT_LT(window++, 100u);

	SDL_Event event{.type = SDL_MOUSEBUTTONDOWN};
	event.button.windowID = window;
	event.button.button = SDL_BUTTON_LEFT;
	event.button.x = 270;
	event.button.y = 390; // from the top
	SDL_PushEvent(&event);
	runner.Run(2);
	event.type = SDL_MOUSEBUTTONUP;
	SDL_PushEvent(&event);
	runner.Run(2);
	EXPECT_TRUE(Object::Find("Greeting(Clone)"));

	std::vector<std::string> log;
	Log::Listen([&log](char, const std::string& text) { log.push_back(text.substr(text.find(' ') + 1)); });
	for (const auto change : {SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}) {
		event = {.type = SDL_WINDOWEVENT};
		event.window.windowID = window;
		event.window.event = static_cast<std::uint8_t>(change);
		SDL_PushEvent(&event);
	}
	runner.Run(1);
	Log::Listen(nullptr);
	Template::SetFolder("");
	EXPECT_THAT(log, ElementsAre("hidden, silent", "seen"));
}
