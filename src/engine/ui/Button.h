#pragma once

// Can be tapped, and gives way a little under the finger.

#include "engine/draw/Sprite.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Widget.h"

class Button : public Widget
{
public:
	bool interactable = true;
	// How small it gets under the finger; 1 for not at all.
	float pressedScale = 0.92f;
	// What it shows while it cannot be tapped; its own picture if none.
	Sprite disabledSprite;
	// So long after the tap OnClick comes, for a press that should be seen first.
	float delay = 0;
	Signal OnClick;

	// As if it had been tapped, if it can be.
	void Click();
	void SetInteractable(bool can) { interactable = can; }
	// Shows it that much larger than it is at rest; 0 for no more. For a ButtonController.
	void Swell(float by);

	bool TakesTaps() const override { return true; }
	void OnPress(Vec2 place) override;
	void OnRelease() override;
	void OnTap() override { Click(); }
	// Who taps what has only just appeared under the finger has meant something else; what rolls by is only stopped.
	bool CanBeUsed() const override;
	void OnEnable() override;
	void Update() override;
	void OnDisable() override;

private:
	bool IsAtRest() const { return !squashed && movement.IsOver() && swelling == 0; }
	void NoteRestScale();

	double shownSince = 0;
	// Its size while nobody presses it and nothing swells it.
	Vec2 restScale;
	float swelling = 0;
	Tween movement;
	// The finger is on it.
	bool squashed = false;
	// Its own picture, while it shows the disabled one.
	std::optional<Sprite> usualSprite;
};
