// How the player comes to the newest level of a fixed page. When all that the last level has brought is home
// (MapArrival.cpp), the marker walks there, what the new level brings is shown, one thing after the other, and its
// start popup opens.

#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/rewards/StarChests.h"
#include "engine/motion/Tween.h"
#include "hud/lessons/LessonBubble.h"
#include "hud/lessons/Lessons.h"
#include "map/pages/FixedPage.h"
#include "map/world/LevelBtnController.h"
#include "map/world/LevelUpGiftController.h"
#include "map/world/MapController.h"

static constexpr int StarChestLevel = 16;
static constexpr int GiftLessonLevel = 20;

static constexpr float BeforeWalk = 0.5f;
static constexpr float OpeningTime = 0.7f;
static constexpr float WalkTime = 0.6f;
static constexpr float HopHeight = 40;
static constexpr float AfterWalk = 0.2f;
static constexpr float BetweenWindows = 0.5f;
static constexpr float PinHeight = 8;

void FixedPage::BringPlayerTo(LevelBtnController& newest)
{
	const Vec3 stands = DataBase::Instance()->OldPos; // 0 for nowhere yet
	if (newest.level > 1 && stands != Vec3() && stands != newest.object->position) {
		Run(MovePerson(&newest));
		return;
	}
	Settle(newest);
	MapController::instance->PutHeaderOn(newest.object);
	if (newest.level == 1 && !DataBase::Instance()->IsTestRun()) {
		LevelFactory::CurrentLevel = 1;
		GuideHand->position = newest.object->position;
		GuideHand->SetActive(true);
	}
}

// The player stands here now.
void FixedPage::Settle(const LevelBtnController& newest) const
{
	DataBase::Instance()->OldPos = newest.object->position;
	Pin->position = newest.object->position + Vec3{0, PinHeight};
	Pin->scale.x = newest.FreeSide();
	Pin->SetActive(true);
}

Routine FixedPage::MovePerson(LevelBtnController* newest)
{
	MapController& map = *MapController::instance;
	IsOpenAuto = true;
	newest->ShowAs(LevelBtnController::Locked);
	map.PutHeaderOn(newest->object);
	map.HeaderIcon->position += PlaceOf(newest->level - 1) - newest->object->position.Flat();
	co_await Until([&map] { return map.IsAtRest(); });
	co_await Seconds(BeforeWalk);

	MaplevelPrefab.Make(newest->object);
	co_await Seconds(OpeningTime);
	co_await Tween(map.HeaderIcon.Get()).JumpTo(MapController::AboveButton, HopHeight, WalkTime, 2);
	newest->ShowAs(LevelBtnController::Current);
	Settle(*newest);
	co_await Seconds(AfterWalk);
	IsOpenAuto = false;
	co_await WaitShowGuide(newest);
}

Routine FixedPage::WaitShowGuide(LevelBtnController* newest)
{
	MapController& map = *MapController::instance;
	co_await map.OfferTurn();
	co_await Seconds(BetweenWindows);
	// The player may have opened something meanwhile.
	co_await map.WaitUntilFree();
	if (newest->level == BaseConfig::Instance()->AppraiseOpenLevel)
		co_await map.AskForRating();
	if (newest->level == StarChestLevel && StarChests::Load().CanOpen())
		co_await map.OpenByItself("StarAward");
	if (newest->level == GiftLessonLevel)
		co_await ShowMain25(newest->Gift);
	map.HeaderClick();
}

// The map's one lesson: a friend tells what the gift is for, as long as its tip is there.
Routine FixedPage::ShowMain25(LevelUpGiftController* gift)
{
	gift->BtnClick();
	auto* lesson = GiftLesson.Make<LessonBubble>({}, Object::Find("Canvas"));
	lesson->ShowMessage({"25_1", 0.55f});
	co_await Until([gift] { return !gift->IsExplaining(); });
	lesson->object->Destroy();
}
