#pragma once

// A challenge of three hard levels: what the tables say about it, and what the player has won. The windows for it are
// switched off, but what players have reached is kept and travels with their saves.

#include "data/tables/JsonLoader.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

struct HardLevel : HardLevelRow
{
	std::array<int, 3> star{};
	int isGet = 0;
};

// All challenges that are known from the tables or from the player's saved text, "id#star:star:star#taken" joined by
// "&".
class HardLevels
{
public:
	// True if a box had to be marked as taken because all three levels are won.
	bool Read(std::string_view saved);
	std::string Text() const;
	HardLevel* Find(int id);

	std::vector<HardLevel> all;

private:
	// Parts that this version does not understand go back into the text as they came.
	std::vector<std::string> unknown;
};
