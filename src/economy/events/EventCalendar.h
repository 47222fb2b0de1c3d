#pragma once

// Which live events are open for the player, for how long, and how many of their rewards wait. The events are rows of
// the table "updatetxt" (see resources/tables/README.md); a word in a row's `idname` chooses its rule: "collect" runs
// between two dates, "register" for a while after the player's registration, "season" for a while after it has opened
// for this player. Anything else is always open.

#include "data/tables/JsonLoader.h"

#include <string>
#include <string_view>
#include <vector>

namespace EventCalendar {

// An id without a row is judged by the first one. None if the table is empty.
const Activity* GetActivityInfo(int id);
// The steps of an event, in their order.
std::vector<ActivityStep> GetActivityListInfo(const Activity* row);
bool IsSeason(const Activity& row);

// Also while something is still to be claimed.
bool ActivityIsInTime(int id);
// The same, unless it is a gift that has been taken.
bool ActivityIsOpen(int id);
// The events that are nothing but one gift and are open now.
std::vector<int> OpenGifts();

// How many rewards are ready to be claimed.
int ActivityCollectShowRedByList(const Activity* row);
inline bool CollectIsHaveGet(const Activity* row)
{
	return ActivityCollectShowRedByList(row) > 0;
}
inline bool ActivityCollectShowRed(int id)
{
	return CollectIsHaveGet(GetActivityInfo(id));
}

// The rules by themselves. A date of "0" sets no limit; lengths are seconds, written as text.
bool IsInTime(std::string_view start, std::string_view end);
bool IsInTimeByRegister(std::string_view start, std::string_view length);
bool IsInSeasonTime(std::string_view start, std::string_view length);
bool IsInSeasonLevel(const Activity& row);
bool IsInOpenLevel(int level);
// For what has its dates in the settings: both ends lie outside.
bool IsBetween(std::string_view start, std::string_view end);

// Whole seconds that are left, never fewer than none: until a date, of a length from the moment on that is stored under
// a key, of an event.
int ActHaveTimeInt(std::string_view end);
int ActHaveTimeIntByRegister(const char* key, std::string_view length);
int SecondsLeft(const Activity& row);
std::string TimeLeftText(const Activity& row);

} // namespace EventCalendar
