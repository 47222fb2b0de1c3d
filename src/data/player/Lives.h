#pragma once

// The player's lives. They come back one at a time, also while the game is closed, and may be endless for a while.
// No clock runs: what is stored says how it stood at some moment, and the rest follows from the time that has passed.

#include "platform/Calendar.h"

#include <string>

class Lives
{
public:
	// At most a week of endless lives can be saved up.
	static constexpr double LongestInfinite = 604800;

	int maxLife = 0;
	int lifeRecoveryHour = 0;
	int lifeRecoveryMinute = 0;
	int lifeRecoverySecond = 0;
	int recoveryCostPerLife = 0;

	// A player who never had lives starts with all of them.
	void LoadLives();

	int LivesLeft() const;
	// In seconds; 0 when they are full.
	double NextLifeIn() const;
	double InfiniteLeft() const;
	bool IsInfinite() const { return InfiniteLeft() > 0; }

	// Gives or takes lives. Taking changes nothing and answers false while lives are endless.
	bool ChangeLife(int count);
	void AddInfinite(double seconds);
	double OneLifeRecoveryTime() const;

	// The running countdown as "29:59" or "03:00:00"; empty when the lives are full.
	std::string Countdown() const;

private:
	void SaveLives() const;

	// So many there were at that moment, and the next one was to come in so many seconds.
	int life = 0;
	double timer = 0;
	UniversalTime exitDateTime;
	double timerInfinite = 0;
	UniversalTime exitDateTimeInfinite;
};
