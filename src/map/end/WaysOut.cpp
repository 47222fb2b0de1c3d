#include "app/start/Transition.h"
#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/rewards/GiftController.h"
#include "economy/rewards/PageGifts.h"
#include "map/end/AdPace.h"
#include "map/end/LevelEndController.h"
#include "map/end/TestRun.h"

// Where the buttons of a level's end lead: into the next level, to a start window, or to the map.

bool LevelEndController::SkipsMap() const
{
	return DataBase::Instance()->openedLevel <= NotReturnMapLevel;
}

bool LevelEndController::HasNextLevel() const
{
	return SkipsMap() || LevelFactory::CurrentLevel + 1 == DataBase::Instance()->openedLevel;
}

bool LevelEndController::Leave()
{
	if (!allowClick || DataBase::WaitLoading())
		return false;
	allowClick = false;
	if (MainGamePlay::current)
		MainGamePlay::current->SetMode(GameModes::Quit);
	return true;
}

void LevelEndController::LevelEndWindowClickMap()
{
	if (!Leave())
		return;
	if (DataBase::Instance()->IsTestRun()) {
		if (!TestRun::GoOn())
			return Transition::LoadMap();
		Transition::LoadLevel("PlayNew");
	} else if (SkipsMap()) {
		LevelFactory::CurrentLevel = DataBase::Instance()->openedLevel;
		Transition::LoadLevel("PlayNew");
	} else {
		Transition::LoadMap();
	}
	Get<AdPace>()->ShowIfDue();
}

void LevelEndController::ReturnToMap()
{
	if (!Leave())
		return;
	// The map then does not open the next level by itself.
	DataBase::Instance()->IsPassMaxLevel = false;
	Transition::LoadMap();
}

void LevelEndController::MapClick()
{
	if (SkipsMap())
		ReturnToMap();
	else
		LevelEndWindowClickMap();
}

// One for passing the level, or for coming to the next one.
static bool GiftWaits()
{
	return PageGifts::IsWaiting(LevelFactory::CurrentLevel) || PageGifts::IsWaiting(DataBase::Instance()->openedLevel);
}

void LevelEndController::NextLevel()
{
	// Fixed pages have their own way into the next level, and a gift on the road waits on the map.
	if (SkipsMap() || BaseConfig::Instance()->FixedPages || GiftWaits()) {
		LevelEndWindowClickMap();
	} else if (!HasNextLevel()) {
		ReturnToMap();
	} else if (Leave()) {
		LevelFactory::CurrentLevel = DataBase::Instance()->openedLevel;
		OpenObjectivesNew();
	}
}

static Routine OpenStartWindow()
{
	co_await GiftController::IntroduceNow();
	WindowController::Open(Paths::ObjectivesNew, "Canvas");
}

void LevelEndController::OpenObjectivesNew()
{
	Get<WindowController>()->Close();
	MainGamePlay::current->Run(OpenStartWindow());
}
