/*
 * Plays named sounds, either as one-off sounds or on the audio sources that Awake gathers from its
 * object. Both ways scale SoundVolume from percent, so 50 plays at 0.5.
 */
#include "app/MusicFactory.h"

#include "data/Keys.h"
#include "data/Persistent.h"
#include "engine/Audio.h"
#include "platform/Device.h"

static const auto description = Describe<MusicFactory>("MusicFactory")
                                    .Field("SoundVolume", &MusicFactory::SoundVolume)
                                    .Operation("PlaySound", &MusicFactory::PlaySound);

static Ref<MusicFactory> current;

MusicFactory* MusicFactory::Current()
{
	return MakeOnce(current, "Logic/Sound/MusicFactory");
}

void MusicFactory::Awake()
{
	if (!current)
		current = this;
	object->ForEach<AudioSource>([this](AudioSource* source) { audioSources.emplace_back(source); });
	UpdateSoundOn();
}

// A device without a stored choice counts as switched on.
void MusicFactory::UpdateSoundOn()
{
	// Music ignores the master volume, so this silences all the rest, wherever it comes from.
	Audio::SetMasterVolume(Device::Get().preferences.GetInt(Keys::sound_on, 1) == 1 ? 1.0f : 0.0f);
}

void MusicFactory::PlaySound(const std::string& sound)
{
	Audio::PlayOnce(Sound(sound), static_cast<float>(SoundVolume) / 100);
}

void MusicFactory::PlayOnAudioSource(const std::string& name)
{
	const Sound sound(name);
	for (const Ref<AudioSource>& source : audioSources) {
		// Takes the first source that has this clip or is idle. If all are busy with other clips,
		// the sound is dropped.
		if (source && (source->clip == sound || !source->IsPlaying())) {
			source->clip = sound;
			source->volume = static_cast<float>(SoundVolume) / 100;
			source->Play();
			return;
		}
	}
}
