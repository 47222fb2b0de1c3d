#include "pieces/Beam.h"

#include "board/MainGamePlay.h"
#include "pieces/CandyController.h"
#include "pieces/PlayPoolFactory.h"

void Sweep::operator()(Beam::Arm& arm) const
{
	MainGamePlay& board = *MainGamePlay::current;
	const Level& level = *board.level;
	const int column = arm.cell.Column, row = arm.cell.Row;
	if (!level.IsOnBoard(column, row))
		return;
	CandyController* piece =
	    whileFalling ? level.GetJewel(column, row) : PlayPoolFactory::current->GetJewelAtLocation(column, row);
	const bool isOvergrown = level.GetLeavesSpreadAtLocationOne(column, row);
	const auto hitCell = [&] {
		board.OnHit(column, row, {.jewel = by, .force = Force::Special, .spreadsLeaves = arm.spreadsLeaves});
	};
	if (!piece || level.GetGhostAtLocation(column, row)) {
		arm.spreadsLeaves &= isOvergrown;
		hitCell();
		return;
	}
	if (!whileFalling && (piece->IsDestroyed || (!piece->IsLanded && !arm.IsUp())))
		return;
	arm.isOver = piece->StopsSweep();
	arm.spreadsLeaves = !piece->IsLocked() && !piece->IsLilipad() && (arm.spreadsLeaves || isOvergrown);
	if (piece->OrbShooting)
		return;
	if (piece->PowerUp == ColourBomb && IsUnderWay(board.GameMode))
		hitCell();
	else
		piece->OnHit({.by = by, .isEffect = true, .spreadsLeaves = arm.spreadsLeaves, .showCrush = false});
}
