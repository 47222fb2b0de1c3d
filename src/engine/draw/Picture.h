#pragma once

// Pixels in memory: what a file holds, what the screen shows, and every copy between the two. Colours are stored
// already multiplied by their alpha, which makes blending and resizing both simple and right.

#include "engine/core/Vec.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

class Picture
{
public:
	// 0xAARRGGBB, multiplied by alpha.
	using Pixel = std::uint32_t;
	// The part of a row that shows anything, and within it the longest part that hides everything beneath.
	struct Span
	{
		int from = 0;
		int to = 0;
		int solidFrom = 0;
		int solidTo = 0;
	};

	Picture(int width, int height, Color color = {0, 0, 0, 0});
	// None where there is no picture that can be read.
	static std::unique_ptr<Picture> Load(const std::string& path);
	bool SavePng(const std::string& path) const;

	int Width() const { return width; }
	int Height() const { return height; }
	Vec2 Size() const { return {static_cast<float>(width), static_cast<float>(height)}; }
	// Row 0 is the topmost.
	Pixel* Row(int y) { return pixels.data() + static_cast<std::size_t>(y) * width; }
	const Pixel* Row(int y) const { return pixels.data() + static_cast<std::size_t>(y) * width; }
	Color At(int x, int y) const;
	void Set(int x, int y, Color color);

	// Every new pixel is the mean of the area that it covers; enlarged parts are smooth.
	Picture Resized(int newWidth, int newHeight) const { return Resized(newWidth, newHeight, 0, 0, width, height); }
	Picture Resized(int newWidth, int newHeight, float left, float top, float right, float bottom) const;

	// Call it after the last change and before the first drawing.
	void Finish();
	const Span& SpanOf(int y) const { return spans[y]; }
	bool Solid() const { return solid; }
	// Opaque up to its edges, so that neighbours must meet without a gap.
	bool SolidEdge() const { return solidEdge; }
	// Different for all pictures and all their states.
	std::uint64_t Serial() const { return serial; }

	static Pixel Pack(Color color);

private:
	// Leaves new pixels as the memory was: each will be written anyway, and large pictures are made while the game
	// runs.
	struct Memory : std::allocator<Pixel>
	{
		template <class T>
		struct rebind
		{
			using other = Memory;
		};
		void construct(Pixel* pixel) { ::new (pixel) Pixel; }
		void construct(Pixel* pixel, Pixel value) { ::new (pixel) Pixel(value); }
	};
	struct Unwritten
	{};
	Picture(int width, int height, Unwritten);

	int width;
	int height;
	std::vector<Pixel, Memory> pixels;
	std::vector<Span> spans;
	std::uint64_t serial = 0;
	bool solid = false;
	bool solidEdge = false;
};
