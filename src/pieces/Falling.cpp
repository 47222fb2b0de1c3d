#include "board/Goals.h"
#include "engine/core/World.h"
#include "level/CellCode.h"
#include "level/Level.h"
#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>

// How a piece falls: from cell to cell, each its own from the moment it sets out for it.

namespace {

// Where a piece goes from its cell: straight down if it can, else down to the left, else down to the right.
Cell NextCell(const CandyController& piece)
{
	const Level& level = TheLevel();
	const int column = piece.Column();
	const int below = piece.Row() - 1;
	const Cell stay = {column, piece.Row()};
	if (below < 0 || piece.IsLocked())
		return stay;
	// A single missing cell is passed.
	if (CellCode::Of(level.GetLevelMapItemAtLocation(column, below)).kind == CellCode::Gap &&
	    level.IsCellEmpty(column, below - 1))
		return {column, below - 1};
	if (level.HasRope(column, below, true))
		return stay;
	if (level.IsCellEmpty(column, below))
		return {column, below};
	if (piece.IsDirt())
		return stay;
	const auto isOpen = [&](int beside) {
		// The rope on the right edge of the left one of the two cells.
		return !level.HasRope(std::min(column, beside), below, false) && level.IsCellEmpty(beside, below) &&
		    level.AllowSideMove(beside, below);
	};
	if (isOpen(column - 1))
		return {column - 1, below};
	return isOpen(column + 1) ? Cell{column + 1, below} : stay;
}

// Whether the fruit stands where it leaves the board.
bool IsAtExit(const CandyController& fruit)
{
	const Level& level = TheLevel();
	const int column = fruit.Column();
	const int row = fruit.Row();
	const bool isExit = row == 0 || std::ranges::any_of(level.FruitDrop, [column, row](const DropLocation& exit) {
		return exit.column == column && exit.row == row;
	});
	return isExit && !level.GetTeleporterAtLocation(column, row) && !fruit.IsLocked() &&
	    !Board().IsChrocodile(column, row);
}

} // namespace

void CandyController::Step()
{
	MainGamePlay& board = Board();
	const bool fallsAlways = board.GameMode == GameModes::ShowTime || board.GameMode == GameModes::LevelCleared;
	const bool rests = board.IsLanded && IsLanded && !fallsAlways;
	if (rests || IsDestroyed)
		return;
	const bool isHeld = PlayPoolFactory::current->Locks() > 0;
	if (isHeld)
		landsQuietly = true;
	if (!AllowMove || !board.AllowMove || (isHeld && !fallsAlways))
		return;

	if (object->position.Flat() == PlaceOf(column, row).Flat()) {
		if (IsFruit() && IsAtExit(*this)) {
			LeaveBoard();
			return;
		}
		SetOutOrLand();
	}
	if (!IsLanded)
		Fall();
}

void CandyController::SetOutOrLand()
{
	const Cell next = GetNextFallPosition();
	if (next != Cell{column, row}) {
		SetCell(next.Column, next.Row);
		IsLanded = false;
		Board().OnJewelMove();
	} else if (!IsLanded) {
		Land();
	}
}

// Towards its cell, by as much as a frame allows.
void CandyController::Fall()
{
	landsQuietly = false;
	velocity = Vec3(0, Board().FallVelocity);
	const float way = -velocity.y * Time::Delta();
	Vec3& place = object->position;
	place.y = std::max(place.y - way, static_cast<float>(row));
	// Sideways it closes in on its column at the speed of the fall.
	place.x = std::clamp(static_cast<float>(column), place.x - way, place.x + way);
}

Cell CandyController::GetNextFallPosition() const
{
	if (fallVersion != TheLevel().Version()) {
		nextCell = NextCell(*this);
		fallVersion = TheLevel().Version();
	}
	return nextCell;
}

bool CandyController::IsJewelLanded() const
{
	if (IsDestroyed || !AllowMove || PlayPoolFactory::current->Locks() > 0)
		return false;
	return IsLanded && (Board().IsLanded || GetNextFallPosition() == Cell{column, row});
}

void CandyController::Land()
{
	IsLanded = true;
	if (!landsQuietly)
		ShowLanding(std::min(velocity.y / -30, 1.0f));
	landsQuietly = false;
	velocity = {};
}

void CandyController::LeaveBoard()
{
	MainGamePlay& board = Board();
	board.AddScore(100, true, object->position, color);
	Effects::Show("star", object->position);
	board.goals->CollectFruit(object);
	GoOff({.delay = board.togetherWaitTime + 0.1f, .hitsCell = false});
}
