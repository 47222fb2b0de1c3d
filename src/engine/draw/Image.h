#pragma once

// Shows a sprite on a canvas, as large as the object's Layout says, or as the sprite is. Sprites with borders become
// panels of any size. Without a sprite it is a plain coloured field.

#include "engine/draw/SpriteGraphic.h"

class Image : public SpriteGraphic
{
public:
	// Lies in the middle of its box instead of filling it out of shape.
	bool keepsShape = false;
	// Keeps its shape too, and is so large that nothing of the box stays free.
	bool covers = false;

	void Draw(Painter& painter, const Affine& toPixels, float groupAlpha) override;
	Box GetBox() const override;
};
