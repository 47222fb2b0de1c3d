/*
 * Gives a button on a fixed page its level number and place, then decides what happens as it
 * appears. The current level hands over to FixedPage::BringPlayerTo, while the level just passed
 * plays its stars again. Taps go through LevelClick, which shares the flag IsOpenAuto with the
 * page's walking marker.
 */
#include "map/pages/UILevel.h"

#include "app/sound/MusicFactory.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "engine/draw/Image.h"
#include "engine/motion/ClipPlayer.h"
#include "map/pages/FixedPage.h"
#include "map/world/LevelBtnController.h"
#include "map/world/MapController.h"

static const auto uILevelDescription = Describe<UILevel>("UILevel")
                                           .Field("Anim", &UILevel::anim)
                                           .Field("StarEffect", &UILevel::MapstarPrefab)
                                           .Operation("LevelClick", &UILevel::LevelClick);

static constexpr float BetweenStars = 0.3f;

void UILevel::Start()
{
	DataBase& data = *DataBase::Instance();
	page = object->GetInParents<FixedPage>();
	button = Get<LevelBtnController>();
	// The pictures are child 0, so the first level has index 1. If the page before ends at 20,
	// index 3 gives level 23.
	level = data.GetMapMaxLevel(data.ChooseMap - 1) + object->SiblingIndex();
	if (level <= BaseConfig::Instance()->maxLevel)
		object->position = page->PlaceOf(level);
	button->Init(level);
	if (!IsShown())
		return;

	if (button->status == LevelBtnController::Current) {
		page->BringPlayerTo(*button);
	} else if (level == data.curPassLevel) {
		// Cleared before the effect runs, so that the stars do not come again the next time this
		// page is built.
		data.curPassLevel = -1;
		Run(ShowStarEffect());
	}
}

Routine UILevel::ShowStarEffect()
{
	DataBase& data = *DataBase::Instance();
	// The next level is on the next page: until it is turned, the player stands here.
	if (level == data.GetMapMaxLevel(data.ChooseMap))
		MapController::instance->PutHeaderOn(object);
	// The stars are emptied before the wait, so that they are not seen as won until their turn
	// comes.
	for (const Ref<Image>& star : button->Stars)
		star->sprite = button->Missing;
	co_await Until([] { return !DataBase::WaitLoading(); });
	const int stars = data.GetLevelStar(level);
	for (int star = 0; star < stars; star++) {
		co_await Seconds(BetweenStars);
		SetStarPic(star);
	}
}

void UILevel::SetStarPic(int num)
{
	Image& star = *button->Stars.at(static_cast<std::size_t>(num));
	star.sprite = button->Won;
	MapstarPrefab.Make(star.object);
	MusicFactory::Current()->PlayStarSound(num);
	anim->Play("LevelBtnHit");
}

void UILevel::LevelClick()
{
	if (DataBase::WaitLoading())
		return;
	// The first tap during the marker's walk is not meant.
	if (page->IsOpenAuto) {
		// Clearing the flag lets the next tap through, even if the walk is not over.
		page->IsOpenAuto = false;
		return;
	}
	if (button->status == LevelBtnController::Locked)
		return;
	page->GuideHand->SetActive(false);
	if (DataBase::Instance()->openedLevel > 1) {
		button->LevelClick();
		return;
	}
	// The first level starts without its window, also by the hand that points to it (GuideFingerController).
	MusicFactory::Current()->ButtonClickAudio();
	LevelFactory::CurrentLevel = level;
	MapController::instance->GoToPlayNew();
}
