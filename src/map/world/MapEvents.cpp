// What the calendar has for the player on the map: the icons of the events, and the daily gift that opens by itself.

#include "app/windows/WindowController.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/daily/SevenDays.h"
#include "economy/events/ActFactory.h"
#include "economy/events/EventCalendar.h"
#include "economy/events/MapRequests.h"
#include "economy/events/season/Season.h"
#include "economy/rewards/GiftController.h"
#include "map/world/MapController.h"
#include "platform/Device.h"

static constexpr int DailyGiftFromLevel = 5;
static constexpr float DailyGiftDelay = 0.5f;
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
	NewestLevelWanted.Listen(this, [this] {
		LevelFactory::CurrentLevel = DataBase::Instance()->openedLevel;
		ObjectivesButtonClick();
	});
}

void MapController::updateActivityIconList()
{
	const DataBase& data = *DataBase::Instance();
	for (const Ref<ActFactory>& icon : ActivityIconList) {
		const bool open = icon->Refresh();
		if (icon->ActivityId >= Season::FirstId)
			BaseConfig::Instance()->SetMaxLifeAdd(open && !data.SeasonTimeOver, data.seasonIds);
	}
}

void MapController::ActivityButtonClick(int id)
{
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
}

void MapController::CheckSaiJiLevelUp()
{
	if (DataBase::Instance()->ActivityCollectCanGetId >= Season::FirstId)
		ActivityButtonClick(Season::Id());
}

void MapController::CheckSevenDay()
{
	DataBase& data = *DataBase::Instance();
	const BaseConfig& config = *BaseConfig::Instance();
	if (config.AutoRunLevel || config.AutoRunLevelTestPass || data.SevenDayIsOpened ||
	    data.openedLevel < DailyGiftFromLevel || !SevenDays::Load().CanGet(Device::Get().calendar.Now()))
		return;
	data.SevenDayIsOpened = true;
	dailyGift = Run(OpenDailyGift());
}

Routine MapController::OpenDailyGift()
{
	do
		co_await Seconds(DailyGiftDelay);
	while (DataBase::WaitLoading() || WindowController::IsOpen("AwardItemPopup"));
	OpenWindow("DailyRewardsPopup");
}
