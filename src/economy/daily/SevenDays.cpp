/*
 * Keeps the round of gifts in the preferences and moves it on. Only the date of the last claim
 * decides whether a gift is due, and callers must save what Advance or Claim has changed.
 */
#include "economy/daily/SevenDays.h"

#include "data/save/GameUtil.h"
#include "data/settings/Keys.h"
#include "platform/Device.h"

SevenDays SevenDays::Load()
{
	const Preferences& store = Device::Get().preferences;
	const int day = store.GetInt(Keys::string_seven_day_num, 1);
	// A stored number outside 1 to 7 starts the round at 1.
	return {day >= 1 && day <= Days ? day : 1, store.GetInt(Keys::string_seven_day_isget) == 1,
	    store.GetText(Keys::string_seven_day_date)};
}

void SevenDays::Save() const
{
	Preferences& store = Device::Get().preferences;
	store.SetInt(Keys::string_seven_day_num, SevenDayId);
	store.SetInt(Keys::string_seven_day_isget, SevenDayIsGet ? 1 : 0);
	store.SetText(Keys::string_seven_day_date, LastSevenDayTime);
}

bool SevenDays::CanGet(DateTime now) const
{
	// Any other date will do, an earlier one too.
	return LastSevenDayTime != GameUtil::DayStamp(now);
}

void SevenDays::Advance(DateTime now)
{
	if (!CanGet(now) || !SevenDayIsGet)
		return;
	// Day 3 gives 4, and day 7 gives 7 % 7 + 1 = 1. With the flag cleared, a second call on the
	// same date changes nothing.
	SevenDayId = SevenDayId % Days + 1;
	SevenDayIsGet = false;
}

bool SevenDays::Claim(DateTime now)
{
	if (!CanGet(now))
		return false;
	Advance(now);
	SevenDayIsGet = true;
	LastSevenDayTime = GameUtil::DayStamp(now);
	return true;
}
