/*
 * Works out which coin tile can be claimed, from the last one and its moment in the preferences.
 * CheckRewards derives the public numbers afresh, so whoever moves timer has to call it
 * afterwards.
 */
#include "economy/daily/SignInPart.h"

#include "data/player/DataBase.h"
#include "engine/core/Describe.h"
#include "platform/Device.h"

static const auto signInPartDescription = Describe<SignInPart>("SignInPart").Field("rewards", &SignInPart::rewards);

void SignInPart::Awake()
{
	timer = Device::Get().calendar.Now();
	CheckRewards();
	// The device is asked only once; counting on from there keeps a tester's shift.
	Every(1, 1, [this] { timer = timer.PlusSeconds(1); });
}

void SignInPart::CheckRewards()
{
	const Preferences& store = Device::Get().preferences;
	const int tiles = int(rewards.size());
	lastReward = std::clamp(store.GetInt(LAST_REWARD), 0, tiles);
	// A moment that cannot be read is none, and that is long ago.
	lastRewardTime = DateTime::ParseAny(store.GetText(LAST_REWARD_TIME)).value_or(DateTime());
	// Whole days, rounded down: 47 hours are 1. The sign is dropped, so a claim that lies ahead of
	// the clock counts by its distance too.
	const auto days = std::abs(timer.ticks - lastRewardTime.ticks) / DateTime::TicksPerDay;
	// After the last tile a single day is enough to begin again.
	if (days >= 2 || (days == 1 && lastReward == tiles))
		lastReward = 0;
	availableReward = days > 0 && tiles > 0 ? lastReward + 1 : 0;
}

void SignInPart::ClaimPrize(int day)
{
	if (day > 0 && day == availableReward) {
		Preferences& store = Device::Get().preferences;
		store.SetInt(LAST_REWARD, day);
		store.SetText(LAST_REWARD_TIME, timer.RoundTripText());
		DataBase::Instance()->SavePlayerCoin(rewards[std::size_t(day - 1)]);
		onClaimPrize.Announce(day);
	} else if (day <= lastReward) {
		onPrizeAlreadyClaimed.Announce(day);
	}
	// The claim just stored is 0 days old, so this sets availableReward to 0.
	CheckRewards();
}

void SignInPart::Reset()
{
	Device::Get().preferences.Delete(LAST_REWARD);
	Device::Get().preferences.Delete(LAST_REWARD_TIME);
	CheckRewards();
}
