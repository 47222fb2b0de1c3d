/*
 * Reads, makes, resizes and saves pictures whose channels are already multiplied by alpha. Files
 * are converted on the way in and divided by alpha again on the way out. `Finish` derives the
 * spans, the solid flags and a new serial from the pixels; `Load` and `Resized` end with it, while
 * the public constructor and `Set` leave it to the caller.
 */
#include "engine/draw/Picture.h"

#include "engine/draw/PixelRows.h"

#include <algorithm>
#include <atomic>
#include <cstring>
#include <numeric>
#include <SDL_image.h>

namespace {

struct SurfaceEnd
{
	void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, SurfaceEnd>;

// The same colour, multiplied by its alpha.
Picture::Pixel Multiplied(std::uint32_t pixel)
{
	std::uint32_t alpha = pixel >> 24;
	// Red and blue are multiplied together, 16 bits apart; even 255 * 255 + 128 fits, so neither
	// spills into the other. Adding 128 and then the upper byte divides by 255 with rounding: 255
	// at alpha 128 gives 128.
	std::uint32_t redBlue = (pixel & 0xff00ff) * alpha + 0x800080;
	std::uint32_t green = (pixel >> 8 & 0xff) * alpha + 0x80;
	redBlue = (redBlue + (redBlue >> 8 & 0xff00ff)) >> 8 & 0xff00ff;
	green = (green + (green >> 8)) & 0xff00;
	return alpha << 24 | redBlue | green;
}

// How much each old column (or row) adds to each new one.
struct Share
{
	int first = 0;
	// They add up to 1, so an even area keeps its colour.
	std::vector<float> parts;
};

// `from` and `to` are in old pixels. Four pixels made into two have a step of 2, and each new one
// takes half of two old ones. Two made into four have a step of 0.5 but a window of 1: the second
// new pixel spans 0.25 to 1.25 and takes 0.75 and 0.25.
std::vector<Share> Shares(int oldSize, int newSize, float from, float to)
{
	std::vector<Share> shares(newSize);
	float step = (to - from) / newSize;
	// Narrower than an old pixel, the window still spans one: that is the smooth enlargement.
	float reach = std::max(step, 1.f) / 2;
	for (int i = 0; i < newSize; ++i) {
		float center = from + (i + 0.5f) * step;
		int first = static_cast<int>(std::floor(center - reach));
		int last = static_cast<int>(std::ceil(center + reach));
		Share& share = shares[i];
		share.first = std::clamp(first, 0, oldSize - 1);
		share.parts.assign(std::clamp(last, share.first + 1, oldSize) - share.first, 0);
		float sum = 0;
		for (int k = first; k < last; ++k) {
			float part = std::min(center + reach, k + 1.f) - std::max(center - reach, static_cast<float>(k));
			if (part <= 0)
				continue;
			// What the window covers beyond the picture counts for the pixel at its edge, so
			// borders do not fade.
			std::size_t place = std::clamp<int>(k - share.first, 0, share.parts.size() - 1);
			share.parts[place] += part;
			sum += part;
		}
		for (float& part : share.parts)
			part /= sum;
	}
	return shares;
}

// An empty row ends with `from` and `to` both at `width`. Of equally long solid parts the first is
// kept.
Picture::Span SpanIn(const Picture::Pixel* row, int width)
{
	const auto isSolid = [&](int x) { return row[x] >> 24 == 255; };
	Picture::Span span{.from = 0, .to = width};
	while (span.from < span.to && !row[span.from])
		++span.from;
	while (span.to > span.from && !row[span.to - 1])
		--span.to;
	for (int x = span.from; x < span.to;) {
		const int start = x;
		// Solid parts are mostly long: eight pixels at once.
		while (x + 8 <= span.to && std::accumulate(row + x, row + x + 8, ~0u, std::bit_and()) >> 24 == 255)
			x += 8;
		// Finishes what the steps of eight left over: a block with a single translucent pixel
		// fails as a whole.
		while (x < span.to && isSolid(x))
			++x;
		if (x - start > span.solidTo - span.solidFrom) {
			span.solidFrom = start;
			span.solidTo = x;
		}
		while (x < span.to && !isSolid(x))
			++x;
	}
	return span;
}

} // namespace

Picture::Picture(int width, int height, Color color) : Picture(width, height, Unwritten())
{
	PixelRows::Set(pixels.data(), Pack(color), static_cast<int>(pixels.size()));
}

// Sizes below 1 become 1, so there is always a first row and column. `this->` matters, because the
// bare names are the unclamped parameters.
Picture::Picture(int width, int height, Unwritten)
    : width(std::max(width, 1)),
      height(std::max(height, 1)),
      pixels(static_cast<std::size_t>(this->width) * this->height)
{}

std::unique_ptr<Picture> Picture::Load(const std::string& path)
{
	Surface surface(IMG_Load(path.c_str()));
	if (!surface)
		return nullptr;
	// Three bytes a pixel without alpha can be copied as they are; other formats first become ARGB
	// and are then multiplied.
	bool plain = surface->format->format == SDL_PIXELFORMAT_RGB24;
	if (!plain && surface->format->format != SDL_PIXELFORMAT_ARGB8888)
		surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_ARGB8888, 0));
	if (!surface)
		return nullptr;
	std::unique_ptr<Picture> picture(new Picture(surface->w, surface->h, Unwritten()));
	for (int y = 0; y < surface->h; ++y) {
		// Rows of a surface may be padded, so each is found by `pitch` and not by its width.
		auto bytes = static_cast<const std::uint8_t*>(surface->pixels) + y * surface->pitch;
		Pixel* to = picture->Row(y);
		if (plain)
			for (int x = 0; x < surface->w; ++x, bytes += 3)
				to[x] = 0xff000000u | bytes[0] << 16 | bytes[1] << 8 | bytes[2];
		else
			std::transform(reinterpret_cast<const std::uint32_t*>(bytes),
			    reinterpret_cast<const std::uint32_t*>(bytes) + surface->w, to, Multiplied);
	}
	picture->Finish();
	return picture;
}

bool Picture::SavePng(const std::string& path) const
{
	Surface surface(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888));
	if (!surface)
		return false;
	for (int y = 0; y < height; ++y) {
		auto to = reinterpret_cast<std::uint32_t*>(static_cast<char*>(surface->pixels) + y * surface->pitch);
		for (int x = 0; x < width; ++x) {
			std::uint32_t pixel = Row(y)[x], alpha = pixel >> 24;
			to[x] = alpha << 24;
			// Alpha 0 stays black, as nothing could be divided by it. A channel may exceed its
			// alpha where light was added, hence the limit of 255.
			for (int shift = 0; alpha && shift < 24; shift += 8)
				to[x] |= std::min((pixel >> shift & 0xff) * 255 / alpha, 255u) << shift;
		}
	}
	return IMG_SavePNG(surface.get(), path.c_str()) == 0;
}

Picture::Pixel Picture::Pack(Color color)
{
	float alpha = std::clamp(color.a, 0.f, 1.f);
	// Limits the product and not the colour: red 1.5 at alpha 0.5 gives 191 beside an alpha of
	// 128.
	auto channel = [](float value) { return static_cast<Pixel>(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); };
	return channel(alpha) << 24 | channel(color.r * alpha) << 16 | channel(color.g * alpha) << 8 |
	    channel(color.b * alpha);
}

Color Picture::At(int x, int y) const
{
	Pixel pixel = Row(y)[x];
	float alpha = static_cast<float>(pixel >> 24);
	if (alpha == 0)
		return {0, 0, 0, 0};
	return {(pixel >> 16 & 0xff) / alpha, (pixel >> 8 & 0xff) / alpha, (pixel & 0xff) / alpha, alpha / 255};
}

void Picture::Set(int x, int y, Color color)
{
	Row(y)[x] = Pack(color);
}

Picture Picture::Resized(int newWidth, int newHeight, float left, float top, float right, float bottom) const
{
	Picture result(newWidth, newHeight, Unwritten());
	// Goes by the size of `result`, which is at least 1, since `Shares` divides by it.
	auto columns = Shares(width, result.width, left, right);
	auto rows = Shares(height, result.height, top, bottom);

	// First down, then across: whole rows are added to each other quickly.
	using Channels = float __attribute__((vector_size(4 * sizeof(float))));
	// Just the old columns that some new one needs are summed, so index 0 of `sums` stands for the
	// old column `from`.
	const int from = columns.front().first;
	const int count = columns.back().first + static_cast<int>(columns.back().parts.size()) - from;
	std::vector<Channels> sums(count), means(result.width);
	for (int y = 0; y < result.height; ++y) {
		std::memset(sums.data(), 0, sums.size() * sizeof(Channels));
		int row = rows[y].first;
		for (const float part : rows[y].parts)
			PixelRows::AddShare(reinterpret_cast<float*>(sums.data()), Row(row++) + from, count, part);
		for (int x = 0; x < result.width; ++x) {
			Channels mean{};
			const Channels* sum = &sums[columns[x].first - from];
			for (const float part : columns[x].parts)
				mean += *sum++ * part;
			means[x] = mean;
		}
		// Means of bytes stay within 0 to 255, so rounding needs no limits.
		PixelRows::Round(result.Row(y), reinterpret_cast<const float*>(means.data()), result.width);
	}
	result.Finish();
	return result;
}

void Picture::Finish()
{
	static std::atomic<std::uint64_t> last = 0;
	// Counted atomically, so that pictures finished on several threads get different numbers. The
	// count begins at 1; 0 marks a picture that was never finished.
	serial = ++last;
	spans.clear();
	for (int y = 0; y < height; ++y)
		spans.push_back(SpanIn(Row(y), width));
	const auto isSolid = [&](const Span& span) { return span.solidTo - span.solidFrom == width; };
	const auto isSolidColumn = [&](int x) {
		// Goes by the longest solid part of each row; an opaque pixel outside it does not count.
		return std::ranges::all_of(spans, [&](const Span& span) { return span.solidFrom <= x && span.solidTo > x; });
	};
	solid = std::ranges::all_of(spans, isSolid);
	// One opaque side out of the four is enough.
	solidEdge = isSolid(spans.front()) || isSolid(spans.back()) || isSolidColumn(0) || isSolidColumn(width - 1);
}
