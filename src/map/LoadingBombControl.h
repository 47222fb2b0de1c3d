#pragma once

// Time bombs have run out: they go off, and the level is lost, unless the player pays for each of them. A single one
// can be stopped for a video, too.

#include "map/RescueWindow.h"

class LoadingBombControl : public RescueWindow
{
public:
	int BuyOneGold = 80;
	int BuyNeedGold = 0; // for all of them

	Ref<Text> NumText;
	Ref<Text> GoldText;

	LoadingBombControl() : RescueWindow(GameEvents::AdMob_Quest_MoveBomb, GameEvents::AdMob_GetAward_MoveBomb) {}
	void GoldBuy();
	// Counts the bombs.
	void UpdateNum();

	void Start() override;

private:
	void AdMobVideoBack() override;
};
