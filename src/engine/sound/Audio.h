#pragma once

// All that is heard: single sounds, the one volume above all others, and silence while a film runs.

#include "engine/sound/Sound.h"

#include <functional>

namespace Audio {

// Off, as in tests and tools, nothing is heard. The device is opened and closed beside the game, and opened again when
// it has gone; without one there is silence.
void Enable(bool on);

// Heard once, by itself.
void PlayOnce(const Sound& sound, float volume = 1);

// 0 to 1, for everything but the sources that ignore it.
void SetMasterVolume(float volume);
float MasterVolume();

// Everything stops where it is, and goes on.
void Pause(bool paused);
bool IsPaused();

// Is told of each sound that begins, heard or not: for tests. None ends it.
void Listen(std::function<void(const std::string& name, float volume)> listener);

// For AudioSource: real time that stands still during a pause, and word of a sound for the listener.
double Clock();
void Tell(const Sound& sound, float volume);

} // namespace Audio
