#pragma once

// Shows a sprite in the world, where a cell of the board is one unit wide. The object's scale mirrors it when negative.

#include "engine/draw/Graphic.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Sprite.h"

class SpriteRenderer : public Graphic
{
public:
	Sprite sprite;
	// In world units; the sprite's own size if 0.
	Vec2 size;
	Paint::Fill fillWay = Paint::Fill::Whole;
	float fill = 1;
	bool fillReversed = false;
	bool glows = false;

	void OnEnable() override { sprite.Prepare(); }
	void Draw(Painter& painter, const Affine& toPixels, float alpha) override;
	Box GetBox() const override;
};
