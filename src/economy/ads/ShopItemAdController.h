#pragma once

// Coins for a video, so many times a day: in the shop, and more of them in the autumn offer. While there are no
// advertisements, and after the day's last one, it hides itself.

#include "engine/core/Component.h"

class Text;
struct VideoCount;

class ShopItemAdController : public Component
{
public:
	bool isThanksgiving = false;
	Ref<Text> RedText; // left today

	// The video has been watched.
	void PlayGameAdsReturn();

	void Start() override;

private:
	const VideoCount& Watched() const;
	void UpdateBtnType();
};
