#include "economy/events/EventCalendar.h"

#include "data/player/DataBase.h"
#include "data/save/GameUtil.h"
#include "data/settings/Keys.h"
#include "data/text/Localization.h"
#include "economy/events/season/Season.h"
#include "economy/events/weekly/WeeklyCollection.h"
#include "economy/rewards/Award.h"
#include "engine/core/Log.h"
#include "platform/Device.h"

#include <algorithm>
#include <charconv>
#include <limits>

namespace {

// The column `timetype`; any other counts down to the row's end date.
constexpr std::string_view FromRegistration = "2";
constexpr std::string_view FromSeasonOpening = "3";
constexpr std::string_view Weekly = "4";

DateTime Now()
{
	return Device::Get().calendar.Now();
}

bool IsNone(std::string_view date)
{
	return date.empty() || date == "0";
}

// What cannot be read lies before everything.
DateTime DateOf(std::string_view text)
{
	return DateTime::ParseAny(text).value_or(DateTime());
}

// A length that is no number is none.
double SecondsOf(std::string_view length)
{
	std::int64_t seconds = 0;
	std::from_chars(length.data(), length.data() + length.size(), seconds);
	return static_cast<double>(seconds);
}

int WholeSeconds(double seconds)
{
	return static_cast<int>(std::clamp<double>(seconds, 0, std::numeric_limits<int>::max()));
}

std::string StampOf(const char* key)
{
	return Device::Get().preferences.GetText(key, "0");
}

// An event that began for this player at the moment stored under the key, if that was not before its start.
bool RunsSince(const char* key, std::string_view start, std::string_view length)
{
	const DateTime began = GameUtil::TryParse(StampOf(key));
	if (start != "0" && GameUtil::TryParse(start) > began)
		return false;
	return Now().SecondsSince(began) <= SecondsOf(length);
}

bool HasRule(const Activity& row, std::string_view rule)
{
	return row.idname.find(rule) != std::string::npos;
}

int Level(const std::string& column)
{
	return GameUtil::StrToInteger(column, 0);
}

} // namespace

const Activity* EventCalendar::GetActivityInfo(int id)
{
	const std::vector<Activity>& rows = JsonLoader::Instance().ActivityList;
	if (rows.empty())
		return nullptr;
	const auto found = std::ranges::find(rows, id, &Activity::id);
	return found == rows.end() ? &rows.front() : &*found;
}

std::vector<ActivityStep> EventCalendar::GetActivityListInfo(const Activity* row)
{
	const auto& all = JsonLoader::Instance().ActivityInfoList;
	std::vector<ActivityStep> steps;
	if (const auto found = row ? all.find(row->idname) : all.end(); found != all.end())
		for (const auto& [number, step] : found->second)
			steps.push_back(step);
	return steps;
}

bool EventCalendar::IsSeason(const Activity& row)
{
	return HasRule(row, "season");
}

bool EventCalendar::ActivityIsInTime(int id)
{
	const Activity* row = GetActivityInfo(id);
	if (!row)
		return false;
	if (HasRule(*row, "collect"))
		return (IsInTime(row->timestart, row->timeend) && IsInOpenLevel(Level(row->leveltype))) ||
		    CollectIsHaveGet(row);
	if (HasRule(*row, "register"))
		return IsInTimeByRegister(row->timestart, row->timeend) || CollectIsHaveGet(row);
	if (IsSeason(*row))
		return Season::HasOpened() && (IsInSeasonTime(row->timestart, row->timeend) || CollectIsHaveGet(row));
	return true;
}

bool EventCalendar::ActivityIsOpen(int id)
{
	return ActivityIsInTime(id) && ActivityCanGet(id);
}

std::vector<int> EventCalendar::OpenGifts()
{
	std::vector<int> ids;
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
	int count = 0;
	for (const ActivityStep& step : GetActivityListInfo(row)) {
		if (IsSeason(*row)) {
			for (const Season::Lane lane : {Season::Lane::Free, Season::Lane::Vip})
				count += Season::StateOf(step, lane) == Season::State::Claimable;
		} else if (Season::IsReached(step)) {
			count += Device::Get().preferences.GetInt(step.id + "-" + std::to_string(step.idtype)) == 0;
		}
	}
	return count;
}

bool EventCalendar::IsInTime(std::string_view start, std::string_view end)
{
	return IsNone(start) || IsNone(end) || (DateOf(start) <= Now() && Now() <= DateOf(end));
}

bool EventCalendar::IsInTimeByRegister(std::string_view start, std::string_view length)
{
	return !IsNone(StampOf(Keys::register_date_time)) && RunsSince(Keys::register_date_time, start, length);
}

bool EventCalendar::IsInSeasonTime(std::string_view start, std::string_view length)
{
	return !Season::HasOpened() || RunsSince(Keys::open_season_date_time, start, length);
}

bool EventCalendar::IsInSeasonLevel(const Activity& row)
{
	const int upper = Level(row.levelend);
	return Season::HasOpened() || (IsInOpenLevel(Level(row.leveltype)) && (upper == 0 || !IsInOpenLevel(upper)));
}

bool EventCalendar::IsInOpenLevel(int level)
{
	return DataBase::Instance()->openedLevel >= level;
}

bool EventCalendar::IsBetween(std::string_view start, std::string_view end)
{
	return GameUtil::TryParse(start) < Now() && Now() < DateOf(end);
}

int EventCalendar::ActHaveTimeInt(std::string_view end)
{
	return WholeSeconds(DateOf(end).SecondsSince(Now()));
}

int EventCalendar::ActHaveTimeIntByRegister(const char* key, std::string_view length)
{
	const std::string began = StampOf(key);
	if (IsNone(began))
		return 0;
	// The clock may be behind, or have been ahead when it began.
	return WholeSeconds(SecondsOf(length) - std::max(Now().SecondsSince(GameUtil::TryParse(began)), 0.0));
}

int EventCalendar::SecondsLeft(const Activity& row)
{
	if (row.timetype == FromRegistration)
		return ActHaveTimeIntByRegister(Keys::register_date_time, row.timeend);
	if (row.timetype == FromSeasonOpening)
		return ActHaveTimeIntByRegister(Keys::open_season_date_time, row.timeend);
	return row.timetype == Weekly ? WeeklyCollection::SecondsLeft() : ActHaveTimeInt(row.timeend);
}

std::string EventCalendar::TimeLeftText(const Activity& row)
{
	const int seconds = SecondsLeft(row);
	// Its last rewards still wait.
	if (IsSeason(row) && seconds == 0)
		return Localization::Get("IDS_COMMON_SEASON_OVER");
	const bool inWords = row.timetype == Weekly;
	return DataBase::ChangeTimeToString(seconds, inWords);
}
