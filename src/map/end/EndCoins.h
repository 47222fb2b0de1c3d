#pragma once

// The coins in the window at the end of a level: how many the player has, and those that fly there, from the stars of a
// win or from a video.

#include "engine/core/Component.h"

#include <span>

class Text;

class EndCoins : public Component
{
public:
	Ref<Text> GoldText;        // all that the player has
	Ref<Text> PrizeText;       // what this win adds to it; its parent is shown with it
	Ref<Object> GoldIcon;      // coins fly here
	Ref<Object> GoldIconStart; // from the offer of a video

	// The player has them already. They fly from these stars.
	void ShowPrize(int coins, std::span<const Ref<Object>> stars);
	// Ends a moment after they have arrived.
	Routine GiveForVideo();
	void ShowCoins() const;

	void Awake() override { ShowCoins(); }

private:
	// Each coin of a prize is heard. The many for a video are one shower.
	Routine FlyCoins(Ref<Object> from, int coins, bool isShower);
};
