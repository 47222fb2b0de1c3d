#pragma once

// All built-in levels, as resources/levels gives them. Read once; every level handed out is a copy of its own.

#include "catalogue/LevelText.h"

#include <string>
#include <vector>

class Catalogue
{
public:
	// Reads every .txt file of the folder.
	explicit Catalogue(const std::string& folder);

	Level Get(int number) const;

	const std::vector<WrittenLevel>& Levels() const { return levels; } // by number
	const std::vector<WrittenLevel>& Defaults() const { return defaults; }

private:
	std::vector<WrittenLevel> levels;
	std::vector<WrittenLevel> defaults;
	std::vector<const WrittenLevel*> byNumber; // what to hand out for each number
};
