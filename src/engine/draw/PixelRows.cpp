#pragma GCC optimize("O3")
#include "engine/draw/PixelRows.h"

#include <algorithm>

// The sanitizers cannot follow a choice of function that is made while the program loads.
#if defined(__x86_64__) && defined(__GNUC__) && !defined(__clang__) && !defined(__SANITIZE_ADDRESS__)
#define FOR_EACH_PROCESSOR __attribute__((target_clones("arch=x86-64-v3", "default")))
#else
#define FOR_EACH_PROCESSOR
#endif

namespace PixelRows {

namespace {

constexpr Pixel Even = 0x00ff00ff;

// Two channels are worked on at once in the halves of a number.
inline Pixel Mix(Pixel p00, Pixel p10, Pixel p01, Pixel p11, Pixel x, Pixel y)
{
	Pixel w11 = x * y >> 8, w10 = x - w11, w01 = y - w11, w00 = 256 - x - y + w11;
	Pixel even = (p00 & Even) * w00 + (p10 & Even) * w10 + (p01 & Even) * w01 + (p11 & Even) * w11;
	Pixel odd = (p00 >> 8 & Even) * w00 + (p10 >> 8 & Even) * w10 + (p01 >> 8 & Even) * w01 + (p11 >> 8 & Even) * w11;
	return (even >> 8 & Even) | (odd & ~Even);
}

} // namespace

FOR_EACH_PROCESSOR
void Over(Pixel* __restrict to, const Pixel* __restrict from, int count)
{
	for (int i = 0; i < count; ++i) {
		Pixel top = from[i], alpha = top >> 24, left = 256 - alpha;
		Pixel even = (to[i] & Even) * left >> 8 & Even;
		Pixel odd = (to[i] >> 8 & Even) * left & ~Even;
		to[i] = top + (even | odd);
	}
}

FOR_EACH_PROCESSOR
void Add(Pixel* __restrict to, const Pixel* __restrict from, int count)
{
	auto under = reinterpret_cast<std::uint8_t*>(to);
	auto light = reinterpret_cast<const std::uint8_t*>(from);
	for (int i = 0; i < count * 4; ++i) {
		unsigned sum = under[i] + light[i];
		under[i] = static_cast<std::uint8_t>(sum > 255 ? 255 : sum);
	}
}

FOR_EACH_PROCESSOR
void Stronger(std::uint8_t* __restrict to, const std::uint8_t* __restrict from, int count, int part)
{
	const auto factor = static_cast<std::uint16_t>(part);
	for (int i = 0; i < count; ++i) {
		const auto weakened = static_cast<std::uint8_t>(static_cast<std::uint16_t>(from[i] * factor) >> 8);
		to[i] = to[i] > weakened ? to[i] : weakened;
	}
}

FOR_EACH_PROCESSOR
void Multiply(Pixel* to, const Pixel* from, int count, Tint tint)
{
	Pixel a = tint.a, r = tint.r, g = tint.g, b = tint.b;
	auto part = [](Pixel channel, Pixel factor) { return ((channel & 255) * factor + 128) >> 8; };
	for (int i = 0; i < count; ++i) {
		Pixel p = from[i];
		to[i] = part(p >> 24, a) << 24 | part(p >> 16, r) << 16 | part(p >> 8, g) << 8 | part(p, b);
	}
}

FOR_EACH_PROCESSOR
void Sample(Pixel* __restrict to, const Pixel* __restrict picture, int stride, Line line, int count)
{
	for (int i = 0; i < count; ++i) {
		std::int32_t u = line.u + i * line.du, v = line.v + i * line.dv;
		std::int32_t at = (v >> 16) * stride + (u >> 16);
		to[i] = Mix(
		    picture[at], picture[at + 1], picture[at + stride], picture[at + stride + 1], u >> 8 & 255, v >> 8 & 255);
	}
}

void SampleEdge(Pixel* to, const Pixel* picture, int width, int height, Line line, int count, bool goesOn)
{
	auto pixel = [&](int x, int y) -> Pixel {
		if (goesOn)
			return picture[std::clamp(y, 0, height - 1) * width + std::clamp(x, 0, width - 1)];
		return x >= 0 && y >= 0 && x < width && y < height ? picture[y * width + x] : 0;
	};
	for (int i = 0; i < count; ++i) {
		std::int32_t u = line.u + i * line.du, v = line.v + i * line.dv;
		int x = u >> 16, y = v >> 16;
		to[i] = Mix(pixel(x, y), pixel(x + 1, y), pixel(x, y + 1), pixel(x + 1, y + 1), u >> 8 & 255, v >> 8 & 255);
	}
}

} // namespace PixelRows
