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

// From when to when the streak runs this time. Over New Year it ends in the year after the one in which it began.
static std::pair<std::string, std::string> Dates()
{
	const Tuning& tuning = *BaseConfig::Instance();
	const DateTime now = Device::Get().calendar.Now();
	const int year = now.Year();
	const auto end = DateTime::ParseAny(InYear(year, tuning.BuffWiningEndTime));
	const bool overNewYear = end && end < DateTime::ParseAny(InYear(year, tuning.BuffWiningStartTime));
	const int began = overNewYear && now < end ? year - 1 : year;
	return {InYear(began, tuning.BuffWiningStartTime), InYear(began + overNewYear, tuning.BuffWiningEndTime)};
}

bool BuffWiningManager::IsOpen(int level)
{
	const auto [start, end] = Dates();
	return level >= BaseConfig::Instance()->BuffWiningOpenLevel && EventTimes::IsBetween(start, end);
}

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
	data.SaveBuffWining(std::clamp(data.BuffWiningTemp, 0, LongestStreak) + 1);
}
