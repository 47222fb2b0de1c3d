#pragma once

// A scene's music, on its object "BgMusic": it comes up softly when the scene begins, and stays when sounds are off.

#include "engine/sound/AudioSource.h"

class BgMusicController : public Component
{
public:
	float FadeInTime = 2;
	float FadeOutTime = 0.5f;
	// The music of levels changes every few levels; empty: what the audio source has.
	std::vector<Sound> Clips;

	// None in a scene without music.
	static BgMusicController* Current();
	// The switch in the settings: at once, and no fade goes on.
	void SetOn(bool on);
	void FadeOut() { Fade(1, 0, FadeOutTime); }

	void Awake() override;
	void OnEnable() override;

private:
	// Between two parts of its usual loudness. Music that is off stays off.
	void Fade(float from, float to, float seconds);
	Ref<AudioSource> source;
};
