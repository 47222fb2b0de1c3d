#pragma once

// Plays one sound at a time; an object may have several. Without a device, a sound or with everything off there is
// silence and nothing else changes: a source "is playing" for as long as its sound would last.

#include "engine/core/Component.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/Sound.h"

class AudioSource : public Component
{
public:
	Sound clip;
	// 0 to 1. May change while it plays.
	float volume = 1;
	bool loop = false;
	// The master volume does not count for it.
	bool ignoresMasterVolume = false;

	// From the beginning, whatever it was doing.
	void Play();
	void Stop();
	bool IsPlaying() const;

	void Update() override;
	void OnDisable() override { Stop(); }

private:
	float Loudness() const;

	Mixer::Voice voice = 0;
	float loudness = 0;
	std::optional<double> begun; // by Audio's clock
};
