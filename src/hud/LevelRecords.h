#pragma once

// Offered: what is noted about one play of a level, for a server that takes such records. There is none, and the game
// reads nothing of it. They tell how the level began, and how it ended if it was lost or given up. All three bear the
// same key, the moment of the start.

#include "data/reports/UserRecords.h"

#include <span>

class MainGamePlay;
struct LevelStart;

struct LevelRecords
{
	UserStartData UserLevelStart;
	UserEndData UserLevelEnd;
	UserPauseData UserPause;

	void Begin(const LevelStart& start);
	// type: "Loser" or "Quit". uses: of each booster.
	void End(const char* type, const MainGamePlay& board, std::span<const int> uses);
};
