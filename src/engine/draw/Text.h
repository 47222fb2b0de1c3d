#pragma once

// Writes on a canvas, or anywhere in the world. The object's Layout is the box in which the text stands and finds its
// lines.

#include "engine/draw/Graphic.h"
#include "engine/draw/TextBlock.h"

#include <memory>

class Text : public Graphic, public Lettering
{
public:
	// The room that the text takes in a box of that width; 0 for one line.
	Vec2 Measure(float width) const;
	void Draw(Painter& painter, const Affine& toPixels, float groupAlpha) override;
	Box GetBox() const override;

private:
	std::unique_ptr<TextBlock> block;
	// Layouts ask the same all the time.
	mutable std::unique_ptr<TextBlock> measured;
};
