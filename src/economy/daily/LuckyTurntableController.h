#pragma once

// The lucky wheel: twelve sectors, a free spin every six hours and at some levels, and any other for coins. The prize
// is drawn and granted at the tap, and the wheel then turns to show it. A video doubles it.

#include "economy/daily/WheelRewards.h"

#include <array>

class AwardRow;
class ClipPlayer;
class LocalizedText;
class Text;

class LuckyTurntableController : public Component
{
public:
	static constexpr int SectorCount = 12;

	// Clockwise, from the one that is at the top at first.
	std::array<LUCKY_SPIN_REWARDS, SectorCount> Sectors{};
	int SpinCost = 25;
	int boosterRewardCount = 1;
	bool IsFreeTurnEnabled = true; // offered
	bool IsPaidTurnEnabled = true; // offered

	Ref<Object> Circle;
	Ref<ClipPlayer> Pointer;
	Ref<Object> FreeTurnButton;
	Ref<Object> PaidTurnButton;
	Ref<Text> CostText;
	Ref<Object> NextTurnTimerWrapper;
	Ref<LocalizedText> NextFreeTurnTimerText;
	Ref<ClipPlayer> DeltaCoinsObj; // the prize panel
	Ref<AwardRow> Prize;
	Ref<Object> CloseGetBtn;

	// The clock has brought a free spin, or the road has.
	static bool HasFreeSpin();
	void TurnWheelButtonClick();
	// A paid spin that does not ask whether the coins are enough.
	void TurnWheelForCoins();
	// The prize is collected.
	void HideCoinsDeltaClick();
	// The video has been watched.
	void GetVideoAward();
	// The last prize in the reward window.
	void JustShowGift(); // offered

	void Awake() override;
	void Update() override;

private:
	AwardItem PrizeOf(int sector) const;
	bool IsIdle() const { return spinning.IsOver() && !showsPrize; }
	Routine TurnWheel(bool isFree);
	Routine TurnTo(int sector);
	void ShowPrize();
	void HidePrize();

	AwardItem prize;
	bool showsPrize = false;
	Running spinning;
};
