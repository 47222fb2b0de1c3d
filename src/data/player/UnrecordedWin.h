#pragma once

// A level that is won while its bonus show still runs. It is stored at the verdict, again whenever the show has brought
// points, and struck out in the same step in which the win is recorded. So a game that is killed in between keeps its
// win, and is paid once.

#include <optional>

struct UnrecordedWin
{
	int level = 0;
	int score = 0;
	int twoStars = 0;
	int threeStars = 0;
	int topLevel = 0; // the level drawn by chance, for whoever has won them all
	int streak = 0;   // that the level has taken into safekeeping

	static std::optional<UnrecordedWin> Load();
	void Save() const;
	static void Strike();
};
