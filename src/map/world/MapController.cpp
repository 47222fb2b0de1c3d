#include "map/world/MapController.h"

#include "app/sound/MusicFactory.h"
#include "app/start/Transition.h"
#include "app/testers/AutoTestFactory.h"
#include "app/windows/WindowController.h"
#include "catalogue/LevelFactory.h"
#include "data/player/Counters.h"
#include "data/player/DataBase.h"
#include "data/save/GameUtil.h"
#include "data/settings/BaseConfig.h"
#include "data/text/LocalizedText.h"
#include "economy/ads/AdsFactory.h"
#include "economy/events/ActFactory.h"
#include "economy/events/weekly/CandyCollect.h"
#include "economy/rewards/GiftController.h"
#include "economy/rewards/StarChests.h"
#include "economy/shop/CoinCounter.h"
#include "engine/core/Log.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "engine/run/Runner.h"
#include "engine/ui/InputField.h"
#include "map/end/TestRun.h"
#include "map/world/LevelBtnController.h"
#include "platform/Device.h"

#include <algorithm>

static const auto mapControllerDescription =
    Describe<MapController>("MapController")
        .Field("Trail", &MapController::Trail)
        .Field("Page", &MapController::Page)
        .Field("StarShow", &MapController::StarShow)
        .Field("LevelGoToText", &MapController::LevelGoToText)
        .Field("CoinText", &MapController::coinText)
        .Field("StarText", &MapController::starText)
        .Field("PiggyText", &MapController::zhuCoinText)
        .Field("HeaderIcon", &MapController::HeaderIcon)
        .Field("StarObj", &MapController::StarObj)
        .Field("StarRed", &MapController::StarRed)
        .Field("Edges", &MapController::Edges)
        .Field("TopsLife", &MapController::TopsLife)
        .Field("TopsGold", &MapController::TopsGold)
        .Field("PiggyBtn", &MapController::ZhuBtn)
        .Field("SeasonBtn", &MapController::SeasonBtn)
        .Field("GiftBtn", &MapController::GiftBtn)
        .Field("IsGetPicShop", &MapController::IsGetPicShop)
        .Field("ActivityIconList", &MapController::ActivityIconList)
        .Field("Weekly", &MapController::Weekly)
        .Field("EndShootingEffectPrefab", &MapController::EndShootingEffectPrefab)
        .Field("FlyTime", &MapController::FlyTime)
        .Field("Middle", &MapController::zhogxin)
        .Field("MaskWait", &MapController::MaskWait)
        .Operation("ObjectivesNewButtonClick2", &MapController::ObjectivesNewButtonClick2)
        .Operation("ShopWinButtonClick", &MapController::ShopWinButtonClick)
        .Operation("ActivityButtonClick", &MapController::ActivityButtonClick)
        .Operation("PlayVideoAd", &MapController::PlayVideoAd)
        .Operation("MapDeliveryBtn", &MapController::MapDeliveryBtn)
        .Operation("PassLevelGift", &MapController::PassLevelGift)
        .Operation("HurryArrival", &MapController::HurryArrival);

static constexpr float ReplayDelay = 0.5f;
static constexpr float FadeTime = 0.2f;
// Levels that play themselves do not wait for pieces to gather speed.
static constexpr float AutoRunGravity = -4000;
static constexpr float TestPassGravity = -2000;

void MapController::Awake()
{
	if (instance) {
		Log::Warning("=============MapController Destroy");
		object->SetActive(false);
		object->Destroy();
		return;
	}
	instance = this;
	DataBase& data = *DataBase::Instance();
	gains = {.stars = data.PassLevelAddStarNum,
	    .coins = data.zhuCoinCurAdd,
	    .shell = data.collect02CurAdd > 0,
	    .toNextLevel = data.IsPassMaxLevel && !BaseConfig::Instance()->FixedPages};
	data.PassLevelAddStarNum = data.zhuCoinCurAdd = data.collect02CurAdd = 0;
	ItemChanged.Listen(this, [this](int item, int) {
		if (item == ItemId::Gold)
			UpdateCoinAmountLabel();
	});
	StarChestOpened.Listen(this, [this] {
		// Of the stars that it counted, some may still fly.
		HurryArrival();
		updateStarAward();
	});
	LivesWanted.Listen(this, [this] { LifeButtonClick(); });
	TestRunWanted.Listen(this, [this] { OnClick_AILevel(); });
	ListenToEvents();
	LevelGoToText->object->SetActive(Device::Get().IsForTesters());
	if (BaseConfig::Instance()->FixedPages) {
		Trail->SetActive(false);
		Page.Make(Trail->Parent())->SetSiblingIndex(Trail->SiblingIndex());
	}
}

void MapController::Start()
{
	DataBase& data = *DataBase::Instance();
	const BaseConfig& config = *BaseConfig::Instance();
	Time::SetScale(1);
	Runner::SetFrameRate(60);

	coinText->text = std::to_string(data.playerCoin);
	updateActivityIconList();
	UpdateZhuBtnShow();
	updateStarAward();
	Run(Greet());
	if (gains.stars > 0 || gains.shell || gains.toNextLevel)
		arrival = Run(AddStarEffect(), "arrival");
	else
		Run(GoOn({}));
	IsShowAdMob();
	if (data.autoPopup > 0 && data.autoPopup <= config.maxLevel)
		Run(OpenLevelPopup());
}

bool MapController::IsFree() const
{
	return !WindowController::Topmost() && !Weekly->IsCounting() && !DataBase::WaitLoading();
}

Routine MapController::WaitUntilFree() const
{
	co_await Until([this] { return IsFree(); });
}

void MapController::IsShowAdMob()
{
	AdsFactory::ShowBannerIfAllowed();
}

// ---- Into a level ----

static const char* StartWindow()
{
	return BaseConfig::Instance()->FixedPages ? "LevelPopup" : "LevelStartWin";
}

// A second wish takes the place of one that still waits.
void MapController::ObjectivesButtonClick()
{
	startWindow.Stop();
	Weekly->Hurry();
	if (!WindowController::IsOpen(StartWindow()))
		startWindow = Run(OpenStartWindow(), "start window");
}

Routine MapController::OpenStartWindow()
{
	co_await WaitUntilFree();
	co_await GiftController::IntroduceNow();
	co_await WaitUntilFree();
	ShowStartWindow();
}

void MapController::ShowStartWindow()
{
	OpenWindow(StartWindow());
}

void MapController::HeaderClick()
{
	LevelFactory::CurrentLevel = DataBase::Instance()->openedLevel;
	ObjectivesButtonClick();
}

void MapController::ObjectivesNewButtonClick2()
{
	const int level = GameUtil::StrToInteger(LevelGoToText->text, 0);
	if (level < 1 || level > BaseConfig::Instance()->maxLevel)
		return;
	LevelFactory::CurrentLevel = level;
	ObjectivesButtonClick();
}

// The settings ask for a level to be played again.
Routine MapController::OpenLevelPopup()
{
	co_await Seconds(ReplayDelay);
	co_await WaitUntilFree();
	LevelFactory::CurrentLevel = DataBase::Instance()->autoPopup;
	DataBase::Instance()->autoPopup = 0;
	ShowStartWindow();
}

void MapController::GoToPlayNew()
{
	Transition::LoadLevel("PlayNew");
}

// ---- The counters ----

void MapController::Jump(const Ref<Object>& counter)
{
	if (auto* clips = counter ? counter->Get<ClipPlayer>() : nullptr)
		clips->Play("jump");
}

void MapController::ShowEdges(bool shown) const
{
	for (const Ref<CanvasGroup>& edge : Edges) {
		Tween::StopAll(edge->object);
		Tween(edge).FadeTo(shown ? 1 : 0, FadeTime);
	}
}

void MapController::UpdateCoinAmountLabel()
{
	countingCoins.Stop();
	countingCoins = Run(CountCoins(), "coins");
}

Routine MapController::CountCoins()
{
	co_await NextFrame();
	co_await Until(CounterHold::None);
	MusicFactory::Current()->CoinAddAudio();
	TopsGoldAddEffect();
	co_await CountUp(coinText, std::stoi(coinText->text), DataBase::Instance()->playerCoin, CountSteps);
	// Another grant may have come meanwhile.
	coinText->text = std::to_string(DataBase::Instance()->playerCoin);
}

void MapController::updateStarAward()
{
	ShowStars();
	ShowChestSign();
}

void MapController::ShowStars()
{
	const StarChests chests = StarChests::Load();
	// Stars that are still to fly here come on top. Behind the last chest, the counter simply shows them all.
	CurHaveStarNum = chests.have - gains.stars - (chests.next ? chests.base : 0);
	MaxStarNum = chests.Span();
	starText->text = MaxStarNum > 0
	    ? std::to_string(std::min(CurHaveStarNum, MaxStarNum)) + "/" + std::to_string(MaxStarNum)
	    : std::to_string(CurHaveStarNum);
}

void MapController::ShowChestSign()
{
	StarRed->SetActive(IsChestReady());
	auto* clips = StarObj->Get<ClipPlayer>();
	clips->Stop();
	StarObj->rotation = 0;
	StarObj->scale = {1, 1};
	if (IsChestReady())
		clips->Play("star03");
}

void MapController::UpdateZhuBtnShow()
{
	const DataBase& data = *DataBase::Instance();
	ZhuBtn->SetActive(data.zhuCoin > 0 || (data.IsZhuOpen() && data.HasNewLevels()));
	ShowPiggy(data.zhuCoin - gains.coins);
}

void MapController::ShowPiggy(int coins) const
{
	auto& label = *zhuCoinText->Get<LocalizedText>();
	if (coins < DataBase::zhuCoinMax)
		label.Write(std::to_string(coins));
	else
		label.SetKey("IDS_COMMON_PIGGY_FULL");
}

// ---- The player's figure ----

void MapController::PutHeaderOn(Object* button)
{
	HeaderIcon->SetParent(button);
	HeaderIcon->position = AboveButton;
	HeaderIcon->scale = {1, 1};
	HeaderIcon->SetActive(true);
}

void MapController::PutHeaderAway()
{
	HeaderIcon->SetParent(object);
	HeaderIcon->SetActive(false);
}

// ---- For testers ----

void MapController::OnClick_AILevel()
{
	const auto setting = [](std::size_t place) { return AutoTestFactory::ReadNumber(AutoTestFactory::Levels[place]); };
	TestRun::Begin(setting(0), setting(1), setting(2), setting(3));
	Tuning& tuning = *BaseConfig::Instance();
	tuning.drop_gravity_y = std::min(tuning.drop_gravity_y, AutoRunGravity);
	OpenWindow("LevelStartWin");
}

void MapController::OnClick_AILevel_TestPass(int startLevel)
{
	TestRun::BeginPassThrough(startLevel);
	Tuning& tuning = *BaseConfig::Instance();
	tuning.drop_gravity_y = std::min(tuning.drop_gravity_y, TestPassGravity);
	GoToPlayNew();
}
