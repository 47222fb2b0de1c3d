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
	const std::string booster(host->ActiveBooster());
	if (!booster.empty() && (GameMode != GameModes::Hint || host->AllowsBooster(booster, column, row))) {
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

bool MainGamePlay::SwipeJewels(CandyController* target, CandyController* destination)
{
	if (!target || !destination || !introOver || IsDecided() || !host->AllowsSwap(*target, *destination))
		return false;
	turn->Settle();
	if (!target->IsLanded || !destination->IsLanded || !turn->HasSettled() ||
	    !PlayPoolFactory::current->AllJewelsLanded() || !IsMoveValid(target, destination, true))
		return false;
	ComboCount = 0;
	if (!testMode)
		host->HideHint();
	LastMoveVertical = target->Column() != destination->Column();
	turn->Swap(*target, *destination);
	return true;
}

bool MainGamePlay::IsMoveValid(const CandyController* target, const CandyController* destination, bool swingRopes) const
{
	for (const CandyController* piece : {target, destination})
		if (!piece || !piece->IsActive || piece->IsDestroyed || piece->IsDirt() || !piece->AllowMove ||
		    piece->IsLocked())
			return false;
	if (target == destination)
		return false;
	const bool upright = target->Column() == destination->Column();
	const int column = std::min(target->Column(), destination->Column());
	const int row = std::min(target->Row(), destination->Row());
	for (const Ref<RopeController>& rope : ropes) {
		if (!rope || rope->IsHorizontal != upright || rope->Column != column || rope->Row != row)
			continue;
		if (swingRopes) {
			if (destination->Column() < target->Column() || destination->Row() < target->Row())
				rope->SwingRight();
			else
				rope->SwingLeft();
		}
		return false;
	}
	return true;
}

// The verdict only waits for something that still flies.
bool MainGamePlay::IsDecided() const
{
	return GameMode == GameModes::Play && (IsWon || (!IsTimed() && MovesLeft <= 0) || BombsRunOut() > 0);
}
