#pragma once

// A level that is won while its bonus show still runs. It is stored at the verdict, soon with all that the show will
// bring, and struck out in the same step in which the win is recorded. So closing the game in between costs nothing and
// pays nothing twice.

#include <optional>

struct UnrecordedWin
{
	int level = 0;
	int score = 0;
	int twoStars = 0;
	int threeStars = 0;
	int topLevel = 0; // the level drawn by chance, for who has won them all
	int streak = 0;   // that the level has taken into safekeeping
	int hearts = 0;   // of the show, for the weekly event
	int butterflies = 0;

	static std::optional<UnrecordedWin> Load();
	void Save() const;
	static void Strike();
};
