/*
 * Gathers letters as one byte of coverage per pixel, can spread them by a disc, and lastly blends
 * them in one colour over a picture. Adding and shifting stretch `from` and `to` around the rows
 * in use, so that later steps skip the empty ones.
 */
#include "engine/draw/Stencil.h"

#include "engine/draw/PixelRows.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <SDL_surface.h>

void Stencil::Add(const SDL_Surface& letters, int left, int top)
{
	for (int y = std::max(0, -top); y < std::min(letters.h, height - top); ++y) {
		auto pixels =
		    reinterpret_cast<const std::uint32_t*>(static_cast<const char*>(letters.pixels) + y * letters.pitch);
		std::uint8_t* row = Row(top + y);
		// The top byte is the letter's alpha. The stronger value stays, so overlapping letters do
		// not add up.
		for (int x = std::max(0, -left); x < std::min(letters.w, width - left); ++x)
			row[left + x] = std::max(row[left + x], static_cast<std::uint8_t>(pixels[x] >> 24));
	}
}

// The disc is laid row by row: its inside as one smear to the left and right, which grows from row to row, and only its
// soft rim pixel by pixel.
Stencil Stencil::Widened(float radius) const
{
	Stencil wide(width, height), smeared = *this;
	int smear = 0;
	// Must go from the rim to the middle: `smeared` can only grow, and the disc's rows get wider
	// that way.
	for (int dy = static_cast<int>(std::ceil(radius)); dy >= 0; --dy) {
		// Falls from whole to nothing between radius - 0.5 and radius + 0.5. With radius 2, the
		// middle row has 256 at 0 and 1, 128 at 2 and 0 at 3.
		const auto partAt = [&](int dx) {
			const float away = std::hypot(static_cast<float>(dx), static_cast<float>(dy));
			return static_cast<int>(std::clamp(radius + 0.5f - away, 0.f, 1.f) * Whole);
		};
		int dx = 0;
		for (; partAt(dx) == Whole; ++dx) {
			if (dx > smear) {
				smeared.Lay(*this, ++smear, 0, Whole);
				smeared.Lay(*this, -smear, 0, Whole);
			}
		}
		for (const int y : {dy, -dy}) {
			if (dx > 0)
				wide.Lay(smeared, 0, y, Whole);
			for (int rim = dx; partAt(rim) > 0; ++rim) {
				wide.Lay(*this, rim, y, partAt(rim));
				wide.Lay(*this, -rim, y, partAt(rim));
			}
		}
	}
	return wide;
}

void Stencil::Colour(Picture& picture, Color color)
{
	std::vector<Picture::Pixel> row(width);
	std::array<Picture::Pixel, 256> shades;
	for (int i = 0; i < 256; ++i)
		shades[i] = Picture::Pack(color.WithAlpha(color.a * i / 255.f));
	for (int y = from; y < to; ++y) {
		std::transform(Row(y), Row(y) + width, row.begin(), [&](std::uint8_t c) { return shades[c]; });
		PixelRows::Over(picture.Row(y), row.data(), width);
	}
}

// Counts the row as used, even if it is only read; `y` must be from 0 to height - 1.
std::uint8_t* Stencil::Row(int y)
{
	from = std::min(from, y);
	to = std::max(to, y + 1);
	return cover.data() + static_cast<std::size_t>(y) * width;
}

// The margins are wider than any shift, so the rows can be taken as one.
void Stencil::Lay(const Stencil& other, int dx, int dy, int part)
{
	const int shift = dy * width + dx, size = static_cast<int>(cover.size());
	// Keeps the target inside `cover`: with width 10, dy -1 and dx -2 the shift is -12, so reading
	// starts at 12 or later. An empty stencil has `from` = height and `to` = 0 and ends below.
	const int first = std::max(other.from * width, -shift), last = std::min(other.to * width, size - shift);
	if (first >= last)
		return;
	PixelRows::Stronger(cover.data() + first + shift, other.cover.data() + first, last - first, part);
	from = std::min(from, std::max(other.from + dy, 0));
	to = std::max(to, std::min(other.to + dy, height));
}
