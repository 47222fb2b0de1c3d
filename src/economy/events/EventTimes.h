#pragma once

// The dates and lengths of events, as tables and settings write them, against the device's clock. A date is a text such
// as "2023/12/25 18:00:00", a length is a text of seconds.

#include <string_view>

namespace EventTimes {

// True as well if one of them is empty or "0". A date that cannot be read lies in the past.
bool IsInTime(std::string_view start, std::string_view end);
// False as well if one of them cannot be read.
bool IsBetween(std::string_view start, std::string_view end);
// For what begins for each player at a moment of their own, which is stored under the key: it lasts so long, unless it
// began before `start` ("0" for no such limit).
bool RunsSince(const char* key, std::string_view start, std::string_view length);

// Whole seconds that are left, never fewer than none: until a date, or of a length since the moment under a key.
int ActHaveTimeInt(std::string_view end);
int ActHaveTimeIntByRegister(const char* key, std::string_view length);

} // namespace EventTimes
