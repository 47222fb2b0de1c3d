#ifndef __clang__
#pragma GCC optimize("O3")
#endif
#include "engine/draw/PixelRows.h"

#include <algorithm>
#include <cstring>
#ifdef __x86_64__
#include <immintrin.h>
#endif

// The sanitizers cannot follow a choice of function that is made while the program loads.
#if defined(__x86_64__) && defined(__GNUC__) && !defined(__clang__) && !defined(__SANITIZE_ADDRESS__) &&               \
    !defined(__SANITIZE_THREAD__)
#define FOR_EACH_PROCESSOR __attribute__((target_clones("arch=x86-64-v3", "default")))
#else
#define FOR_EACH_PROCESSOR
#endif

namespace PixelRows {

namespace {

constexpr Pixel EvenBytes = 0x00ff00ff;

// Reckons with two channels at once: those in the even bytes, then those in the odd ones.
inline Pixel Laid(Pixel under, Pixel top)
{
	const Pixel left = 256 - (top >> 24);
	return top + (((under & EvenBytes) * left >> 8 & EvenBytes) | ((under >> 8 & EvenBytes) * left & ~EvenBytes));
}

// Between four pixels, at a place in 65536ths. It is exactly as fine as SampleEights, so that both make the same pixel:
// 64ths from left to right, 32768ths from the upper row to the lower.
inline Pixel Mix(Pixel p00, Pixel p10, Pixel p01, Pixel p11, std::int32_t u, std::int32_t v)
{
	const int x = u >> 10 & 63, y = v >> 1 & 32767;
	Pixel mixed = 0;
	for (int shift = 0; shift < 32; shift += 8) {
		const auto across = [&](Pixel left, Pixel right) {
			return static_cast<int>(left >> shift & 255) * (64 - x) + static_cast<int>(right >> shift & 255) * x;
		};
		const int upper = across(p00, p10), lower = across(p01, p11);
		const int both = upper + (((lower - upper) * y + 16384) >> 15);
		mixed |= static_cast<Pixel>(both >> 6) << shift;
	}
	return mixed;
}

#ifdef __x86_64__
using Eight = std::int32_t __attribute__((vector_size(32)));

// Samples eight pixels at a time and tells how many it has done. The compiler would fetch the four neighbours one by
// one; here they come in pairs, which more than halves the cost of everything that grows or turns.
__attribute__((target("avx2"))) int SampleEights(Pixel* to, const Pixel* picture, int stride, Line line, int count)
{
	// Brings the same channel of a left and a right pixel side by side.
	const __m256i byChannel =
	    _mm256_broadcastsi128_si256(_mm_setr_epi8(0, 4, 1, 5, 2, 6, 3, 7, 8, 12, 9, 13, 10, 14, 11, 15));
	constexpr int Twice = 0x00010001; // in both halves of a number
	const Eight numbers = {0, 1, 2, 3, 4, 5, 6, 7};
	Eight u = line.u + numbers * line.du, v = line.v + numbers * line.dv;
	int done = 0;
	for (; done + 8 <= count; done += 8) {
		const Eight places = (v >> 16) * stride + (u >> 16);
		int at[8];
		std::memcpy(at, &places, sizeof at);
		const Eight x = u >> 10 & 63, y = v >> 1 & 32767;
		// The weights of left and right, as two bytes, and that of the lower row.
		const auto across = reinterpret_cast<__m256i>((64 - x + (x << 8)) * Twice);
		const auto down = reinterpret_cast<__m256i>(y * Twice);
		// Registers are unpacked by halves: first the pixels 0, 1, 4 and 5, then 2, 3, 6 and 7.
		__m256i halves[2];
		for (int half = 0; half < 2; ++half) {
			__m256i rows[2];
			for (int row = 0; row < 2; ++row) {
				long long pairs[4];
				for (int i = 0; i < 4; ++i)
					std::memcpy(&pairs[i], picture + row * stride + at[half * 2 + i % 2 + i / 2 * 4], sizeof pairs[i]);
				rows[row] = _mm256_maddubs_epi16(
				    _mm256_shuffle_epi8(_mm256_setr_epi64x(pairs[0], pairs[1], pairs[2], pairs[3]), byChannel),
				    half ? _mm256_unpackhi_epi32(across, across) : _mm256_unpacklo_epi32(across, across));
			}
			const __m256i towardsLower = _mm256_mulhrs_epi16(_mm256_sub_epi16(rows[1], rows[0]),
			    half ? _mm256_unpackhi_epi32(down, down) : _mm256_unpacklo_epi32(down, down));
			halves[half] = _mm256_srli_epi16(_mm256_add_epi16(rows[0], towardsLower), 6);
		}
		_mm256_storeu_si256(reinterpret_cast<__m256i*>(to + done), _mm256_packus_epi16(halves[0], halves[1]));
		u += line.du * 8;
		v += line.dv * 8;
	}
	return done;
}
#endif

} // namespace

FOR_EACH_PROCESSOR
void Over(Pixel* __restrict to, const Pixel* __restrict from, int count)
{
	for (int i = 0; i < count; ++i)
		to[i] = Laid(to[i], from[i]);
}

FOR_EACH_PROCESSOR
void Set(Pixel* to, Pixel color, int count)
{
	for (int i = 0; i < count; ++i)
		to[i] = color;
}

FOR_EACH_PROCESSOR
void Fill(Pixel* to, Pixel color, int count)
{
	if (color >> 24 == 255)
		return Set(to, color, count);
	for (int i = 0; i < count; ++i)
		to[i] = Laid(to[i], color);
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
void Multiply(Pixel* pixels, int count, Tint tint)
{
	const std::uint16_t factors[4] = {tint.b, tint.g, tint.r, tint.a};
	auto channels = reinterpret_cast<std::uint8_t*>(pixels);
	for (int i = 0; i < count; ++i, channels += 4)
		for (int k = 0; k < 4; ++k)
			channels[k] = static_cast<std::uint8_t>(static_cast<std::uint16_t>(channels[k] * factors[k] + 128) >> 8);
}

FOR_EACH_PROCESSOR
void Sample(Pixel* __restrict to, const Pixel* __restrict picture, int stride, Line line, int count)
{
#ifdef __x86_64__
	if (count >= 8 && __builtin_cpu_supports("avx2")) {
		if (SampleEights(to, picture, stride, line, count) < count) {
			const int last = count - 8;
			SampleEights(
			    to + last, picture, stride, {line.u + last * line.du, line.v + last * line.dv, line.du, line.dv}, 8);
		}
		return;
	}
#endif
	for (int i = 0; i < count; ++i) {
		std::int32_t u = line.u + i * line.du, v = line.v + i * line.dv;
		std::int32_t at = (v >> 16) * stride + (u >> 16);
		to[i] = Mix(picture[at], picture[at + 1], picture[at + stride], picture[at + stride + 1], u, v);
	}
}

FOR_EACH_PROCESSOR
void AddShare(float* __restrict sums, const Pixel* __restrict row, int count, float share)
{
	auto channels = reinterpret_cast<const std::uint8_t*>(row);
	for (int i = 0; i < count * 4; ++i)
		sums[i] += channels[i] * share;
}

FOR_EACH_PROCESSOR
void Round(Pixel* __restrict to, const float* __restrict sums, int count)
{
	auto channels = reinterpret_cast<std::uint8_t*>(to);
	for (int i = 0; i < count * 4; ++i)
		channels[i] = static_cast<std::uint8_t>(static_cast<int>(sums[i] + 0.5f));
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
		to[i] = Mix(pixel(x, y), pixel(x + 1, y), pixel(x, y + 1), pixel(x + 1, y + 1), u, v);
	}
}

} // namespace PixelRows
