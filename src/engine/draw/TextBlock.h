#pragma once

// A text with its lines, and its last drawing.

#include "engine/core/Affine.h"
#include "engine/draw/Picture.h"
#include "engine/draw/TextLines.h"

#include <memory>

class TextBlock
{
public:
	// Without a width (0) only line breaks in the text count.
	TextBlock(Lettering lettering, Vec2 box);

	bool IsFor(const Lettering& wanted, Vec2 room) const { return lettering == wanted && box == room; }
	// The room that the letters need.
	Vec2 Size() const { return lines.size; }

	struct Drawn
	{
		std::shared_ptr<const Picture> picture;
		// Where it belongs, seen from the middle of the text's box.
		Box box;
	};
	// For `density` pixels a unit. While that changes from call to call an older drawing does, unless it is too coarse.
	const Drawn& Draw(float density);
	// The last call asked for as many.
	bool RestsAt(float density) const { return density == askedDensity; }

private:
	struct Run;
	struct Ink;
	std::vector<Run> RunsOf(const TextLines::Line& line, float density) const;
	std::vector<Ink> Write(float density, int width, int height, int margin) const;
	Drawn DrawAnew(float density) const;
	Drawn DrawOrRecall(float density) const;

	Lettering lettering;
	Vec2 box;
	std::vector<Letter> letters;
	TextLines lines;
	Drawn drawn;
	float drawnDensity = 0;
	float askedDensity = 0;
};
