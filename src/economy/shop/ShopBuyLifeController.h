#pragma once

// The lives shop: the hearts that the player has and when the next one comes; all of them for coins, or one for a
// video. Lives also come back while it is open, so it looks at them anew in every frame and at every tap.

#include "engine/core/Component.h"

class Button;
class LocalizedText;
class Text;

class ShopBuyLifeController : public Component
{
public:
	std::vector<Ref<Object>> Hearts; // each is shown while the player has that many
	Ref<Text> lifeTypeText;
	Ref<Text> lifeNumText;
	Ref<LocalizedText> NextLifeTime;
	Ref<Button> GoldBuyBtn;
	Ref<Text> recoveryCost;
	Ref<Object> PlayIsFree; // in place of both offers while no life is missing

	void GoldBuyLifeClick();
	// The video has been watched.
	void AdMobVideoBack();

	void Awake() override { Update(); }
	void Update() override;

private:
	static void GiveLives(int count, int price);
};
