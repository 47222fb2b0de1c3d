#pragma once

// A time in which the weekly event's pieces count twice.

#include "platform/Calendar.h"

class DoubleBuff
{
public:
	void LoadDoubleBuff();
	void AddItem18EndTime(int minutes);
	// The whole seconds that are left of it.
	int GetItem18EndTimeInt() const;

private:
	void SetSecondsLeft(int seconds);

	UniversalTime Item18EndTime;
};
