#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "data/settings/Choices.h"
#include "economy/events/BuffWiningManager.h"
#include "engine/core/World.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/run/Runner.h"
#include "engine/ui/Input.h"
#include "hud/Header.h"
#include "hud/LevelStartWinController.h"
#include "pieces/Effects.h"

#include <algorithm>

// What a level begins with: a clean slate, the boosters that come along, and the goals.

static constexpr float TestSpeed = 100;
static constexpr float GoalsShown = 2.3f;
static constexpr float GoalsSeen = 0.25f;

void Header::BeginAnew()
{
	const BaseConfig& config = *BaseConfig::Instance();
	DataBase& data = *DataBase::Instance();
	// What the last level has brought is not shown on the map after this one.
	data.PassLevelAddStarNum = data.zhuCoinCurAdd = data.collect02CurAdd = 0;
	data.IsPassMaxLevel = false;
	data.ResetNum();
	data.BuyMoveTimesCur = 0;
	data.AddMoveTimes = 0;
	if (data.OneLevelFailId != LevelFactory::LevelToPlay())
		data.OneLevelFailCur = 0;
	Effects::Sparing = Choices::powersavingmode == 1;
	Time::SetScale(data.AutoRunLevel ? TestSpeed : Choices::speed_multiple());
	Runner::SetFrameRate(config.frame_number != 0 ? config.frame_number : 60);
}

LevelStart Header::BringAlong()
{
	DataBase& data = *DataBase::Instance();
	const int level = LevelFactory::LevelToPlay();
	givenByStreak = BuffWiningManager::StartLevel(level);
	const auto comes = [&](int place) {
		return place < givenByStreak || (data.beginChoose[std::size_t(place)] && data.Stock(ItemId::Item7 + place) > 0);
	};
	const LevelStart found = {
	    .level = level,
	    .failures = data.OneLevelFailCur,
	    .newest = level == data.openedLevel,
	    .firstLevel = data.openedLevel == 1,
	    .twoLines = comes(0),
	    .threeMoves = comes(1),
	    .areaBomb = comes(2),
	    .videoReward = data.beginChooseAds,
	};
	// They were chosen for this level only.
	data.beginChoose = {};
	data.beginChooseAds = false;
	return found;
}

// Levels that play themselves do not wait for pieces to gather speed.
Fall Header::FallOfPieces() const
{
	Fall fall = PlayHost::FallOfPieces();
	if (DataBase::Instance()->IsTestRun())
		fall.gain = std::min(fall.gain, BaseConfig::Instance()->drop_gravity_y);
	return fall;
}

// A tap or the back key sends the goals away.
static bool HasSeenEnough(double shownSince)
{
	const Input::Finger& finger = Input::First();
	return Time::Clock() >= shownSince &&
	    (Input::BackPressed() || (finger.phase == Input::Phase::Ended && finger.since >= shownSince));
}

Routine Header::ShowGoals()
{
	if (MainGamePlay::current->testMode)
		co_return;
	TargetObj->SetActive(true);
	const double end = Time::Clock() + GoalsShown;
	co_await Until([] { return !DataBase::WaitLoading(); });
	const double seen = Time::Clock() + GoalsSeen;
	co_await Until([=] { return Time::Clock() >= end || HasSeenEnough(seen); });
	Effects::Sound("ReadyGo");
	TargetObj->Get<ClipPlayer>()->Play("close");
}

// What the player has chosen leaves the stock. What a streak gives costs nothing.
void Header::TakeAlong(const LevelStart& found)
{
	DataBase& data = *DataBase::Instance();
	const std::array boosters = {found.twoLines, found.threeMoves, found.areaBomb};
	for (int place = givenByStreak; place < 3; place++)
		if (boosters[std::size_t(place)])
			data.SaveStock(ItemId::Item7 + place, data.Stock(ItemId::Item7 + place) - 1);
}

Routine Header::ShowGifts(std::vector<Gift> gifts)
{
	co_await LevelStartWinController::Show(std::move(gifts));
}
