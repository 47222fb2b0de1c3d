#pragma once

// The best score and the stars of every level, as the map shows them.

#include <array>
#include <string_view>

class ScoreManager
{
public:
	// Levels 1 to 2000 have a record; the game's last one lies below.
	static constexpr int LastRecord = 2000;

	void Load();
	int GetBestScore(int level) const;
	// Levels without a record count as won with three stars.
	int GetLevelStars(int level) const;
	void SetLevelScore(int level, int score);
	void SetLevelStars(int level, int stars);
	void ResetAll(); // offered

	// Every passed level without stars gets three, and 1000 points: it was passed before records were kept, or a tester
	// has skipped it.
	void CompletePassedLevels(int openedLevel);
	// Takes over better records from a text of "level,stars,points" joined by "-", each number in disguise.
	void RestoreProgress(std::string_view progress, int lastLevel);

private:
	std::array<int, LastRecord + 1> levelScores{};
	std::array<int, LastRecord + 1> levelStars{};
};
