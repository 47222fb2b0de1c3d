#pragma once

// Levels that play themselves, one after the other, for testers. How each went is written to two files: one for such
// runs, and one for test builds in which somebody watches. The settings and counters of a run stand in BaseConfig.

class Level;

struct TestRun
{
	static constexpr const char* LogFile = "levelLoop.txt";
	static constexpr const char* WatchedLogFile = "levelLoopSelf.txt";

	static bool IsOn();
	static void LogWin(const Level& level, int score, int stars);
	// False if the level is to be tried again.
	static bool LogLoss(const Level& level);
	// For the start window: a run that finds the player beyond its last level begins its next round. False if it
	// has none left.
	static bool AutoLevel();
	// Chooses the next level. False after the last round: the run is over.
	static bool GoOn();
};
