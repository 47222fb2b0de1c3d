#pragma once

// Where the lines of a text end: where its language allows it (Japanese and Chinese have no spaces), and so that
// centred ones are about equally long. The letters can shrink until all fits its box.

#include "engine/draw/Lettering.h"

struct TextLines
{
	struct Line
	{
		// Its first letter, and the one behind the last that shows anything.
		std::size_t from;
		std::size_t to;
		// The size of its largest letter.
		float size;
		// How far it begins below the first.
		float top;
	};

	std::vector<Line> lines;
	// The room that they need.
	Vec2 size;
	// All letters are drawn so much smaller.
	float scale = 1;
	// Into the box, and no word had to be cut.
	bool fits = false;

	// Without a width (0) only line breaks in the text count.
	static TextLines Of(const std::vector<Letter>& letters, const Lettering& lettering, Vec2 box);
};
