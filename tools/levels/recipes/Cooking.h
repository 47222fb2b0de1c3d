#pragma once

// Chooses the recipes of some levels and writes them into their files. All other levels of their range take part with
// their moves, colours and stars, which are passed around until each board has what suits it.

#include "LevelFiles.h"
#include "recipes/Solver.h"

#include <set>

struct Cooking
{
	Solver::Settings settings;
	bool again = false; // also levels that the workshop has drawn; those whose cells change are open afterwards
	std::string rated;  // a file with what `levels rate` or `levels lay` said of the boards as they are

	void Run(LevelFiles& files, const std::set<int>& numbers) const;
};
