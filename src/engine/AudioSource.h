#pragma once

// Plays one sound at a time; an object may have several. Without a device, a sound or with everything off there is
// silence and nothing else changes: a source "is playing" for as long as its sound would last.

#include "engine/Component.h"
#include "engine/Sound.h"

class AudioSource : public Component
{
public:
	Sound clip;
	// 0 to 1. May change while it plays.
	float volume = 1;
	bool loop = false;
	bool playOnAwake = false;
	// The master volume does not count for it.
	bool ignoresMasterVolume = false;

	// From the beginning, whatever it was doing.
	void Play();
	void Stop();
	bool IsPlaying() const;

	void OnEnable() override;
	void Update() override;
	void OnDisable() override { Stop(); }
	~AudioSource() override;

private:
	int voice = -1;
};
