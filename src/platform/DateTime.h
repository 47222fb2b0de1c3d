#pragma once

// Dates and times, counted in ticks of 100 nanoseconds from the start of year 1. The zero value is the earliest date
// and often stands for "never".

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

struct UniversalTime;

// What a calendar and a clock show where the device is.
struct DateTime
{
	static constexpr std::int64_t TicksPerMillisecond = 10'000;
	static constexpr std::int64_t TicksPerSecond = 10'000'000;
	static constexpr std::int64_t TicksPerDay = 86'400 * TicksPerSecond;

	std::int64_t ticks = 0;

	static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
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

	UniversalTime Universal() const;

	// "yyyy/MM/dd HH:mm:ss"
	std::string Text() const;
	// "2023-11-05T09:30:00.0000000+01:00"
	std::string RoundTripText() const;

	auto operator<=>(const DateTime&) const = default;
};

// A moment, which is the same everywhere.
struct UniversalTime
{
	static constexpr std::int64_t Start1970 = 719'162 * DateTime::TicksPerDay;

	std::int64_t ticks = 0;

	UniversalTime PlusSeconds(double seconds) const { return {DateTime{ticks}.PlusSeconds(seconds).ticks}; }
	double SecondsSince(UniversalTime earlier) const { return DateTime{ticks}.SecondsSince({earlier.ticks}); }
	DateTime Local() const;

	// For storing.
	std::string Text() const { return DateTime{ticks}.Text(); }
	static std::optional<UniversalTime> Parse(std::string_view text);

	auto operator<=>(const UniversalTime&) const = default;
};
