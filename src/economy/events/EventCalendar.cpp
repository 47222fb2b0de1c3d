/*
 * Answers questions about events by matching words in a row's `idname` and handing the work on:
 * dates go to EventTimes, seasons to Season, the weekly countdown to WeeklyCollection. Calls by id
 * first look up the row, then apply its rule, then ask whether rewards wait. Nothing is kept here;
 * rows come from JsonLoader, and what was taken from the device's preferences.
 */
#include "economy/events/EventCalendar.h"

#include "data/player/DataBase.h"
#include "data/save/GameUtil.h"
#include "data/settings/Keys.h"
#include "data/text/Localization.h"
#include "economy/events/EventTimes.h"
#include "economy/events/season/Season.h"
#include "economy/events/weekly/WeeklyCollection.h"
#include "economy/rewards/Award.h"
#include "engine/core/Log.h"
#include "platform/Device.h"

#include <algorithm>

namespace {

// The column `timetype`; any other counts down to the row's end date.
constexpr std::string_view FromRegistration = "2";
constexpr std::string_view FromSeasonOpening = "3";
constexpr std::string_view Weekly = "4";

// The word may stand anywhere in the name. A row with several rule words follows the one that is
// tested first: season, then collect, then register.
bool HasRule(const Activity& row, std::string_view rule)
{
	return row.idname.find(rule) != std::string::npos;
}

} // namespace

const Activity* EventCalendar::GetActivityInfo(int id)
{
	const std::vector<Activity>& rows = JsonLoader::Instance().ActivityList;
	if (rows.empty())
		return nullptr;
	// The result points into the loader's own list, so it must not be kept beyond a change of that
	// list.
	const auto found = std::ranges::find(rows, id, &Activity::id);
	return found == rows.end() ? &rows.front() : &*found;
}

std::vector<ActivityStep> EventCalendar::GetActivityListInfo(const Activity* row)
{
	// A row without steps is normal and gives an empty list, as does a null row; `at` below relies
	// on this check.
	const auto& all = JsonLoader::Instance().ActivityInfoList;
	if (!row || !all.contains(row->idname))
		return {};
	std::vector<ActivityStep> steps;
	for (const auto& [number, step] : all.at(row->idname))
		steps.push_back(step);
	return steps;
}

bool EventCalendar::IsSeason(const Activity& row)
{
	return HasRule(row, "season");
}

// By its rule alone, whatever is still to be claimed.
static bool IsRunning(const Activity& row)
{
	// Both must hold: the dates, and an opened level no lower than the number in `leveltype`.
	if (HasRule(row, "collect"))
		return EventTimes::IsInTime(row.timestart, row.timeend) &&
		    DataBase::Instance()->openedLevel >= GameUtil::StrToInteger(row.leveltype, 0);
	// Never yet: nothing notes when a player has registered.
	if (HasRule(row, "register"))
		return EventTimes::RunsSince(Keys::register_date_time, row.timestart, row.timeend);
	return true;
}

bool EventCalendar::ActivityIsInTime(int id)
{
	const Activity* row = GetActivityInfo(id);
	if (!row)
		return false;
	// Seasons leave here, so neither the row's dates nor its steps decide for them.
	if (IsSeason(*row))
		return Season::IsOpen();
	// Past its end, a row stays for as long as one reached step is not taken.
	return IsRunning(*row) || CollectIsHaveGet(row);
}

bool EventCalendar::ActivityIsOpen(int id)
{
	return ActivityIsInTime(id) && ActivityCanGet(id);
}

std::vector<int> EventCalendar::OpenGifts()
{
	std::vector<int> ids;
	// A row counts as a gift if its own `award` is filled; events that pay by steps leave that
	// empty to stay out of this list.
	for (const Activity& row : JsonLoader::Instance().ActivityList)
		if (!row.award.empty() && ActivityIsOpen(row.id))
			ids.push_back(row.id);
	return ids;
}

int EventCalendar::ActivityCollectShowRedByList(const Activity* row)
{
	if (!row) {
		Log::Info("活动读取为空了！！！！ (the event has no row)");
		return 0;
	}
	if (IsSeason(*row))
		return Season::Claimable();
	// Nothing fills such steps today: the weekly collection pays for its floors by itself.
	return static_cast<int>(std::ranges::count_if(GetActivityListInfo(row), [](const ActivityStep& step) {
		// A step's mark is stored under its id, a dash and its type, such as "a-2" for id "a" and
		// type 2. Another format would make taken rewards look unclaimed.
		const bool isTaken = Device::Get().preferences.GetInt(step.id + "-" + std::to_string(step.idtype)) != 0;
		return Season::IsReached(step) && !isTaken;
	}));
}

// The countdown follows `timetype` while the rule follows `idname`, so the two columns of a row
// have to agree. For the two kinds that count from a stored moment `timeend` is a length in
// seconds, for the last return it is a date, and the weekly kind does not use it.
int EventCalendar::SecondsLeft(const Activity& row)
{
	if (row.timetype == FromRegistration)
		return EventTimes::ActHaveTimeIntByRegister(Keys::register_date_time, row.timeend);
	if (row.timetype == FromSeasonOpening)
		return EventTimes::ActHaveTimeIntByRegister(Keys::open_season_date_time, row.timeend);
	if (row.timetype == Weekly)
		return WeeklyCollection::SecondsLeft();
	return EventTimes::ActHaveTimeInt(row.timeend);
}

std::string EventCalendar::TimeLeftText(const Activity& row)
{
	const int seconds = SecondsLeft(row);
	// Its last rewards still wait.
	if (IsSeason(row) && seconds == 0)
		return Localization::Get("IDS_COMMON_SEASON_OVER");
	// Only weekly rows ask for the other form of the text.
	const bool inWords = row.timetype == Weekly;
	return DataBase::ChangeTimeToString(seconds, inWords);
}
