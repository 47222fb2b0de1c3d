#pragma once

// Plays a level by itself, for test runs: at every rest it makes the move that a hint shows or, in runs that only pass
// through, sweeps the whole board in place of a move.

class MainGamePlay;

class SelfPlay
{
public:
	explicit SelfPlay(MainGamePlay& board) : board(board) {}

	// Once a frame.
	void Step();

private:
	MainGamePlay& board;
	float waited = 0;
};
