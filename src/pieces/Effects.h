#pragma once

// Short-lived pictures on the board: shatters, beams, blasts, dust, stars. Each is a template "Effects/<name>" that
// hides itself at its end and is used again. They are only for the eye: no rule waits for one or asks where it is, they
// draw from no chance of the game, and a game without a window makes none.

#include "engine/core/Object.h"

#include <functional>
#include <string>
#include <string_view>

class CandyController;
class Tween;

namespace Effects {

// Off in games that nobody watches.
inline bool Shown = true;
// Power saving: no shatters and no points over the board, and nothing is made before it is needed.
inline bool Sparing = false;

// Null when effects are off or nothing is named. The picture takes on the colour of a piece; "shatter" of an "orb" is
// "Effects/shatter-orb", if there is such a template. Degrees count to the left.
Object* Show(std::string_view name, Vec3 place, std::string_view color = {}, float rotation = 0);

// Two pieces become one picture, in which they whirl around each other; their own pictures are hidden.
void ShowPair(std::string_view name, const CandyController& first, const CandyController& second);

// A piece that is taken off the board: the effect shows it as it looked, and ends it in its own way.
void ShowLeaving(std::string_view name, const CandyController& piece);

// An effect of one cell's length is turned and stretched from here to there.
void ShowRay(std::string_view name, Vec3 from, Vec3 to);
// A movement of something that stands on the board; none where nobody looks.
Tween Move(Object* thing);
// Plays a clip of something that stands on the board, in place of the one that runs. Returns its length.
float Animate(const Object& thing, const std::string& clip);
// Reads everything that an effect needs, so that the first one of a kind comes without a hitch.
void Prepare();

// Shakes the board's camera, as a blast does if nothing else is said. No other shake begins before it is over.
void Shake(float seconds = 0.5f, int times = 20, float x = 0.2f, float y = 0.2f);
// No shake begins for that long.
void KeepStill(float seconds);

// A piece of the play scene's sound, by the name of its recipe.
void Sound(std::string_view name);
// Whoever plays the sounds; without anybody each plays by itself.
inline std::function<void(const std::string& name)> Ears;

} // namespace Effects
