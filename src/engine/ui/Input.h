#pragma once

// What the player does: one finger, which is also the mouse, the back key and the keyboard. It is fed by the window's
// events or by a script, so a test and a tool play the game as a player does, with or without a window. Everything
// changes once a frame, in its first phase; a quick tap still takes two frames, so that nobody misses it.

#include "engine/core/Vec.h"

#include <functional>
#include <string>

union SDL_Event;

namespace Input {

enum class Phase
{
	None,
	Began,
	Moved,
	Stationary,
	Ended,
	Cancelled
};

// The number of the finger that the mouse is.
constexpr int Mouse = -1;

struct Finger
{
	int id = 0;
	Phase phase = Phase::None;
	// In pixels from the lower left corner.
	Vec2 position;
	// Since the last frame.
	Vec2 moved;
	// Where it came down, and when.
	Vec2 start;
	double since = 0;
	// It has gone so far and so fast since then that it moves pieces, and taps nothing.
	bool swipes = false;
	// What it touched first belongs to the interface, not to the scene behind it.
	bool overWidget = false;
};

// How many fingers are on the screen. One is followed, which any button hears: the latest, unless the one before drags
// something. The others merely count, for what only one finger may do.
int Count();
const Finger& First();
// The first finger came down in this frame.
bool Began();
// Escape, or a phone's back key, went down in this frame.
bool BackPressed();
// The arrow keys that are held: -1, 0 or 1 to the right and upwards. The game needs none; developers' tools do.
Vec2 Arrows();

// For text fields: what was typed in this frame; "\b" takes a letter away, "\n" ends the text. The keys below are for
// all of it at once. What was pasted counts as typed.
const std::string& Typed();
constexpr char MarkAll = '\x01';
constexpr char CopyMarked = '\x03';
constexpr char RemoveMarked = '\x7f';
// What an input method is still composing there. Once it is done, that is typed.
const std::string& Composed();
// Shows and hides a phone's keyboard.
void WantText(bool wanted);

// Feeding it. What comes in between two frames is handed out in order, a change of the finger's phase at a time.
void Press(Vec2 position, int finger = 0);
void Move(Vec2 position, int finger = 0);
void Release(Vec2 position, int finger = 0);
void Cancel();
void Back();
void Type(const std::string& text);
void Compose(const std::string& text);
// Turns of the mouse wheel, upwards.
void Wheel(Vec2 position, float turns);
// From the window (InputFromWindow.cpp); what is not for Input is left alone.
void Take(const SDL_Event& event);
// Called first in every frame, for whoever plays instead of a player. False ends it.
void AddPlayer(std::function<bool()> play);

// Where the finger is in the world, and back.
Vec2 ToWorld(Vec2 pixel);
Vec2 ToPixel(Vec2 world);

} // namespace Input
