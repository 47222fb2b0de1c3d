#include "map/pages/UILevel.h"

#include "app/sound/MusicFactory.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/rewards/StarChests.h"
#include "engine/draw/Image.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "map/end/TestRun.h"
#include "map/pages/FixedPage.h"
#include "map/world/LevelBtnController.h"
#include "map/world/LevelUpGiftController.h"
#include "map/world/MapController.h"

namespace {

const auto uILevelDescription = Describe<UILevel>("UILevel")
                                    .Field("Anim", &UILevel::anim)
                                    .Field("OpenEffect", &UILevel::MaplevelPrefab)
                                    .Field("StarEffect", &UILevel::MapstarPrefab)
                                    .Operation("LevelClick", &UILevel::LevelClick);

constexpr int StarChestLevel = 16;
constexpr int GiftLessonLevel = 20;

constexpr float BeforeWalk = 0.5f;
constexpr float OpeningTime = 0.7f;
constexpr float WalkTime = 0.6f;
constexpr float HopHeight = 40;
constexpr float AfterWalk = 0.2f;
constexpr float BetweenWindows = 0.5f;
constexpr float BetweenStars = 0.3f;
constexpr float PinHeight = 8;

auto MapAtRest()
{
	return Until([] { return MapController::instance->IsAtRest(); });
}

} // namespace

void UILevel::Start()
{
	DataBase& data = *DataBase::Instance();
	BaseConfig& config = *BaseConfig::Instance();
	page = object->GetInParents<FixedPage>();
	button = Get<LevelBtnController>();
	level = data.GetMapMaxLevel(data.ChooseMap - 1) + object->SiblingIndex();
	if (level <= config.maxLevel) {
		const Lands::LevelPlace place = page->PlaceOf(level);
		object->position = place.button;
		button->MarkerPlace = place.marker;
	}
	button->Init(level);
	if (!IsShown())
		return;

	if (button->status == LevelBtnController::Current) {
		SetUpCurrent();
	} else if (level == data.curPassLevel) {
		data.curPassLevel = -1;
		Run(ShowStarEffect());
	}
}

void UILevel::SetUpCurrent()
{
	DataBase& data = *DataBase::Instance();
	const bool walks = level > 1 && data.OldPos != Vec3() && data.OldPos != object->position;
	if (walks) {
		Run(MovePerson());
		return;
	}
	Settle();
	MapController::instance->PutHeaderOn(object);
	if (level == 1 && !TestRun::IsOn()) {
		LevelFactory::CurrentLevel = level;
		page->GuideHand->position = object->position;
		page->GuideHand->SetActive(true);
	}
}

// The player stands here now.
void UILevel::Settle() const
{
	DataBase::Instance()->OldPos = object->position;
	page->Pin->position = object->position + Vec3{0, PinHeight};
	page->Pin->scale.x = button->FreeSide();
	page->Pin->SetActive(true);
}

Routine UILevel::ShowStarEffect()
{
	DataBase& data = *DataBase::Instance();
	// The next level is on the next page.
	if (level == data.GetMapMaxLevel(data.ChooseMap))
		MapController::instance->PutHeaderOn(object);
	for (const Ref<Image>& star : button->Stars)
		star->sprite = button->Missing;
	co_await Until([] { return !DataBase::WaitLoading(); });
	const int stars = data.GetLevelStar(level);
	for (int star = 0; star < stars; star++) {
		co_await Seconds(BetweenStars);
		Image& picture = *button->Stars.at(static_cast<std::size_t>(star));
		picture.sprite = button->Won;
		MapstarPrefab.Make(picture.object);
		SetStarPic(star);
	}
}

void UILevel::SetStarPic(int num)
{
	MusicFactory::Current()->PlayStarSound(num);
	anim->Play("LevelBtnHit");
}

Routine UILevel::MovePerson()
{
	DataBase& data = *DataBase::Instance();
	MapController& map = *MapController::instance;
	data.IsOpenAuto = true;
	button->ShowAs(LevelBtnController::Locked);
	const Lands::LevelPlace before = page->PlaceOf(level - 1);
	map.PutHeaderOn(object);
	map.HeaderIcon->position = before.button + before.marker - object->position.Flat();
	co_await MapAtRest();
	co_await Seconds(BeforeWalk);

	MaplevelPrefab.Make(object);
	co_await Seconds(OpeningTime);
	co_await Tween(map.HeaderIcon.Get()).JumpTo(button->MarkerPlace, HopHeight, WalkTime, 2);
	button->ShowAs(LevelBtnController::Current);
	Settle();
	co_await Seconds(AfterWalk);
	data.IsOpenAuto = false;
	co_await WaitShowGuide();
}

// What the level brings, one window after the other, and then its start popup.
Routine UILevel::WaitShowGuide()
{
	MapController& map = *MapController::instance;
	co_await MapAtRest();
	co_await map.OfferTurn();
	co_await Seconds(BetweenWindows);
	co_await MapAtRest();
	if (level == BaseConfig::Instance()->AppraiseOpenLevel)
		co_await map.AskForRating();
	if (level == StarChestLevel && StarChests::Load().CanOpen())
		co_await map.OpenByItself("StarAward");
	if (level == GiftLessonLevel) {
		button->Gift->BtnClick();
		Template(Paths::GuideManager).Make(Object::Find("Canvas"));
		co_await Until([this] { return !button->Gift->IsExplaining(); });
	}
	map.HeaderClick();
}

void UILevel::LevelClick()
{
	DataBase& data = *DataBase::Instance();
	if (DataBase::WaitLoading())
		return;
	// The first tap during the marker's walk is not meant.
	if (data.IsOpenAuto) {
		data.IsOpenAuto = false;
		return;
	}
	if (button->status == LevelBtnController::Locked)
		return;
	page->GuideHand->SetActive(false);
	if (data.openedLevel > 1) {
		button->LevelClick();
		return;
	}
	MusicFactory::Current()->ButtonClickAudio();
	LevelFactory::CurrentLevel = level;
	MapController::instance->GoToPlayNew();
}
