#pragma once

// Plays as an attentive person does, one move deep: it weighs every swap by what it does for the goals that are still
// open, likes to make special pieces (squares too) and to bring two of them together. It knows nothing of what will
// fall next.

#include <cstdint>
#include <random>
#include <utility>

class CandyController;
class MainGamePlay;

class ThoughtfulPlayer
{
public:
	// It looks at a resting board for so many seconds before each move.
	ThoughtfulPlayer(MainGamePlay& board, std::uint64_t seed, float thinking = 0)
	    : board(board), thinking(thinking), chance(static_cast<unsigned>(seed) + 1)
	{}

	// Once a frame; swaps if the board rests.
	void Step();
	// The two pieces that it would swap on the resting board; none if there is no move.
	std::pair<CandyController*, CandyController*> Choose();

private:
	MainGamePlay& board;
	float thinking;
	std::minstd_rand chance; // its own, between equal moves: the game's draws stay what they are
	float restsFor = 0;
};
