#pragma once

// The innermost loops of drawing, one row of pixels at a time. They are written so that the compiler can work on eight
// pixels at once; SDL's own software drawing takes ten times as long for a turned sprite.

#include "engine/draw/Picture.h"

#include <cstdint>

namespace PixelRows {

using Pixel = Picture::Pixel;

// Factors for alpha, red, green and blue; 256 leaves a channel as it is.
struct Tint
{
	std::uint16_t a = 256;
	std::uint16_t r = 256;
	std::uint16_t g = 256;
	std::uint16_t b = 256;
	bool operator==(const Tint&) const = default;
	bool IsPlain() const { return *this == Tint{}; }
};

// A line through a picture, in 65536ths of a pixel: where it starts, and its step for each pixel drawn.
struct Line
{
	std::int32_t u;
	std::int32_t v;
	std::int32_t du;
	std::int32_t dv;
};

// Lays pixels over others, or adds their light.
void Over(Pixel* to, const Pixel* from, int count);
void Add(Pixel* to, const Pixel* from, int count);
// Lays one colour over them; `Set` leaves nothing of what was there.
void Fill(Pixel* to, Pixel color, int count);
void Set(Pixel* to, Pixel color, int count);
void Multiply(Pixel* pixels, int count, Tint tint);
// For stencils of one byte a pixel: keeps the stronger of each two, the new one weakened to `part` 256ths.
void Stronger(std::uint8_t* to, const std::uint8_t* from, int count, int part);
// For resizing, with four floats a pixel: adds a share of a row to them, and makes pixels of them.
void AddShare(float* sums, const Pixel* row, int count, float share);
void Round(Pixel* to, const float* sums, int count);
// Smooth samples along a line. Every sample needs its four neighbours inside the picture.
void Sample(Pixel* to, const Pixel* picture, int stride, Line line, int count);
// The same near the edges. Outside the picture there is nothing, or the edge goes on.
void SampleEdge(Pixel* to, const Pixel* picture, int width, int height, Line line, int count, bool goesOn);

} // namespace PixelRows
