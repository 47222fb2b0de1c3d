/*
 * Cuts a bordered picture and the panel it fills into three by three parts each. `Of` prefers a
 * copy at the panel's own density, with both grids on whole pixels; where `Copy` yields none, it
 * divides the picture from `Near` instead. `PiecesIn` turns the two grids into one scaling per
 * part, cut down to the area shown.
 */
#include "engine/draw/Panel.h"

#include <algorithm>
#include <cmath>

namespace {

// `scale` pixels for a unit of the borders. If they find no room they shrink together.
Panel::Grid Divide(const Sprite::Slice& borders, Vec2 pixels, Vec2 scale, bool whole)
{
	const auto fit = [&](float value) { return whole ? std::round(value) : value; };
	const auto cut = [&](float first, float last, float length) -> Panel::Cuts {
		length = fit(length);
		const float shrink = std::min(1.f, length / std::max(first + last, 1e-3f));
		const float head = fit(first * shrink);
		// Rounding can make the borders overlap: 10 and 10 in 15 pixels shrink to 7.5 each and
		// round to 8, so the second cut would land at 7. Held at 8, it leaves the middle empty
		// rather than negative.
		return {0, head, std::max(head, length - fit(last * shrink)), length};
	};
	return {cut(borders.left * scale.x, borders.right * scale.x, pixels.x),
	    cut(borders.top * scale.y, borders.bottom * scale.y, pixels.y)};
}

// Takes out of the middle what is more than `most` pixels.
Panel::Cuts Shortened(const Panel::Cuts& cuts, float most)
{
	// Cuts of 0, 10, 90, 100 with `most` at 30 have 50 to spare and become 0, 10, 40, 50. A middle
	// that had any width keeps up to one pixel, so that there is something to stretch.
	const float spare = std::max(cuts[2] - cuts[1] - std::max(std::round(most), 1.f), 0.f);
	return {0, cuts[1], cuts[2] - spare, cuts[3] - spare};
}

// Each part of the picture in its new size.
Picture Resized(const Picture& picture, const Panel::Grid& from, const Panel::Grid& to)
{
	Picture made(static_cast<int>(to.Size().x), static_cast<int>(to.Size().y));
	for (int row = 0; row < 3; ++row)
		for (int column = 0; column < 3; ++column) {
			const Box old = from.Part(column, row), place = to.Part(column, row);
			const int left = static_cast<int>(place.from.x), top = static_cast<int>(place.from.y);
			const int width = static_cast<int>(place.Size().x), height = static_cast<int>(place.Size().y);
			if (width == 0 || height == 0)
				continue;
			const Picture part = picture.Resized(width, height, old.from.x, old.from.y, old.to.x, old.to.y);
			for (int y = 0; y < height; ++y)
				std::copy_n(part.Row(y), width, made.Row(top + y) + left);
		}
	made.Finish();
	return made;
}

} // namespace

Panel Panel::Of(Sprite::Art& art, Vec2 units, float density)
{
	const Sprite::Slice& borders = art.slice;
	const Grid target = Divide(borders, units * density, {density, density}, true);
	// The middle of the copy is no larger than the picture's own: from there on it is stretched.
	const Vec2 middle = art.size - Vec2{borders.left + borders.right, borders.top + borders.bottom};
	const Grid source{Shortened(target.x, middle.x * density), Shortened(target.y, middle.y * density)};
	const auto make = [&] {
		const float scale = art.pixelsPerUnit;
		return Resized(*art.Master(), Divide(borders, art.size * scale, {scale, scale}, false), source);
	};
	// The same size at another density has other borders.
	const Vec2 size = source.Size();
	if (const Picture* copy = art.Copy(static_cast<int>(size.x), static_cast<int>(size.y), art.size * density, make))
		return {copy, source, target, true};

	const Picture* near = art.Near(art.size.x * density, art.size.y * density);
	const Vec2 pixels = near->Size();
	// Here the target is measured in this picture's pixels, not at `density`: 4 units at a scale
	// of 3 make 12. Whoever places the panel must go by `target.Size()`.
	const Vec2 scale{pixels.x / art.size.x, pixels.y / art.size.y};
	return {near, Divide(borders, pixels, scale, false), Divide(borders, units * scale, scale, false), false};
}

std::vector<Panel::Piece> Panel::PiecesIn(const Box& shown) const
{
	std::vector<Piece> pieces;
	for (int row = 0; row < 3; ++row)
		for (int column = 0; column < 3; ++column) {
			const Box from = source.Part(column, row), to = target.Part(column, row);
			const Vec2 start{std::max(to.from.x, shown.from.x), std::max(to.from.y, shown.from.y)};
			const Vec2 end{std::min(to.to.x, shown.to.x), std::min(to.to.y, shown.to.y)};
			const Vec2 size = from.Size();
			// An empty source part would lead to a division by zero below.
			if (size.x <= 0 || size.y <= 0 || start.x >= end.x || start.y >= end.y)
				continue;
			// A part from 10 to 30 that becomes 10 to 90 is scaled by 4 with its origin at -30, so
			// 50 on the panel leads back to 20.
			const Vec2 by{to.Size().x / size.x, to.Size().y / size.y};
			const Vec2 origin = to.from - from.from * by;
			const auto back = [&](Vec2 at) { return Vec2{(at.x - origin.x) / by.x, (at.y - origin.y) / by.y}; };
			pieces.push_back({{{by.x, 0}, {0, by.y}, origin}, {back(start), back(end)}});
		}
	return pieces;
}
