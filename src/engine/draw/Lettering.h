#pragma once

// What is written, and how. Sizes are in the units of the box that it stands in.

#include "engine/core/Vec.h"

#include <string>
#include <vector>

struct Lettering
{
	enum class Align
	{
		Left,
		Center,
		Right
	};
	enum class Stand
	{
		Top,
		Middle,
		Bottom
	};
	// The same sign is written differently in Japan, Taiwan and China. The common faces write it as China does.
	enum class Font
	{
		Common,
		Japanese,
		TraditionalChinese
	};

	std::string text; // UTF-8
	float fontSize = 40;
	// White where the painter gives the colour: then another colour needs no new drawing.
	Color ink;
	Align align = Align::Center;
	Stand stand = Stand::Middle;
	bool wraps = true;
	float lineSpacing = 1.1f;
	// Above 0 the text shrinks down to this size to fit its box.
	float smallestSize = 0;
	// A soft edge around the letters.
	Color edgeColor = {0, 0, 0, 0};
	float edgeWidth = 0;
	Font font = Font::Common;
	// <color=#rrggbb>..</color> and <size=30>..</size> change the letters between them. Without this they are letters
	// like any other, as in what a player has typed.
	bool marks = false;

	bool operator==(const Lettering&) const = default;
	bool HasEdge() const { return edgeWidth > 0 && edgeColor.a > 0; }
	// The painter gives a text one colour, which is not enough for these.
	bool HasOwnColors() const { return HasEdge() || (marks && text.find("<color=") != text.npos); }
};

// One letter as it is drawn, after the tags around it have been read.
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
