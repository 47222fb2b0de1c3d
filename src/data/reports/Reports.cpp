#include "data/reports/Reports.h"

#include "catalogue/LevelFactory.h"
#include "data/settings/Keys.h"
#include "platform/Device.h"

static int OpenedLevel()
{
	return Device::Get().preferences.GetInt(Keys::opened_level, 1);
}

static void Send(std::string_view event, const std::vector<EventParameter>& parameters)
{
	Device::Get().analytics->LogEvent(event, parameters);
}

static constexpr int ReportedLevels = 100000; // levels are counted from here

static EventParameter Level(const char* name, int level)
{
	return {name, std::to_string(level + ReportedLevels)};
}

void LogEventStringWithLevel(std::string_view event)
{
	Send(event, {Level(EventParams::Level, LevelFactory::CurrentLevel)});
}

void LogEventOpenedLevel(std::string_view event)
{
	Send(event, {Level(EventParams::LevelOpend, OpenedLevel())});
}

void LogEventJustTimes(std::string_view event)
{
	Send(event, {Level(EventParams::Level, OpenedLevel())});
}

void LogEvent(std::string_view event, const char* parameter, int value)
{
	Send(event, {{parameter, std::to_string(value)}});
}

void LogEventError(std::string_view place, std::string_view text)
{
	std::string level = std::to_string(OpenedLevel());
	Send(place, {{std::string(place), "Lv:" + level + ":" + std::string(text)}, {"Level", level}});
}

void LogEvent_LevelUp(const char* parameter, int level)
{
	Send("level_up", {{"character", parameter}, {"level", std::int64_t(level + ReportedLevels)}});
}

void LogEvent_EarnVirtual(int coins)
{
	Send("earn_virtual_currency",
	    {{"value", std::int64_t(coins)}, {"virtual_currency_name", "gold"},
	        Level(EventParams::Level, LevelFactory::CurrentLevel)});
}

void LogEvent_SpendVirtual(int item, int coins)
{
	Send("spend_virtual_currency",
	    {{"item_name", std::string(ItemId::Name(item))}, {"value", std::int64_t(coins)},
	        {"virtual_currency_name", "gold"}, Level(EventParams::Level, LevelFactory::CurrentLevel)});
}

void AnalyticsSendUse(int item)
{
	bool named = item <= ItemId::LifeInfinite3 && item != ItemId::Gold && !ItemId::Name(item).empty();
	LogEventStringWithLevel("Use_" + std::string(named ? ItemId::Name(item) : "None"));
}

void AnalyticsSendBuy(int item, int coins)
{
	LogEvent_SpendVirtual(item, coins);
}
