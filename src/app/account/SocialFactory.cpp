/*
 * Counts plays, spins and adverts in memory and turns one time sent by the server into a running
 * clock. The spin timer and the time of the last offer are reckoned by that clock. Current makes
 * the object on the first request.
 */
#include "app/account/SocialFactory.h"

#include "engine/core/Describe.h"
#include "engine/core/World.h"

#include <algorithm>

static const auto socialFactoryDescription = Describe<SocialFactory>("SocialFactory");

static constexpr std::int64_t EarliestTime = 1'000'000'000;
static constexpr std::int64_t SpinWait = 86399;

SocialFactory* SocialFactory::Current()
{
	static Ref<SocialFactory> current;
	if (!current) {
		current = Object::Make("SocialFactory")->Add<SocialFactory>();
		current->object->KeepAcrossScenes();
	}
	return current;
}

void SocialFactory::SetServerTime(std::int64_t seconds)
{
	// Stores the server's time at which RealNow was 0. If 1,700,000,000 arrives at second 50,
	// 1,699,999,950 is kept, and ten seconds later GetCurrentServerTime gives 1,700,000,010.
	if (seconds > EarliestTime)
		serverTime = seconds - static_cast<std::int64_t>(Time::RealNow());
}

std::int64_t SocialFactory::GetCurrentServerTime() const
{
	return serverTime + static_cast<std::int64_t>(Time::RealNow());
}

int SocialFactory::GetTimeToNextSpin() const
{
	// While the server's time is unknown, the whole 86399 seconds remain and no spin is ready.
	// Once it is known, a lastFreeSpin of 0 lies so far back that the clamp gives 0.
	const std::int64_t passed = IsFreeSpinInit() ? GetCurrentServerTime() - lastFreeSpin : 0;
	return static_cast<int>(std::clamp<std::int64_t>(SpinWait - passed, 0, SpinWait));
}

void SocialFactory::OnSpin(bool free)
{
	++(free ? freeSpins : paidSpins);
	if (free)
		ResetSpinTimer();
}

void SocialFactory::OnLevelStart()
{
	plays++;
	levelStart = Time::RealNow();
}

void SocialFactory::OnLevelCompleted()
{
	wins++;
	timesLost = 0;
	secondsPlayed += Time::RealNow() - levelStart;
}

void SocialFactory::OnMissionFailed(int level)
{
	// Losses at levels 7, 7 and 8 give 1, 2 and 1. A win at any level sets the count back to 0.
	timesLost = level == lastLevelLost ? timesLost + 1 : 1;
	lastLevelLost = level;
	secondsPlayed += Time::RealNow() - levelStart;
}

void SocialFactory::OnAdView(bool extraMoves)
{
	adViews++;
	if (extraMoves)
		extraMoveAdViews++;
}

void SocialFactory::OnViewOffer(const std::string& offerCode)
{
	lastOffer = offerCode;
	lastOfferTime = GetCurrentServerTime();
}
