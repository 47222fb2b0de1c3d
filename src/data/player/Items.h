#pragma once

// Everything that a player can be given, by number. The numbers stand in data tables, in award texts ("9#50:11#1") and
// in the picture lists of templates, so they never change.

#include <string_view>

namespace ItemId {

enum Id : int
{
	// Boosters in a level: single, row, column and rainbow breaker, five moves, oven breaker.
	Item1,
	Item2,
	Item3,
	Item4,
	Item5,
	Item6,
	// Chosen before a level.
	Item7,
	Item8,
	Item9,
	Gold,
	Life,
	LifeInfinite1, // hours
	LifeInfinite2, // hours
	LifeInfinite3, // minutes

	// Extra moves, bought and used at once; nobody keeps a stock of them.
	BuyMove,
	Item5_10,
	Item5_15,
	Item5_30,
	DoubleBuff, // minutes
	Count,
};

// The name that reports use: "Item1", "LifeInfinite2"; empty for a number that is no item.
inline std::string_view Name(int item)
{
	constexpr std::string_view names[Count] = {"Item1", "Item2", "Item3", "Item4", "Item5", "Item6", "Item7", "Item8",
	    "Item9", "Gold", "Life", "LifeInfinite1", "LifeInfinite2", "LifeInfinite3", "BuyMove", "Item5_10", "Item5_15",
	    "Item5_30", "DoubleBuff"};
	return item >= 0 && item < Count ? names[item] : "";
}

} // namespace ItemId
