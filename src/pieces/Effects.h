#pragma once

// Short-lived pictures on the board: shatters, beams, blasts, dust, stars. Each is a template "Effects/<name>" that
// hides itself at its end and is used again. They are only for the eye: no rule waits for one or asks where it is, they
// draw from no chance of the game, and a game without a window makes none.

#include "engine/Object.h"

#include <string_view>

namespace Effects {

// Off in games that nobody watches.
inline bool Shown = true;

// Null when effects are off or there is no such template. A picture with a colour plays the clip named after it.
Object* Show(std::string_view name, Vec3 place, std::string_view color = {}, float rotation = 0);

// Shakes the board's camera; at most once in half a second.
void Shake(float seconds, int times, float x, float y);

// A piece of the play scene's sound, by the name of its recipe.
void Sound(std::string_view name);

} // namespace Effects
