#pragma once

// What is written, and how. Sizes are in the units of the box that it stands in.

#include "engine/core/Vec.h"

#include <string>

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
	float size = 40;
	Color color;
	Align align = Align::Center;
	Stand stand = Stand::Middle;
	bool wraps = true;
	float lineSpacing = 1.1f;
	// Above 0 the text shrinks down to this size to fit its box.
	float smallest = 0;
	// A soft edge around the letters.
	Color edge = {0, 0, 0, 0};
	float edgeWidth = 0;
	Font font = Font::Common;
	// <color=#rrggbb>..</color> and <size=30>..</size> change the letters between them. Without this they are letters
	// like any other, as in what a player has typed.
	bool marks = false;

	bool operator==(const Lettering&) const = default;
	bool HasEdge() const { return edgeWidth > 0 && edge.a > 0; }
	// Else it is drawn in white, for the painter to colour: so its colour can change for nothing.
	bool HasOwnColors() const { return HasEdge() || (marks && text.find("<color=") != text.npos); }
};
