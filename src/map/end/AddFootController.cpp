/*
 * Sells more moves for coins or gives them for a video, and then fades out. BuyMoveTimesCur is the
 * state behind the offer: the price, the number of moves, the icon and the special pieces follow
 * from it, so Start shows what the next click buys. Videos have their own counter and limit, and
 * do not make the next purchase dearer.
 */
#include "map/end/AddFootController.h"

#include "app/sound/MusicFactory.h"
#include "board/Boosters.h"
#include "board/MainGamePlay.h"
#include "data/player/DataBase.h"
#include "data/reports/Reports.h"
#include "data/settings/BaseConfig.h"
#include "data/text/LocalizedText.h"
#include "economy/ads/AdsFactory.h"
#include "economy/ads/VideoOffer.h"
#include "engine/core/Log.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "hud/BoosterBar.h"
#include "hud/Header.h"

#include <algorithm>

static const auto addFootControllerDescription =
    Describe<AddFootController, RescueWindow>("AddFootController")
        .Field("CostMoney", &AddFootController::CostMoney)
        .Field("BuyCostText", &AddFootController::BuyCostText)
        .Field("Coin", &AddFootController::Coin)
        .Field("MoveIcon", &AddFootController::MoveIcon)
        .Field("MoveRes", &AddFootController::MoveRes)
        .Field("BuyMoveItem", &AddFootController::BuyMoveItem)
        .Field("AdsTimes", &AddFootController::AdsTimes)
        .Operation("AddExtraMovesClick", &AddFootController::AddExtraMovesClick)
        .Operation("AdMobVideoBack", &AddFootController::AdMobVideoBack);

static constexpr int MovesForVideo = 3;
// A level that plays itself gives up after so many.
static constexpr int TesterBuys = 4;

// For the record of the level's end.
static void CountUse(std::size_t place)
{
	++Header::current->Get<BoosterBar>()->UseItemNum[place];
}

// The next one, after so many purchases in this level.
static std::size_t Offer()
{
	// After 0, 1 or 2 purchases the offer has the same number. From 3 on it stays at 3, the last
	// one, so the arrays are not overrun.
	return static_cast<std::size_t>(
	    std::clamp(DataBase::Instance()->BuyMoveTimesCur, 0, int(AddFootController::Offers) - 1));
}

int AddFootController::Price() const
{
	return DataBase::Instance()->openedLevel > BaseConfig::Instance()->buyMoveFreeLevel ? CostMoney[Offer()] : 0;
}

void AddFootController::Start()
{
	// Sets off AutoLevel in a test run. This override has to call it, as nothing else here does.
	RescueWindow::Start();
	if (EnableSounds)
		MusicFactory::Current()->Play("BoardMove");
	if (!AdsFactory::current)
		Log::Info("==========AdsFactory.current == null=======");
	const std::size_t offer = Offer();
	MoveIcon->sprite = MoveRes[offer];
	// After two purchases offer is 2: the first two kinds are shown and the third is hidden.
	for (std::size_t i = 0; i < BuyMoveItem.size(); i++)
		BuyMoveItem[i]->SetActive(i < offer);
	Coin->SetActive(Price() > 0);
	if (Price() > 0)
		BuyCostText->Write(std::to_string(Price()));
	else
		BuyCostText->SetKey("IDS_COMMON_BUTTON_FREE");
	const int videos = BaseConfig::Instance()->AddMoveTimesMax - DataBase::Instance()->AddMoveTimes;
	AdsTimes->text = std::to_string(videos);
	if (videos < 1)
		Get<VideoOffer>()->Withdraw();
}

void AddFootController::Update()
{
	if (!isClosing && MainGamePlay::current->MovesLeft > 0)
		Close();
}

void AddFootController::AddExtraMovesClick()
{
	const int price = Price();
	// A refused payment ends here, before the counter is touched, so the same offer stands after a
	// visit to the shop.
	if (isClosing || !Pay(price))
		return;
	// Has to be read before the counter goes up, since Offer depends on it. The first purchase
	// brings AddMove[0], 5 moves, and is reported as number 1; one line later this would already
	// give 10.
	const int moves = AddMove[Offer()];
	const int purchase = ++DataBase::Instance()->BuyMoveTimesCur;
	LogEventStringWithLevel("AddMovesByGold" + std::to_string(purchase));
	if (price > 0)
		AnalyticsSendBuy(ItemId::BuyMove, price);
	CountUse(BoosterBar::MovesForCoins);
	MainGamePlay::current->AddMoves(moves);
	MainGamePlay::current->boosters->GiveBoughtPieces(purchase);
	FadeOut();
}

void AddFootController::AdMobVideoBack()
{
	++DataBase::Instance()->AddMoveTimes;
	CountUse(BoosterBar::MovesForVideo);
	MainGamePlay::current->AddMoves(MovesForVideo);
	FadeOut();
}

void AddFootController::AutoLevel()
{
	const DataBase& data = *DataBase::Instance();
	// Four purchases bring 5 + 10 + 15 + 30 = 60 moves before the level is given up. With
	// AutoRunLevelTestPass it is given up without buying.
	if (data.AutoRunLevelTestPass || data.BuyMoveTimesCur >= TesterBuys)
		CloseWin();
	else
		AddExtraMovesClick();
}
