/*
 * Takes payment in coins and lets the window close only once, for the windows that derive from it.
 * A refused payment opens the shop and leaves the window as it is, so that the player can try
 * again.
 */
#include "map/RescueWindow.h"

#include "app/MusicFactory.h"
#include "app/WindowController.h"
#include "data/BaseConfig.h"
#include "data/DataBase.h"
#include "economy/ShopController.h"
#include "economy/VideoOffer.h"
#include "engine/Text.h"
#include "map/TestRun.h"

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
	// A level that plays itself pays what it has: with 30 coins, a price of 80 becomes 30, so it
	// is never sent to the shop.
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
	// Close has no such check of its own, so whoever calls it directly has to test isClosing
	// first.
	if (!isClosing)
		Close();
}

void RescueWindow::Close()
{
	isClosing = true;
	Get<VideoOffer>()->Withdraw();
	Get<WindowController>()->Close();
}
