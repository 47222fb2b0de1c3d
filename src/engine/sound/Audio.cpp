#include "engine/sound/Audio.h"

#include "engine/core/World.h"
#include "engine/sound/Mixer.h"

#include <map>

namespace {

float master = 1;
bool paused = false;
double pausedAt = 0;
double pausedFor = 0;
std::function<void(const std::string&, float)> listener;

// What plays by itself, with its own volume.
std::map<Mixer::Voice, float> single;
// The frame in which each sound last began by itself.
std::map<std::string, std::uint64_t> playedIn;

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
	const auto played = playedIn.find(sound.Name());
	if (played != playedIn.end() && played->second == Time::Frame())
		return;
	playedIn[sound.Name()] = Time::Frame();
	std::erase_if(single, [](const auto& one) { return !Mixer::Current().IsPlaying(one.first); });
	single[Mixer::Current().Start(sound, volume * master, false)] = volume;
}

void Audio::SetMasterVolume(float volume)
{
	master = volume;
	for (const auto& [voice, own] : single)
		Mixer::Current().SetVolume(voice, own * master);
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
