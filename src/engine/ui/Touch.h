#pragma once

// Hands what the finger does to the widgets beneath it, by the rules that stand in Widget.h.

#include "engine/ui/Input.h"
#include "engine/ui/Widget.h"

class Touch
{
public:
	// Once a frame.
	void Follow(Input::Finger& finger);
	bool IsDragging() const { return dragging; }

private:
	void Begin(Input::Finger& finger, Vec2 place);
	void Move(const Input::Finger& finger, Vec2 place);
	void End(Vec2 place, bool lifted);

	// Who hears of the finger since it came down. Both may be the same.
	Ref<Widget> tapped;
	Ref<Widget> dragged;
	bool dragging = false;
};
