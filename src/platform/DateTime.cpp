/*
 * Turns ticks into calendar fields and back, and reads and writes dates as text. The Take
 * functions shorten one shared view from its front, so ParseAny has to call them in the order in
 * which the parts stand: date, time of day, offset. Local and Universal ask the system for the
 * offset that holds at the given time, so their results depend on the device's time zone.
 */
#include "platform/DateTime.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <vector>

using std::chrono::days;
using std::chrono::sys_days;

// The calendar of chrono counts days from 1970, ticks count from year 1; this is the distance,
// 719162 days.
static constexpr days DaysTo1970(UniversalTime::Start1970 / DateTime::TicksPerDay);

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second)
{
	const sys_days date = std::chrono::year(year) / month / day;
	const std::int64_t midnight = (date.time_since_epoch() + DaysTo1970).count() * TicksPerDay;
	return {midnight + (hour * 3600 + minute * 60 + second) * TicksPerSecond};
}

static std::chrono::year_month_day DateOf(DateTime when)
{
	// The division drops the time of day. Zero ticks give 1 January of year 1.
	return sys_days(days(when.ticks / DateTime::TicksPerDay) - DaysTo1970);
}

int DateTime::Year() const
{
	return int(DateOf(*this).year());
}

int DateTime::Month() const
{
	return static_cast<int>(unsigned(DateOf(*this).month()));
}

int DateTime::Day() const
{
	return static_cast<int>(unsigned(DateOf(*this).day()));
}

// Reading a text: each of these takes something from its front.

static bool Take(std::string_view& text, char wanted)
{
	if (!text.starts_with(wanted))
		return false;
	text.remove_prefix(1);
	return true;
}

static void SkipBlanks(std::string_view& text)
{
	while (Take(text, ' ')) {
	}
}

static std::string TakeDigits(std::string_view& text)
{
	// If digits reach to the end, the search returns npos, which the minimum turns into the
	// length.
	const std::size_t end = std::min(text.find_first_not_of("0123456789"), text.size());
	const std::string digits(text.substr(0, end));
	text.remove_prefix(end);
	return digits;
}

// Up to three with that mark between them; nothing if one is missing.
static std::vector<int> TakeNumbers(std::string_view& text, char mark)
{
	std::vector<int> numbers;
	do {
		const std::string digits = TakeDigits(text);
		// Nine digits always fit an int, so stoi cannot throw. A gap as in "10::30" spoils the
		// whole list.
		if (digits.empty() || digits.size() > 9)
			return {};
		numbers.push_back(std::stoi(digits));
	} while (numbers.size() < 3 && Take(text, mark));
	return numbers;
}

static std::optional<DateTime> TakeDate(std::string_view& text)
{
	const std::size_t firstMark = text.find_first_of("/-.");
	if (firstMark == text.npos)
		return {};
	const std::vector<int> numbers = TakeNumbers(text, text[firstMark]);
	if (numbers.size() != 3)
		return {};
	// In "2023/1/5" the first mark is at 4, so the year leads; in "1/5/2023" it is at 1.
	const bool yearFirst = firstMark > 2;
	const int year = numbers[yearFirst ? 0 : 2];
	const int month = numbers[yearFirst ? 1 : 0];
	const int day = numbers[yearFirst ? 2 : 1];
	// Month and day are compared before chrono sees them, because it keeps each in a byte, where
	// 257 could pass as 1. Then ok() refuses zeros and days such as 30 February.
	if (year < 1 || year > 9999 || month > 12 || day > 31 || !(std::chrono::year(year) / month / day).ok())
		return {};
	return DateTime::Of(year, month, day);
}

// In ticks since midnight.
static std::optional<std::int64_t> TakeTimeOfDay(std::string_view& text)
{
	const std::vector<int> numbers = TakeNumbers(text, ':');
	if (numbers.size() < 2)
		return {};
	int hour = numbers[0];
	const int minute = numbers[1];
	const int second = numbers.size() > 2 ? numbers[2] : 0;
	int fraction = 0;
	if (Take(text, '.')) {
		std::string ticks = TakeDigits(text);
		// Pads or cuts to seven digits: "5" becomes 5000000 ticks, half a second, and an eighth
		// digit is dropped.
		ticks.resize(7, '0'); // of the ten millions in a second
		fraction = std::stoi(ticks);
	}
	SkipBlanks(text);
	// The mark has to be all that is left, so no offset can follow it.
	if (text == "AM" || text == "PM") {
		if (hour < 1 || hour > 12)
			return {};
		// 12 AM becomes 0, 12 PM stays 12 and 1 PM becomes 13.
		hour = hour % 12 + (text == "PM" ? 12 : 0);
		text = {};
	}
	if (hour > 23 || minute > 59 || second > 59)
		return {};
	return (hour * 3600 + minute * 60 + second) * DateTime::TicksPerSecond + fraction;
}

// "Z" or "+02:00", in seconds.
static std::optional<int> TakeOffset(std::string_view& text)
{
	if (Take(text, 'Z'))
		return 0;
	const bool behind = Take(text, '-');
	if (!behind && !Take(text, '+'))
		return {};
	const std::vector<int> numbers = TakeNumbers(text, ':');
	// Hours and minutes are both required, so "+02" is refused.
	if (numbers.size() != 2 || numbers[0] > 14 || numbers[1] > 59)
		return {};
	const int seconds = numbers[0] * 3600 + numbers[1] * 60;
	return behind ? -seconds : seconds;
}

std::optional<DateTime> DateTime::ParseAny(std::string_view text)
{
	SkipBlanks(text);
	const std::optional<DateTime> date = TakeDate(text);
	if (!Take(text, 'T'))
		SkipBlanks(text);
	// A date alone is midnight of that day.
	if (!date || text.empty())
		return date;
	const std::optional<std::int64_t> timeOfDay = TakeTimeOfDay(text);
	if (!timeOfDay)
		return {};
	const std::int64_t ticks = date->ticks + *timeOfDay;
	if (text.empty())
		return DateTime{ticks};
	// With an offset the text names a moment.
	const std::optional<int> ahead = TakeOffset(text);
	if (!ahead || !text.empty())
		return {};
	// "10:00+02:00" is 08:00 universal time, which a device one hour ahead gets as 09:00.
	return UniversalTime{ticks}.PlusSeconds(-*ahead).Local();
}

static int SecondsAheadOfUtc(DateTime when)
{
	std::tm local{};
	local.tm_year = when.Year() - 1900;
	local.tm_mon = when.Month() - 1;
	local.tm_mday = when.Day();
	local.tm_hour = when.Hour();
	local.tm_min = when.Minute();
	local.tm_sec = when.Second();
	local.tm_isdst = -1; // the system knows whether it is summer time
	// The fields are read as local time, so the offset is the one of that date and not of today: a
	// summer date asked for in winter gets summer time.
	const std::time_t moment = std::mktime(&local);
	localtime_r(&moment, &local);
	return static_cast<int>(local.tm_gmtoff);
}

std::string DateTime::Text() const
{
	char text[64];
	std::snprintf(
	    text, sizeof text, "%04d/%02d/%02d %02d:%02d:%02d", Year(), Month(), Day(), Hour(), Minute(), Second());
	return text;
}

std::string DateTime::RoundTripText() const
{
	const int ahead = SecondsAheadOfUtc(*this) / 60;
	// The sign is printed apart from the number; -90 minutes would otherwise give a minus in both
	// parts instead of "-01:30".
	const int minutes = std::abs(ahead);
	char text[96];
	std::snprintf(text, sizeof text, "%04d-%02d-%02dT%02d:%02d:%02d.%07d%c%02d:%02d", Year(), Month(), Day(), Hour(),
	    Minute(), Second(), static_cast<int>(ticks % TicksPerSecond), ahead < 0 ? '-' : '+', minutes / 60,
	    minutes % 60);
	return text;
}

UniversalTime DateTime::Universal() const
{
	return {PlusSeconds(-SecondsAheadOfUtc(*this)).ticks};
}

DateTime UniversalTime::Local() const
{
	const std::time_t seconds = (ticks - Start1970) / DateTime::TicksPerSecond;
	std::tm local{};
	// The player may have travelled.
	tzset();
	localtime_r(&seconds, &local);
	return DateTime{ticks}.PlusSeconds(double(local.tm_gmtoff));
}

std::optional<UniversalTime> UniversalTime::Parse(std::string_view text)
{
	// Text writes no offset and no part of a second, so a stored moment comes back as the start of
	// its second.
	const std::optional<DateTime> read = DateTime::ParseAny(text);
	return read ? std::optional(UniversalTime{read->ticks}) : std::nullopt;
}
