#pragma once

// Can be tapped. While pressed it shows so: by its Animator's trigger "Pressed" (and "Released"), else it gives way a
// little.

#include "engine/Sprite.h"
#include "engine/Widget.h"

class Button : public Widget
{
public:
	bool interactable = true;
	// How small it gets under the finger; 1 for not at all.
	float pressedScale = 0.92f;
	// What it shows while it cannot be tapped; its own picture if none.
	Sprite disabledSprite;
	Signal OnClick;

	// As if it had been tapped, if it can be.
	void Click();
	void SetInteractable(bool can) { interactable = can; }

	bool TakesTaps() const override { return true; }
	void OnPress(Vec2 place) override;
	void OnRelease() override;
	void OnTap() override { Click(); }
	void OnEnable() override { ShowState(); }
	void Update() override;
	void OnDisable() override;

private:
	void ShowState();
	void Return();
	Vec2 restScale;
	bool pressed = false;
	bool returning = false;
	Sprite usualSprite;
	bool showsDisabled = false;
};
