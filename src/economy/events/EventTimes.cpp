/*
 * Compares event dates and lengths with the device's clock, which is read afresh at each call. The
 * yes-or-no tests differ in how they treat missing dates and the exact limits, so they cannot
 * replace each other. The countdowns all end in WholeSeconds, and the per-player ones begin at
 * BeginningOf.
 */
#include "economy/events/EventTimes.h"

#include "data/save/GameUtil.h"
#include "platform/Device.h"

#include <algorithm>
#include <charconv>
#include <limits>
#include <optional>

namespace {

DateTime Now()
{
	return Device::Get().calendar.Now();
}

bool IsNone(std::string_view date)
{
	return date.empty() || date == "0";
}

// What is stored under the key. One that cannot be read counts as now.
std::optional<DateTime> BeginningOf(const char* key)
{
	const std::string stored = Device::Get().preferences.GetText(key);
	return IsNone(stored) ? std::nullopt : std::optional(GameUtil::TryParse(stored));
}

// A length that is no number is none.
double SecondsOf(std::string_view length)
{
	std::int64_t seconds = 0;
	// Text that does not start with a number, or is too large, leaves the 0 in place. Reading
	// stops at the first other character, so "90s" gives 90.
	std::from_chars(length.data(), length.data() + length.size(), seconds);
	return static_cast<double>(seconds);
}

int WholeSeconds(double seconds)
{
	// Clamped before the cast, since a double outside the range of int has no defined result
	// there. Fractions are dropped: 59.9 becomes 59.
	return static_cast<int>(std::clamp<double>(seconds, 0, std::numeric_limits<int>::max()));
}

} // namespace

bool EventTimes::IsInTime(std::string_view start, std::string_view end)
{
	if (IsNone(start) || IsNone(end))
		return true;
	const auto first = DateTime::ParseAny(start);
	const auto last = DateTime::ParseAny(end);
	// Both limits belong to the event. An unreadable start does not hold it back, but an
	// unreadable end closes it.
	return (!first || *first <= Now()) && last && Now() <= *last;
}

bool EventTimes::IsBetween(std::string_view start, std::string_view end)
{
	const auto first = DateTime::ParseAny(start);
	const auto last = DateTime::ParseAny(end);
	// Here the limits are left out: at the very moment of the start it is still closed.
	return first && last && *first < Now() && Now() < *last;
}

bool EventTimes::RunsSince(const char* key, std::string_view start, std::string_view length)
{
	const std::optional<DateTime> began = BeginningOf(key);
	// With a length of 600 it still runs at 600 seconds and is over after that. Nothing stored
	// means it never began.
	if (!began || Now().SecondsSince(*began) > SecondsOf(length))
		return false;
	const auto first = DateTime::ParseAny(start);
	// Only "0" lifts the limit; an empty or unreadable start gives false.
	return start == "0" || (first && *began >= *first);
}

int EventTimes::ActHaveTimeInt(std::string_view end)
{
	const auto last = DateTime::ParseAny(end);
	return last ? WholeSeconds(last->SecondsSince(Now())) : 0;
}

int EventTimes::ActHaveTimeIntByRegister(const char* key, std::string_view length)
{
	// With a length of 600 and a beginning 200 seconds ago, 400 are left. A beginning in the
	// future counts as 0 seconds passed, so the result is never above the length.
	const std::optional<DateTime> began = BeginningOf(key);
	if (!began)
		return 0;
	// The clock may be behind, or have been ahead when it began.
	return WholeSeconds(SecondsOf(length) - std::max(Now().SecondsSince(*began), 0.0));
}
