#pragma once

// One thing that a frame shows: a picture or a plain colour, and where. The painter notes them all, and then lets each
// paint only those areas that have changed.

#include "engine/draw/Area.h"
#include "engine/draw/Picture.h"
#include "engine/draw/PixelRows.h"

struct Stroke
{
	// None for a plain colour.
	const Picture* picture = nullptr;
	Picture::Pixel color = 0;
	Area area;
	// From the frame's pixels to those of the picture.
	Affine back;
	// The part of the picture that is shown, in its pixels.
	Box part;
	PixelRows::Tint tint;
	bool glows = false;
	// Pixel by pixel, `back` is just a shift.
	bool fits = false;
	bool hardEdges = false;

	// Nothing beneath it can be seen there.
	bool Covers(const Area& other) const;
	void PaintOn(Picture& frame, const Area& within) const;

private:
	void Copy(Picture& frame, const Area& place) const;
	// Smoothly between the picture's pixels.
	void Sample(Picture& frame, const Area& place) const;
	// Colours the pixels and brings them into the frame.
	void Lay(Picture::Pixel* to, Picture::Pixel* pixels, int count) const;
};
