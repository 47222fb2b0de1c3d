#pragma once

// The daily gifts: a round of seven, one on each day of the calendar on which the player comes for it. A day that is
// missed loses nothing; the round waits.

#include "platform/Calendar.h"

#include <string>

struct SevenDays
{
	static constexpr int Days = 7;

	int SevenDayId = 1; // the day of the round
	bool SevenDayIsGet = false;
	std::string LastSevenDayTime; // the day of the last gift, as GameUtil::DayStamp

	static SevenDays Load();
	void Save() const;

	bool CanGet(DateTime now) const;
	// On a new date, a day that has been claimed gives way to the next.
	void Advance(DateTime now);
	// False if today's has been taken.
	bool Claim(DateTime now);
};
