#pragma once

// The play scene as a player touches it: a small level, a finger that follows a script, and waits for what must come.

#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "catalogue/LevelText.h"
#include "data/player/DataBase.h"
#include "engine/core/Random.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Text.h"
#include "engine/run/Script.h"
#include "level/Level.h"
#include "platform/Device.h"

#include <gtest/gtest.h>

class TouchedGame : public testing::Test
{
protected:
	static constexpr const char* Plain = R"(
moves 9
colours 6
goals red 9
map
	b y g w p b w
	r g b w y p g
	b y g r p b r
	r w b r y g w
	g w y p b r y
)";

	// Without a folder, nothing is stored.
	explicit TouchedGame(const std::filesystem::path& folder = {}) : device(folder)
	{
		Screen::SetSize(540, 960);
		Random::Seed(3);
		LevelFactory::CurrentLevel = 30;
		data.openedLevel = 30;
		world.At(World::Phase::Input, [] { Device::Get().Frame(); });
	}

	void Play(const std::string& level)
	{
		Template("Scenes/PlayNew").Make();
		board = MainGamePlay::current;
		board->StartGame(std::make_unique<Level>(ReadLevel(level)), {});
		world.Frame();
		WaitFor([this] { return board->GameMode == GameModes::Play && !board->WhyNotAtRest(); });
	}
	template <class Test>
	void WaitFor(Test&& test)
	{
		for (int frame = 0; frame < 1200 && !test(); frame++)
			world.Frame();
		if (!test())
			throw std::runtime_error("what the test waits for does not come");
	}
	// Until it stands there, or until it is gone.
	void WaitForWindow(const std::string& name, bool open = true)
	{
		WaitFor([&] { return (Object::Find(name) != nullptr) == open; });
		for (int i = 0; i < 30; i++)
			world.Frame();
	}
	void Do(const std::string& steps)
	{
		finger = Script();
		finger.Add(steps).Play();
		WaitFor([this] { return finger.IsOver(); });
		world.Frame();
		EXPECT_FALSE(finger.HasFailed()) << steps;
	}
	void SetCoins(int coins) const { data.SavePlayerCoin(coins - data.playerCoin); }
	static std::string Words(const std::string& label) { return Object::Find(label)->Get<Text>()->text; }

	TestDevice device;
	World world;
	DataBase& data = *DataBase::Instance();
	MainGamePlay* board = nullptr;
	Script finger;
};
