#pragma once

// The map's large button: the newest level.

#include "engine/core/Component.h"

class LocalizedText;

class PlayGameController : public Component
{
public:
	Ref<LocalizedText> LevelNumberText;
	Ref<Object> TopPic; // for whoever has won them all
	void PlayGameBtn();
	void Start() override;
};
