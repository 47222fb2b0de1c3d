#pragma once

// What the player's helpers do to the board: the hammer, three that turn a piece into a special one, the storm, the
// rescue from bombs, and the special pieces that come with a new level or with bought moves.

#include "board/PlayHost.h"
#include "engine/core/Routine.h"

#include <string_view>

class CandyController;
class MainGamePlay;

class Boosters
{
public:
	explicit Boosters(MainGamePlay& board) : board(board) {}

	void Apply(CandyController& piece, std::string_view booster);
	void Hammer(int column, int row);
	Routine DefuseBombs();
	bool IsDefusing() const { return defusing; }
	Routine GiveBoughtPieces(int purchase);
	// The goals, and what the player brings along.
	Routine BeginLevel(LevelStart start);
	// Goes over the board column by column and hits everything. For testers.
	Routine Sweep();

private:
	Routine Strike(int column, int row);
	// A piece for each of these; what finds none is left out.
	std::vector<Gift> Choose(const std::vector<const char*>& icons) const;
	// They fly to their pieces, which then become special.
	Routine Bring(std::vector<Gift> gifts);
	MainGamePlay& board;
	bool defusing = false;
};
