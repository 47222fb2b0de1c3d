/*
 * Decides what one arm of a beam does to the cell it has just reached. Beam::Step moves the arm
 * and calls Sweep, which writes back to it whether it ends here and whether it carries leaves on.
 */
#include "pieces/Beam.h"

#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/PlayPoolFactory.h"

bool Beam::Arm::Misses(const CandyController& piece) const
{
	return piece.IsDestroyed || (!piece.IsLanded && !IsUp());
}

void Sweep::operator()(Beam::Arm& arm) const
{
	MainGamePlay& board = Board();
	const Level& level = TheLevel();
	const int column = arm.cell.Column;
	const int row = arm.cell.Row;
	if (!level.IsOnBoard(column, row))
		return;
	CandyController* piece =
	    whileFalling ? level.GetJewel(column, row) : PlayPoolFactory::current->GetJewelAtLocation(column, row);
	const bool isOvergrown = level.GetLeavesSpreadAtLocationOne(column, row);
	// A cell with a monster counts as bare, so the hit goes through the board and not to the piece
	// alone.
	const bool isBare = !piece || level.GetGhostAtLocation(column, row);
	if (isBare) {
		// Leaves go on from here only if there are some.
		arm.spreadsLeaves = arm.spreadsLeaves && isOvergrown;
	} else {
		if (!whileFalling && arm.Misses(*piece))
			return;
		arm.isOver = piece->IsLilipadHard() && !piece->IsReinforce();
		// An arm picks up leaves at an overgrown cell and loses them at a locked piece or a lily
		// pad.
		arm.spreadsLeaves = !piece->IsLocked() && !piece->IsLilipad() && (arm.spreadsLeaves || isOvergrown);
		if (piece->OrbShooting)
			return;
	}
	// No line sets off a colour bomb as long as the player can.
	if (isBare || (piece->PowerUp == ColourBomb && IsUnderWay(board.GameMode)))
		board.OnHit(column, row, {.jewel = by, .force = Force::Special, .spreadsLeaves = arm.spreadsLeaves});
	else
		piece->OnHit({.by = by, .isEffect = true, .spreadsLeaves = arm.spreadsLeaves, .showCrush = false});
}
