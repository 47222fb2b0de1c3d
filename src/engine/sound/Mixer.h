#pragma once

// Brings sounds to the device, if there is one. Short ones are kept whole, music is read while it plays, one piece at a
// time. Everybody else uses Audio and AudioSource.

#include "engine/sound/Sound.h"

#include <cstdint>
#include <mutex>

class Mixer
{
public:
	// One playing of one sound; 0 is none.
	using Voice = std::uint64_t;

	static Mixer& Current();
	void Enable(bool on);
	// 0 if it cannot be heard.
	Voice Start(const Sound& sound, float volume, bool loops);
	// Whether it has begun in this frame already.
	static bool IsSecond(const Sound& sound);
	bool IsPlaying(Voice voice) const;
	// Whether the device has come since that began.
	bool IsLost(Voice voice) const;
	void SetVolume(Voice voice, float volume);
	void Stop(Voice voice);
	void Pause(bool paused);

private:
	Mixer();
	// Holds nothing if there is no device now.
	std::unique_lock<std::mutex> Reach() const;
	Voice StartMusic(Sound::Data& data, float volume, bool loops);
	Voice StartChannel(Sound::Data& data, float volume, bool loops);

	struct Device;
	// Never freed: its thread may still wait for it when the program ends.
	Device& device;
	bool enabled = false;
	bool paused = false;
};
