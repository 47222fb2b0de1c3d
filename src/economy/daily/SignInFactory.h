#pragma once

// The window of the coin calendar, with a SignInPart beside it. Only the testers' panel opens it.

#include "engine/core/Template.h"

class Image;
class LocalizedText;
class Text;

// One tile.
class SevenDayPart : public Component
{
public:
	Ref<LocalizedText> txtDay;
	Ref<Text> txtReward;
	Ref<Image> imgBackground;
	Ref<Object> Tick;
	Color availableColor;
	Color claimedColor;

	void Refresh(int day, int reward, bool isAvailable, bool isClaimed) const;
};

class SignInFactory : public Component
{
public:
	Template dailyRewardPrefab;
	Ref<Object> dailyRewardsGroup;
	Ref<Object> btnClaim;
	Ref<LocalizedText> txtTimeDue;
	Ref<Object> panelReward;
	Ref<LocalizedText> txtReward;
	Ref<Object> TestControls; // seen in the debug build

	void OnClaimClick();
	void OnCloseRewardsClick() { panelReward->SetActive(false); }
	void OnResetClick();
	void OnAdvanceDayClick() { Advance(24); }
	void OnAdvanceHourClick() { Advance(1); }

	void Start() override;
	void Update() override;

private:
	void Advance(int hours);
	void UpdateUI();
};
