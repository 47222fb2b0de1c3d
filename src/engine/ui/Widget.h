#pragma once

// Something on a canvas that a finger can do things to. The topmost graphic under the finger takes the touch, so a full
// background swallows whatever misses the window on it. The press goes to that graphic's object or the nearest parent
// with a widget that takes taps, a drag to the nearest one that takes drags: a button in a list can be tapped, and the
// list drawn by the same button. Once a drag has begun, the press is called off. Drags and the wheel also reach a list
// through what merely floats above it, but not through a full background.

#include "engine/core/Describe.h"

class Widget : public Component
{
public:
	virtual bool TakesTaps() const { return false; }
	virtual bool TakesDrags() const { return false; }

	// Places are those of the world under the finger; `object->ToLocal` brings them here. Both, the widget for the tap
	// and the one for the drag, hear of the press.
	virtual void OnPress(Vec2 /*place*/) {}
	// The finger has left the screen, or something else took the touch.
	virtual void OnRelease() {}
	// It left the screen where it had come down.
	virtual void OnTap() {}
	virtual void OnBeginDrag(Vec2 /*place*/) {}
	virtual void OnDrag(Vec2 /*place*/) {}
	virtual void OnEndDrag(Vec2 /*place*/) {}
	virtual void OnWheel(float /*turns*/) {}

	// Whether a finger may use it now: shown, and no CanvasGroup around it says otherwise.
	virtual bool CanBeUsed() const;
	// The topmost graphic of any canvas at a place of the world; none over the scene itself.
	static Object* At(Vec2 place);
	// The widget for a tap there.
	static Widget* Under(Vec2 place);
	// Who hears of a tap there, or of a drag and the wheel: none, if that widget cannot be used.
	static Widget* TapHearer(Vec2 place);
	static Widget* DragHearer(Vec2 place);
};
