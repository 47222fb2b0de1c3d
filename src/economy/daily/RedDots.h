#pragma once

// These two keep the badges of the map's daily buttons up to date, once a second. Neither has any state: the clocks and
// counts are read from where their features store them.

#include "engine/core/Component.h"

class Badge;
class Text;

// The free gift with its countdown, the free spin, and the shop's coins for videos.
class SignInItem : public Component
{
public:
	Ref<Text> NextFreeTurnTimerText;
	Ref<Badge> IsGetPic;
	Ref<Badge> IsGetPicLuckSpin;
	Ref<Badge> IsGetPicShop;

	void Awake() override;

private:
	void UpdateFreeTurnTimer();
};

class RedDotManager : public Component
{
public:
	bool DailySignOpen = true; // offered
	Ref<Object> DailySignDot;  // today's gift has been taken
	bool LuckySpinOpen = true; // offered: without it this dot stays dark
	Ref<Object> LuckySpinDot;

	void Awake() override;
};
