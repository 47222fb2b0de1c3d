#pragma once

// Breaks a text into lines. They end where its language allows it (Japanese and Chinese have no spaces), and centred
// ones are about equally long. The letters can shrink until all fits its box.

#include "engine/draw/Lettering.h"

struct TextLines
{
	struct Line
	{
		// Its letters from the first up to `to`, without that one. Spaces at its end are left out.
		std::size_t from;
		std::size_t to;
		// The size of its largest letter.
		float size;
		// How far below the top of the text it begins.
		float top;
	};

	std::vector<Line> lines;
	// The room that they need.
	Vec2 size;
	// All letters are drawn at this part of their size.
	float scale = 1;
	// The text fits into the box, and no word had to be cut.
	bool fits = false;

	// Without a width (0) only line breaks in the text count.
	static TextLines Of(const std::vector<Letter>& letters, const Lettering& lettering, Vec2 box);
};
