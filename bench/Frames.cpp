// What frames cost as a player gets them: at 1080 x 1920, from a cold start, with the HUD and all effects. Each scene
// runs in a process of its own. The mean and the worst frame are told in milliseconds, and in plain copies of that many
// pixels. What happens behind the loading screen does not count. Several threads paint a large change, so frames are
// timed by the clock on the wall: measure on a quiet machine.

#include "app/start/Transition.h"
#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "economy/events/season/Season.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Painter.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"
#include "engine/ui/ScrollList.h"
#include "map/world/MapController.h"
#include "platform/Device.h"
#include "Worked.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstring>
#include <numeric>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr int Width = 1080;
constexpr int Height = 1920;

double CopySeconds()
{
	constexpr int copies = 200;
	Picture from(Width, Height, Color{}), to(Width, Height);
	const double start = WorkedSeconds();
	for (int i = 0; i < copies; i++) {
		std::memcpy(to.Row(0), from.Row(0), sizeof(Picture::Pixel) * Width * Height);
		asm volatile("" : : "r"(to.Row(0)) : "memory");
	}
	return (WorkedSeconds() - start) / copies;
}

class Game
{
public:
	explicit Game(int level)
	{
		Screen::SetSize(Width, Height);
		painter.isLive = true; // as a window's is
		Screen::TakeMemory();
		Random::Seed(1);
		Device::Get().preferences.SetInt("privacy_policy", 1);
		DataBase::Instance()->SaveOpendedLevel(level + 1); // so no lesson waits for a finger
		LevelFactory::CurrentLevel = level;
		DataBase::Instance()->SevenDayIsOpened = true; // or the daily gift would open by itself, over the map
		world.At(World::Phase::Draw, [this] {
			view.Draw(painter);
			painter.Finish();
		});
	}

	void Enter(const char* scene)
	{
		Transition::LoadLevel(scene);
		do
			Frame();
		while (DataBase::WaitLoading());
	}

	void Frame()
	{
		const bool counts = !world.Scene().empty() && !DataBase::WaitLoading();
		const auto start = std::chrono::steady_clock::now();
		world.Frame();
		if (counts)
			frames.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
	}

	void Print(const char* name) const
	{
		const double copy = CopySeconds();
		const double mean = std::accumulate(frames.begin(), frames.end(), 0.0) / static_cast<double>(frames.size());
		for (const auto& [what, seconds] : {std::pair{"mean", mean}, {"worst", std::ranges::max(frames)}})
			std::printf("%s_%s_ms %.2f\n%s_%s_copies %.0f\n", name, what, seconds * 1000, name, what, seconds / copy);
	}

	World world;

private:
	SceneView view;
	Painter painter{Width, Height};
	std::vector<double> frames;
};

// The level plays itself until its last window opens.
template <class Frame>
void PlayToTheEnd(Frame&& frame)
{
	MainGamePlay::current->testMode = true;
	while (!Object::Find("LevelEndWindow(Clone)") && !Object::Find("LevelFail1(Clone)")) {
		if (Time::Now() > 600)
			throw std::runtime_error("the level does not end");
		frame();
	}
}

void Play()
{
	Game game(21);
	game.Enter("PlayNew");
	PlayToTheEnd([&] { game.Frame(); });
	game.Print("play");
}

void ThrowMap()
{
	constexpr float unitsAFrame = 150;
	Game game(1000);
	game.Enter("LevelMap");
	auto* list = Object::Find("Canvas/Map")->Get<ScrollList>();
	const float start = list->Offset().y;
	for (int frame = 0; frame < 600; frame++) {
		list->SetOffset({0, start + static_cast<float>(frame) * unitsAFrame});
		game.Frame();
	}
	game.Print("thrown_map");
}

void OpenWindows()
{
	Game game(100);
	Season::AddShell(); // the season begins
	game.Enter("LevelMap");
	for (const char* name : {"DailyRewardsPopup", "LevelStartWin", "ShopWin", "System", "FriendsPopup",
	         "LuckySpinPopup", "SeasonPopup", "StarAward", "EndlessTreasure"}) {
		const Ref<WindowController> window = MapController::instance->OpenWindow(name);
		if (!window)
			throw std::runtime_error(std::string(name) + " does not open");
		for (int frame = 0; frame < 60; frame++) {
			if (frame == 40)
				window->Close();
			game.Frame();
		}
	}
	game.Print("windows");
}

void OpenMap()
{
	World world;
	DataBase::Instance()->SaveOpendedLevel(1000);
	DataBase::Instance()->scores.CompletePassedLevels(1000);
	const double start = WorkedSeconds();
	world.LoadScene("LevelMap");
	world.Frame();
	world.Frame();
	std::printf("map_open_ms %.2f\n", (WorkedSeconds() - start) * 1000);
}

void PlayUnseen()
{
	double played = 0, worked = 0;
	for (const int level : {8, 12, 21, 34, 48, 60, 77, 90}) {
		World world;
		DataBase::Instance()->SaveOpendedLevel(100);
		LevelFactory::CurrentLevel = level;
		world.LoadScene("PlayNew");
		world.Frame();
		world.Frame();
		const double start = WorkedSeconds();
		PlayToTheEnd([&] { world.Frame(); });
		worked += WorkedSeconds() - start;
		played += Time::Now();
	}
	std::printf("realtime_factor_of_the_real_scene %.0f\n", played / worked);
}

} // namespace

int main()
{
	Log::PrintLess();
	for (void (*measure)() : {Play, ThrowMap, OpenWindows, OpenMap, PlayUnseen}) {
		if (fork() == 0) {
			measure();
			std::exit(0);
		}
		int status = 0;
		if (wait(&status) < 0 || status != 0)
			return 1;
	}
}
