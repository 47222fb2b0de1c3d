#pragma once

// Counts how the game is played, and knows the server's time once that has been sent. It is there in every scene from
// the first request on. Nothing of it is kept. All of it is offered.

#include "engine/core/Component.h"

#include <cstdint>
#include <string>

class SocialFactory : public Component
{
public:
	static SocialFactory* Current();

	int plays = 0;
	int wins = 0;
	int lastLevelLost = 0;
	int timesLost = 0; // that level, in a row
	int adViews = 0;
	int extraMoveAdViews = 0;
	int freeSpins = 0;
	int paidSpins = 0;
	int promoCoins = 0;
	double secondsPlayed = 0; // in levels that have ended
	std::string lastOffer;
	std::int64_t lastOfferTime = 0;

	// Seconds since 1970. What cannot be a time of our days is ignored.
	void SetServerTime(std::int64_t seconds);
	std::int64_t GetCurrentServerTime() const;

	// A free spin a day, by the server's clock.
	int GetTimeToNextSpin() const;
	bool IsFreeSpinInit() const { return serverTime != 0; }
	bool IsFreeSpinReady() const { return GetTimeToNextSpin() == 0; }
	void OnSpin(bool free);
	void ResetSpinTimer() { lastFreeSpin = GetCurrentServerTime(); }

	void OnLevelStart();
	void OnLevelCompleted();
	void OnMissionFailed(int level);
	void OnAdView(bool extraMoves);
	void OnPromoRedeem(int coins) { promoCoins += coins; }
	void OnViewOffer(const std::string& offerCode);

private:
	std::int64_t serverTime = 0; // when the game started
	std::int64_t lastFreeSpin = 0;
	double levelStart = 0;
};
