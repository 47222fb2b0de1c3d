#pragma once

// Lays out many levels and writes them into their files. They are searched in batches, each against the boards that
// stood when it began, so the result does not depend on the number of cores.

#include "LevelFiles.h"
#include "Search.h"
#include "Workers.h"

#include <set>

struct Laying
{
	std::uint64_t seed = 1;
	bool again = false; // also levels that the workshop has drawn before
	Effort effort;
	Workers workers;
	std::function<Aim(const Level&)> aim = Aim::For;

	// Prints one line for each. Returns the levels that got no board, or no fair one.
	std::set<int> Run(LevelFiles& files, const std::set<int>& numbers) const;
};
