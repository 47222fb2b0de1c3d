#pragma once

// A booster above the start window: how many of it the player takes into the level. One that is still locked is not
// shown.

#include "engine/core/Component.h"

class Image;
class Text;

class BoosterStock : public Component
{
public:
	int Item = 0;
	Ref<Image> Icon;
	Ref<Text> Amount;

	void Awake() override;
	void Update() override;
};
