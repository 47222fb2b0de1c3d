/*
 * Runs the game frame by frame for a test and acts on it through scripted touches. Waiting of
 * every kind comes down to World::Frame, with the device's own frame hooked into the input phase.
 * Owned and operator+ use the same units, so a test can add an award to an earlier stock and
 * compare it with the present one.
 */
#include "economy/MapGame.h"

#include "app/windows/WindowController.h"
#include "data/player/Counters.h"
#include "data/text/Localization.h"
#include "economy/ads/AdsFactory.h"
#include "engine/core/Random.h"
#include "engine/core/Template.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Text.h"

#include <gtest/gtest.h>

// Awards give the first two endless lives in hours, the stock keeps minutes under LifeInfinite3: a
// count of 2 adds 120.
Stock operator+(Stock stock, const Award& award)
{
	for (const auto [id, count] : award) {
		const bool hours = id == ItemId::LifeInfinite1 || id == ItemId::LifeInfinite2;
		stock[hours ? int(ItemId::LifeInfinite3) : id] += hours ? count * 60 : count;
	}
	return stock;
}

MapGame::MapGame(const std::filesystem::path& folder) : device(folder)
{
	Screen::SetSize(540, 960);
	Random::Seed(3);
	const char* language = std::getenv("GLIMMERWAY_LANGUAGE");
	Localization::SwitchLanguage(language ? language : "English");
	config.PrivacyPolicyOK = 1;
	// Only a player still at level 1 is moved to 30; progress found in the folder stays.
	if (data.openedLevel == 1)
		data.SaveOpendedLevel(30);
	world.At(World::Phase::Input, [] { Device::Get().Frame(); });
	AwardShown.Listen(&data, [this](const Award& award) { shown.insert(shown.end(), award.begin(), award.end()); });
}

void MapGame::OpenMap()
{
	world.LoadScene("LevelMap");
	Seconds(1.5f);
	// Closing one window may let the next one open, so each gets a second before looking again.
	while (WindowController* window = WindowController::Topmost()) {
		window->Close();
		Seconds(1);
	}
}

void MapGame::StartAds()
{
	Template(Paths::GetAdsFactory).Make();
	WaitFor([] { return AdsFactory::IsVideoLoaded(); });
}

void MapGame::Frames(int count)
{
	for (int i = 0; i < count; i++)
		world.Frame();
}

void MapGame::WaitFor(const std::function<bool()>& test)
{
	for (int frame = 0; frame < 1200 && !test(); frame++)
		world.Frame();
	// The test is asked once more after the loop, so it must be repeatable without side effects.
	// That way success on the last frame still counts.
	if (!test())
		throw std::runtime_error("what the test waits for does not come");
}

void MapGame::Do(const std::string& steps)
{
	finger = Script();
	finger.Add(steps).Play();
	WaitFor([this] { return finger.IsOver(); });
	world.Frame();
	EXPECT_FALSE(finger.HasFailed()) << steps;
}

void MapGame::Tap(const std::string& name)
{
	Do("tap \"" + name + "\"");
	Seconds(0.5f);
}

void MapGame::Collect()
{
	// Without the look at the finger, a button that cannot be tapped would keep this loop going
	// forever.
	while (Shows("Gift(Clone)") && !finger.HasFailed())
		Tap("Gift(Clone)/CollectBtn");
	WaitFor(CounterHold::None);
	Seconds(0.6f);
}

std::string MapGame::Words(const std::string& label)
{
	const Object* object = Object::Find(label);
	return object ? object->Get<Text>()->text : "(" + label + " is not shown)";
}

void MapGame::Shot(const std::string& name)
{
	if (const char* folder = std::getenv("GLIMMERWAY_SHOTS"))
		SceneView::Save(std::string(folder) + "/" + name + ".png");
}

Stock MapGame::Owned() const
{
	// Rounding hides a few seconds that ran off meanwhile: 3599 seconds of the double buff still
	// count as 60 minutes.
	Stock stock = {{ItemId::Gold, data.playerCoin}, {ItemId::Life, config.life},
	    {ItemId::LifeInfinite3, int(std::lround(config.timerInfinite / 60))},
	    {ItemId::DoubleBuff, int(std::lround(std::max(0, config.Item18EndTimeInt) / 60.0))}};
	for (int item = ItemId::Item1; item <= ItemId::Item9; item++)
		stock[item] = data.Stock(item);
	for (const int companion : data.FriendListOpen)
		stock[AwardItem::Companions + companion] = 1;
	return stock;
}
