#pragma once

// The sounds of the screens: buttons, coins, stars, windows. What happens on the board is heard through Effects::Sound;
// the switch in the settings silences both. resources/sounds/README.md lists all sounds.

#include "engine/AudioSource.h"

#include <string>
#include <vector>

class MusicFactory : public Component
{
public:
	// There in every scene, made at the first request. None while the game quits.
	static MusicFactory* Current();

	int SoundVolume = 100;

	// Once, by itself.
	void PlaySound(const std::string& sound);
	// Of the same kind of sound only one at a time: a new one cuts the last short.
	void PlayOnAudioSource(const std::string& sound);
	void PlayMusic(const std::string& jingle) { PlaySound(jingle); }

	void ButtonClickAudio() { PlaySound("ButtonClick"); }
	void ButtonClickBuyItemAudio() { PlaySound("BuyItem"); }
	void ButtonClickChooseItemAudio() { PlaySound("ChooseItem"); }
	void PlayGameClickSound() { PlaySound("GameClick"); }
	void MenuOpenClickAudio() { PlaySound("MenuOpen"); }
	void MenuCloseClickAudio() { PlaySound("MenuClose"); }
	void CoinPayAudio() { PlaySound("CoinPay"); }
	void CoinAddAudio() { PlaySound("CoinAdd"); }
	void GiftGetAudio() { PlaySound("GiftGet"); }
	void PlayReadyGoSound() { PlaySound("ReadyGo"); }
	void PlayLaserFlySound() { PlaySound("LaserFly"); }
	void PlayStarSound(int star) { PlaySound("Star" + std::to_string(star)); }
	void PlayStarSound2(int star) { PlaySound("StarFly" + std::to_string(star)); }
	void TargetBombAudio() { PlayOnAudioSource("TargetBomb"); }
	void CollectTargetAudio() { PlayOnAudioSource("CollectTarget"); }
	void KongLongSoundPlay() { PlayOnAudioSource("Figure"); }
	// Companions are heard by their skill, whatever they wear.
	void PlayFriendClickSound(int companion) { PlayOnAudioSource("FriendClick" + std::to_string(companion % 10)); }
	void PlayFriendSkillSound(int companion) { PlayOnAudioSource("FriendSkill" + std::to_string(companion % 10)); }

	// The switch was turned.
	void UpdateSoundOn();

	void Awake() override;

private:
	std::vector<Ref<AudioSource>> audioSources;
};
