#pragma once

// What the player has collected for the live events: season items, the pieces of the weekly event, and what the level
// just played has brought in but the map has not counted yet.

#include "data/settings/Keys.h"
#include "data/settings/Stored.h"

#include <string>

struct EventProgress
{
	// The weekly events that count red pieces and butterflies.
	static constexpr int RedCandyEvent = 21;
	static constexpr int ButterflyEvent = 22;

	static constexpr Stored collect01{Keys::collect01};
	static constexpr Stored collect02{Keys::collect02}; // season items
	int collect02CurAdd = 0;                            // of these, what the map has not shown yet

	// The weekly cycle. It begins, and is stored, with the first thing that the player wins in it.
	std::string CurCollectTime; // empty until then
	int CurCollectId = 0;
	int CurCollectNum = 0;
	int IsCollectFinish = 0; // the event's number when all its gifts are won
	int EndlessGetId = 0;    // the next tier of its river
	// From the level that is played, or was won, until the map counts them in.
	int CurButterflyAddNum = 0;
	int CurRedCandyAddNum = 0;
	int CurJoyAddNum = 0; // by double joy

	int ActivityCollectCanGetId = 0; // a season whose last shell has brought a gift: the map opens its window
	// What the last level has dropped; -1 for nothing.
	int DropId = -1;
	int DropNum = -1;

	void LoadEvents();
	void LoadCycle();
	void SaveCycle();

	// The board removed such pieces; they count only while their event runs.
	void AddButterflyNum(int count);
	void AddRedCandyNum(int count);
	// A level starts, or was lost: nothing of it counts.
	void ResetNum();

	int GetCollectItemNumByType(int type) const { return type == 1 ? collect01 : type == 2 ? collect02 : 0; }
	void addCollectItenNum(int type, int count);
	void AddCurCollectNum(int count);
};
