#pragma once

// A window on something larger, which a finger moves about. It coasts on a little when let go, gives way at its ends
// and springs back. A Mask on the same object hides what lies outside.

#include "engine/motion/Tween.h"
#include "engine/ui/Widget.h"

class ScrollArea : public Widget
{
public:
	// The child that moves; its Layout says how large it is.
	Ref<Object> content;
	bool horizontal = false;
	bool vertical = true;
	bool elastic = true;
	bool coasts = true;
	// Off, only code moves it.
	bool playerMoves = true;

	// How far the content has been moved from its beginning: its upper left corner at that of the area. In canvas
	// units, growing towards its end.
	Vec2 Offset() const;
	void SetOffset(Vec2 offset);
	// The largest offset; 0 if everything fits.
	virtual Vec2 Range() const;
	// Glides there.
	void ScrollTo(Vec2 offset, float seconds);
	void StopMoving();
	// It coasts on after a finger has thrown it.
	bool IsRolling() const { return !dragged && speed != Vec2(); }
	Vec2 ViewSize() const;

	bool TakesDrags() const override { return playerMoves; }
	void OnPress(Vec2 place) override;
	void OnBeginDrag(Vec2 place) override;
	void OnDrag(Vec2 place) override;
	void OnEndDrag(Vec2 place) override;
	void OnWheel(float turns) override;
	void Update() override;
	void OnDisable() override;

protected:
	// The content has another offset.
	virtual void OnMoved() {}
	virtual Vec2 Lowest() const { return {}; }

private:
	// What the content lies on; its box is the view.
	const Object* Ground() const;
	// Takes `place` as the finger's place from now on, without moving anything.
	void Grip(Vec2 place);
	void MeasureSpeed(float seconds);
	void Coast(float seconds);
	// How far an offset lies beyond the ends.
	Vec2 Beyond(Vec2 offset) const;

	Tween glide;
	Vec2 glideEnd;
	bool dragged = false;
	// By a second finger.
	bool heldStill = false;
	// Where the finger has taken hold, and the offset then.
	Vec2 gripPlace;
	Vec2 gripOffset;
	// The finger's, with which it coasts on.
	Vec2 speed;
	Vec2 measuredOffset;
};
