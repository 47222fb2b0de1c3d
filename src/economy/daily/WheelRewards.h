#pragma once

// What the sectors of the lucky wheel bring.

#include "economy/rewards/Award.h"
#include "engine/core/Describe.h"

enum class LUCKY_SPIN_REWARDS
{
	FIVE_COINS_REWARD,
	TEN_COINS_REWARD,
	TWENTY_COINS_REWARD,
	THIRTY_COINS_REWARD,
	SINGLE_BREAKER_REWARD,
	ROW_BREAKER_REWARD,
	COL_BREAKER_REWARD,
	RAINBOW_BREAKER_REWARD,
	OVEN_BREAKER_REWARD,
	BEGIN_FIVE_MOVE_REWARD,
	BEGIN_RAINBOW_REWARD,
	BEGIN_BOMB_BREAKER_REWARD,
};

// Boosters come in the number that the wheel gives.
AwardItem RewardOf(LUCKY_SPIN_REWARDS sector, int boosters);

// What templates call them.
const std::map<std::string, LUCKY_SPIN_REWARDS>& NamesOf(LUCKY_SPIN_REWARDS);
