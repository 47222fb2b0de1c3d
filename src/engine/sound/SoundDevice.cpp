#include "engine/sound/SoundDevice.h"

#include "engine/core/Log.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <thread>

void SoundDevice::Enable(bool on)
{
	if (enabled == on)
		return;
	enabled = on;
	if (on) {
		std::thread([this] { Serve(); }).detach();
	} else {
		leave.release();
		// A thread that hangs is left behind.
		std::ignore = left.try_acquire_for(std::chrono::milliseconds(500));
	}
}

std::unique_lock<std::mutex> SoundDevice::Reach()
{
	std::unique_lock hold(use, std::try_to_lock);
	if (hold && !isOpen)
		hold.unlock();
	return hold;
}

void SoundDevice::Serve()
{
	OpenAnew();
	// Where there is none at first, none is waited for.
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

void SoundDevice::OpenAnew()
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
	Mix_AllocateChannels(channels);
	opened();
}

void SoundDevice::Close()
{
	isOpen = false;
	SDL_DelEventWatch(&Notice, this);
	Mix_CloseAudio();
	if (SDL_WasInit(SDL_INIT_AUDIO))
		SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// SDL calls it on whichever thread finds out.
int SoundDevice::Notice(void* device, SDL_Event* event)
{
	// A device that is not ours has no number.
	if (event->type == SDL_AUDIODEVICEREMOVED && event->adevice.which != 0)
		static_cast<SoundDevice*>(device)->hasGone = true;
	return 0;
}
