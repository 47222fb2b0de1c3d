#pragma once

// The map's large button: the newest level.

#include "engine/core/Component.h"

class LocalizedText;

class PlayGameController : public Component
{
public:
	Ref<LocalizedText> LevelNumberText;
	Ref<Object> TopPic;  // for whoever has won them all
	Ref<Object> HardBtn; // sits on it while that level is a hard one, and has a start window of its own

	void PlayGameBtn();
	// Before that window opens.
	void ChooseNewest();

	void Start() override;
};
