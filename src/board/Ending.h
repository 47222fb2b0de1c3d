#pragma once

// How a level ends: won, with the show in which moves that are left become special pieces and go off; or out of moves,
// out of time, or by a bomb, after the player was offered a way to go on.

#include "board/GameModes.h"
#include "engine/core/Routine.h"

class CandyController;
class MainGamePlay;

class Ending
{
public:
	static constexpr int SecondsPerPiece = 2; // of a timed level, in the show

	explicit Ending(MainGamePlay& board) : board(board) {}

	void Win();
	void OutOfMoves();
	void BombsAtZero();
	void TimeIsUp();
	// Nothing is left to be seen but the window with the result.
	bool IsOver() const { return isOver; }

private:
	Routine PlayShow();
	Routine SpendMoves();
	Routine SpendSeconds();
	Routine SetOffAll();
	Routine OfferMoves();
	Routine OfferBombRescue();
	Routine ShowTimeOver();
	Routine Lose(GameModes how);
	Routine Leave();
	void SetOff(CandyController& piece);

	MainGamePlay& board;
	bool isOver = false;
};
