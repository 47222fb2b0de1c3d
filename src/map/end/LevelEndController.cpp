/*
 * Runs the window at the end of a level, from the board's final state to the way out. Start counts
 * the level for the advertisements and then takes one of two paths: a win is recorded at once and
 * shown by routines that run side by side, a loss is counted and shown without delay. Both paths
 * meet in AllowClick, which brings up the buttons. In a test run the window then leaves by itself,
 * without waiting for a tap.
 */
#include "map/end/LevelEndController.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/reports/Reports.h"
#include "data/settings/BaseConfig.h"
#include "data/text/LocalizedText.h"
#include "economy/ads/VideoOffer.h"
#include "economy/rewards/PageGifts.h"
#include "economy/shop/Packs.h"
#include "economy/shop/ShopController.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "level/Level.h"
#include "map/end/AdPace.h"
#include "map/end/EndCoins.h"
#include "map/end/LevelResult.h"
#include "map/end/TestRun.h"

#include <algorithm>

// Some names differ from their members: Score stands for LevelNumber, the text in which SetScore
// counts up, while LevelNumberText has the number of the level.
static const auto levelEndControllerDescription =
    Describe<LevelEndController>("LevelEndController")
        .Field("NotReturnMapLevel", &LevelEndController::NotReturnMapLevel)
        .Field("ScoreShowTime", &LevelEndController::ScoreShowTime)
        .Field("LevelNumberAttTime", &LevelEndController::LevelNumberAttTime)
        .Field("SucceedPic", &LevelEndController::SucceedPic)
        .Field("FailedPic", &LevelEndController::FaildPic)
        .Field("LevelNumberText", &LevelEndController::LevelNumberText)
        .Field("Score", &LevelEndController::LevelNumber)
        .Field("Stars", &LevelEndController::Stars)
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

namespace {

constexpr int CountSteps = 25;
constexpr float BeforeStars = 0.8f;
constexpr float BetweenStars = 0.3f;
// The third star drops 0.6 seconds after the first. If this were shorter than that, the medal and
// the buttons would come before the last star.
constexpr float StarsFall = 1; // all of them
constexpr float TesterWaits = 0.5f;

} // namespace

void LevelEndController::Awake()
{
	// Levels by chance are announced by MaxTopLevel, and not by the number of the level that was
	// played.
	if (LevelFactory::IsByChance())
		LevelNumberText->Show("IDS_COMMON_MAP_LEVEL_TOP", {std::to_string(LevelFactory::MaxTopLevel)});
	else
		LevelNumberText->Fill({std::to_string(LevelFactory::CurrentLevel)});
}

void LevelEndController::Start()
{
	const MainGamePlay* board = MainGamePlay::current;
	// Without a board there is no result, so nothing is counted and neither picture is shown.
	if (!board || !board->level)
		return;
	const bool won = board->GameMode == GameModes::LevelCleared;
	// Has to come before ShowWin, which records the win: Count compares the level with
	// openedLevel, and that may move on with the record.
	Get<AdPace>()->Count(won);
	// After a win it is offered later, with the other buttons: a tap that was to skip the show must not start a video.
	Get<VideoOffer>()->Withdraw();
	if (won)
		ShowWin();
	else
		ShowLoss();
}

// ---- Won ----

void LevelEndController::ShowWin()
{
	const MainGamePlay& board = *MainGamePlay::current;
	// The win is recorded before the show begins; the routines below only display the result.
	const LevelResult result = RecordWin({.level = board.level->LevelNumber,
	    .score = board.Score,
	    .twoStars = board.level->Score2Star,
	    .threeStars = board.level->Score3Star});
	SucceedPic->SetActive(true);
	if (board.level->LevelNumber == BaseConfig::Instance()->maxLevel && DataBase::Instance()->HasWonTheRoad())
		Praise->SetKey("IDS_COMMON_WIN_LAST");
	if (!HasNextLevel()) {
		NextText->SetKey("IDS_COMMON_BUTTON_MAP");
		// Taken out before AllowClick, which shows whatever is left in Ways.
		Ways.pop_back();
	}
	MusicFactory::Current()->PlayMusic("LevelWon");
	// Neither routine waits for the other, so the buttons may appear while the score is still
	// counting.
	Run(SetScore(result.score));
	Run(CountScore(result));
}

Routine LevelEndController::CountScore(LevelResult result)
{
	// A run that only passes through the levels does not stay for the show.
	const bool hurries = DataBase::Instance()->AutoRunLevelTestPass;
	if (!hurries)
		co_await Seconds(BeforeStars);
	LogEventCurrentLevel(GameEvents::LevelComplete);
	Run(DropStars(result.stars));
	TestRun::LogWin(*MainGamePlay::current->level, result.score, result.stars);
	if (!hurries)
		co_await Seconds(StarsFall);

	// One star takes MedalRes[0]. A win needs at least one: 0 would wrap to a huge index, and at()
	// would throw.
	MedalPic->sprite = MedalRes.at(static_cast<std::size_t>(result.stars - 1));
	MedalPic->object->SetActive(true);
	AllowClick();
	Get<VideoOffer>()->SetOffered(true);
	co_await NextFrame();
	if (DataBase::Instance()->IsTestRun())
		LevelEndWindowClickMap();
	if (result.coins > 0)
		Get<EndCoins>()->ShowPrize(result.coins, Stars);
}

Routine LevelEndController::DropStars(int stars)
{
	for (std::size_t star = 0; star < static_cast<std::size_t>(stars); star++) {
		Stars[star]->SetActive(true);
		co_await Seconds(BetweenStars);
	}
}

Routine LevelEndController::SetScore(int score)
{
	co_await Seconds(ScoreShowTime);
	for (int shown = 0; shown < score;) {
		// A score of 1000 goes up by 40 in 25 steps; 1010 needs a 26th for the last 10. The step
		// is at least 1, or a score below 25 would never get there. A score of 0 writes nothing.
		shown = std::min(shown + std::max(score / CountSteps, 1), score);
		LevelNumber->text = std::to_string(shown);
		co_await Seconds(LevelNumberAttTime);
	}
}

Routine LevelEndController::GetVideoCoins()
{
	// The offer goes first, so that it does not stand there while the coins fly. The window leaves
	// once they have arrived.
	Get<VideoOffer>()->Withdraw();
	co_await Get<EndCoins>()->GiveForVideo();
	LevelEndWindowClickMap();
}

// ---- Lost ----

void LevelEndController::ShowLoss()
{
	DataBase& data = *DataBase::Instance();
	// A level that keeps failing is made easier. Its first loss does not count yet if another level was lost before:
	// that is meant so.
	const int level = MainGamePlay::current->level->LevelNumber;
	// Starting from nothing, a loss of level 7 makes the count 1. A loss of level 8 then sets it
	// to 0, and the next loss of level 8 to 1. The old id has to be compared before it is
	// overwritten.
	const bool afterAnother = data.OneLevelFailId != 0 && data.OneLevelFailId != level;
	data.OneLevelFailCur = afterAnother ? 0 : data.OneLevelFailCur + 1;
	data.OneLevelFailId = level;
	// The reports have always counted a loss twice.
	LogEventCurrentLevel(GameEvents::LevelFailed);
	LogEventCurrentLevel(GameEvents::LevelFailed);
	RandomShowShopItem();
	FaildPic->SetActive(true);
	MusicFactory::Current()->PlayMusic("LevelLose");
	AllowClick();
	Run(AutoLevelFailed());
}

Routine LevelEndController::AutoLevelFailed()
{
	// Each loss is logged, in a test run or not. What follows is for test runs only.
	const bool isFinal = TestRun::LogLoss(*MainGamePlay::current->level);
	if (!DataBase::Instance()->IsTestRun())
		co_return;
	co_await Seconds(TesterWaits);
	// After the final loss the test goes back by way of the map; otherwise it opens the objectives
	// again, provided that Leave agrees.
	if (isFinal)
		LevelEndWindowClickMap();
	else if (Leave())
		OpenObjectivesNew();
}

// ---- Both ----

void LevelEndController::AllowClick()
{
	// A loss gets here at once, a win only after the stars and the medal.
	allowClick = true;
	for (const Ref<Object>& button : Ways)
		button->SetActive(true);
}

Routine LevelEndController::OpenShop()
{
	// A tap counts for nothing while data is loading or the window is on its way out.
	if (DataBase::WaitLoading() || Get<WindowController>()->IsClosing())
		co_return;
	ShopController::Open();
	co_await Until([] { return !WindowController::IsOpen("ShopWin"); });
	// Coins and packs may have changed in the shop, so the balance and the offer are both read
	// again.
	Get<EndCoins>()->ShowCoins();
	RandomShowShopItem();
}

void LevelEndController::RandomShowShopItem() const
{
	// Nothing is left to chance here: the first item is for players without a pack, the second for
	// all others. Their offer is hidden with the first one's parent when there are no baskets.
	const bool isFirst = !DataBase::Instance()->HasPack();
	ShopItemList[0]->Parent()->SetActive(!Packs::Baskets().empty());
	ShopItemList[0]->SetActive(isFirst);
	ShopItemList[1]->SetActive(!isFirst);
}

void LevelEndController::ChallengeLevelAward(int level)
{
	// The gifts are taken before the balance is written, so that coins among them show at once.
	PageGifts::Take(level);
	Get<EndCoins>()->ShowCoins();
}
