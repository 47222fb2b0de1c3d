#pragma once

// Time bombs have run out: they go off, and the level is lost, unless the player pays for each of them. A single one
// can be stopped for a video, too.

#include "map/end/RescueWindow.h"

class Button;
class Text;

class LoadingBombControl : public RescueWindow
{
public:
	int BuyOneGold = 80;
	int BuyNeedGold = 0; // for all of them

	Ref<Text> NumText;
	Ref<Text> GoldText;
	Ref<Button> VideoBtn;

	void GoldBuy();
	void AdMobVideoBack();

	void Start() override;
};
