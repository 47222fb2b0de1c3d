#pragma once

// Shows a sprite on a canvas, as large as the object's Layout says, or as the sprite is. Sprites with borders become
// panels of any size. Without a sprite it is a plain coloured field.

#include "engine/draw/Graphic.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Sprite.h"

class Image : public Graphic
{
public:
	Sprite sprite;
	// Lies in the middle of its box instead of filling it out of shape.
	bool keepsShape = false;
	// Keeps its shape too, and is so large that nothing of the box stays free.
	bool covers = false;
	Paint::Fill fillWay = Paint::Fill::Whole;
	float fill = 1;
	bool fillReversed = false;
	bool glows = false;

	void OnEnable() override { sprite.Prepare(); }
	void Draw(Painter& painter, const Affine& toPixels, float alpha) override;
	Box GetBox() const override;
};
