#pragma once

// Shows a sprite in the world, where a cell of the board is one unit wide. The object's scale mirrors it when negative.

#include "engine/draw/SpriteGraphic.h"

class SpriteRenderer : public SpriteGraphic
{
public:
	// In world units; the sprite's own size if 0.
	Vec2 size;

	void Draw(Painter& painter, const Affine& toPixels, float groupAlpha) override;
	Box GetBox() const override;
};
