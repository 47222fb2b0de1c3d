#include "map/start/LevelInterfaceController.h"

#include "app/sound/MusicFactory.h"
#include "app/start/Transition.h"
#include "app/windows/WindowController.h"
#include "catalogue/LevelFactory.h"
#include "data/player/Companions.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "data/text/LocalizedText.h"
#include "economy/ads/VideoOffer.h"
#include "economy/shop/ShopController.h"
#include "economy/shop/ShopItemController.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Template.h"
#include "engine/draw/Layout.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Figure.h"
#include "engine/ui/Button.h"
#include "hud/CollectController.h"
#include "level/Level.h"
#include "map/end/TestRun.h"
#include "map/start/StartBooster.h"
#include "map/world/MapController.h"
#include "platform/Device.h"

#include <algorithm>

static const auto levelInterfaceControllerDescription =
    Describe<LevelInterfaceController>("LevelInterfaceController")
        .Field("LevelNumberText", &LevelInterfaceController::LevelNumberText)
        .Field("Stars", &LevelInterfaceController::Stars)
        .Field("Goals", &LevelInterfaceController::TargetList)
        .Field("GuideHand", &LevelInterfaceController::GuideHand)
        .Field("StartBtn", &LevelInterfaceController::StartBtn)
        .Field("FriendShowObj", &LevelInterfaceController::FreindShowObj)
        .Field("FriendLeftBtn", &LevelInterfaceController::FreindLeftBtn)
        .Field("FriendRightBtn", &LevelInterfaceController::FreindRightBtn)
        .Field("ChooseItemBtn", &LevelInterfaceController::ChooseItemBtn)
        .Field("ChooseItemOkPic", &LevelInterfaceController::ChooseItemOkPic)
        .Field("Locks", &LevelInterfaceController::Locks)
        .Field("SkillText", &LevelInterfaceController::SkillText)
        .Field("Company", &LevelInterfaceController::Company)
        .Field("StartBoosters", &LevelInterfaceController::StartBoosters)
        .Operation("ChooseItemClick", &LevelInterfaceController::ChooseItemClick)
        .Operation("LeftBtnClick", &LevelInterfaceController::LeftBtnClick)
        .Operation("RightBtnClick", &LevelInterfaceController::RightBtnClick)
        .Operation("ShopPropButtonClick", &LevelInterfaceController::ShopPropButtonClick)
        .Operation("PlayGameClick", &LevelInterfaceController::PlayGameClick)
        .Operation("PlayWithExtras", &LevelInterfaceController::PlayWithExtras)
        .Operation("CloseWithFun", &LevelInterfaceController::CloseWithFun);
static const auto levelInterfaceEffectControllerDescription =
    Describe<LevelInterfaceEffectController>("LevelInterfaceEffectController")
        .Field("ButtonAni", &LevelInterfaceEffectController::buttonAni)
        .Operation("PlayNext", &LevelInterfaceEffectController::PlayNext);

static constexpr int HandUntilLevel = 3;
// How long a friend who has not joined yet is shown.
static constexpr float VisitTime = 3;

void LevelInterfaceController::Awake()
{
	DataBase& data = *DataBase::Instance();
	DrawLevel();
	ShowGoals(LevelFactory::LevelToPlay());
	ShowStars();
	for (std::size_t skill = 0; skill < Locks.size(); skill++)
		if (Locks[skill])
			Locks[skill]->object->SetActive(!data.IsFriendOpen(static_cast<int>(skill)));
	const Preferences& store = Device::Get().preferences;
	const int skill = std::clamp(store.GetInt(Keys::energy_ball_choose), 0, Player::ShopFriend);
	const int companion = store.GetInt(Keys::string_friend_id);
	const bool fits = companion % 10 == skill && std::ranges::count(DataBase::FriendListAll, companion) > 0;
	Choose(skill, fits ? companion : skill);
	if (!data.IsOpenLaser())
		LeaveOut(*Company);
	if (data.openedLevel < Player::BeginBoosterUnlockLevels.front())
		LeaveOut(*StartBoosters);
}

void LevelInterfaceController::LeaveOut(Object& part) const
{
	part.SetActive(false);
	Get<Layout>()->size.y -= part.Get<Layout>()->size.y;
}

void LevelInterfaceController::Start()
{
	DataBase& data = *DataBase::Instance();
	// Whoever sees the new level's window has arrived there: the map need not open it again.
	if (LevelFactory::CurrentLevel == data.openedLevel)
		data.IsPassMaxLevel = false;
	if (data.AutoRunLevel && TestRun::AutoLevel())
		PlayGameClick();
}

// Whoever has won the road gets an earlier level in place of the last one: from 101 on, so that nobody gets a lesson.
// It stays until it is won.
void LevelInterfaceController::DrawLevel()
{
	constexpr int first = 101;
	const int last = BaseConfig::Instance()->maxLevel;
	LevelFactory::MaxRandomLevel = 0;
	if (LevelFactory::CurrentLevel != last || last <= first || !DataBase::Instance()->HasWonTheRoad())
		return;
	Preferences& store = Device::Get().preferences;
	int drawn = store.GetInt(Keys::drawn_level);
	if (drawn < first || drawn >= last)
		store.SetInt(Keys::drawn_level, drawn = Random::Whole(first, last, "level"));
	LevelFactory::MaxRandomLevel = drawn;
	Log::Info("MaxRandomLevel=" + std::to_string(drawn));
}

void LevelInterfaceController::ShowGoals(int number)
{
	if (LevelFactory::MaxRandomLevel > 0)
		LevelNumberText->Show("IDS_COMMON_MAP_LEVEL_TOP", {std::to_string(LevelFactory::MaxTopLevel)});
	else
		LevelNumberText->Fill({std::to_string(number)});

	const Level level(LevelFactory::GetLevel(number));
	for (std::size_t slot = 0; slot < 3; slot++) {
		const Level::Goal goal = level.GoalAt(slot);
		TargetList[slot]->object->SetActive(!goal.name.empty());
		if (goal.name.empty())
			continue;
		TargetList[slot]->SetObstacleName(goal.name, level);
		TargetList[slot]->SetCount(goal.most);
	}
	TargetList[3]->object->SetActive(level.BananaCount > 0);
	TargetList[3]->SetObstacleName("Banana", level);
	TargetList[3]->SetCount(level.BananaCount);
	TargetList[4]->object->SetActive(level.PuzzleHide && level.PuzzleType >= 0);
	TargetList[4]->SetObstacleName("Puzzle", level);
	// Extras would disturb a lesson, or find no piece.
	if (level.ShowHint || !level.BeginsWithPlainPieces())
		Get<VideoOffer>()->Withdraw();
}

void LevelInterfaceController::ShowStars()
{
	DataBase& data = *DataBase::Instance();
	const int stars = data.GetLevelStar(LevelFactory::CurrentLevel);
	for (int star = 0; star < 3; star++)
		Stars[static_cast<std::size_t>(star)]->SetActive(star < stars);
	GuideHand->SetActive(stars == 0 && data.openedLevel <= HandUntilLevel);
}

void LevelInterfaceController::ChooseItemClick(int skill)
{
	if (DataBase::Instance()->IsFriendOpen(skill)) {
		MusicFactory::Current()->ButtonClickChooseItemAudio();
		Choose(skill, skill);
		return;
	}
	if (Locks[static_cast<std::size_t>(skill)])
		Locks[static_cast<std::size_t>(skill)]->Play("Shake");
	TellOrigin(*SkillText, skill);
	// The words are about this one, so it is this one that stands beside them, for a while.
	ShowFigure(skill);
	FreindLeftBtn->SetActive(false);
	FreindRightBtn->SetActive(false);
	CancelCalls("visit");
	After(
	    VisitTime, [this] { Choose(DataBase::Instance()->EnergyBallChoose, DataBase::Instance()->FriendSpineId); },
	    "visit");
	if (skill == Player::ShopFriend && !WindowController::IsOpen("ShopWin"))
		Run(VisitShop());
}

Routine LevelInterfaceController::VisitShop()
{
	ShopController::Open();
	co_await Until([] { return !WindowController::IsOpen("ShopWin"); });
	if (DataBase::Instance()->IsFriendOpen(Player::ShopFriend)) {
		Locks[Player::ShopFriend]->object->SetActive(false);
		ChooseItemClick(Player::ShopFriend);
	}
}

void LevelInterfaceController::ShopPropButtonClick(int boosterId)
{
	ShopItemController::Offer(boosterId, Get<WindowController>()->ParentCanvasName);
}

Figure* LevelInterfaceController::ShowFigure(int companion)
{
	FreindShowObj->DestroyChildren();
	return Template(Paths::LoadFriendSpine(companion)).Make<Figure>({}, FreindShowObj);
}

void LevelInterfaceController::Choose(int skill, int companion)
{
	DataBase& data = *DataBase::Instance();
	Preferences& store = Device::Get().preferences;
	data.EnergyBallChoose = skill;
	data.FriendSpineId = companion;
	store.SetInt(Keys::energy_ball_choose, skill);
	store.SetInt(Keys::string_friend_id, companion);

	for (int i = 0; i < 4; i++)
		ChooseItemOkPic[static_cast<std::size_t>(i)]->SetActive(i == skill);
	FreindLeftBtn->SetActive(NextDress(companion, -1) >= 0);
	FreindRightBtn->SetActive(NextDress(companion, 1) >= 0);
	SkillText->Show("IDS_COMMON_FRIEND_INFO_3_" + std::to_string(skill));
	CancelCalls("visit");
	ShowFigure(companion)->Play(1, "jump", false);
}

int LevelInterfaceController::NextDress(int companion, int way)
{
	for (int next = companion + way * 10; next >= 0 && next < 30; next += way * 10)
		if (next < 10 || DataBase::Instance()->IsFriendOpen(next))
			return next;
	return -1;
}

void LevelInterfaceController::ChangeDress(int way)
{
	const DataBase& data = *DataBase::Instance();
	const int next = NextDress(data.FriendSpineId, way);
	if (next >= 0)
		Choose(data.EnergyBallChoose, next);
}

void LevelInterfaceController::PlayGameClick()
{
	if (!StartBtn->interactable || DataBase::WaitLoading())
		return;
	GuideHand->SetActive(false);
	StartBtn->interactable = false;
	for (const Ref<Button>& button : ChooseItemBtn)
		button->interactable = false;
	object->ForEach<StartBooster>([](const StartBooster* booster) { booster->TakeAlong(); });
	MusicFactory::Current()->PlayGameClickSound();
	Transition::LoadLevel("PlayNew");
}

void LevelInterfaceController::PlayWithExtras()
{
	DataBase::Instance()->beginChooseAds = true;
	PlayGameClick();
}

void LevelInterfaceController::CloseWithFun()
{
	if (DataBase::Instance()->CurrentSence == "PlayNew") {
		if (!DataBase::WaitLoading())
			Transition::LoadMap();
		return;
	}
	LevelFactory::MaxRandomLevel = 0;
	Get<WindowController>()->Close();
	if (MapController::instance)
		MapController::instance->IsShowAdMob();
}

void LevelInterfaceEffectController::PlayNext()
{
	buttonAni->Play("levellost_2");
}
