#pragma once

// The figures that boards are drawn from: bands, frames, pyramids, hearts. A motif is a rule that fills a box of any
// size that suits it, or a few small pictures. To teach the workshop a new one, add a line to Motifs.cpp.

#include "layout/Area.h"

#include <string_view>
#include <vector>

struct Motif
{
	enum Trait
	{
		Plain = 0,
		Endless = 1, // looks the same wherever it is cut off
		Dotted = 2,  // its cells stand apart on purpose
		Slanted = 4, // also looks right on a board without symmetry
		Askew = 8,   // and is for boards that are not mirrored only
	};

	std::string_view name;
	float cost; // what is duller costs more
	int traits;
	std::vector<Area> shapes; // each in the bottom left corner
};

const std::vector<Motif>& Motifs();
