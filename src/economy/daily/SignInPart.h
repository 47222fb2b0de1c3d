#pragma once

// The rules of the coin calendar: a row of tiles with coins. Who comes back a day after the last claim gets the next
// tile; who stays away for two days begins again at the first. Days are counted from the claim, on a clock of its own
// that a tester can move on.

#include "engine/core/Notice.h"
#include "platform/Calendar.h"

class SignInPart : public Component
{
public:
	static constexpr const char* LAST_REWARD = "LastReward";
	static constexpr const char* LAST_REWARD_TIME = "LastRewardTime";

	std::vector<int> rewards;
	DateTime timer;
	DateTime lastRewardTime;
	// Tiles count from 1; 0 is none.
	int availableReward = 0;
	int lastReward = 0;
	Notice<int> onClaimPrize;
	Notice<int> onPrizeAlreadyClaimed;

	void CheckRewards();
	void ClaimPrize(int day);
	void Reset();

	void Awake() override;
};
