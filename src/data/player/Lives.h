#pragma once

// The player's lives. They come back one at a time, also while the game is closed, and may be endless for a while. Each
// countdown is kept as "so many seconds were left at that moment", so whoever looks again later, in this run or after a
// crash, knows what has happened since.

#include <string>
#include <string_view>

class Lives
{
public:
	// At most a week of endless lives can be saved up.
	static constexpr float LongestInfinite = 604800;

	int life = 0;
	int maxLife = 5;
	int maxLifeAdd = 0; // extra lives during a season
	int lifeRecoveryHour = 0;
	int lifeRecoveryMinute = 30;
	int lifeRecoverySecond = 0;
	int recoveryCostPerLife = 0;

	// Seconds until the next life, 0 when full; and of endless lives. Below 0 nothing has been counted yet.
	float timer = -1;
	std::string exitDateTime;
	float timerInfinite = -1;
	std::string exitDateTimeInfinite;

	// A player who never had lives starts with all of them.
	void LoadLives();

	// Gives or takes lives. Taking changes nothing and answers false while lives are endless.
	bool ChangeLife(int count);
	void AddInfinite(float seconds);
	bool IsInfinite() const { return timerInfinite > 0; }
	float OneLifeRecoveryTime() const;

	int GetMaxLife() const { return maxLife + maxLifeAdd; } // offered: they come back up to maxLife
	// Season head icons and frames, as the player owns them, earn extra lives while the season runs.
	void SetMaxLifeAdd(bool seasonRuns, std::string_view seasonIds);

	// The lives are shown: the next tick makes up for the time since they were last seen.
	void WatchLives();
	// Once a second while they are shown.
	void TickLives();
	// Nobody looks any more.
	void LeaveLives();

	// The running countdown as "29:59" or "03:00:00"; empty when the lives are full.
	std::string Countdown() const;

private:
	bool CheckRecoveryTime();
	void CalculateTimer(float duration);
	bool CheckRecoveryTimeInfinite();
	void CalculateTimerInfinite(float duration);
	void SaveLives() const;

	bool runTimer = false;
	bool runTimerInfinite = false;
};
