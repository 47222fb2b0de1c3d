#include "engine/sound/Mixer.h"

#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/sound/SoundData.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <SDL.h>
#include <semaphore>
#include <thread>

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

// The device has a thread of its own, which opens it, and opens it again when it has gone. That can take long, and all
// the while it holds the lock: the game waits for nothing, and what it cannot reach at once is not there.
struct Mixer::Device
{
	std::mutex use;
	bool isOpen = false;
	// Which voice has each channel, and which the music.
	std::array<Voice, Channels> channels{};
	Voice music = 0;
	Voice last = 0;
	// The last one before it was opened.
	Voice lost = 0;

	std::atomic<bool> hasGone = false;
	std::binary_semaphore leave{0};
	std::binary_semaphore left{0};

	void Serve()
	{
		OpenAnew();
		const bool exists = isOpen;
		if (!exists)
			Log::Info(std::string("The game plays without sound: ") + SDL_GetError());
		while (!leave.try_acquire_for(std::chrono::seconds(1)))
			if (exists && (!isOpen || hasGone))
				OpenAnew();
		const std::scoped_lock hold(use);
		Close();
		SDL_TLSCleanup(); // what SDL keeps for a thread, it only frees by itself for its own
		left.release();
	}

	void OpenAnew()
	{
		const std::scoped_lock hold(use);
		Close();
		hasGone = false;
		SDL_AddEventWatch(&Notice, this);
		// Always the same format, in which the sounds are kept.
		isOpen = Mix_OpenAudioDevice(44100, AUDIO_S16SYS, 2, 1024, nullptr, 0) == 0;
		if (!isOpen)
			return;
		// A server that restarts would find its card taken if another way led there meanwhile.
		SDL_SetHint(SDL_HINT_AUDIODRIVER, SDL_GetCurrentAudioDriver());
		Mix_AllocateChannels(Channels);
		channels = {};
		music = 0;
		lost = last;
	}

	void Close()
	{
		isOpen = false;
		SDL_DelEventWatch(&Notice, this);
		Mix_CloseAudio();
		if (SDL_WasInit(SDL_INIT_AUDIO))
			SDL_QuitSubSystem(SDL_INIT_AUDIO);
	}

	// Called by whoever finds out.
	static int Notice(void* device, SDL_Event* event)
	{
		// A device that is not ours has no number.
		if (event->type == SDL_AUDIODEVICEREMOVED && event->adevice.which != 0)
			static_cast<Device*>(device)->hasGone = true;
		return 0;
	}

	int Find(Voice voice) const
	{
		const auto found = std::find(channels.begin(), channels.end(), voice);
		return voice == 0 || found == channels.end() ? -1 : static_cast<int>(found - channels.begin());
	}
};

Mixer::Mixer() : device(*new Device) {}

Mixer& Mixer::Current()
{
	static auto& mixer = *new Mixer;
	return mixer;
}

void Mixer::Enable(bool on)
{
	if (std::exchange(enabled, on) == on)
		return;
	if (on) {
		std::thread([&served = device] { served.Serve(); }).detach();
	} else {
		device.leave.release();
		// One that hangs is left behind.
		std::ignore = device.left.try_acquire_for(std::chrono::milliseconds(500));
	}
}

std::unique_lock<std::mutex> Mixer::Reach() const
{
	if (!enabled)
		return {};
	std::unique_lock hold(device.use, std::try_to_lock);
	return hold && device.isOpen ? std::move(hold) : std::unique_lock<std::mutex>();
}

Mixer::Voice Mixer::Start(const Sound& sound, float volume, bool loops)
{
	if (!sound || sound.data->unreadable || !World::Current().IsSeen())
		return 0;
	const auto hold = Reach();
	if (!hold)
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
	return device.music = ++device.last;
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
		if (paused)
			Mix_Pause(channel);
		return device.channels[static_cast<std::size_t>(channel)] = ++device.last;
	}
	return 0;
}

bool Mixer::IsLost(Voice voice) const
{
	const auto hold = Reach();
	return hold && voice <= device.lost;
}

bool Mixer::IsPlaying(Voice voice) const
{
	const auto hold = Reach();
	if (!hold || voice == 0)
		return false;
	const int channel = device.Find(voice);
	return voice == device.music ? Mix_PlayingMusic() : channel >= 0 && Mix_Playing(channel);
}

void Mixer::SetVolume(Voice voice, float volume)
{
	const auto hold = Reach();
	if (!hold || voice == 0)
		return;
	if (voice == device.music)
		Mix_VolumeMusic(Level(volume));
	else if (const int channel = device.Find(voice); channel >= 0)
		Mix_Volume(channel, Level(volume));
}

void Mixer::Stop(Voice voice)
{
	const auto hold = Reach();
	if (!hold || voice == 0)
		return;
	if (voice == device.music)
		Mix_HaltMusic();
	else if (const int channel = device.Find(voice); channel >= 0)
		Mix_HaltChannel(channel);
}

void Mixer::Pause(bool newPaused)
{
	paused = newPaused;
	const auto hold = Reach();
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
