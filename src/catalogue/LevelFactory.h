#pragma once

// Hands out the built-in levels, and remembers which one is being started or played.

#include "level/LevelDesign.h"

struct LevelFactory
{
	// A fresh record for any number; one that has no level plays a plain default design. The level files are read at
	// the first call; a mistake in them throws a LevelTextError.
	static LevelDesign GetLevel(int levelNumber);
	static int LastLevel(); // of the map

	static inline int CurrentLevel = 1;
	// Past the end of the map the player gets earlier levels by chance: this one, if above 100, instead of
	// CurrentLevel.
	static inline int MaxRandomLevel = 1;
	static bool IsByChance(int drawn = MaxRandomLevel) { return drawn > 100; }
	static int LevelToPlay() { return IsByChance() ? MaxRandomLevel : CurrentLevel; }
	static inline int MaxTopLevel = 1;        // how many of those were won
	static inline int UnlockELevelffect = -1; // offered: the level just completed, or -1

	// Somebody else plays now. How many levels past the end they have won is theirs to say.
	static void Forget()
	{
		CurrentLevel = MaxRandomLevel = 1;
		UnlockELevelffect = -1;
	}
};
