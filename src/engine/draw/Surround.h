#pragma once

// What lies around the game in a window that is wider or taller than a phone: the colours of the picture's edges,
// blurred and a little darker, so that the backdrop seems to go on. They follow the picture slowly.

#include "engine/draw/Painter.h"

#include <array>

class Surround
{
public:
	// True if the colours have changed enough to be painted again.
	bool Follow(const Picture& frame);
	// Paints a row of the window outside the game's area.
	void Paint(Picture::Pixel* row, int y, int width, const Area& game) const;

private:
	Color At(float height) const;

	// From top to bottom.
	static constexpr int Bands = 5;
	std::array<Color, Bands> colors{};
	std::array<Color, Bands> painted{};
	bool isNew = true;
};
