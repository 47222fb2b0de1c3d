#pragma once

// A present that a video unwraps: it gives way to what was in it.

#include "economy/rewards/Award.h"

class StarRewardItemController;

class VideoGift : public Component
{
public:
	Ref<Object> GiftBg;
	Ref<StarRewardItemController> GiftItem;

	void Unwrap(AwardItem item) const;
};
