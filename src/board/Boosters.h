#pragma once

// What the player's helpers do to the board: the hammer, three that turn a piece into a special one, the storm, the
// rescue from bombs, and the special pieces that come with a new level or with bought moves.

#include "board/PlayHost.h"
#include "engine/core/Routine.h"

class CandyController;
class MainGamePlay;

class Boosters
{
public:
	explicit Boosters(MainGamePlay& board) : board(board) {}

	// The one that the player has chosen, on the cell that was tapped. Nothing happens where it cannot help.
	void Use(Booster booster, int column, int row);
	void Hammer(int column, int row);
	void Storm(); // all plain pieces are dealt anew
	void AddMoves(int moves);
	// Bombs that have run out go off harmlessly.
	void DefuseBombs();
	bool IsDefusing() const { return defusing; }
	// Special pieces that come with bought moves: none with the first purchase in a level, then two lines, a bomb too,
	// and from the fourth one on a colour bomb as well.
	void GiveBoughtPieces(int purchase);
	// Shows the goals, then gives what the player brings along.
	Routine BeginLevel(LevelStart start);
	// Goes over the board column by column and hits everything. For testers.
	void Sweep();

private:
	void Apply(CandyController& piece, Booster booster);
	Routine Strike(int column, int row);
	Routine Defuse();
	Routine BringBought(int purchase);
	Routine SweepColumns();
	// Chooses a piece for each. A gift that finds none is left out.
	std::vector<Gift> FindPieces(std::vector<Gift> gifts) const;
	// Lets gifts fly to their pieces, which then become special.
	Routine Bring(std::vector<Gift> gifts);
	MainGamePlay& board;
	bool defusing = false;
};
