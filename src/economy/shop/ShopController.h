#pragma once

// The coin shop: what the player has, what brings coins, and some for a video, so many times a day. It opens wherever
// coins are missing.

#include "engine/core/Component.h"

class ClipPlayer;
class Text;

class ShopController : public Component
{
public:
	// Over whatever is there; an open one stays.
	static void Open();

	// Counts up to what the player has.
	void UpdateCoins();
	void GetVideoCoins();

	Ref<Text> CoinText;
	Ref<ClipPlayer> GoldGetAni;
	Ref<Text> VideosLeft; // today

	void Awake() override;

private:
	Routine CountCoins();
	void ShowVideosLeft() const;
};
