/*
 * A single table ties each sector of the wheel to its template name and its item, and for gold to
 * the amount. Both functions read it, so a new sector needs a row here.
 */
#include "economy/daily/WheelRewards.h"

#include "data/player/Items.h"

#include <algorithm>

namespace {

using enum LUCKY_SPIN_REWARDS;

struct Reward
{
	LUCKY_SPIN_REWARDS kind;
	const char* name;
	int item;
	int coins = 0;
};
constexpr Reward Rewards[] = {
    {FIVE_COINS_REWARD, "5 coins", ItemId::Gold, 5},
    {TEN_COINS_REWARD, "10 coins", ItemId::Gold, 10},
    {TWENTY_COINS_REWARD, "20 coins", ItemId::Gold, 20},
    {THIRTY_COINS_REWARD, "30 coins", ItemId::Gold, 30},
    {SINGLE_BREAKER_REWARD, "single", ItemId::Item1},
    {ROW_BREAKER_REWARD, "row", ItemId::Item2},
    {COL_BREAKER_REWARD, "column", ItemId::Item3},
    {RAINBOW_BREAKER_REWARD, "rainbow", ItemId::Item4},
    {OVEN_BREAKER_REWARD, "oven", ItemId::Item6},
    {BEGIN_FIVE_MOVE_REWARD, "begin moves", ItemId::Item7},
    {BEGIN_RAINBOW_REWARD, "begin rainbow", ItemId::Item8},
    {BEGIN_BOMB_BREAKER_REWARD, "begin bomb", ItemId::Item9},
};

} // namespace

AwardItem RewardOf(LUCKY_SPIN_REWARDS sector, int boosters)
{
	// The result of the search is used unchecked: a sector without a row would read past the
	// table.
	const Reward& reward = *std::ranges::find(Rewards, sector, &Reward::kind);
	// With boosters 3, the ten coins stay 10 gold, while the row breaker becomes 3 of Item2.
	return {reward.item, reward.item == ItemId::Gold ? reward.coins : boosters};
}

// The argument's value is not used; its type alone picks the overload.
const std::map<std::string, LUCKY_SPIN_REWARDS>& NamesOf(LUCKY_SPIN_REWARDS)
{
	static const auto names = [] {
		std::map<std::string, LUCKY_SPIN_REWARDS> kinds;
		for (const Reward& reward : Rewards)
			kinds[reward.name] = reward.kind;
		return kinds;
	}();
	return names;
}
