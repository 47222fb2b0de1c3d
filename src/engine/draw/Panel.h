#pragma once

// A sprite with borders, stretched to any size: its corners stay as they are, its sides grow along themselves, and its
// middle takes the rest.

#include "engine/core/Affine.h"
#include "engine/draw/SpriteArt.h"

#include <array>

struct Panel
{
	// Where the nine parts meet, in pixels: along each side its beginning, the two ends of its middle, and its end.
	using Cuts = std::array<float, 4>;
	struct Grid
	{
		Cuts x;
		Cuts y;

		Vec2 Size() const { return {x[3], y[3]}; }
		Box Part(int column, int row) const { return {{x[column], y[row]}, {x[column + 1], y[row + 1]}}; }
	};

	const Picture* picture;
	// What the parts of the picture become.
	Grid source;
	Grid target;
	// The picture was made for this size: both lie on whole pixels, and only the middle ones are stretched.
	bool rests;

	// `density` pixels for a unit.
	static Panel Of(Sprite::Art& art, Vec2 units, float density);

	struct Piece
	{
		// From the picture's pixels to the panel's.
		Affine toPanel;
		// In the picture.
		Box part;
	};
	std::vector<Piece> PiecesIn(const Box& shown) const;
};
