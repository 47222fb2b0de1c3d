#pragma once

// A flat placement: turns, stretches and moves points. Drawing uses it to get from an object's own units to pixels.

#include "engine/core/Vec.h"

#include <cmath>

struct Affine
{
	// Where the unit steps to the right and up lead, and where the origin lies.
	Vec2 right{1, 0};
	Vec2 up{0, 1};
	Vec2 origin;

	Vec2 operator()(Vec2 p) const { return right * p.x + up * p.y + origin; }
	Affine operator*(const Affine& inner) const
	{
		return {
		    right * inner.right.x + up * inner.right.y, right * inner.up.x + up * inner.up.y, (*this)(inner.origin)};
	}
	float Area() const { return right.x * up.y - right.y * up.x; }
	// None of a flattened placement (scale 0): the result then maps everything to the origin.
	Affine Inverse() const
	{
		float area = Area();
		if (std::abs(area) < 1e-12f)
			return {{}, {}, {}};
		Affine back{{up.y / area, -right.y / area}, {-up.x / area, right.x / area}, {}};
		back.origin = back(origin) * -1;
		return back;
	}
	static Affine Move(Vec2 by) { return {{1, 0}, {0, 1}, by}; }
	static Affine Turn(float degrees)
	{
		float angle = degrees * 0.017453292f;
		return {{std::cos(angle), std::sin(angle)}, {-std::sin(angle), std::cos(angle)}, {}};
	}
};

// A rectangle in units, y up.
struct Box
{
	Vec2 from;
	Vec2 to;

	static Box Around(Vec2 center, Vec2 size) { return {center - size * 0.5f, center + size * 0.5f}; }
	Vec2 Size() const { return to - from; }
	Vec2 Center() const { return (from + to) * 0.5f; }
	bool Contains(Vec2 p) const { return p.x >= from.x && p.x < to.x && p.y >= from.y && p.y < to.y; }
};
