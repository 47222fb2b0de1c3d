#pragma once

// What the player has collected for the live events: a season's items, and the pieces of the weekly event.

#include "data/settings/Keys.h"
#include "data/settings/Stored.h"

#include <string>

struct EventProgress
{
	// The weekly events that count red pieces and butterflies.
	static constexpr int RedCandyEvent = 21;
	static constexpr int ButterflyEvent = 22;

	// The season's items.
	static constexpr Stored collect01{Keys::collect01};
	static constexpr Stored collect02{Keys::collect02};

	int GetCollectItemNumByType(int type) const { return type == 1 ? collect01 : type == 2 ? collect02 : 0; }

	// The weekly cycle. It begins, and is stored, with the first thing that the player wins in it. Whoever changes it
	// saves it.
	std::string CurCollectTime; // empty until then
	int CurCollectId = 0;
	int CurCollectNum = 0;
	int IsCollectFinish = 0; // the event's number when all its gifts are won
	int EndlessGetId = 0;    // the next tier of its river

	void LoadCycle();
	void SaveCycle();
	void AddCurCollectNum(int count); // offered

	// The weekly event's pieces in the level that is played. When it is won, WeeklyCollection keeps them.
	int CurButterflyAddNum = 0;
	int CurRedCandyAddNum = 0;

	// They count only while their event runs.
	void AddButterflyNum(int count);
	void AddRedCandyNum(int count);
	void ResetNum();
};

// What won levels have brought for the events, until the map has shown it.
struct EventGains
{
	int collect02CurAdd = 0; // items of the season
	int CurJoyAddNum = 0;    // of the weekly event's pieces, those by double joy

	int ActivityCollectCanGetId = 0; // a season whose last shell has brought a gift: the map opens its window
	// What the last level has dropped; -1 for nothing.
	int DropId = -1;
	int DropNum = -1;

	// Gives items of the season.
	void addCollectItenNum(int type, int count);
};
