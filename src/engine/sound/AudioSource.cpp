/*
 * Plays an object's sound through the mixer and keeps two things apart: the voice, which is 0 or
 * lost when there is no device, and the time it began, which alone decides whether it counts as
 * playing. Play and Stop set both, while Update follows changes of volume and starts a lost loop
 * again.
 */
#include "engine/sound/AudioSource.h"

#include "engine/sound/Audio.h"

static const auto audioSourceDescription = Describe<AudioSource>("AudioSource")
                                               .Field("Clip", &AudioSource::clip)
                                               .Field("Volume", &AudioSource::volume)
                                               .Field("Loop", &AudioSource::loop)
                                               .Field("IgnoresMasterVolume", &AudioSource::ignoresMasterVolume)
                                               .Operation("Play", &AudioSource::Play)
                                               .Operation("Stop", &AudioSource::Stop);

float AudioSource::Loudness() const
{
	return ignoresMasterVolume ? volume : volume * Audio::MasterVolume();
}

void AudioSource::Play()
{
	Stop();
	if (!clip || !IsShown())
		return;
	begun = Audio::Clock();
	loudness = Loudness();
	Audio::Tell(clip, loudness);
	voice = Mixer::Current().Start(clip, loudness, loop);
}

void AudioSource::Stop()
{
	Mixer::Current().Stop(voice);
	voice = 0;
	begun.reset();
}

bool AudioSource::IsPlaying() const
{
	// Nothing resets `begun` when a sound runs out: one of 2 s begun at 5 simply stops counting at
	// 7.
	return begun && (loop || Audio::Clock() - *begun < clip.Seconds());
}

void AudioSource::Update()
{
	const float wanted = Loudness();
	// What loops is heard as soon as there is a device.
	if (loop && IsPlaying() && Mixer::Current().IsLost(voice))
		voice = Mixer::Current().Start(clip, wanted, true);
	else if (wanted != loudness)
		Mixer::Current().SetVolume(voice, wanted);
	loudness = wanted;
}
