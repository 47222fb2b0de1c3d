#pragma once

// The map's large button: the newest level.

#include "engine/core/Component.h"

class LocalizedText;

class PlayGameController : public Component
{
public:
	Ref<LocalizedText> LevelNumberText;
	void PlayGameBtn();
	void Start() override;
};
