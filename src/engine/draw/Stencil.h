#pragma once

// How strongly each pixel is covered by letters, before they get their colour. A widened one is what their border or
// bolder letters cover.

#include "engine/draw/Picture.h"

#include <cstdint>
#include <vector>

struct SDL_Surface;

class Stencil
{
public:
	Stencil(int width, int height) : width(width), height(height), cover(static_cast<std::size_t>(width) * height) {}

	// Letters as SDL has drawn them, with their upper left corner there.
	void Add(const SDL_Surface& letters, int left, int top);
	void Add(const Stencil& other) { Lay(other, 0, 0, Whole); }
	// Every pixel becomes the strongest within a disc around it.
	Stencil Widened(float radius) const;
	// Lays its colour over a picture of the same size.
	void Colour(Picture& picture, Color color);

private:
	static constexpr int Whole = 256;

	std::uint8_t* Row(int y);
	void Lay(const Stencil& other, int dx, int dy, int part);

	int width;
	int height;
	// Only these rows have letters.
	int from = height;
	int to = 0;
	std::vector<std::uint8_t> cover;
};
