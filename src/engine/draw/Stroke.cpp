#include "engine/draw/Stroke.h"

#include <algorithm>
#include <cstring>

namespace {

constexpr int ChunkSize = 512;

// Places in the picture are counted in 65536ths of a pixel, from the centre of the first.
constexpr std::int64_t One = 65536;

std::int64_t Fixed(float value)
{
	return static_cast<std::int64_t>(value * One + (value < 0 ? -0.5f : 0.5f));
}

// From `low` up to `high`, without `high` itself.
struct Bounds
{
	std::int64_t low;
	std::int64_t high;
	bool Hold(std::int64_t place) const { return place >= low && place < high; }
};

// Some of the samples along a row, without `to` itself.
struct Stretch
{
	int from;
	int to;
};

// One coordinate of the samples along a row: start, start + step, ...
struct Steps
{
	std::int64_t step;
	// For all rows at once: a division takes long.
	double perStep = step ? 1. / static_cast<double>(step) : 0;
	std::int64_t start = 0;
	std::int64_t At(int i) const { return start + i * step; }

	// The part of a stretch that lies within the bounds. It may be empty, but never leaves the stretch.
	Stretch Within(const Bounds& bounds, const Stretch& stretch) const
	{
		if (step == 0)
			return bounds.Hold(start) ? stretch : Stretch{stretch.from, stretch.from};
		const double a = static_cast<double>(bounds.low - start) * perStep;
		const double b = static_cast<double>(bounds.high - start) * perStep;
		int from = static_cast<int>(std::clamp<double>(std::min(a, b), stretch.from, stretch.to));
		int to = static_cast<int>(std::clamp<double>(std::max(a, b) + 2, stretch.from, stretch.to));
		// Reading outside a picture is not a matter of rounding.
		while (from < to && !bounds.Hold(At(from)))
			++from;
		while (from < to && !bounds.Hold(At(to - 1)))
			--to;
		return {from, to};
	}
};

// Where samples show a part of the picture, along a side of this size. A soft edge of the picture fades out, until one
// pixel past the last centre.
Bounds BoundsOf(float from, float to, int size, bool hardEdges)
{
	const bool softFrom = from <= 0 && !hardEdges, softTo = to >= size && !hardEdges;
	return {softFrom ? 1 - One : Fixed(from - 0.5f), softTo ? Fixed(to) : Fixed(to - 0.5f)};
}

// Where samples between this row of the picture and the next show anything.
Bounds ShownBelow(const Picture& picture, int row)
{
	int from = picture.Width(), to = 0;
	for (int y : {row, row + 1}) {
		const Picture::Span& span = picture.SpanOf(std::clamp(y, 0, picture.Height() - 1));
		if (span.from == span.to)
			continue;
		from = std::min(from, span.from);
		to = std::max(to, span.to);
	}
	return from < to ? Bounds{(from - 1) * One, to * One} : Bounds{0, 0};
}

} // namespace

bool Stroke::Covers(const Area& other) const
{
	bool solid = picture ? fits && picture->Solid() && tint.IsPlain() && !glows : color >> 24 == 255;
	return solid && area.Common(other) == other;
}

void Stroke::PaintOn(Picture& frame, const Area& within) const
{
	const Area place = area.Common(within);
	if (place.IsEmpty())
		return;
	if (picture) {
		fits ? Copy(frame, place) : Sample(frame, place);
		return;
	}
	for (int y = place.top; y < place.bottom; ++y)
		PixelRows::Fill(frame.Row(y) + place.left, color, place.Width());
}

void Stroke::Copy(Picture& frame, const Area& place) const
{
	const int shiftX = static_cast<int>(back.origin.x), shiftY = static_cast<int>(back.origin.y);
	const bool plain = tint.IsPlain() && !glows;
	Picture::Pixel chunk[ChunkSize];
	for (int y = place.top; y < place.bottom; ++y) {
		const Picture::Span& span = picture->SpanOf(y + shiftY);
		const Picture::Pixel* from = picture->Row(y + shiftY) + shiftX;
		Picture::Pixel* to = frame.Row(y);
		const int left = std::max(place.left, span.from - shiftX), right = std::min(place.right, span.to - shiftX);
		if (left >= right)
			continue;
		if (plain) {
			const int solidLeft = std::clamp(span.solidFrom - shiftX, left, right);
			const int solidRight = std::clamp(span.solidTo - shiftX, solidLeft, right);
			PixelRows::Over(to + left, from + left, solidLeft - left);
			std::memcpy(to + solidLeft, from + solidLeft, (solidRight - solidLeft) * sizeof(Picture::Pixel));
			PixelRows::Over(to + solidRight, from + solidRight, right - solidRight);
			continue;
		}
		for (int x = left; x < right; x += ChunkSize) {
			const int count = std::min(ChunkSize, right - x);
			std::copy_n(from + x, count, chunk);
			Lay(to + x, chunk, count);
		}
	}
}

void Stroke::Sample(Picture& frame, const Area& place) const
{
	Picture::Pixel chunk[ChunkSize];
	const int width = picture->Width(), height = picture->Height();
	const Bounds partAcross = BoundsOf(part.from.x, part.to.x, width, hardEdges);
	const Bounds partDown = BoundsOf(part.from.y, part.to.y, height, hardEdges);
	Steps across{Fixed(back.right.x)}, down{Fixed(back.right.y)};
	for (int y = place.top; y < place.bottom; ++y) {
		// Counted from the stroke's own edge, every pixel comes out the same, whatever part is painted.
		const Vec2 start = back({area.left + 0.5f, y + 0.5f});
		across.start = Fixed(start.x - 0.5f);
		down.start = Fixed(start.y - 0.5f);
		const auto paint = [&](int from, int to, bool atEdge) {
			for (int i = from; i < to; i += ChunkSize) {
				const int count = std::min(ChunkSize, to - i);
				const PixelRows::Line line{static_cast<std::int32_t>(across.At(i)),
				    static_cast<std::int32_t>(down.At(i)), static_cast<std::int32_t>(across.step),
				    static_cast<std::int32_t>(down.step)};
				if (atEdge)
					PixelRows::SampleEdge(chunk, picture->Row(0), width, height, line, count, hardEdges);
				else
					PixelRows::Sample(chunk, picture->Row(0), width, line, count);
				Lay(frame.Row(y) + area.left + i, chunk, count);
			}
		};

		Stretch shown{place.left - area.left, place.right - area.left};
		shown = down.Within(partDown, across.Within(partAcross, shown));
		// An upright picture is sampled between the same two rows all along.
		if (down.step == 0)
			shown = across.Within(ShownBelow(*picture, static_cast<int>(down.start >> 16)), shown);
		// Where all four pixels around a sample lie in the picture. Before and after that, its edge is near.
		const Stretch inner = down.Within({0, (height - 1) * One}, across.Within({0, (width - 1) * One}, shown));
		paint(shown.from, inner.from, true);
		paint(inner.from, inner.to, false);
		paint(inner.to, shown.to, true);
	}
}

void Stroke::Lay(Picture::Pixel* to, Picture::Pixel* pixels, int count) const
{
	if (!tint.IsPlain())
		PixelRows::Multiply(pixels, count, tint);
	if (glows)
		PixelRows::Add(to, pixels, count);
	else
		PixelRows::Over(to, pixels, count);
}
