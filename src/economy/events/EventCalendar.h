#pragma once

// Which live events are open for the player, for how long, and how many of their rewards wait. The events are rows of
// the table "updatetxt" (see resources/tables/README.md); a word in a row's `idname` chooses its rule: "collect" runs
// between two dates, "register" for a while after the player's registration, "season" for a while after it has opened
// for this player; their column `timeend` is that while. Anything else is always open.

#include "data/tables/JsonLoader.h"

#include <string>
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
inline bool ActivityCollectShowRed(int id) // offered
{
	return CollectIsHaveGet(GetActivityInfo(id));
}

int SecondsLeft(const Activity& row);
std::string TimeLeftText(const Activity& row);

} // namespace EventCalendar
