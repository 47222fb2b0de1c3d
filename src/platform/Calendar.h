#pragma once

// The calendar of the device. What belongs to a day asks for the date; what lasts, or is waited for, goes by the
// moment. A test can set both.

#include "platform/DateTime.h"

class Calendar
{
public:
	Calendar();

	// The date and the time of day where the device is.
	DateTime Now() const;
	// Universal time as the device had it when the game began, and evenly on from there, also while it sleeps. No
	// summer time, no flight and nobody who sets the clock meanwhile changes how long something lasts.
	UniversalTime Moment() const;

	// For tests: the clock stands still until it is set again or moved on.
	void Set(DateTime now);
	void Advance(double seconds) { fixed = Moment().PlusSeconds(seconds); }
	// Somebody sets the device's clock: no time passes by that.
	void Correct(double seconds) { corrected += seconds; }

private:
	UniversalTime switchedOn; // the machine, by the clock that it had when the game began
	std::optional<UniversalTime> fixed;
	double corrected = 0;
};
