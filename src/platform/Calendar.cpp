#include "platform/Calendar.h"

#include <cctype>
#include <chrono>
#include <cstdio>
#include <ctime>

static constexpr std::int64_t DaysToUnixEpoch = 719'162;
static constexpr std::int64_t UnixEpoch = DaysToUnixEpoch * DateTime::TicksPerDay;

static std::int64_t TicksOf(clockid_t clock)
{
	std::timespec time{};
	clock_gettime(clock, &time);
	return time.tv_sec * DateTime::TicksPerSecond + time.tv_nsec / 100;
}

static DateTime Local(DateTime universal)
{
	const std::time_t seconds = (universal.ticks - UnixEpoch) / DateTime::TicksPerSecond;
	std::tm local{};
	// The player may have travelled.
	tzset();
	localtime_r(&seconds, &local);
	return universal.PlusSeconds(double(local.tm_gmtoff));
}

static std::chrono::year_month_day Date(DateTime when)
{
	return std::chrono::sys_days(std::chrono::days(when.ticks / DateTime::TicksPerDay - DaysToUnixEpoch));
}

static std::optional<DateTime> Checked(int year, int month, int day, int hour, int minute, int second)
{
	std::chrono::year_month_day date{std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
	    std::chrono::day(static_cast<unsigned>(day))};
	if (year < 1 || year > 9999 || !date.ok() || hour > 23 || minute > 59 || second > 59)
		return {};
	return DateTime::Of(year, month, day, hour, minute, second);
}

DateTime DateTime::Of(int year, int month, int day, int hour, int minute, int second)
{
	std::chrono::sys_days date = std::chrono::year(year) / month / day;
	std::int64_t seconds =
	    (date.time_since_epoch().count() + DaysToUnixEpoch) * 86'400LL + hour * 3600 + minute * 60 + second;
	return {seconds * TicksPerSecond};
}

std::optional<DateTime> DateTime::Parse(std::string_view text)
{
	constexpr std::string_view form = "0000/00/00 00:00:00";
	if (text.size() != form.size())
		return {};
	int parts[6] = {};
	std::size_t part = 0;
	for (std::size_t i = 0; i < form.size(); ++i) {
		if (form[i] == '0') {
			if (!std::isdigit(static_cast<unsigned char>(text[i])))
				return {};
			parts[part] = parts[part] * 10 + (text[i] - '0');
		} else if (text[i] != form[i]) {
			return {};
		} else {
			++part;
		}
	}
	return Checked(parts[0], parts[1], parts[2], parts[3], parts[4], parts[5]);
}

// Reads a number of one to nine digits and moves past it.
static bool TakeNumber(std::string_view& text, int& number, std::size_t* digits = nullptr)
{
	std::size_t length = 0;
	number = 0;
	while (length < text.size() && length < 9 && std::isdigit(static_cast<unsigned char>(text[length])))
		number = number * 10 + (text[length++] - '0');
	text.remove_prefix(length);
	if (digits)
		*digits = length;
	return length > 0;
}

static bool Take(std::string_view& text, char wanted)
{
	if (text.empty() || text[0] != wanted)
		return false;
	text.remove_prefix(1);
	return true;
}

static void SkipBlanks(std::string_view& text)
{
	while (Take(text, ' ')) {
	}
}

std::optional<DateTime> DateTime::ParseAny(std::string_view text)
{
	SkipBlanks(text);
	int first = 0, second = 0, third = 0;
	std::size_t firstDigits = 0;
	if (!TakeNumber(text, first, &firstDigits) || text.empty())
		return {};
	char mark = text[0];
	if (mark != '/' && mark != '-' && mark != '.')
		return {};
	if (!Take(text, mark) || !TakeNumber(text, second) || !Take(text, mark) || !TakeNumber(text, third))
		return {};
	int year = firstDigits >= 3 ? first : third;
	int month = firstDigits >= 3 ? second : first;
	int day = firstDigits >= 3 ? third : second;

	int hour = 0, minute = 0, seconds = 0;
	std::int64_t fraction = 0;
	if (!Take(text, 'T'))
		SkipBlanks(text);
	if (!text.empty()) {
		if (!TakeNumber(text, hour) || !Take(text, ':') || !TakeNumber(text, minute))
			return {};
		if (Take(text, ':') && !TakeNumber(text, seconds))
			return {};
		if (Take(text, '.')) {
			std::int64_t unit = TicksPerSecond;
			while (!text.empty() && std::isdigit(static_cast<unsigned char>(text[0]))) {
				unit /= 10;
				fraction += (text[0] - '0') * unit;
				text.remove_prefix(1);
			}
		}
	}
	SkipBlanks(text);
	if (text == "AM" || text == "PM") {
		if (hour < 1 || hour > 12)
			return {};
		hour = hour % 12 + (text == "PM" ? 12 : 0);
		text = {};
	}
	auto result = Checked(year, month, day, hour, minute, seconds);
	if (!result)
		return {};
	result->ticks += fraction;
	if (text.empty())
		return result;

	// With an offset the text names a moment; it is told in this device's local time.
	int ahead = 0;
	if (text != "Z") {
		int sign = text[0] == '-' ? -1 : 1, hours = 0, minutes = 0;
		if (text[0] != '+' && text[0] != '-')
			return {};
		text.remove_prefix(1);
		if (!TakeNumber(text, hours) || !Take(text, ':') || !TakeNumber(text, minutes) || !text.empty() || hours > 14)
			return {};
		ahead = sign * (hours * 3600 + minutes * 60);
	}
	return Local(result->PlusSeconds(-ahead));
}

int DateTime::Year() const
{
	return int(Date(*this).year());
}

int DateTime::Month() const
{
	return static_cast<int>(unsigned(Date(*this).month()));
}

int DateTime::Day() const
{
	return static_cast<int>(unsigned(Date(*this).day()));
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
	int ahead = Calendar::SecondsAheadOfUtc(*this) / 60;
	int minutes = ahead < 0 ? -ahead : ahead;
	char text[96];
	std::snprintf(text, sizeof text, "%04d-%02d-%02dT%02d:%02d:%02d.%07d%c%02d:%02d", Year(), Month(), Day(), Hour(),
	    Minute(), Second(), static_cast<int>(ticks % TicksPerSecond), ahead < 0 ? '-' : '+', minutes / 60,
	    minutes % 60);
	return text;
}

Calendar::Calendar() : switchedOn(UnixEpoch + TicksOf(CLOCK_REALTIME) - TicksOf(CLOCK_BOOTTIME)) {}

DateTime Calendar::Now() const
{
	return Local(fixed ? fixed->PlusSeconds(corrected) : DateTime{UnixEpoch + TicksOf(CLOCK_REALTIME)});
}

DateTime Calendar::Moment() const
{
	return fixed.value_or(DateTime{switchedOn + TicksOf(CLOCK_BOOTTIME)});
}

void Calendar::Set(DateTime now)
{
	fixed = now.PlusSeconds(-SecondsAheadOfUtc(now));
	corrected = 0;
}

int Calendar::SecondsAheadOfUtc(DateTime when)
{
	std::tm local{};
	local.tm_year = when.Year() - 1900;
	local.tm_mon = when.Month() - 1;
	local.tm_mday = when.Day();
	local.tm_hour = when.Hour();
	local.tm_min = when.Minute();
	local.tm_sec = when.Second();
	local.tm_isdst = -1;
	std::time_t moment = std::mktime(&local);
	std::tm check{};
	localtime_r(&moment, &check);
	return static_cast<int>(check.tm_gmtoff);
}
