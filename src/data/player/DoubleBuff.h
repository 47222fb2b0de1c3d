#pragma once

// A time in which the weekly event's pieces count twice.

#include <string>

class DoubleBuff
{
public:
	std::string Item18EndTime;
	int Item18EndTimeInt = 0; // seconds that are left of it

	void LoadDoubleBuff();
	void AddItem18EndTime(int minutes);
	void SetItem18EndTimeInt();
	bool GetItem18EndTimeInt() const { return Item18EndTimeInt > 0; }
	// Once a frame.
	void CountDoubleBuff();

private:
	float RefreshTime = 0;
};
