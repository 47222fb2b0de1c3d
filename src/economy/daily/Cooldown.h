#pragma once

// The wait between two free turns of something. The moment of the last turn is stored, so it runs on while the game is
// closed.

struct Cooldown
{
	const char* key;
	int seconds;

	// 0 when the next turn is there. Without a moment that can be read, the whole wait is left.
	int SecondsLeft() const;
	bool IsOver() const { return SecondsLeft() == 0; }
	// A turn is taken.
	void Restart() const;
	// For a player who never had a turn, or whose moment cannot be read: the first one is there at once.
	void StartIfMissing() const;
};

inline constexpr Cooldown FreeGiftClock = {"LastFreeGiftTimeTicks", 10};
inline constexpr Cooldown FreeSpinClock = {"LastFreeTurnTimeTicks", 6 * 3600};
