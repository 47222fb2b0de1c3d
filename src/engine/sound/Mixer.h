#pragma once

// Brings sounds to the device, if there is one. Short ones are kept whole, music is read while it plays, one piece at a
// time. Everybody else uses Audio and AudioSource.

#include "engine/sound/Sound.h"
#include "engine/sound/SoundDevice.h"

#include <array>
#include <cstdint>
#include <optional>

class Mixer
{
public:
	// One playing of one sound; 0 is none.
	using Voice = std::uint64_t;

	static Mixer& Current();
	void Enable(bool on) { device.Enable(on); }
	// 0 if it cannot be heard.
	Voice Start(const Sound& sound, float volume, bool loops);
	bool IsPlaying(Voice voice);
	// Whether the device has come since that began.
	bool IsLost(Voice voice);
	void SetVolume(Voice voice, float volume);
	void Stop(Voice voice);
	void Pause(bool paused);

private:
	Mixer() = default;
	Voice StartMusic(Sound::Data& data, float volume, bool loops);
	Voice StartChannel(Sound::Data& data, float volume, bool loops);
	std::optional<int> ChannelOf(Voice voice) const;
	void ForgetVoices();

	static constexpr int Channels = 32;
	SoundDevice device{Channels, [this] { ForgetVoices(); }};
	// Whoever holds the device may read and change these: which voice has each channel, and which the music.
	std::array<Voice, Channels> channels{};
	Voice music = 0;
	Voice last = 0;
	// The last one before the device came.
	Voice lost = 0;
};
