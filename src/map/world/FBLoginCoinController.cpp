/*
 * Gives gold once for a first sign-in and shows it in a window with flying coins. GiveIfDue waits
 * for a free map, books the gold and then opens the window. Start and FlyCoins are for show: they
 * write the amount and send coins to the gold counter, and adding gold is no part of them.
 */
#include "map/world/FBLoginCoinController.h"

#include "data/player/Counters.h"
#include "data/player/DataBase.h"
#include "data/settings/Keys.h"
#include "engine/core/Describe.h"
#include "engine/draw/Text.h"
#include "map/world/MapController.h"
#include "platform/Device.h"

static const auto fBLoginCoinControllerDescription = Describe<FBLoginCoinController>("FBLoginCoinController")
                                                         .Field("WaitTime", &FBLoginCoinController::waitTime)
                                                         .Field("CurObj", &FBLoginCoinController::CurObj)
                                                         .Field("CloseObj", &FBLoginCoinController::CloseObj)
                                                         .Field("GoldText", &FBLoginCoinController::GoldText);

// What "fb_first_loading" holds.
static constexpr int Due = 1;
static constexpr int Given = 2;

static constexpr int CoinFlights = 5;
static constexpr float BetweenCoins = 0.1f;

Routine FBLoginCoinController::GiveIfDue()
{
	if (Device::Get().preferences.GetInt(Keys::fb_first_loading) != Due)
		co_return;
	MapController& map = *MapController::instance;
	co_await map.WaitUntilFree();
	// Lives in the routine until it ends, so it also covers the wait for the window below.
	const CounterHold hold;
	// Marked before the gift, so a later call finds 2 and stops at the top.
	Device::Get().preferences.SetInt(Keys::fb_first_loading, Given);
	DataBase& data = *DataBase::Instance();
	// GiveOnce is a second guard under the same key. The window opens if it reports that the gift
	// was made.
	if (data.GiveOnce(Keys::fb_first_loading, [&] { data.ItemsUpdate(ItemId::Gold, data.FbFirstLoadingGetGold); }))
		co_await map.OpenByItself("AwardItemPopup");
}

void FBLoginCoinController::Start()
{
	GoldText->text = std::to_string(DataBase::Instance()->FbFirstLoadingGetGold);
	Run(FlyCoins());
}

Routine FBLoginCoinController::FlyCoins()
{
	co_await Seconds(waitTime);
	// The map is looked up again after each pause, since it may have gone. With the default wait,
	// five coins take 1 + 5 x 0.1 = 1.5 seconds.
	for (int coin = 0; coin < CoinFlights && MapController::instance; coin++) {
		MapController::instance->SShowShootingEffectFun(CurObj, MapController::instance->TopsGold, 0, 0);
		co_await Seconds(BetweenCoins);
	}
	// Comes even if the map went and the coins stopped early, so the window can still be closed.
	CloseObj->SetActive(true);
}
