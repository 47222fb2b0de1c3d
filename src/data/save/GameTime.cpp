// The part of GameUtil that is about time.

#include "data/save/GameUtil.h"
#include "platform/Device.h"

#include <algorithm>
#include <charconv>
#include <cstdio>

std::string GameUtil::TimeNowToString()
{
	return Device::Get().calendar.Now().Text();
}

DateTime GameUtil::TryParse(std::string_view text)
{
	return DateTime::ParseAny(text).value_or(Device::Get().calendar.Now());
}

// The start of 1970 in universal time, told in this place's local time.
static DateTime Epoch()
{
	return UniversalTime{UniversalTime::Start1970}.Local();
}

std::string GameUtil::DayStamp(DateTime when)
{
	return when.Text().substr(0, std::string_view("yyyy/MM/dd").size());
}

std::string GameUtil::MinutesText(int seconds)
{
	char text[16];
	std::snprintf(text, sizeof text, "%02d:%02d", seconds / 60 % 60, seconds % 60);
	return text;
}

std::string GameUtil::HoursText(int seconds)
{
	return (seconds < 10 * 3600 ? "0" : "") + std::to_string(seconds / 3600) + ":" + MinutesText(seconds);
}

std::int64_t GameUtil::DateTimeToStamp(DateTime when)
{
	return (when.ticks - Epoch().ticks) / DateTime::TicksPerMillisecond;
}

DateTime GameUtil::StampToDateTime(std::string_view milliseconds)
{
	constexpr std::int64_t latest = 250'000'000'000'000; // within the year 9892
	std::int64_t stamp = 0;
	std::from_chars(milliseconds.data(), milliseconds.data() + milliseconds.size(), stamp);
	return {Epoch().ticks + std::clamp<std::int64_t>(stamp, 0, latest) * DateTime::TicksPerMillisecond};
}

int GameUtil::GetWeekDay()
{
	return Device::Get().calendar.Now().Weekday();
}

bool GameUtil::IsWeek1to4()
{
	return GetWeekDay() <= 4;
}

bool GameUtil::IsWeek5to7()
{
	return GetWeekDay() >= 5;
}

int GameUtil::SecondsLeftToday()
{
	const DateTime now = Device::Get().calendar.Now();
	return int(now.Midnight().PlusDays(1).SecondsSince(now));
}

// Until the midnight that ends this weekday.
static int SecondsToEndOf(int weekday)
{
	return (weekday - GameUtil::GetWeekDay()) * 86400 + GameUtil::SecondsLeftToday();
}

int GameUtil::GetWeekDayTime1to4()
{
	return IsWeek1to4() ? SecondsToEndOf(4) : 0;
}

int GameUtil::GetWeekDayTime5to7()
{
	return IsWeek5to7() ? SecondsToEndOf(7) : 0;
}
