#include "engine/sound/Mixer.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/sound/SoundData.h"

#include <algorithm>
#include <array>
#include <SDL.h>

namespace {

constexpr int Channels = 32;
// What lasts longer is read while it plays.
constexpr float LongestWhole = 10;
// Room for the peaks of a busy board's sounds, which add up.
constexpr float Loudest = 0.8f;

int Level(float volume)
{
	return static_cast<int>(std::clamp(volume, 0.0f, 1.0f) * Loudest * MIX_MAX_VOLUME + 0.5f);
}

} // namespace

struct Mixer::Device
{
	// Which voice has each channel, and which the music.
	std::array<Voice, Channels> channels{};
	Voice music = 0;

	~Device()
	{
		Mix_HaltMusic();
		Mix_HaltChannel(-1);
		Mix_CloseAudio();
		SDL_QuitSubSystem(SDL_INIT_AUDIO);
	}
	int Find(Voice voice) const
	{
		const auto found = std::find(channels.begin(), channels.end(), voice);
		return voice == 0 || found == channels.end() ? -1 : static_cast<int>(found - channels.begin());
	}
};

Mixer::Mixer() = default;
Mixer::~Mixer() = default;

Mixer& Mixer::Current()
{
	static auto& mixer = *new Mixer;
	return mixer;
}

void Mixer::Enable(bool on)
{
	enabled = on;
	if (!on)
		device = nullptr;
}

void Mixer::Abandon()
{
	enabled = false;
	[[maybe_unused]] const Device* original = device.release();
}

bool Mixer::Open()
{
	if (device || !enabled || failed)
		return device != nullptr;
	failed = SDL_InitSubSystem(SDL_INIT_AUDIO) != 0;
	if (!failed && Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) != 0) {
		SDL_QuitSubSystem(SDL_INIT_AUDIO);
		failed = true;
	}
	if (failed) {
		Log::Info(std::string("The game plays without sound: ") + SDL_GetError());
		return false;
	}
	Mix_AllocateChannels(Channels);
	device = std::make_unique<Device>();
	return true;
}

Mixer::Voice Mixer::Start(const Sound& sound, float volume, bool loops)
{
	if (!sound || sound.data->unreadable || !World::Current().IsSeen() || !Open())
		return 0;
	return sound.Seconds() > LongestWhole ? StartMusic(*sound.data, volume, loops)
	                                      : StartChannel(*sound.data, volume, loops);
}

bool Mixer::IsSecond(const Sound& sound)
{
	return std::exchange(sound.data->frame, Time::Frame()) == Time::Frame();
}

Mixer::Voice Mixer::StartMusic(Sound::Data& data, float volume, bool loops)
{
	if (!data.music)
		data.music = Mix_LoadMUS(Assets::Path("sounds/" + data.name + ".ogg").c_str());
	if (!data.music) {
		data.unreadable = true;
		Log::Warning("The music " + data.name + " cannot be read: " + Mix_GetError());
		return 0;
	}
	Mix_VolumeMusic(Level(volume));
	if (Mix_PlayMusic(data.music, loops ? -1 : 1) != 0)
		return 0;
	if (paused)
		Mix_PauseMusic();
	return device->music = ++last;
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
		if (Mix_PlayChannel(channel, data.chunk, loops ? -1 : 0) < 0)
			return 0;
		if (paused)
			Mix_Pause(channel);
		return device->channels[static_cast<std::size_t>(channel)] = ++last;
	}
	return 0;
}

bool Mixer::IsPlaying(Voice voice) const
{
	if (!device || voice == 0)
		return false;
	const int channel = device->Find(voice);
	return voice == device->music ? Mix_PlayingMusic() : channel >= 0 && Mix_Playing(channel);
}

void Mixer::SetVolume(Voice voice, float volume)
{
	if (!device || voice == 0)
		return;
	if (voice == device->music)
		Mix_VolumeMusic(Level(volume));
	else if (const int channel = device->Find(voice); channel >= 0)
		Mix_Volume(channel, Level(volume));
}

void Mixer::Stop(Voice voice)
{
	if (!device || voice == 0)
		return;
	if (voice == device->music)
		Mix_HaltMusic();
	else if (const int channel = device->Find(voice); channel >= 0)
		Mix_HaltChannel(channel);
}

void Mixer::Pause(bool newPaused)
{
	paused = newPaused;
	if (!device)
		return;
	if (paused) {
		Mix_Pause(-1);
		Mix_PauseMusic();
	} else {
		Mix_Resume(-1);
		Mix_ResumeMusic();
	}
}
