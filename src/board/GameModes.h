#pragma once

// What the level in play is doing. It ends in one of the modes from TimeUp to LevelCleared.

enum class GameModes
{
	Init,  // the level is being started
	Spawn, // the board is being built, or dealt anew
	Hint,  // a lesson runs and says what may be touched
	Play,
	Paused, // no refill, no clocks, no swipes
	TimeUp,
	OutOfMoves,
	MissionFailed, // a bomb went off
	LevelCleared,
	WaitLaserJewel, // no level is ever in it
	Quit,           // the player leaves
	ShowTime,       // the last specials go off after a win
};

// The player makes moves.
inline bool IsPlayed(GameModes mode)
{
	return mode == GameModes::Hint || mode == GameModes::Play;
}

// Or has only paused: what is on its way goes on, by the same rules.
inline bool IsUnderWay(GameModes mode)
{
	return IsPlayed(mode) || mode == GameModes::Paused;
}

inline bool HasEnded(GameModes mode)
{
	return mode >= GameModes::TimeUp && mode <= GameModes::LevelCleared;
}
