#include "map/end/LevelEndController.h"

#include "app/sound/MusicFactory.h"
#include "app/start/Transition.h"
#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/reports/Reports.h"
#include "data/settings/BaseConfig.h"
#include "data/text/LocalizedText.h"
#include "economy/ads/AdsFactory.h"
#include "economy/ads/VideoOffer.h"
#include "economy/rewards/GiftController.h"
#include "economy/rewards/PageGifts.h"
#include "economy/shop/Packs.h"
#include "economy/shop/ShopController.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "hud/Flights.h"
#include "level/Level.h"
#include "map/end/LevelResult.h"
#include "map/end/TestRun.h"
#include "pieces/Effects.h"

#include <algorithm>

static const auto levelEndControllerDescription =
    Describe<LevelEndController>("LevelEndController")
        .Field("NotReturnMapLevel", &LevelEndController::NotReturnMapLevel)
        .Field("ScoreNeed", &LevelEndController::ScoreNeed)
        .Field("FirstPass", &LevelEndController::FirstPass)
        .Field("FirstFail", &LevelEndController::FirstFial)
        .Field("OldPass", &LevelEndController::OldPass)
        .Field("OldFail", &LevelEndController::OldFial)
        .Field("ScoreShowTime", &LevelEndController::ScoreShowTime)
        .Field("LevelNumberAttTime", &LevelEndController::LevelNumberAttTime)
        .Field("SucceedPic", &LevelEndController::SucceedPic)
        .Field("FailedPic", &LevelEndController::FaildPic)
        .Field("LevelNumberText", &LevelEndController::LevelNumberText)
        .Field("Score", &LevelEndController::LevelNumber)
        .Field("GoldText", &LevelEndController::GoldText)
        .Field("PrizeText", &LevelEndController::PrizeText)
        .Field("Stars", &LevelEndController::Stars)
        .Field("GoldIcon", &LevelEndController::GoldIcon)
        .Field("GoldIconStart", &LevelEndController::GoldIconStart)
        .Field("MedalPic", &LevelEndController::MedalPic)
        .Field("MedalRes", &LevelEndController::MedalRes)
        .Field("Ways", &LevelEndController::Ways)
        .Field("Praise", &LevelEndController::Praise)
        .Field("NextText", &LevelEndController::NextText)
        .Field("ShopItemList", &LevelEndController::ShopItemList)
        .Operation("OpenShop", &LevelEndController::OpenShop)
        .Operation("ReturnToMap", &LevelEndController::ReturnToMap)
        .Operation("MapClick", &LevelEndController::MapClick)
        .Operation("GetVideoCoins", &LevelEndController::GetVideoCoins)
        .Operation("NextLevel", &LevelEndController::NextLevel)
        .Operation("LevelEndWindowClickMap", &LevelEndController::LevelEndWindowClickMap);
static const auto levelFailControllerDescription = Describe<LevelFailController>("LevelFailController")
                                                       .Field("InfiniteLifeObj", &LevelFailController::InfiniteLifeObj)
                                                       .Operation("GameQuit", &LevelFailController::GameQuit)
                                                       .Operation("PlayAgain", &LevelFailController::PlayAgain);

namespace {

constexpr int CountSteps = 25;
constexpr float BeforeStars = 0.8f;
constexpr float BetweenStars = 0.3f;
constexpr float StarsFall = 1; // all of them
constexpr float TesterWaits = 0.5f;

constexpr float BetweenStarCoins = 0.2f;
constexpr int CoinsForVideo = 15;
constexpr float BetweenVideoCoins = 0.02f;
constexpr float AfterVideo = 2;
// A coin stands for the first half of this.
constexpr float CoinFlight = 1;

} // namespace

void LevelEndController::Awake()
{
	ShowCoins();
	if (LevelFactory::IsByChance())
		LevelNumberText->Show("IDS_COMMON_MAP_LEVEL_TOP", {std::to_string(LevelFactory::MaxTopLevel)});
	else
		LevelNumberText->Fill({std::to_string(LevelFactory::CurrentLevel)});
	for (const Ref<Object>& star : Stars)
		star->SetActive(false);
	SucceedPic->SetActive(false);
	FaildPic->SetActive(false);
}

void LevelEndController::Start()
{
	DataBase::Instance()->AddMoveTimes = 0;
	const MainGamePlay* board = MainGamePlay::current;
	if (!board || !board->level)
		return;
	const bool won = board->GameMode == GameModes::LevelCleared;
	AddAdScore(won);
	// After a win it comes with the other ways, not where the show could be skipped a moment ago.
	Get<VideoOffer>()->Withdraw();
	if (!won) {
		ShowLoss();
		return;
	}
	const LevelResult result = RecordWin({.level = board->level->LevelNumber,
	    .score = board->Score,
	    .twoStars = board->level->Score2Star,
	    .threeStars = board->level->Score3Star});
	SucceedPic->SetActive(true);
	if (board->level->LevelNumber == BaseConfig::Instance()->maxLevel && DataBase::Instance()->HasWonTheRoad())
		Praise->SetKey("IDS_COMMON_WIN_LAST");
	if (!HasNextLevel()) {
		NextText->SetKey("IDS_COMMON_BUTTON_MAP");
		Ways.pop_back();
	}
	MusicFactory::Current()->PlayMusic("LevelWon");
	Run(SetScore(result.score));
	Run(CountScore(result));
}

Routine LevelEndController::CountScore(LevelResult result)
{
	// A run that only passes through the levels does not stay for the show.
	const bool hurries = DataBase::Instance()->AutoRunLevelTestPass;
	if (!hurries)
		co_await Seconds(BeforeStars);
	SendDataAnalytics("FinishLevel");
	Run(DropStars(result.stars));
	TestRun::LogWin(*MainGamePlay::current->level, result.score, result.stars);
	if (!hurries)
		co_await Seconds(StarsFall);

	MedalPic->sprite = MedalRes.at(static_cast<std::size_t>(result.stars - 1));
	MedalPic->object->SetActive(true);
	AllowClick();
	Get<VideoOffer>()->SetOffered(true);
	co_await NextFrame();
	if (TestRun::IsOn())
		LevelEndWindowClickMap();
	if (result.coins > 0)
		ShowPrize(result.coins);
}

Routine LevelEndController::DropStars(int stars)
{
	for (std::size_t star = 0; star < static_cast<std::size_t>(stars); star++) {
		Stars[star]->SetActive(true);
		co_await Seconds(BetweenStars);
	}
}

// The prize's own clip makes the sound.
void LevelEndController::ShowPrize(int coins)
{
	PrizeText->text = "+" + std::to_string(coins);
	PrizeText->object->Parent()->SetActive(true);
	// One from each star, and the last has the rest.
	for (const Ref<Object>& star : Stars) {
		const int fromHere = &star == &Stars.back() ? coins : 1;
		Run(FlyCoins(star, fromHere, BetweenStarCoins, 0, 1));
		coins -= fromHere;
	}
}

Routine LevelEndController::FlyCoins(Ref<Object> from, int coins, float interval, float left, float right)
{
	for (int coin = 0; coin < coins; coin++) {
		// Many are heard as one shower.
		const char* sound = coins < CoinsForVideo ? "CoinAdd" : coin == 0 ? "Coins" : "";
		const Vec3 start = from->WorldPosition() + Vec3{Random::Real(-left, right), Random::Real(0, 1)};
		Flights::current->Fly({.picture = Sprite("interface/coin"),
		    .from = start,
		    .size = {0.9f, 0.9f},
		    .to = GoldIcon,
		    .seconds = CoinFlight,
		    .arrived = [sound] { Effects::Sound(sound); },
		    .wait = CoinFlight / 2,
		    .over = (start + GoldIcon->WorldPosition()) * 0.5f});
		co_await Seconds(interval);
	}
	co_await Seconds(CoinFlight);
	ShowCoins();
}

void LevelEndController::ShowCoins() const
{
	GoldText->text = std::to_string(DataBase::Instance()->playerCoin);
}

Routine LevelEndController::OpenShop()
{
	if (DataBase::WaitLoading() || Get<WindowController>()->IsClosing())
		co_return;
	ShopController::Open();
	co_await Until([] { return !WindowController::IsOpen("ShopWin"); });
	ShowCoins();
	RandomShowShopItem();
}

void LevelEndController::RandomShowShopItem() const
{
	const bool isFirst = DataBase::Instance()->firstPay == 0;
	ShopItemList[0]->Parent()->SetActive(!Packs::Load().Baskets().empty());
	ShopItemList[0]->SetActive(isFirst);
	ShopItemList[1]->SetActive(!isFirst);
}

void LevelEndController::ChallengeLevelAward(int level)
{
	PageGifts::Take(level);
	ShowCoins();
}

Routine LevelEndController::GetVideoCoins()
{
	Get<VideoOffer>()->Withdraw();
	DataBase::Instance()->SavePlayerCoin(CoinsForVideo);
	MusicFactory::Current()->CoinAddAudio();
	Run(FlyCoins(GoldIconStart, CoinsForVideo, BetweenVideoCoins, 2, 2));
	co_await Seconds(AfterVideo);
	LevelEndWindowClickMap();
}

Routine LevelEndController::SetScore(int score)
{
	co_await Seconds(ScoreShowTime);
	for (int shown = 0; shown < score;) {
		shown = std::min(shown + std::max(score / CountSteps, 1), score);
		LevelNumber->text = std::to_string(shown);
		co_await Seconds(LevelNumberAttTime);
	}
}

void LevelEndController::ShowLoss()
{
	DataBase& data = *DataBase::Instance();
	// Nothing of a lost level counts in the weekly event.
	data.ResetNum();
	// A level that keeps failing is made easier.
	const int level = MainGamePlay::current->level->LevelNumber;
	const bool another = data.OneLevelFailId != 0 && data.OneLevelFailId != level;
	data.OneLevelFailCur = another ? 0 : data.OneLevelFailCur + 1;
	data.OneLevelFailId = level;
	// The reports have always counted a loss twice.
	LogEventCurrentLevel(GameEvents::LevelFailed);
	SendDataAnalytics("FailLevel");
	RandomShowShopItem();
	FaildPic->SetActive(true);
	MusicFactory::Current()->PlayMusic("LevelLose");
	AllowClick();
	Run(AutoLevelFailed());
}

Routine LevelEndController::AutoLevelFailed()
{
	const bool isFinal = TestRun::LogLoss(*MainGamePlay::current->level);
	if (!TestRun::IsOn())
		co_return;
	co_await Seconds(TesterWaits);
	if (isFinal)
		LevelEndWindowClickMap();
	else if (Leave())
		OpenObjectivesNew();
}

void LevelEndController::AddAdScore(bool won) const
{
	DataBase& data = *DataBase::Instance();
	if (data.openedLevel <= data.AdOpenLevel)
		return;
	const int level = MainGamePlay::current->level->LevelNumber;
	const bool byChance = LevelFactory::IsByChance();
	if (!byChance && level != data.openedLevel)
		data.AdScore += won ? OldPass : OldFial;
	else if (byChance || level < BaseConfig::Instance()->maxLevel)
		data.AdScore += won ? FirstPass : FirstFial;
	if (byChance && !won)
		Log::Info(std::to_string(data.AdScore) + "========FirstFial=" + std::to_string(FirstFial));
}

void LevelEndController::ShowAd() const
{
	DataBase& data = *DataBase::Instance();
	if (data.AdScore < ScoreNeed || data.firstPay != 0)
		return;
	data.AdScore = 0;
	if (AdsFactory::current && data.openedLevel >= data.AdmobInitLevel)
		AdsFactory::current->ShowInterstitials(true);
}

void LevelEndController::AllowClick()
{
	allowClick = true;
	for (const Ref<Object>& button : Ways)
		button->SetActive(true);
}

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
	if (TestRun::IsOn()) {
		if (!TestRun::GoOn())
			return Transition::LoadMap();
		Transition::LoadLevel("PlayNew");
	} else if (SkipsMap()) {
		LevelFactory::CurrentLevel = DataBase::Instance()->openedLevel;
		Transition::LoadLevel("PlayNew");
	} else {
		Transition::LoadMap();
	}
	ShowAd();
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
		return;
	}
	if (!Leave())
		return;
	if (HasNextLevel()) {
		LevelFactory::CurrentLevel = DataBase::Instance()->openedLevel;
		OpenObjectivesNew();
	} else {
		Transition::LoadMap();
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

void LevelFailController::Start()
{
	InfiniteLifeObj->SetActive(BaseConfig::Instance()->IsInfinite());
}

void LevelFailController::PlayAgain()
{
	BaseConfig& config = *BaseConfig::Instance();
	auto* window = object->GetInParents<LevelEndController>();
	if (!window->Leave())
		return;
	LogEventStringWithLevel("PlayAgain");
	if (config.LivesLeft() <= 0 && !config.IsInfinite()) {
		Transition::LoadMap("ShopLife");
	} else if (config.FixedPages) {
		// There a try costs a life, which is paid on the map.
		DataBase::Instance()->autoPopup = LevelFactory::CurrentLevel;
		Transition::LoadMap();
	} else {
		window->OpenObjectivesNew();
	}
}

Routine LevelFailController::GameQuit()
{
	if (!object->GetInParents<LevelEndController>()->Leave())
		co_return;
	LogEventStringWithLevel("GameQuit");
	// What has been collected arrives.
	co_await Until([] { return !MainGamePlay::current->holds.Any(); });
	Transition::LoadMap();
}
