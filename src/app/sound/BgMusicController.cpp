#include "app/sound/BgMusicController.h"

#include "catalogue/LevelFactory.h"
#include "data/settings/Keys.h"
#include "engine/core/Describe.h"
#include "engine/motion/Tween.h"
#include "platform/Device.h"

static const auto bgMusicControllerDescription = Describe<BgMusicController>("BgMusicController")
                                                     .Field("FadeInTime", &BgMusicController::FadeInTime)
                                                     .Field("FadeOutTime", &BgMusicController::FadeOutTime)
                                                     .Field("Clips", &BgMusicController::Clips);

// A little below the loudest, which the switch gives.
static constexpr float Loudness = 0.9f;
static constexpr int LevelsPerClip = 5;

BgMusicController* BgMusicController::Current()
{
	const Object* music = Object::Find("BgMusic");
	return music ? music->Get<BgMusicController>() : nullptr;
}

void BgMusicController::Awake()
{
	source = Get<AudioSource>();
	if (!source)
		return;
	source->ignoresMasterVolume = true;
	source->loop = true;
	source->volume = 0;
	if (!Clips.empty())
		source->clip = Clips[static_cast<std::size_t>(LevelFactory::CurrentLevel / LevelsPerClip) % Clips.size()];
}

void BgMusicController::OnEnable()
{
	if (!source)
		return;
	source->Play();
	Fade(0, 1, FadeInTime);
}

void BgMusicController::Fade(float from, float to, float seconds)
{
	if (Device::Get().preferences.GetInt(Keys::music_on, 1) != 1)
		return;
	Tween::StopAll(object);
	Tween(object)
	    .Each(seconds, [this, from, to](float part) { source->volume = Loudness * (from + (to - from) * part); })
	    .Ease(Ease::Linear);
}

void BgMusicController::SetOn(bool on)
{
	Tween::StopAll(object);
	if (source)
		source->volume = on ? 1.0f : 0.0f;
}
