#pragma once

// The faces that texts are written in. A letter that the game's own face lacks, or draws wrongly, comes from another
// one.

#include "engine/draw/Lettering.h"

#include <cstdint>
#include <map>
#include <SDL_ttf.h>
#include <string>
#include <unordered_map>
#include <utility>

class Typefaces
{
public:
	static Typefaces& Get();

	// For letters of so many pixels; none if its file cannot be read. Of many, the one that was asked for longest ago
	// is closed.
	TTF_Font* Open(int face, int size);

	struct Measure
	{
		int face = 0;
		float width = 0;
	};
	// The first face that has the letter, and the letter's width for a size of 1.
	const Measure& Of(char32_t letter, Lettering::Font wanted);
	// The Asian ones are thinner than the others.
	static bool IsBold(int face);

	// From the top of a line to the foot of its letters, and the line's height, for a size of 1.
	float ascent = 0.9f;
	float height = 1.15f;

private:
	struct Opened
	{
		TTF_Font* font = nullptr;
		std::uint64_t lastUsed = 0;
	};
	Typefaces();
	void CloseOldest();

	// What stands in them, since every letter is looked for there.
	std::map<std::string, std::string> files;
	// By face and size.
	std::map<std::pair<int, int>, Opened> opened;
	std::uint64_t uses = 0;
	// By Lettering::Font.
	std::unordered_map<char32_t, Measure> measures[3];
	bool missing = false;
};
