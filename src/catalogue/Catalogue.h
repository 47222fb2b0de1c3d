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

	// A number without a level gets the default design.
	LevelDesign Get(int number) const;
	// The highest number that has a level.
	int Last() const { return last; }

private:
	std::vector<LevelDesign> levels;
	std::vector<std::size_t> byNumber; // which of them
	int last = 0;
};

// For tests: everything that is written there.
std::vector<WrittenLevel> ReadLevelFolder(const std::string& folder);
