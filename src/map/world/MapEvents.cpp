// What the calendar has for the player on the map: the icons of the events, and the daily gift that opens by itself.

#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/reports/Reports.h"
#include "economy/daily/SevenDays.h"
#include "economy/events/ActFactory.h"
#include "economy/events/EventCalendar.h"
#include "economy/events/MapRequests.h"
#include "economy/events/season/Season.h"
#include "economy/rewards/GiftController.h"
#include "map/world/FBLoginCoinController.h"
#include "map/world/MapController.h"
#include "platform/Device.h"

static constexpr int DailyGiftFromLevel = 5;
static constexpr float GiftDelay = 0.3f;
static constexpr float ResultDelay = 1.5f;
static constexpr int CoinsForVideo = 100;
// The table's own rows for buttons that lead to the weekly collection.
static constexpr int HeartsButton = 101;
static constexpr int ButterfliesButton = 102;

void MapController::ListenToEvents()
{
	EventTapped.Listen(this, [this](int id) { ActivityButtonClick(id); });
	EventsChanged.Listen(this, [this] {
		updateActivityIconList();
		updateStarAward();
	});
	ActivityGiftTaken.Listen(this, [this](int) { updateActivityIconList(); });
	PiggyBankBroken.Listen(this, [this] { ZhuBtn->SetActive(false); });
	NewestLevelWanted.Listen(this, [this] { HeaderClick(); });
}

void MapController::updateActivityIconList()
{
	for (const Ref<ActFactory>& icon : ActivityIconList)
		icon->Refresh();
}

void MapController::ActivityButtonClick(int id)
try {
	const Activity* row = EventCalendar::GetActivityInfo(id);
	if (!row)
		return;
	if (!row->award.empty()) {
		if (const WindowController* window = OpenWindow("Gift"))
			window->Get<GiftController>()->SetActivityInfo(*row);
	} else if (id == HeartsButton || id == ButterfliesButton) {
		OpenWindow("CandyCollect");
	} else if (EventCalendar::IsSeason(*row)) {
		OpenWindow("SeasonPopup");
	}
} catch (const std::exception& error) {
	LogEventError("ActivityButtonClick", error.what());
	throw;
}

void MapController::ActivityCollectAward(const std::string& award)
{
	GiftController::Give(award);
}

void MapController::ShopWinGiftButtonClick(const std::string& pack)
{
	if (const WindowController* window = OpenWindow("Gift"))
		window->Get<GiftController>()->SetItemInfo(pack);
}

Routine MapController::WaitOpenGiftPopup(int activity)
{
	co_await Seconds(GiftDelay);
	const Object* window = Object::Find("Gift(Clone)");
	if (const Activity* row = EventCalendar::GetActivityInfo(activity); row && window)
		window->Get<GiftController>()->SetActivityInfo(*row);
}

// The counters wait; the award does not.
Routine MapController::StarAwardResult(std::string award)
{
	const CounterHold hold;
	if (!award.empty())
		GrantAward(ReadAward(award));
	co_await Seconds(ResultDelay);
}

void MapController::OnViewAdCompleted()
{
	DataBase::Instance()->SavePlayerCoin(CoinsForVideo);
}

Routine MapController::CheckSaiJiLevelUp()
{
	if (DataBase::Instance()->ActivityCollectCanGetId != 0 && EventCalendar::GetActivityInfo(Season::Id()))
		co_await OpenByItself("SeasonPopup");
}

Routine MapController::Greet()
{
	co_await FBLoginCoinController::GiveIfDue();
	co_await WaitUntilFree();
	DataBase& data = *DataBase::Instance();
	if (data.IsTestRun() || data.SevenDayIsOpened || data.openedLevel < DailyGiftFromLevel ||
	    !SevenDays::Load().CanGet(Device::Get().calendar.Now()))
		co_return;
	data.SevenDayIsOpened = true;
	co_await OpenByItself("DailyRewardsPopup");
}
