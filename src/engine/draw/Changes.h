#pragma once

// Finds out where a frame looks different from the last one. It is divided into tiles, each with a number that is made
// of all that is drawn there: where the number is the same, so are the pixels.

#include "engine/draw/Stroke.h"

#include <cstdint>
#include <vector>

class Changes
{
public:
	Changes(int width, int height);
	// Since the last call; at the first one all is new.
	const std::vector<Area>& Find(const std::vector<Stroke>& strokes, Picture::Pixel background);

private:
	Area frame;
	int columns;
	int rows;
	std::vector<std::uint64_t> tiles;
	std::vector<std::uint64_t> lastTiles;
	std::vector<Area> areas;
};
