#pragma once

// Small conversions that many screens share: numbers in disguise, identifiers, digests, and the game's time stamps with
// the windows of the weekly events.

#include "platform/Calendar.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Picture;

namespace GameUtil {

// ---- Texts and numbers ----

std::string Base64Encode(std::string_view bytes);
// Line breaks and blanks are allowed anywhere.
std::optional<std::string> Base64Decode(std::string_view text);

// Counters are stored in this form so that they are no plain numbers to whoever looks at them. No secret is needed to
// read them, so it protects nothing.
std::string EncryptInt(int number); // offered
int DecryptInt(std::string_view text, int otherwise = 0);

std::string GenerateUniqueId(int length); // offered
// 32 lower-case hexadecimal digits.
std::string MD5(std::string_view text);
// What stands between the marks; empty pieces stay.
std::vector<std::string_view> Split(std::string_view text, char mark);
// The whole text as a decimal number, or the other value.
int StrToInteger(std::string_view text, int otherwise);
// Each byte of the text in UTF-16 as "%" and its value in hexadecimal, without leading zeros.
std::string UrlEncode(std::string_view text); // offered
// The text with everything that is no valid UTF-8 replaced.
std::string UTF8String(std::string_view text);

// ---- Time (GameTime.cpp) ----

// "yyyy/MM/dd HH:mm:ss", the form of every stored stamp.
std::string TimeNowToString();
// A stamp that cannot be read counts as now.
DateTime TryParse(std::string_view text);
// By which the daily features tell a new day: "2023/12/25".
std::string DayStamp(DateTime when);
// "05:03", which leaves the hours out, and "01:05:03".
std::string MinutesText(int seconds);
std::string HoursText(int seconds);
// Milliseconds since the start of 1970. Only their differences mean something.
std::int64_t DateTimeToStamp(DateTime when);             // offered
DateTime StampToDateTime(std::string_view milliseconds); // offered

// Monday 1 to Sunday 7, and the two halves of the week with the seconds that are left of each (0 outside it).
int GetWeekDay();
bool IsWeek1to4();
bool IsWeek5to7();
int GetWeekDayTime1to4();
int GetWeekDayTime5to7();
int SecondsLeftToday();

// ---- Pictures ----

// The part of a picture within a circle; the rest of the new one is clear.
Picture CalculateTexture(int width, int height, float r, float cx, float cy, const Picture& source);

} // namespace GameUtil
