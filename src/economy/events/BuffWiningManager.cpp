#include "economy/events/BuffWiningManager.h"

#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "economy/events/EventTimes.h"
#include "platform/Device.h"

#include <algorithm>

static constexpr int LongestStreak = 99'999;

// The settings name days of the year.
static std::string ThisYears(const std::string& day)
{
	return std::to_string(Device::Get().calendar.Now().Year()) + "/" + day;
}

bool BuffWiningManager::IsOpen(int level)
{
	const Tuning& tuning = *BaseConfig::Instance();
	return level >= tuning.BuffWiningOpenLevel &&
	    EventTimes::IsBetween(ThisYears(tuning.BuffWiningStartTime), ThisYears(tuning.BuffWiningEndTime));
}

int BuffWiningManager::GetTimeLeft(int level)
{
	const Tuning& tuning = *BaseConfig::Instance();
	return level >= tuning.BuffWiningOpenLevel ? EventTimes::ActHaveTimeInt(ThisYears(tuning.BuffWiningEndTime)) : 0;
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
