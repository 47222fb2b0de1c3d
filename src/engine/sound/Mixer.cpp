/*
 * Plays short sounds on a fixed set of SDL_mixer channels and long ones on its single music
 * stream, and numbers each start with a rising voice. Whoever touches voices first reaches for the
 * device and gives up without it. A channel remembers only its latest voice, so a call for an
 * older one finds nothing and cannot disturb the sound that took its place.
 */
#include "engine/sound/Mixer.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/sound/Audio.h"
#include "engine/sound/SoundData.h"

#include <algorithm>

namespace {

// What lasts longer is read while it plays.
constexpr float LongestWhole = 10;
// Room for the peaks of a busy board's sounds, which add up.
constexpr float Loudest = 0.8f;

// MIX_MAX_VOLUME is 128, so full volume gives 102 and half gives 51.
int Level(float volume)
{
	return static_cast<int>(std::clamp(volume, 0.0f, 1.0f) * Loudest * MIX_MAX_VOLUME + 0.5f);
}

} // namespace

Mixer& Mixer::Current()
{
	// Never freed: the device's thread may still be at work when the program ends.
	static auto& mixer = *new Mixer;
	return mixer;
}

Mixer::Voice Mixer::Start(const Sound& sound, float volume, bool loops)
{
	if (!sound || sound.data->unreadable || !World::Current().IsSeen())
		return 0;
	// Held until the return, so it also covers StartMusic and StartChannel, which do not reach for
	// the device themselves.
	const auto hold = device.Reach();
	if (!hold)
		return 0;
	return sound.Seconds() > LongestWhole ? StartMusic(*sound.data, volume, loops)
	                                      : StartChannel(*sound.data, volume, loops);
}

Mixer::Voice Mixer::StartMusic(Sound::Data& data, float volume, bool loops)
{
	if (!data.music)
		data.music = Mix_LoadMUS(Assets::Path("sounds/" + data.name + ".ogg").c_str());
	if (!data.music) {
		// Start turns this sound away from now on, so the file is not tried again at each call.
		data.unreadable = true;
		Log::Warning("The music " + data.name + " cannot be read: " + Mix_GetError());
		return 0;
	}
	Mix_VolumeMusic(Level(volume));
	// Music counts how often it plays, so 1 is once; a channel counts repeats, so there 0 is once.
	if (Mix_PlayMusic(data.music, loops ? -1 : 1) != 0)
		return 0;
	// Pause reaches only what plays when it is called, so what starts during a pause is halted
	// here.
	if (Audio::IsPaused())
		Mix_PauseMusic();
	return music = ++last;
}

Mixer::Voice Mixer::StartChannel(Sound::Data& data, float volume, bool loops)
{
	if (!data.chunk)
		data.chunk = Mix_LoadWAV(Assets::Path("sounds/" + data.name + ".ogg").c_str());
	if (!data.chunk) {
		data.unreadable = true;
		Log::Warning("The sound " + data.name + " cannot be read: " + Mix_GetError());
		return 0;
	}
	for (int channel = 0; channel < Channels; channel++) {
		if (Mix_Playing(channel))
			continue;
		Mix_Volume(channel, Level(volume));
		// What ends while the device hangs is not heard afterwards.
		const int longest = static_cast<int>(data.seconds * 1000) + 100;
		if (Mix_PlayChannelTimed(channel, data.chunk, loops ? -1 : 0, loops ? -1 : longest) < 0)
			return 0;
		if (Audio::IsPaused())
			Mix_Pause(channel);
		return channels[static_cast<std::size_t>(channel)] = ++last;
	}
	// All channels are busy: the new sound is dropped, and none is cut off for it.
	return 0;
}

std::optional<int> Mixer::ChannelOf(Voice voice) const
{
	// Unused channels hold 0, so callers turn voice 0 away before they ask.
	const auto found = std::ranges::find(channels, voice);
	if (found == channels.end())
		return {};
	return static_cast<int>(found - channels.begin());
}

void Mixer::ForgetVoices()
{
	channels = {};
	music = 0;
	// `last` is not reset, so later voices are higher than this mark and are not taken for lost.
	lost = last;
}

bool Mixer::IsLost(Voice voice)
{
	const auto hold = device.Reach();
	// Voice 0 counts as lost too, which lets AudioSource start a loop that began without a device.
	return hold && voice <= lost;
}

bool Mixer::IsPlaying(Voice voice)
{
	const auto hold = device.Reach();
	if (!hold || voice == 0)
		return false;
	if (voice == music)
		return Mix_PlayingMusic();
	const auto channel = ChannelOf(voice);
	return channel && Mix_Playing(*channel);
}

void Mixer::SetVolume(Voice voice, float volume)
{
	const auto hold = device.Reach();
	if (!hold || voice == 0)
		return;
	if (voice == music)
		Mix_VolumeMusic(Level(volume));
	else if (const auto channel = ChannelOf(voice))
		Mix_Volume(*channel, Level(volume));
}

void Mixer::Stop(Voice voice)
{
	const auto hold = device.Reach();
	if (!hold || voice == 0)
		return;
	if (voice == music)
		Mix_HaltMusic();
	else if (const auto channel = ChannelOf(voice))
		Mix_HaltChannel(*channel);
}

void Mixer::Pause(bool paused)
{
	const auto hold = device.Reach();
	if (!hold)
		return;
	if (paused) {
		Mix_Pause(-1);
		Mix_PauseMusic();
	} else {
		Mix_Resume(-1);
		Mix_ResumeMusic();
	}
}
