#pragma once

// Between what the player owns and the counters that show it. Whatever is given or taken is announced at once; counters
// of coins and lives then wait until nobody holds them, so that a number goes up when its reward arrives.
//
//	ItemChanged.Listen(this, [this](int item, int count) { ... co_await Until(CounterHold::None); ... });
//	CounterHold hold;      // a member of the reward window, or a variable in the routine of a flight

#include "engine/core/Notice.h"

// The item's number, and how many came (or went, below zero).
inline Notice<int, int> ItemChanged;

// Counters stand still for as long as one of these lives. It ends with its owner, so no way out can leave them frozen.
class CounterHold
{
public:
	CounterHold() { ++count; }
	~CounterHold() { --count; }
	CounterHold(const CounterHold&) = delete;
	CounterHold& operator=(const CounterHold&) = delete;

	static bool None() { return count == 0; }

private:
	static inline int count = 0;
};
