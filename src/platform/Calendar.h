#pragma once

// The calendar of the device: local date and time. Lives, daily gifts and seasons all live by it, so it is one clock,
// and a test can set it to any day.

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// A local date and time, counted in ticks of 100 nanoseconds from the start of year 1. The zero value is the earliest
// date and often stands for "never".
struct DateTime
{
	static constexpr std::int64_t TicksPerMillisecond = 10'000;
	static constexpr std::int64_t TicksPerSecond = 10'000'000;
	static constexpr std::int64_t TicksPerDay = 86'400 * TicksPerSecond;

	std::int64_t ticks = 0;

	static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
	// "yyyy/MM/dd HH:mm:ss" and nothing else.
	static std::optional<DateTime> Parse(std::string_view text);
	// Any usual way to write a date, with or without a time of day: 2023/1/5, 2023-01-05T10:00:00.1234567+02:00.
	// A date without a year first is read as month/day/year.
	static std::optional<DateTime> ParseAny(std::string_view text);

	int Year() const;
	int Month() const;
	int Day() const;
	int Hour() const { return static_cast<int>(ticks % TicksPerDay / (3600 * TicksPerSecond)); }
	int Minute() const { return static_cast<int>(ticks / (60 * TicksPerSecond) % 60); }
	int Second() const { return static_cast<int>(ticks / TicksPerSecond % 60); }
	// Monday 1 to Sunday 7.
	int Weekday() const { return static_cast<int>(ticks / TicksPerDay % 7) + 1; }
	DateTime Midnight() const { return {ticks - ticks % TicksPerDay}; }

	DateTime PlusSeconds(double seconds) const { return {ticks + static_cast<std::int64_t>(seconds * TicksPerSecond)}; }
	DateTime PlusDays(int days) const { return {ticks + days * TicksPerDay}; }
	double SecondsSince(DateTime earlier) const { return double(ticks - earlier.ticks) / TicksPerSecond; }

	// "yyyy/MM/dd HH:mm:ss"
	std::string Text() const;
	// "2023-11-05T09:30:00.0000000+01:00"
	std::string RoundTripText() const;

	auto operator<=>(const DateTime&) const = default;
};

class Calendar
{
public:
	DateTime Now() const;

	// For tests: the clock stands still at this moment until it is set again or moved on.
	void Set(DateTime now) { fixed = now; }
	void Advance(double seconds) { fixed = Now().PlusSeconds(seconds); }

	// What local time is ahead of universal time at that moment, in seconds.
	static int SecondsAheadOfUtc(DateTime local);

private:
	std::optional<DateTime> fixed;
};
