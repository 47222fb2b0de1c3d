#include "engine/sound/Audio.h"

#include "engine/core/World.h"
#include "engine/sound/Mixer.h"

namespace {

float master = 1;
bool paused = false;
double pausedAt = 0;
double pausedFor = 0;
std::function<void(const std::string&, float)> listener;

} // namespace

void Audio::Enable(bool on)
{
	Mixer::Current().Enable(on);
}

void Audio::PlayOnce(const Sound& sound, float volume)
{
	if (!sound || paused)
		return;
	Tell(sound, volume * master);
	// Ten crates that break at once sound like one, not ten times as loud.
	if (Mixer::Current().IsSecond(sound))
		return;
	Mixer::Current().Start(sound, volume * master, false);
}

void Audio::SetMasterVolume(float volume)
{
	master = volume;
}

float Audio::MasterVolume()
{
	return master;
}

void Audio::Pause(bool newPaused)
{
	if (paused == newPaused)
		return;
	if (newPaused)
		pausedAt = Time::RealNow();
	else
		pausedFor += Time::RealNow() - pausedAt;
	paused = newPaused;
	Mixer::Current().Pause(paused);
}

bool Audio::IsPaused()
{
	return paused;
}

double Audio::Clock()
{
	return (paused ? pausedAt : Time::RealNow()) - pausedFor;
}

void Audio::Listen(std::function<void(const std::string&, float)> newListener)
{
	listener = std::move(newListener);
}

void Audio::Tell(const Sound& sound, float volume)
{
	if (listener)
		listener(sound.Name(), volume);
}
