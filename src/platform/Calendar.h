#pragma once

// The calendar of the device. What belongs to a day asks for the date; what lasts, or is waited for, goes by the
// moment. A test can set both.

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
	Calendar();

	// The date and the time of day where the device is.
	DateTime Now() const;
	// Universal time as the device had it when the game began, and evenly on from there, also while it sleeps. No
	// summer time, no flight and nobody who sets the clock meanwhile changes how long something lasts.
	DateTime Moment() const;

	// For tests: the clock stands still until it is set again or moved on.
	void Set(DateTime now);
	void Advance(double seconds) { fixed = fixed.value_or(Moment()).PlusSeconds(seconds); }
	// Somebody sets the device's clock: no time passes by that.
	void Correct(double seconds) { corrected += seconds; }

	// What local time is ahead of universal time at that moment, in seconds.
	static int SecondsAheadOfUtc(DateTime local);

private:
	std::int64_t switchedOn; // the machine, by the clock that it had when the game began
	std::optional<DateTime> fixed;
	double corrected = 0;
};
