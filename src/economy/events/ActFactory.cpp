/*
 * Fills an event's icon from the calendar and lets it follow the time. Refresh decides whether the
 * icon is seen, makes an open event known and sets its dot. Apart from that, a loop started by
 * OnEnable rewrites the time left about once a second and announces EventsChanged when a season
 * has closed. A tap only announces the id.
 */
#include "economy/events/ActFactory.h"

#include "data/player/DataBase.h"
#include "data/text/Localization.h"
#include "data/text/LocalizedText.h"
#include "economy/events/ActivityManager.h"
#include "economy/events/Badge.h"
#include "economy/events/EventCalendar.h"
#include "economy/events/MapRequests.h"
#include "economy/events/season/Season.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

static const auto actFactoryDescription =
    Describe<ActFactory>("ActFactory")
        .Field("ActivityId", &ActFactory::ActivityId)
        .Field("ShowsGifts", &ActFactory::ShowsGifts)
        .Field("RedDot", &ActFactory::RedDot)
        .Field("ActivityNameText", &ActFactory::ActivityNameText)
        .Field("DescribeText", &ActFactory::DescribeText)
        .Field("TimeText", &ActFactory::TimeText)
        .Field("CurIcon", &ActFactory::CurIcon)
        .Field("CurIconRes", &ActFactory::CurIconRes)
        .Field("Action", &ActFactory::Action)
        .Field("Action2", &ActFactory::Action2)
        .Field("NumText", &ActFactory::NumText)
        .Field("Action2Time", &ActFactory::Action2Time)
        .Operation("ActivityButtonClick", &ActFactory::ActivityButtonClick)
        .Operation("PlayAction", &ActFactory::PlayAction)
        .MayLack("Action", "Action2", "ActivityNameText", "CurIcon", "DescribeText", "NumText", "RedDot", "TimeText");

void ActFactory::Refresh()
{
	if (ShowsGifts)
		return RefreshGifts();
	// The icon of any season takes on the id of the player's present one, so ActivityId may change
	// before it is tested below.
	if (const Activity* row = EventCalendar::GetActivityInfo(ActivityId); row && EventCalendar::IsSeason(*row))
		UpdateActInfo(Season::Id());
	const bool open = EventCalendar::ActivityIsOpen(ActivityId);
	object->SetActive(open);
	if (!open)
		return;
	// Harmless when repeated, since the manager skips an id that it has already.
	ActivityManager::Instance()->AddActivity(ActivityId);
	if (RedDot)
		RedDot->Show(EventCalendar::ActivityCollectShowRedByList(EventCalendar::GetActivityInfo(ActivityId)));
}

void ActFactory::RefreshGifts()
{
	const std::vector<int> gifts = EventCalendar::OpenGifts();
	object->SetActive(!gifts.empty());
	if (gifts.empty())
		return;
	// If gifts 12 and 15 were open, the icon would take the name and id of 12, and the dot would
	// show 2.
	UpdateActInfo(gifts.front());
	ActivityManager::Instance()->AddActivity(ActivityId);
	RedDot->Show(static_cast<int>(gifts.size()));
}

void ActFactory::UpdateActInfo(int id)
{
	// The id is kept even if the calendar has no such row; the texts then stay as they were.
	ActivityId = id;
	const Activity* row = EventCalendar::GetActivityInfo(id);
	if (row && ActivityNameText)
		ActivityNameText->SetKey(row->name);
	if (row && DescribeText)
		DescribeText->SetKey(row->describe);
}

void ActFactory::SetCurIcon(int id)
{
	UpdateActInfo(id);
	// Every id but RedCandyEvent gets the second picture.
	CurIcon->sprite = id == EventProgress::RedCandyEvent ? CurIconRes[0] : CurIconRes[1];
}

Routine ActFactory::CountDown()
{
	for (;;) {
		// Waiting first lets the rest of the frame set ActivityId before the time is written.
		co_await EndOfFrame();
		UpdateTime();
		co_await Seconds(1);
	}
}

void ActFactory::UpdateTime()
{
	const Activity* row = EventCalendar::GetActivityInfo(ActivityId);
	if (!row)
		return;
	const bool isSeason = EventCalendar::IsSeason(*row);
	// A season that is done shows a fixed text in place of its time.
	if (TimeText && isSeason && Season::IsDone())
		TimeText->text = Localization::Get("IDS_COMMON_SEASON_DONE");
	else if (TimeText)
		TimeText->text = EventCalendar::TimeLeftText(*row);
	// Its time has run out meanwhile.
	if (isSeason && !EventCalendar::ActivityIsOpen(ActivityId))
		EventsChanged.Announce();
}

void ActFactory::ActivityButtonClick()
{
	EventTapped.Announce(ActivityId);
}

void ActFactory::PlayAction()
{
	// A hidden icon plays nothing and leaves only a line in the log.
	if (!IsShown())
		return Log::Error("赛季按钮不可见 (the season's button is not shown)");
	NumText->text = "x" + std::to_string(DataBase::Instance()->DropNum);
	Action->SetActive(true);
	// The clip follows Action2Time seconds after Action has appeared.
	After(Action2Time, [this] { Action2->Play("Collectget"); });
}
