#pragma once

// A scene's music, on its object "BgMusic": it comes up softly when the scene begins, and stays when sounds are off.

#include "engine/sound/AudioSource.h"

class BgMusicController : public Component
{
public:
	float FadeInTime = 2;
	// The music of levels changes every few levels; empty: what the audio source has.
	std::vector<Sound> Clips;

	// The switch in the settings: at once, and no fade goes on.
	void SetOn(bool on);

	void Awake() override;
	void OnEnable() override;

private:
	void FadeIn();
	Ref<AudioSource> source;
};
