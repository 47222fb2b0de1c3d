#pragma once

// The window of the piggy bank. One that is heavy enough bursts and pours its coins out; one that is not only rattles,
// and sends the player on to win more stars.

#include "engine/core/Component.h"

#include <array>

class ClipPlayer;
class Image;
class LocalizedText;
class StarRewardItemController;
class Text;

class ZhuBuyControl : public Component
{
public:
	Ref<Text> GPCoinText;
	Ref<Image> Bar;
	std::array<Ref<Text>, 3> Marks; // empty, enough, full; each on a sign that is moved to its place at the bar
	Ref<LocalizedText> Words;
	Ref<Object> Gray; // these two while it is too light
	Ref<Object> OpenText;
	Ref<ClipPlayer> Ani;
	Ref<StarRewardItemController> Coins; // what comes out

	void BreakClick();
	void HelpClick();
	void SetBar(float part);

	void Awake() override;

private:
	Routine OpenLevel();
	Routine Burst();

	Running leaving;
};
