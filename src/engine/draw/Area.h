#pragma once

// A rectangle of pixels, y down; `right` and `bottom` lie just outside.

#include "engine/core/Affine.h"

#include <algorithm>

struct Area
{
	int left = 0;
	int top = 0;
	int right = 0;
	int bottom = 0;

	// All that a box touches, and so much more around it. `toPixels` leads there from the box's units.
	static Area Around(const Affine& toPixels, const Box& box, float margin);
	// For an upright box: with each edge where the nearest pixel begins, or so many pixels in its middle.
	static Area Nearest(const Affine& toPixels, const Box& box);
	static Area Centered(const Affine& toPixels, const Box& box, Vec2 pixels);

	bool operator==(const Area&) const = default;
	int Width() const { return right - left; }
	int Height() const { return bottom - top; }
	bool IsEmpty() const { return left >= right || top >= bottom; }
	Area Common(const Area& other) const
	{
		return {std::max(left, other.left), std::max(top, other.top), std::min(right, other.right),
		    std::min(bottom, other.bottom)};
	}
};
