/*
 * Works out the dates of the event's present run and passes the streak between the saved
 * BuffWining and BuffWiningTemp. StartLevel moves the count out and saves 0, and AddWin writes it
 * back one higher, so a win counts rightly only after StartLevel has run for that level. IsOpen
 * gates both steps.
 */
#include "economy/events/BuffWiningManager.h"

#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/events/EventTimes.h"
#include "platform/Device.h"

#include <algorithm>

static constexpr int LongestStreak = 99'999;

// A date without a year is one of every year.
static std::string InYear(int year, const std::string& date)
{
	return DateTime::ParseAny(date) ? date : std::to_string(year) + "/" + date;
}

// From when to when the streak runs this time.
static std::pair<std::string, std::string> Dates()
{
	const Tuning& tuning = *BaseConfig::Instance();
	const DateTime now = Device::Get().calendar.Now();
	std::string start = InYear(now.Year(), tuning.BuffWiningStartTime);
	std::string end = InYear(now.Year(), tuning.BuffWiningEndTime);
	// Over New Year it began the year before, or ends in the next.
	if (const auto last = DateTime::ParseAny(end); last < DateTime::ParseAny(start)) {
		// With 12/20 to 01/05, on 3 January the end is still ahead, so the start moves back a
		// year; on 25 December the end moves forward instead.
		if (now < last)
			start = InYear(now.Year() - 1, tuning.BuffWiningStartTime);
		else
			end = InYear(now.Year() + 1, tuning.BuffWiningEndTime);
	}
	return {start, end};
}

bool BuffWiningManager::IsOpen(int level)
{
	if (level < BaseConfig::Instance()->BuffWiningOpenLevel)
		return false;
	const auto [start, end] = Dates();
	return EventTimes::IsBetween(start, end);
}

// The start date is not looked at, so a time above zero does not mean that the streak runs; IsOpen
// tells that.
int BuffWiningManager::GetTimeLeft(int level)
{
	return level >= BaseConfig::Instance()->BuffWiningOpenLevel ? EventTimes::ActHaveTimeInt(Dates().second) : 0;
}

int BuffWiningManager::BoostersFor(int level)
{
	return IsOpen(level) ? std::clamp(DataBase::Instance()->BuffWining, 0, FullStreak) : 0;
}

int BuffWiningManager::StartLevel(int level)
{
	DataBase& data = *DataBase::Instance();
	// Counted before the save below sets the streak to 0, or every level would start with none.
	const int boosters = BoostersFor(level);
	data.BuffWiningAdd = false;
	if (IsOpen(level)) {
		data.BuffWiningTemp = data.BuffWining;
		data.SaveBuffWining(0);
	}
	return boosters;
}

void BuffWiningManager::AddWin()
{
	DataBase& data = *DataBase::Instance();
	if (!IsOpen(data.openedLevel))
		return;
	data.BuffWiningAdd = true;
	// A streak of 2 set aside comes back as 3; a negative one counts as none and gives 1.
	data.SaveBuffWining(std::clamp(data.BuffWiningTemp, 0, LongestStreak) + 1);
}
