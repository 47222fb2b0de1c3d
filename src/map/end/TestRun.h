#pragma once

// Levels that play themselves, one after the other, for testers. How each went is written to two files: one for such
// runs, and one for test builds in which somebody watches. The settings and counters of a run stand in Session.

#include "app/testers/AutoTestFactory.h"

class Level;

struct TestRun
{
	static constexpr const char* LogFile = AutoTestFactory::LogFile;
	static constexpr const char* WatchedLogFile = "levelLoopSelf.txt";

	// Makes this the newest level, and all before it count as won.
	static void PutPlayerAt(int level);
	// Puts the player at the first of these levels, whose start window the caller opens. Each has so many tries.
	static void Begin(int first, int last, int rounds, int tries);
	// From there to the last level of all, with one try each; the caller changes to the play scene.
	static void BeginPassThrough(int first);
	// How a level went. Both count the tries.
	static void LogWin(const Level& level, int score, int stars);
	// False if the level is to be tried again.
	static bool LogLoss(const Level& level);
	// For the start window: a run that finds the player beyond its last level begins its next round. False if it
	// has none left.
	static bool AutoLevel();
	// Chooses the next level. False after the last round: the run is over.
	static bool GoOn();
};
