#include "engine/draw/Stroke.h"

#include <algorithm>
#include <cstring>

namespace {

constexpr int ChunkSize = 512;

// One coordinate of the samples along a row, in 65536ths: start, start + step, ...
struct Steps
{
	std::int64_t step;
	double perStep;

	explicit Steps(std::int64_t step) : step(step), perStep(step ? 1. / static_cast<double>(step) : 0) {}

	// Narrows [from, to) to those samples that lie in [low, high).
	void Limit(std::int64_t start, std::int64_t low, std::int64_t high, int& from, int& to) const
	{
		auto inside = [&](int i) { return start + i * step >= low && start + i * step < high; };
		if (from >= to)
			return;
		if (step == 0) {
			if (!inside(0))
				to = from;
			return;
		}
		double a = static_cast<double>(low - start) * perStep, b = static_cast<double>(high - start) * perStep;
		from = std::max(from, static_cast<int>(std::clamp(std::min(a, b), -1e9, 1e9)));
		to = std::min(to, static_cast<int>(std::clamp(std::max(a, b), -1e9, 1e9)) + 2);
		// Reading outside a picture is not a matter of rounding.
		while (from < to && !inside(from))
			++from;
		while (from < to && !inside(to - 1))
			--to;
	}
};

std::int64_t Fixed(float value)
{
	return static_cast<std::int64_t>(value * 65536 + (value < 0 ? -0.5f : 0.5f));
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
	const Steps across(Fixed(back.right.x)), down(Fixed(back.right.y));
	const int width = picture->Width(), height = picture->Height();
	// A sample lies between the centres of four pixels. At soft edges it may lie half outside.
	const auto low = [&](float edge) { return edge <= 0 && !hardEdges ? Fixed(-1) + 1 : Fixed(edge - 0.5f); };
	const auto high = [&](float edge, int size) {
		return edge >= size && !hardEdges ? Fixed(edge) : Fixed(edge - 0.5f);
	};
	const std::int64_t lowU = low(part.from.x), highU = high(part.to.x, width);
	const std::int64_t lowV = low(part.from.y), highV = high(part.to.y, height);
	for (int y = place.top; y < place.bottom; ++y) {
		// Counted from the stroke's own edge, every pixel comes out the same, whatever part is painted.
		const Vec2 start = back({area.left + 0.5f, y + 0.5f});
		const std::int64_t u = Fixed(start.x - 0.5f), v = Fixed(start.y - 0.5f);
		int from = place.left - area.left, to = place.right - area.left;
		across.Limit(u, lowU, highU, from, to);
		down.Limit(v, lowV, highV, from, to);
		// An upright picture is sampled between the same two rows all along, and only where they show anything.
		if (down.step == 0 && from < to) {
			const Picture::Span& upper = picture->SpanOf(std::clamp(static_cast<int>(v >> 16), 0, height - 1));
			const Picture::Span& lower = picture->SpanOf(std::clamp(static_cast<int>(v >> 16) + 1, 0, height - 1));
			const bool upperEmpty = upper.from == upper.to, lowerEmpty = lower.from == lower.to;
			if (upperEmpty && lowerEmpty)
				continue;
			const int shownTo = std::max(upperEmpty ? 0 : upper.to, lowerEmpty ? 0 : lower.to);
			across.Limit(u, Fixed(std::min(upper.from, lower.from) - 1.f), Fixed(shownTo + 0.f), from, to);
		}
		// Between these, all four neighbours lie in the picture.
		int inFrom = from, inTo = to;
		across.Limit(u, 0, Fixed(width - 1.f), inFrom, inTo);
		down.Limit(v, 0, Fixed(height - 1.f), inFrom, inTo);
		if (inFrom >= inTo)
			inFrom = inTo = to;
		for (int i = from; i < to;) {
			const bool inside = i >= inFrom && i < inTo;
			const int end = std::min(inside ? inTo : i < inFrom ? inFrom : to, i + ChunkSize);
			const PixelRows::Line line{static_cast<std::int32_t>(u + i * across.step),
			    static_cast<std::int32_t>(v + i * down.step), static_cast<std::int32_t>(across.step),
			    static_cast<std::int32_t>(down.step)};
			if (inside)
				PixelRows::Sample(chunk, picture->Row(0), width, line, end - i);
			else
				PixelRows::SampleEdge(chunk, picture->Row(0), width, height, line, end - i, hardEdges);
			Lay(frame.Row(y) + area.left + i, chunk, end - i);
			i = end;
		}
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
