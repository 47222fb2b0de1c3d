#pragma once

// The wait between two free turns of something. The moment of the last turn is stored, so it runs on while the game is
// closed.

struct Cooldown
{
	const char* key;
	int seconds;

	// 0 when the next turn is there: also for a player who never had one, and where another clock has noted a turn that
	// is still to come.
	int SecondsLeft() const;
	bool IsOver() const { return SecondsLeft() == 0; }
	// A turn is taken.
	void Restart() const;
};

inline constexpr Cooldown FreeGiftClock = {"LastFreeGiftTimeTicks", 10};
inline constexpr Cooldown FreeSpinClock = {"LastFreeTurnTimeTicks", 6 * 3600};
