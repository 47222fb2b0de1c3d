#pragma once

// Deals the plain pieces anew, when no move is left or the player asks for it, or colours some pieces so that there is
// a move.

#include "engine/core/Routine.h"
#include "level/Cell.h"

#include <array>
#include <string_view>

class MainGamePlay;

class Dealing
{
public:
	explicit Dealing(MainGamePlay& board) : board(board) {}

	// noMove: there is none left, and the player is told so.
	void DealAnew(bool noMove);
	// There is no move: deals anew or, after several fruitless tries or if no piece would be dealt, lays one. False if
	// that is impossible.
	bool EnsureMove(int triesBefore);
	// Gives up to three pieces one colour, so that one swap brings them into line. False if that is impossible.
	bool LayMove();

private:
	// What laying a move may take; each is tried only if the one before has failed all over the board.
	enum class Means
	{
		FreePieces,
		ChainedPieces,
		SpecialPieces, // also butterflies, darts, bombs and the like, which no deal touches; each keeps its kind
		AMatchAtOnce
	};
	using Line = std::array<Cell, 3>;

	Routine Deal(bool noMove);
	bool LayMove(Cell from, Cell way, Means means);
	bool Paint(const Line& line, std::string_view color, Means means);

	MainGamePlay& board;
};
