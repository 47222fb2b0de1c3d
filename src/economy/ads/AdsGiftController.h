#pragma once

// A video for a booster that the coming level starts with. Only the testers' panel opens it.

#include "engine/core/Component.h"

class AdsGiftController : public Component
{
public:
	void PlayVideoAd();
	// On to the level's start window, without a booster.
	void CloseWin();

	void Awake() override;

private:
	void ShowAwrad();

	bool awaitsVideo = false;
};
