// What a finger does on the board: it taps, uses a booster, or swipes two pieces, which may change places or not.

#include "board/Boosters.h"
#include "board/MainGamePlay.h"
#include "board/Turn.h"
#include "engine/ui/Input.h"
#include "level/Level.h"
#include "obstacles/Block.h"
#include "obstacles/fixtures/RopeController.h"
#include "pieces/CandyController.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>

void MainGamePlay::OnSwipe(Actions action)
{
	if (action == Actions::Escape || !level || !introOver || !IsPlayed(GameMode))
		return;
	const auto [column, row] = CellAt(Input::ToWorld(EventMoveController::current->TouchPosition));
	if (action != Actions::Touch)
		Touch(column, row, action);
	else if (CandyController* piece = level->GetJewel(column, row); piece && piece->IsLanded)
		piece->ShowTouch();
	else if (Block* block = level->GetBlockAtLocation(column, row); block && !piece)
		block->OnTouchAni();
}

void MainGamePlay::Touch(int column, int row, Actions action)
{
	// What has landed since the last look must not swallow the touch.
	turn->Settle();
	if (!IsLanded || IsDecided())
		return;
	const Booster booster = host->ActiveBooster();
	if (booster != Booster::None && (GameMode != GameModes::Hint || host->AllowsBooster(booster))) {
		boosters->Use(booster, column, row);
		return;
	}
	constexpr Cell ways[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}}; // in the order of Actions
	if (action > Actions::Down)
		return;
	const Cell way = ways[static_cast<int>(action)];
	CandyController* piece = level->GetJewel(column, row);
	if (piece && !piece->IsReinforce())
		SwipeJewels(piece, PlayPoolFactory::current->GetJewelAtLocation(column + way.Column, row + way.Row));
}

// Null if none hangs between these neighbours.
static RopeController* RopeBetween(const MainGamePlay& board, const CandyController& one, const CandyController& other)
{
	const bool upright = one.Column() == other.Column();
	const int column = std::min(one.Column(), other.Column());
	const int row = std::min(one.Row(), other.Row());
	for (const Ref<RopeController>& rope : board.ropes)
		if (rope && rope->IsHorizontal == upright && rope->Column == column && rope->Row == row)
			return rope;
	return nullptr;
}

bool MainGamePlay::SwipeJewels(CandyController* target, CandyController* destination)
{
	if (!target || !destination || target == destination || !introOver || IsDecided() ||
	    !host->AllowsSwap(*target, *destination))
		return false;
	turn->Settle();
	// A piece that is held or goes off changes no cell, so a settled board may have one.
	if (!turn->HasSettled() || !PlayPoolFactory::current->AllJewelsLanded() || !level->MayBeSwapped(*target) ||
	    !level->MayBeSwapped(*destination))
		return false;
	if (RopeController* rope = RopeBetween(*this, *target, *destination)) {
		if (destination->Column() < target->Column() || destination->Row() < target->Row())
			rope->SwingRight();
		else
			rope->SwingLeft();
		return false;
	}
	ComboCount = 0;
	if (!testMode)
		host->HideHint();
	LastMoveVertical = target->Column() != destination->Column();
	turn->Swap(*target, *destination);
	return true;
}

bool MainGamePlay::IsMoveValid(const CandyController* target, const CandyController* destination) const
{
	return target && destination && level->MayBeSwapped(*target) && level->MayBeSwapped(*destination) &&
	    !RopeBetween(*this, *target, *destination);
}

// The level is won or lost, and the verdict only waits for something that still flies.
bool MainGamePlay::IsDecided() const
{
	return GameMode == GameModes::Play && (IsWon || (!IsTimed() && MovesLeft <= 0) || !BombsRunOut().empty());
}
