#pragma once

// One game of a level with nobody looking, in the real play scene. A player who runs out of moves is given more, for
// nothing and without the pieces that bought moves bring, so that a game also tells by how much a budget was missed.

#include <cstdint>

struct LevelDesign;

enum class Player
{
	Automatic, // the game's own, which follows the hints
	Thoughtful // the workshop's: see ThoughtfulPlayer.h
};

struct GameRules
{
	Player player = Player::Automatic;
	int mostMoves = 0;      // the game is given up after so many; 0 = the level's own moves
	int failures = 0;       // of this level before
	bool bonusShow = false; // a won game goes on to its final score
};

struct GameResult
{
	bool won = false;    // at last
	bool inTime = false; // within the level's own moves, and no bomb went off
	bool hung = false;   // nothing happened any more, or an error was logged
	int moves = 0;
	int deals = 0; // for want of a move, within the level's own moves
	int score = 0;
};

GameResult PlayGame(const LevelDesign& level, const GameRules& rules, std::uint64_t seed);
