#pragma once

// One letter of a text as it is drawn, after the tags around it have been read.

#include "engine/draw/Lettering.h"

#include <vector>

struct Letter
{
	char32_t code;
	float size;
	Color color;
	// The one of the Typefaces that has it, and the room that it takes there.
	int face;
	float width;

	static std::vector<Letter> AllOf(const Lettering& lettering);
	bool LooksLike(const Letter& other) const
	{
		return size == other.size && color == other.color && face == other.face;
	}
};
