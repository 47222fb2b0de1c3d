#include "map/RescueWindow.h"

#include "app/MusicFactory.h"
#include "app/WindowController.h"
#include "data/BaseConfig.h"
#include "data/DataBase.h"
#include "economy/AdsFactory.h"
#include "engine/Template.h"
#include "engine/Text.h"

#include <algorithm>

static const auto description = Describe<RescueWindow>("RescueWindow")
                                    .Field("Coins", &RescueWindow::Coins)
                                    .Field("WatchVideoAd", &RescueWindow::WatchVideoAd)
                                    .Operation("PlayVideoAdClick", &RescueWindow::PlayVideoAdClick)
                                    .Operation("CloseWin", &RescueWindow::CloseWin);

static constexpr float PressIsSeen = 0.1f;
static constexpr float TesterWaits = 1;

void RescueWindow::Start()
{
	if (AdsFactory::current)
		AdsFactory::current->RequestVideo();
	const BaseConfig& config = *BaseConfig::Instance();
	if (config.AutoRunLevel || config.AutoRunLevelTestPass)
		After(TesterWaits, [this] { AutoLevel(); });
}

void RescueWindow::Update()
{
	Coins->text = std::to_string(DataBase::Instance()->playerCoin);
	WatchVideoAd->SetActive(OffersVideo() && AdsFactory::IsVideoLoaded());
}

bool RescueWindow::Pay(int price)
{
	DataBase& data = *DataBase::Instance();
	if (BaseConfig::Instance()->AutoRunLevel)
		price = std::min(price, data.playerCoin);
	if (price <= data.playerCoin) {
		if (price > 0)
			data.SavePlayerCoin(-price);
		MusicFactory::Current()->CoinPayAudio();
		return true;
	}
	if (!Template(BaseConfig::ShopWin).Exists())
		DataBase::ErrorShow("IDS_COMMON_SHOP_SHORT", true);
	else if (!WindowController::IsOpen("ShopWin"))
		WindowController::Open(BaseConfig::ShopWin, "CanvasH");
	return false;
}

void RescueWindow::PlayVideoAdClick()
{
	if (isClosing || !watching.IsOver())
		return;
	LogEventCurrentLevel(videoAsked);
	watching = Run(PlayVideoWaitBack());
}

Routine RescueWindow::PlayVideoWaitBack()
{
	if (!AdsFactory::IsVideoLoaded())
		co_return;
	co_await Seconds(PressIsSeen);
	co_await AdsFactory::current->ShowVideo();
	AdsFactory::current->RequestVideo();
	if (isClosing || !AdsFactory::current->VideoAdWatched)
		co_return;
	LogEventCurrentLevel(videoWatched);
	AdMobVideoBack();
}

void RescueWindow::CloseWin()
{
	if (!isClosing)
		Close();
}

void RescueWindow::Close()
{
	isClosing = true;
	Get<WindowController>()->Close();
}
