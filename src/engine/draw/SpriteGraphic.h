#pragma once

// Whatever shows one sprite: a SpriteRenderer in the world, an Image on a canvas.

#include "engine/draw/Graphic.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Sprite.h"

class SpriteGraphic : public Graphic
{
public:
	Sprite sprite;
	Paint::Fill fillWay = Paint::Fill::Whole;
	float fill = 1;
	bool fillReversed = false;
	bool glows = false;

	void OnEnable() override { sprite.Prepare(); }

protected:
	Paint HowToPaint(float groupAlpha) const;
};

// Changes the sprite that an object shows, if it shows one.
void SetSprite(const Object& object, const Sprite& sprite);
