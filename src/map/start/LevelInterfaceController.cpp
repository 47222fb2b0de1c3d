/*
 * Fills the window before a level and starts that level. Awake settles which level is meant, then
 * draws its goals and stars and leaves out the parts that are not open yet. Every way to play ends
 * in PlayGameClick, which locks the window's controls, writes down the chosen boosters and loads
 * the play scene. CloseWithFun undoes what Awake did to the level choice and to the map behind, or
 * loads the map if the window stands in the play scene.
 */
#include "map/start/LevelInterfaceController.h"

#include "app/sound/MusicFactory.h"
#include "app/start/Transition.h"
#include "app/windows/WindowController.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "data/text/LocalizedText.h"
#include "economy/ads/VideoOffer.h"
#include "economy/shop/ShopItemController.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/draw/Layout.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Button.h"
#include "hud/CollectController.h"
#include "hud/Fade.h"
#include "hud/Header.h"
#include "level/Level.h"
#include "map/end/TestRun.h"
#include "map/start/CompanionChoice.h"
#include "map/start/StartBooster.h"
#include "map/world/MapController.h"
#include "platform/Device.h"

static const auto levelInterfaceControllerDescription =
    Describe<LevelInterfaceController>("LevelInterfaceController")
        .Field("LevelNumberText", &LevelInterfaceController::LevelNumberText)
        .Field("Stars", &LevelInterfaceController::Stars)
        .Field("Goals", &LevelInterfaceController::TargetList)
        .Field("GuideHand", &LevelInterfaceController::GuideHand)
        .Field("StartBtn", &LevelInterfaceController::StartBtn)
        .Field("Company", &LevelInterfaceController::Company)
        .Field("StartBoosters", &LevelInterfaceController::StartBoosters)
        .Operation("ShopPropButtonClick", &LevelInterfaceController::ShopPropButtonClick)
        .Operation("PlayGameClick", &LevelInterfaceController::PlayGameClick)
        .Operation("PlayWithExtras", &LevelInterfaceController::PlayWithExtras)
        .Operation("CloseWithFun", &LevelInterfaceController::CloseWithFun);
static const auto levelInterfaceEffectControllerDescription =
    Describe<LevelInterfaceEffectController>("LevelInterfaceEffectController")
        .Field("ButtonAni", &LevelInterfaceEffectController::buttonAni)
        .Operation("PlayNext", &LevelInterfaceEffectController::PlayNext);

static constexpr int HandUntilLevel = 3;

// Whoever has won the road gets an earlier level in place of the last one: from 101 on, so that nobody gets a lesson.
// It stays until it is won. 0 for everybody else.
static int LevelByChance()
{
	constexpr int first = 101;
	const int last = BaseConfig::Instance()->maxLevel;
	if (LevelFactory::CurrentLevel != last || last <= first || !DataBase::Instance()->HasWonTheRoad())
		return 0;
	Preferences& store = Device::Get().preferences;
	int drawn = store.GetInt(Keys::drawn_level);
	// A stored level is kept while it lies from 101 up to, but not including, the last level. With
	// maxLevel 500 a stored 250 stays, while 0 or 500 brings a new draw.
	if (drawn < first || drawn >= last) {
		drawn = Random::Whole(first, last, "level");
		store.SetInt(Keys::drawn_level, drawn);
	}
	Log::Info("MaxRandomLevel=" + std::to_string(drawn));
	return drawn;
}

void LevelInterfaceController::Awake()
{
	const DataBase& data = *DataBase::Instance();
	// This comes first, because the title, the goals and the boosters' usefulness depend on which
	// level will be played. The 0 for everybody else also clears a choice left from an earlier
	// window.
	LevelFactory::MaxRandomLevel = LevelByChance();
	if (LevelFactory::IsByChance())
		LevelNumberText->Show("IDS_COMMON_MAP_LEVEL_TOP", {std::to_string(LevelFactory::MaxTopLevel)});
	else
		LevelNumberText->Fill({std::to_string(LevelFactory::CurrentLevel)});
	const Level level(LevelFactory::GetLevel(LevelFactory::LevelToPlay()));
	ShowGoals(level);
	ShowStars();
	// Extras would disturb a lesson, or find no piece.
	if (level.ShowHint || !level.BeginsWithPlainPieces())
		Get<VideoOffer>()->Withdraw();
	if (!data.IsOpenLaser())
		LeaveOut(*Company);
	if (data.openedLevel < Player::BeginBoosterUnlockLevels.front())
		LeaveOut(*StartBoosters);
	// The player's boosters lie across what stands there on the screen behind.
	if (MapController::instance)
		MapController::instance->ShowEdges(false);
	else if (Header::current)
		Fade(Header::current->TopView, false);
}

void LevelInterfaceController::LeaveOut(Object& part) const
{
	part.SetActive(false);
	// The window gives up exactly the height of the part: 900 without a part of 200 becomes 700.
	// Call it once for each part, as a second call would take the height off again.
	Get<Layout>()->size.y -= part.Get<Layout>()->size.y;
}

void LevelInterfaceController::Start()
{
	DataBase& data = *DataBase::Instance();
	// Whoever sees the new level's window has arrived there: the map need not open it again.
	if (LevelFactory::CurrentLevel == data.openedLevel)
		data.IsPassMaxLevel = false;
	// An automatic run goes through the same method as a tap, so its checks hold there too.
	if (data.AutoRunLevel && TestRun::AutoLevel())
		PlayGameClick();
}

void LevelInterfaceController::ShowGoals(const Level& level)
{
	const auto show = [&](std::size_t place, std::string_view goal, bool isAsked) {
		TargetList[place]->object->SetActive(isAsked);
		if (isAsked)
			TargetList[place]->SetObstacleName(goal, level);
	};
	// A goal without a name means that the level asks for fewer than three, and its place is
	// hidden.
	for (std::size_t place = 0; place < 3; place++) {
		const Level::Goal goal = level.GoalAt(place);
		show(place, goal.name, !goal.name.empty());
		TargetList[place]->SetCount(goal.most);
	}
	show(3, "Banana", level.Fruits() > 0);
	TargetList[3]->SetCount(level.Fruits());
	show(4, "Puzzle", level.AsksForPuzzles());
}

void LevelInterfaceController::ShowStars()
{
	DataBase& data = *DataBase::Instance();
	// This asks for CurrentLevel, so with a level by chance the stars are those of the last level,
	// not of the drawn one.
	const int stars = data.GetLevelStar(LevelFactory::CurrentLevel);
	for (int star = 0; star < 3; star++)
		Stars[static_cast<std::size_t>(star)]->SetActive(star < stars);
	// The hand needs both: no stars here, and openedLevel at 3 or below.
	GuideHand->SetActive(stars == 0 && data.openedLevel <= HandUntilLevel);
}

void LevelInterfaceController::ShopPropButtonClick(int boosterId)
{
	ShopItemController::Offer(boosterId, Get<WindowController>()->ParentCanvasName);
}

void LevelInterfaceController::PlayGameClick()
{
	if (!StartBtn->interactable || DataBase::WaitLoading())
		return;
	GuideHand->SetActive(false);
	// The button serves as the latch: a second tap, or a call from PlayWithExtras, returns at the
	// check above. The companions are locked with it, so that the choice cannot change while the
	// level loads.
	StartBtn->interactable = false;
	for (const Ref<Button>& button : Get<CompanionChoice>()->ChooseItemBtn)
		button->interactable = false;
	// The choices live in this window's boosters, so they have to be copied to DataBase before the
	// scene changes.
	object->ForEach<StartBooster>([](const StartBooster* booster) { booster->TakeAlong(); });
	MusicFactory::Current()->PlayGameClickSound();
	Transition::LoadLevel("PlayNew");
}

void LevelInterfaceController::PlayWithExtras()
{
	// Set before PlayGameClick, because that call already begins to load the level.
	DataBase::Instance()->beginChooseAds = true;
	PlayGameClick();
}

void LevelInterfaceController::CloseWithFun()
{
	// The back key still comes here when the level is about to begin, or the map to open.
	if (DataBase::WaitLoading())
		return;
	// Only the choice for this window is dropped. The drawn number stays in the preferences, so
	// opening the window again offers the same level.
	LevelFactory::MaxRandomLevel = 0;
	if (World::Current().Scene() == "PlayNew") {
		Transition::LoadMap();
		return;
	}
	Get<WindowController>()->Close();
	if (MapController::instance) {
		MapController::instance->IsShowAdMob();
		// Brings back the edges that Awake hid.
		MapController::instance->ShowEdges(true);
	}
}

void LevelInterfaceEffectController::PlayNext()
{
	buttonAni->Play("levellost_2");
}
