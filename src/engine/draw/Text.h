#pragma once

// Writes on a canvas, or anywhere in the world. The object's Layout is the box in which the text stands and finds its
// lines.

#include "engine/draw/Graphic.h"
#include "engine/draw/TextBlock.h"

#include <memory>

class Text : public Graphic
{
public:
	std::string text;
	float fontSize = 40;
	Lettering::Align align = Lettering::Align::Center;
	Lettering::Stand stand = Lettering::Stand::Middle;
	bool wraps = true;
	float lineSpacing = 1.1f;
	// Above 0 the text shrinks down to this size to fit its box.
	float smallestSize = 0;
	Color edgeColor = {0, 0, 0, 0};
	float edgeWidth = 0;
	Lettering::Font font = Lettering::Font::Common;
	bool marks = false;

	// The room that the text takes in a box of that width; 0 for one line.
	Vec2 Measure(float width) const;
	void Draw(Painter& painter, const Affine& toPixels, float groupAlpha) override;
	Box GetBox() const override;

private:
	Lettering Wanted() const;

	std::unique_ptr<TextBlock> block;
	Lettering written;
	Vec2 room;
	// The last answer of Measure: layouts ask the same all the time.
	mutable Lettering measured;
	mutable float measuredWidth = -1;
	mutable Vec2 measuredSize;
};
