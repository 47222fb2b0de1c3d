#pragma once

// The ears of the game: single sounds, the one volume above all others, and silence while a film runs.

#include "engine/Sound.h"

namespace Audio {

// Without it, as in tests and tools, nothing is heard. The device is asked for with the first sound.
void Enable(bool on);

// Heard once, by itself.
void PlayOnce(const Sound& sound, float volume = 1);

// 0 to 1, for everything but the sources that ignore it.
void SetMasterVolume(float volume);
float MasterVolume();

// Everything stops where it is, and goes on.
void Pause(bool paused);
bool IsPaused();

// Tells each sound that begins, heard or not: for tests.
void Listen(std::function<void(const std::string& name, float volume)> listener);

} // namespace Audio
