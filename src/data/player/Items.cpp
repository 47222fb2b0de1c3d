/*
 * Looks an item number up in an array that must list the names in the order of the enumeration.
 */
#include "data/player/Items.h"

static constexpr std::string_view Names[ItemId::Count] = {"Item1", "Item2", "Item3", "Item4", "Item5", "Item6", "Item7",
    "Item8", "Item9", "Gold", "Life", "LifeInfinite1", "LifeInfinite2", "LifeInfinite3", "BuyMove", "Item5_10",
    "Item5_15", "Item5_30", "DoubleBuff"};

std::string_view ItemId::Name(int item)
{
	return item >= 0 && item < Count ? Names[item] : "";
}
