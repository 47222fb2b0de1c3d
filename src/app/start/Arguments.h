#pragma once

// What the game was told as it was started. Players tell it nothing.

#include "engine/run/Runner.h"
#include "platform/Calendar.h"

#include <optional>
#include <random>
#include <string>
#include <vector>

struct Arguments
{
	Runner::Options runner{.icon = "pieces/red"};
	std::string home;
	std::string scene = "Splash";
	std::optional<int> level;
	int frames = -1;
	std::uint64_t seed = std::random_device()();
	std::optional<DateTime> date;
	std::vector<std::string> values; // key=value
	std::string answer;              // to be printed in place of playing

	// Throws a sentence about what is wrong with them.
	static Arguments Read(int count, char** words);

	bool PlaysByItself() const { return runner.headless || !runner.script.empty(); }
	bool IsThePlayersOwn() const { return home.empty() && !PlaysByItself(); }
};
