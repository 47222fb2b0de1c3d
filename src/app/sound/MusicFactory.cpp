/*
 * Turns the name of a sound into something heard. Play takes the kind from the name, and the kind
 * decides between a source of its own, the shared sources and a sound played once. Whatever sounds
 * on a source gets there through PlayOn, which leaves it untouched while sounds are off. Awake
 * reads the switch and hooks Play into Effects::Ears, by which the board's sounds arrive.
 */
#include "app/sound/MusicFactory.h"

#include "app/sound/BgMusicController.h"
#include "data/settings/Choices.h"
#include "data/settings/Paths.h"
#include "data/settings/Persistent.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Audio.h"
#include "engine/ui/Button.h"
#include "pieces/Effects.h"

#include <algorithm>

namespace {

const auto musicFactoryDescription = Describe<MusicFactory>("MusicFactory")
                                         .Field("SoundVolume", &MusicFactory::SoundVolume)
                                         .Field("TockSound", &MusicFactory::TockSound)
                                         .Field("JewelPopSound", &MusicFactory::JewelPopSound)
                                         .Field("WheelRotateSound", &MusicFactory::WheelRotateSound)
                                         .Field("TuneSound", &MusicFactory::TuneSound)
                                         .Field("AudioSources", &MusicFactory::audioSources);

// Lets a clip make a sound at its moment: "SoundPlayer.Play(GiftGet)".
class SoundPlayer : public Component
{
public:
	void Play(const std::string& sound) { MusicFactory::Current()->Play(sound); }
};

const auto soundPlayerDescription = Describe<SoundPlayer>("SoundPlayer").Operation("Play", &SoundPlayer::Play);
const auto clickSoundDescription = Describe<ClickSound>("ClickSound").Field("Sound", &ClickSound::Sound);

// What shares the four sources; a number may follow.
constexpr std::string_view Pooled[] = {"BombExplosion", "CreateFire", "HitFire", "CreateSilver", "SilverExplosion",
    "CreateGold", "GoldExplosion", "LilipadDestroy", "LeafDestroy", "ButterflyHit", "PuzzleReveal", "PuzzleTurn",
    "FriendClick", "FriendSkill", "TargetBomb", "CollectTarget", "Figure"};

constexpr float TuneFades = 0.3f;

Ref<MusicFactory> current;

} // namespace

MusicFactory* MusicFactory::Current()
{
	return MakeOnce(current, Paths::PlayPoolFactory);
}

void MusicFactory::Awake()
{
	// A second one stays unconnected: the first keeps both current and Ears.
	if (current)
		return;
	current = this;
	SetMusicVolume(SoundVolume);
	UpdateSoundOn();
	Effects::Ears = [this](const std::string& sound) { Play(sound); };
}

void MusicFactory::OnDestroy()
{
	// Ears holds a bare pointer to this object and must not outlive it. A second one that goes
	// leaves the hook of the first in place.
	if (current == this)
		Effects::Ears = nullptr;
}

void MusicFactory::UpdateSoundOn()
{
	IsOpenSound = Choices::IsOn(Keys::sound_on);
	// Silences also what does not come through here. Music does not listen to it.
	Audio::SetMasterVolume(IsOpenSound ? 1.0f : 0.0f);
}

void MusicFactory::SetMusicVolume(int volume)
{
	SoundVolume = std::clamp(volume, 0, 100);
}

void MusicFactory::Play(const std::string& name)
{
	// "JewelPop12" gives "JewelPop", while the full name still picks the sound. A name of digits
	// alone gives npos + 1 = 0, an empty kind, and ends in PlaySound.
	const std::string_view kind = std::string_view(name).substr(0, name.find_last_not_of("0123456789") + 1);
	if (kind == "JewelPop")
		PlayOn(*JewelPopSound, Sound(name));
	else if (kind == "JewelLand")
		PlayOn(*TockSound, Sound(name));
	else if (kind == "WheelTick")
		PlayOn(*WheelRotateSound, Sound(name));
	else if (std::ranges::find(Pooled, kind) != std::end(Pooled))
		PlayOnAudioSource(name);
	else
		PlaySound(name);
}

void MusicFactory::PlaySound(const std::string& sound, float volume)
{
	if (IsOpenSound)
		Audio::PlayOnce(Sound(sound), Volume() * volume);
}

void MusicFactory::PlayOnAudioSource(const std::string& name)
{
	const Sound sound(name);
	// The same clip is looked for first, playing or not, so that one sound does not spread over
	// several sources.
	auto source = std::ranges::find(audioSources, sound, &AudioSource::clip);
	if (source == audioSources.end())
		source = std::ranges::find_if(audioSources, [](AudioSource* other) { return !other->IsPlaying(); });
	if (source != audioSources.end())
		PlayOn(**source, sound);
}

void MusicFactory::PlayMusic(const std::string& jingle)
{
	// A FadeTune still under way would turn the new tune down and then stop it.
	Tween::StopAll(TuneSound->object);
	PlayOn(*TuneSound, Sound(jingle));
	// PlayOn starts nothing while sounds are off, and then the music need not make way.
	if (auto* music = BgMusicController::Current(); music && TuneSound->IsPlaying())
		music->PauseFor(*TuneSound);
}

void MusicFactory::FadeTune()
{
	const auto fade = [this, from = TuneSound->volume](float part) { TuneSound->volume = from * (1 - part); };
	// Stopping also lets the music return, since BgMusicController::LetPlay waits for the tune to
	// end. The volume stays at zero until PlayOn sets it anew.
	Tween(TuneSound->object).Each(TuneFades, fade).Then([this] { TuneSound->Stop(); });
}

void MusicFactory::PlayOn(AudioSource& source, const Sound& sound) const
{
	if (!IsOpenSound || !sound)
		return;
	source.clip = sound;
	source.volume = Volume();
	source.Play();
}

void ClickSound::Awake()
{
	// The name is copied here, so a later change of Sound has no effect on the tap.
	if (auto* button = Get<Button>())
		button->OnClick.Listen([sound = Sound](const Argument&) {
			if (auto* service = MusicFactory::Current())
				service->Play(sound);
		});
}
