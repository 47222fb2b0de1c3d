#pragma once

// Every sound of the game goes through this one service, except for the music (BgMusicController). Sounds are named as
// their recipes; resources/sounds/README.md lists them. What is heard seldom plays by itself. What the board makes
// again and again shares four sources, and the pops of pieces one, so that a long cascade never becomes a noise.

#include "engine/sound/AudioSource.h"

#include <string>
#include <vector>

class MusicFactory : public Component
{
public:
	// There in every scene, made at the first request. None while the game quits.
	static MusicFactory* Current();

	// The switch of the settings.
	bool IsOpenSound = false;
	void UpdateSoundOn();

	int SoundVolume = 100;
	// In spite of its name, that of the sounds, from the next one on: 0 to 100.
	void SetMusicVolume(int volume); // offered
	// For one kind of sound each: landing pieces, popping pieces, the lucky wheel.
	Ref<AudioSource> TockSound;
	Ref<AudioSource> JewelPopSound;
	Ref<AudioSource> WheelRotateSound;
	Ref<AudioSource> TuneSound;
	std::vector<Ref<AudioSource>> audioSources;

	// In the way that suits this sound. Everything below comes here.
	void Play(const std::string& sound);
	void PlaySound(const std::string& sound, float volume = 1);
	// A source that has the sound already begins it anew. With all four busy it is left out.
	void PlayOnAudioSource(const std::string& sound);
	// The tune of a win or a loss.
	void PlayMusic(const std::string& jingle);
	// The tune fades along with the scene that is left.
	void FadeTune();

	// What windows make heard. The play screen names its sounds itself (Effects::Sound).
	void ButtonClickAudio() { Play("ButtonClick"); }
	void ButtonClickChooseItemAudio() { Play("ChooseItem"); }
	void PlayGameClickSound() { Play("GameClick"); }
	void PingJiaClickAudio() { Play("RateClick"); } // offered
	void MenuOpenClickAudio() { Play("MenuOpen"); }
	void MenuCloseClickAudio() { Play("MenuClose"); }
	void CoinPayAudio() { Play("CoinPay"); }
	void CoinAddAudio() { Play("CoinAdd"); }
	void GiftGetAudio() { Play("GiftGet"); }
	void StartGameAudio() { Play("StartGame"); }          // offered
	void CollectTargetFlyAudio() { Play("CollectMore"); } // offered
	void PlayCandyDown() { Play("JewelLand"); }           // offered
	void PlayWheelRotateSound() { Play("WheelTick"); }
	void PlayStarSound(int star) { Play("Star" + std::to_string(star)); }
	void PlayStarSound2(int star) { Play("StarFly" + std::to_string(star)); }

	void Awake() override;
	void OnDestroy() override;

private:
	void PlayOn(AudioSource& source, const Sound& sound) const;
	float Volume() const { return static_cast<float>(SoundVolume) / 100; }
};

// Beside a button: what a tap sounds like.
class ClickSound : public Component
{
public:
	std::string Sound = "ButtonClick";
	void Awake() override;
};
