/*
 * Takes the payment for a rescue and closes its window. Closing at once and closing after a wait
 * both go through StopOffering, which sets isClosing and ends the video offer before the window
 * goes.
 */
#include "map/end/RescueWindow.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "economy/ads/VideoOffer.h"
#include "economy/shop/ShopController.h"

#include <algorithm>

static const auto rescueWindowDescription = Describe<RescueWindow>("RescueWindow")
                                                .Field("EnableSounds", &RescueWindow::EnableSounds)
                                                .Operation("CloseWin", &RescueWindow::CloseWin);

static constexpr float TesterReads = 1;
static constexpr float StandsWhenPaid = 0.5f;

void RescueWindow::Start()
{
	if (DataBase::Instance()->IsTestRun())
		After(TesterReads, [this] { AutoLevel(); });
}

bool RescueWindow::Pay(int price)
{
	DataBase& data = *DataBase::Instance();
	// In such a run the price falls to what the player has, so paying cannot fail: 160 with 50
	// coins takes 50.
	if (data.AutoRunLevel)
		price = std::min(price, data.playerCoin);
	if (price <= data.playerCoin) {
		if (price > 0)
			data.SavePlayerCoin(-price);
		if (EnableSounds)
			MusicFactory::Current()->CoinPayAudio();
		return true;
	}
	if (EnableSounds)
		MusicFactory::Current()->ButtonClickAudio();
	// Nothing has been taken, and false tells the caller to keep its window open.
	ShopController::Open();
	return false;
}

void RescueWindow::CloseWin()
{
	if (!isClosing)
		Close();
}

void RescueWindow::StopOffering()
{
	isClosing = true;
	Get<VideoOffer>()->End();
}

void RescueWindow::Close()
{
	StopOffering();
	Get<WindowController>()->Close();
}

void RescueWindow::FadeOut()
{
	// Done now and not after the wait, so that CloseWin does nothing in between.
	StopOffering();
	After(StandsWhenPaid, [this] { Close(); });
}
