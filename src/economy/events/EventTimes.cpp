#include "economy/events/EventTimes.h"

#include "data/save/GameUtil.h"
#include "platform/Device.h"

#include <algorithm>
#include <charconv>
#include <limits>

namespace {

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

} // namespace

bool EventTimes::IsInTime(std::string_view start, std::string_view end)
{
	return IsNone(start) || IsNone(end) || (DateOf(start) <= Now() && Now() <= DateOf(end));
}

bool EventTimes::IsBetween(std::string_view start, std::string_view end)
{
	return GameUtil::TryParse(start) < Now() && Now() < DateOf(end);
}

bool EventTimes::RunsSince(const char* key, std::string_view start, std::string_view length)
{
	const std::string stored = Device::Get().preferences.GetText(key);
	if (IsNone(stored))
		return false;
	const DateTime began = GameUtil::TryParse(stored);
	const bool isTooEarly = start != "0" && began < GameUtil::TryParse(start);
	return !isTooEarly && Now().SecondsSince(began) <= SecondsOf(length);
}

int EventTimes::ActHaveTimeInt(std::string_view end)
{
	return WholeSeconds(DateOf(end).SecondsSince(Now()));
}

int EventTimes::ActHaveTimeIntByRegister(const char* key, std::string_view length)
{
	const std::string stored = Device::Get().preferences.GetText(key);
	if (IsNone(stored))
		return 0;
	// The clock may be behind, or have been ahead when it began.
	const double passed = std::max(Now().SecondsSince(GameUtil::TryParse(stored)), 0.0);
	return WholeSeconds(SecondsOf(length) - passed);
}
