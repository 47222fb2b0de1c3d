#pragma once

// Text becomes a picture here. Lines break where the language allows it (Japanese and Chinese have no spaces), letters
// that the game's own face lacks come from others, and a text can shrink until it fits its box.

#include "engine/core/Affine.h"
#include "engine/draw/Picture.h"

#include <memory>
#include <string>
#include <vector>

// What is written, and how. Sizes are in the units of the box that it stands in.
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
	bool bold = true;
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
	// <color=#rrggbb>..</color>, <size=30>..</size> and <b>..</b> change the letters between them. Without this they
	// are letters like any other, as in what a player has typed.
	bool marks = false;

	bool operator==(const Lettering&) const = default;
};

// A text that has found its lines.
class TextBlock
{
public:
	// Without a width (0) only line breaks in the text count.
	TextBlock(Lettering lettering, Vec2 box);

	// The room that the letters need.
	Vec2 Size() const { return size; }
	bool IsColoured() const { return coloured; }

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
	struct Letter
	{
		char32_t code;
		float size;
		Color color;
		bool bold;
		int face;
	};
	struct Line
	{
		std::size_t from;
		std::size_t to;
		float width;
		float size;
	};
	struct Run;
	void Read();
	// False if it does not fit, or a word had to be cut.
	bool Arrange(float scale, float limit);
	std::vector<Run> RunsOf(const Line& line, float density) const;
	Drawn Render(float density) const;

	Lettering lettering;
	Vec2 box;
	std::vector<Letter> letters;
	std::vector<Line> lines;
	Vec2 size;
	float scale = 1;
	// Within Asian words too.
	bool endsAnywhere = false;
	// Drawn in their own colours; else white, for the painter to colour.
	bool coloured = false;
	Drawn drawn;
	float drawnDensity = 0;
	float askedDensity = 0;
};
