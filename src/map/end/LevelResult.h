#pragma once

// What a won level brings. `ResultOf` tells it from how things stood and how the level was played, and changes nothing.
// `RecordWin` writes it all down in one go, before anything of it is shown: nobody loses a win by leaving early.

#include "catalogue/LevelFactory.h"
#include "economy/rewards/Award.h"

struct Standing
{
	int openedLevel = 1;
	int oldStars = 0; // of the level that was played
};

struct PlayedLevel
{
	int level = 1;
	int score = 0;
	int twoStars = 1500; // what they ask for
	int threeStars = 3000;
	bool byChance = LevelFactory::IsByChance(); // past the end of the map
};

struct LevelResult
{
	int stars = 1;
	int score = 0;    // as it is shown and kept: the stars may ask for more than its six digits hold
	int newStars = 0; // more than ever before: they fly to the map's counter
	// The player's newest level: the next one opens.
	bool firstPass = false;
	int openedLevel = 1;
	// For the first three stars of a level.
	int coins = 0;
	// Some of each booster that the next level unlocks.
	Award gifts;
};

LevelResult ResultOf(const Standing& before, const PlayedLevel& played);

// For the player of the running game.
LevelResult RecordWin(const PlayedLevel& played);
