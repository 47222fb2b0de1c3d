#pragma once

// The music, on the object "BgMusic". Each scene has one, but the first that wakes stays: where the next scene has the
// same piece it goes on, and otherwise it fades with the picture and the new one comes up. It stays when sounds are
// off.

#include "engine/sound/AudioSource.h"

class BgMusicController : public Component
{
public:
	float FadeInTime = 2;
	float FadeOutTime = 0.3f; // as long as the loading screen takes to come
	// Levels have another piece every few levels; all other scenes have what the audio source begins with.
	std::vector<Sound> LevelClips;

	// None before a scene with music.
	static BgMusicController* Current();
	// The switch in the settings: at once, and no fade goes on.
	void SetOn(bool on);
	// That scene is about to come.
	void MakeWayFor(const std::string& scene);
	// A tune has a key and a beat of its own. When it has ended, the music comes back.
	void PauseFor(AudioSource& tune);

	void Awake() override;
	void OnEnable() override;
	void OnSceneLoaded(const std::string& scene) override;

private:
	Routine LetPlay(Ref<AudioSource> tune);
	Sound PieceOf(const std::string& scene) const;
	// To a part of its usual loudness. Music that is off stays off.
	void Fade(float to, float seconds);

	Ref<AudioSource> source;
	Sound usual;
	Running pause; // for a tune
};
