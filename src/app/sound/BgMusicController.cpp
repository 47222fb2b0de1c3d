/*
 * Keeps one piece of music going across scenes and moves its volume. The first object to wake
 * claims playing, and later ones destroy themselves. A change of piece comes in two halves:
 * MakeWayFor fades the old one out before the scene goes, and OnSceneLoaded puts in the new clip
 * and fades it up.
 */
#include "app/sound/BgMusicController.h"

#include "catalogue/LevelFactory.h"
#include "data/settings/Choices.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "engine/motion/Tween.h"

static const auto bgMusicControllerDescription = Describe<BgMusicController>("BgMusicController")
                                                     .Field("FadeInTime", &BgMusicController::FadeInTime)
                                                     .Field("FadeOutTime", &BgMusicController::FadeOutTime)
                                                     .Field("LevelClips", &BgMusicController::LevelClips);

// A little below the loudest, which only the settings' switch gives.
static constexpr float Loudness = 0.9f;
static constexpr int LevelsPerClip = 5;

static Ref<BgMusicController> playing;

BgMusicController* BgMusicController::Current()
{
	return playing;
}

void BgMusicController::Awake()
{
	if (playing) {
		object->Destroy();
		return;
	}
	playing = this;
	object->KeepAcrossScenes();
	source = Get<AudioSource>();
	usual = source->clip;
}

// It may be switched on only when its scene has stood for a while.
void BgMusicController::OnEnable()
{
	if (playing == this)
		OnSceneLoaded(World::Current().Scene());
}

Sound BgMusicController::PieceOf(const std::string& scene) const
{
	if (scene != "PlayNew" || LevelClips.empty())
		return usual;
	// Whole division groups the levels, and the remainder starts over after the last piece. With
	// three clips, level 4 gives 0, level 12 gives 2, and level 15 gives 3 % 3 = 0.
	return LevelClips[static_cast<std::size_t>(LevelFactory::CurrentLevel / LevelsPerClip) % LevelClips.size()];
}

void BgMusicController::MakeWayFor(const std::string& scene)
{
	if (PieceOf(scene) == source->clip)
		return;
	// Otherwise a tune that ends now would bring the old piece up again.
	pause.Stop();
	Fade(0, FadeOutTime);
}

void BgMusicController::PauseFor(AudioSource& tune)
{
	pause.Stop();
	pause = Run(LetPlay(&tune));
}

Routine BgMusicController::LetPlay(Ref<AudioSource> tune)
{
	Fade(0, FadeOutTime);
	// The source may go with its scene; one that is gone counts as ended.
	co_await Until([&tune] { return !tune || !tune->IsPlaying(); });
	Fade(1, FadeInTime);
}

void BgMusicController::OnSceneLoaded(const std::string& scene)
{
	if (playing != this)
		return;
	const Sound piece = PieceOf(scene);
	if (piece != source->clip || !source->IsPlaying()) {
		source->clip = piece;
		source->volume = 0;
		source->Play();
	}
	Fade(1, FadeInTime);
}

void BgMusicController::Fade(float to, float seconds)
{
	if (!Choices::IsOn(Keys::music_on))
		return;
	Tween::StopAll(object);
	// From the volume of the moment, so a fade that cuts another short makes no jump.
	Tween(object)
	    .Each(
	        seconds, [this, from = source->volume, to](float part) { source->volume = Mix(from, Loudness * to, part); })
	    .Ease(Ease::Linear);
}

void BgMusicController::SetOn(bool on)
{
	Tween::StopAll(object);
	source->volume = on ? 1.0f : 0.0f;
}
