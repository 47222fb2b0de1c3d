/*
 * Turns boxes in other units into rectangles of whole pixels. Each way maps corners to pixels and
 * clamps them before the cast to int; they differ in rounding outwards, to the nearest edge, or to
 * a given size around the middle.
 */
#include "engine/draw/Area.h"

namespace {

// What lies far outside of every frame is brought nearer, so that it fits into an int.
float Near(float pixel)
{
	return std::clamp(pixel, -1e6f, 1e6f);
}

int Whole(float pixel)
{
	return static_cast<int>(std::round(Near(pixel)));
}

} // namespace

Area Area::Around(const Affine& toPixels, const Box& box, float margin)
{
	// All four corners, since in a turned box any of them may be the outermost.
	const Vec2 corners[] = {
	    toPixels(box.from), toPixels({box.to.x, box.from.y}), toPixels(box.to), toPixels({box.from.x, box.to.y})};
	const auto [left, right] = std::ranges::minmax(corners, {}, &Vec2::x);
	const auto [top, bottom] = std::ranges::minmax(corners, {}, &Vec2::y);
	// With a margin of 1, 2.3 to 5.2 becomes 1 to 7.
	const auto down = [&](float pixel) { return static_cast<int>(std::floor(Near(pixel - margin))); };
	const auto up = [&](float pixel) { return static_cast<int>(std::ceil(Near(pixel + margin))); };
	return {down(left.x), down(top.y), up(right.x), up(bottom.y)};
}

Area Area::Nearest(const Affine& toPixels, const Box& box)
{
	const Vec2 a = toPixels(box.from), b = toPixels(box.to);
	return {Whole(std::min(a.x, b.x)), Whole(std::min(a.y, b.y)), Whole(std::max(a.x, b.x)), Whole(std::max(a.y, b.y))};
}

Area Area::Centered(const Affine& toPixels, const Box& box, Vec2 pixels)
{
	const int width = Whole(pixels.x), height = Whole(pixels.y);
	const Vec2 corners = toPixels(box.from) + toPixels(box.to);
	// Twice the middle: for 10 to 15 and 4 pixels, (25 - 4) / 2 rounds to 11, giving 11 to 15.
	const int left = Whole((corners.x - static_cast<float>(width)) / 2);
	const int top = Whole((corners.y - static_cast<float>(height)) / 2);
	return {left, top, left + width, top + height};
}
