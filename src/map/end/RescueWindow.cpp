#include "map/end/RescueWindow.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/ads/VideoOffer.h"
#include "economy/shop/ShopController.h"
#include "engine/draw/Text.h"
#include "map/end/TestRun.h"

#include <algorithm>

static const auto description = Describe<RescueWindow>("RescueWindow")
                                    .Field("Coins", &RescueWindow::Coins)
                                    .Operation("CloseWin", &RescueWindow::CloseWin);

static constexpr float TesterWaits = 1;

void RescueWindow::Start()
{
	if (TestRun::IsOn())
		After(TesterWaits, [this] { AutoLevel(); });
}

void RescueWindow::Update()
{
	Coins->text = std::to_string(DataBase::Instance()->playerCoin);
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
	ShopController::Open();
	return false;
}

void RescueWindow::CloseWin()
{
	if (!isClosing)
		Close();
}

void RescueWindow::Close()
{
	isClosing = true;
	Get<VideoOffer>()->Withdraw();
	Get<WindowController>()->Close();
}
