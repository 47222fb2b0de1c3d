#pragma once

// A value that the player sets by drawing a handle along a bar. Without a finger on it, it is a progress bar.

#include "engine/ui/Widget.h"

class Image;

class Slider : public Widget
{
public:
	float value = 0;
	float from = 0;
	float to = 1;
	// The bar's filled part, and what is drawn along it.
	Ref<Image> filled;
	Ref<Object> handle;
	// Gets the new value.
	Signal OnChange;

	void Set(float newValue);
	// 0 to 1.
	float Part() const;

	bool TakesTaps() const override { return true; }
	bool TakesDrags() const override { return true; }
	void OnPress(Vec2 place) override { Follow(place); }
	void OnDrag(Vec2 place) override { Follow(place); }
	void OnEnable() override { Show(); }
	void Update() override { Show(); }

private:
	void Follow(Vec2 place);
	void Show();
};
