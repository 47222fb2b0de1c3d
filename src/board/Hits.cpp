// What a hit reaches besides the piece: leaves, obstacles, monsters, in the cell and around it; and the obstacles' own
// turn after a move.

#include "board/Judge.h"
#include "board/MainGamePlay.h"
#include "level/Level.h"
#include "obstacles/Block.h"
#include "obstacles/fixtures/DinosaurController.h"
#include "obstacles/fixtures/IceCubeController.h"
#include "obstacles/fixtures/SugarMonster.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/CandyController.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"

namespace {

// The cells around one. Pieces and monsters are hit in this order, obstacles in the other: what chance deals depends on
// it.
constexpr Cell Sides[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}};
constexpr Cell SidesOfObstacles[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};

// What a match reaches in the four next cells: obstacles, dirt, what is wrapped, and some monsters.
void HitBeside(const MainGamePlay& board, int column, int row, Force force, const Ref<CandyController>& cause)
{
	const Level& level = *board.level;
	for (const Cell way : SidesOfObstacles) {
		const int c = column + way.Column;
		const int r = row + way.Row;
		if (Block* block = level.GetBlockAtLocation(c, r); block && !board.IsCurtain(c, r))
			block->OnHit({.jewel = cause, .neighbor = true, .force = force});
	}
	for (const bool isDirtsTurn : {true, false}) {
		for (const Cell way : Sides) {
			CandyController* piece = level.GetJewel(column + way.Column, row + way.Row);
			if (piece && !piece->IsReinforce() && (isDirtsTurn ? piece->IsDirt() : piece->IsLilipad()))
				piece->OnHit({.by = cause});
		}
	}
	for (const Cell way : Sides) {
		FlyingMonster* monster = level.GetGhostAtLocation(column + way.Column, row + way.Row);
		if (monster && monster->neighbors)
			monster->OnHit(force);
	}
}

} // namespace

void MainGamePlay::OnHit(int column, int row, const CellHit& hit)
{
	if (!level->IsOnBoard(column, row))
		return;
	Tell({.kind = PlayEvent::BlockHit, .column = column, .row = row});
	const Ref<CandyController> cause = hit.jewel;
	if (hit.spreadsLeaves)
		Items::SpreadLeaves(column, row);
	if (IceCubeController* leaves = level->GetLeavesAtLocation(column, row);
	    leaves && !level->IsCellLocked(column, row))
		leaves->OnHit();
	if (CandyController* piece = level->GetJewel(column, row))
		if (piece->IsDirt() || (piece->IsLilipad() && !piece->IsLocked()))
			piece->OnHit({.by = cause});
	if (Block* block = level->GetBlockAtLocation(column, row); block && !IsCurtain(column, row))
		block->OnHit({.jewel = cause, .force = hit.force});
	// What a line piece does beside its cell is no more than a match.
	if (hit.neighbors)
		HitBeside(*this, column, row, hit.force == Force::Special ? Force::Match : hit.force, cause);
	if (FlyingMonster* monster = level->GetGhostAtLocation(column, row))
		monster->OnHit(hit.force);
	// The energy bar counts a special piece that was made on spreading leaves.
	if (cause && cause->IsActive && hit.becomes != PlainPiece)
		cause->SetPowerUp(hit.becomes, LastMoveVertical, hit.spreadsLeaves);
}

void MainGamePlay::HitAdd(int column, int row, bool spreadsLeaves)
{
	if (CandyController* piece = PlayPoolFactory::current->GetJewelAtLocation(column, row); piece && !piece->IsFruit())
		piece->OnHit({.spreadsLeaves = spreadsLeaves});
	Block* block = level->GetBlockAtLocation(column, row);
	if (!block || !block->TakesProjectiles())
		return;
	OnHit(column, row, {.force = Force::Special, .spreadsLeaves = spreadsLeaves});
}

bool MainGamePlay::IsCurtain(int column, int row) const
{
	return level->CoverAt(column, row).isCurtain;
}

bool MainGamePlay::IsChrocodile(int column, int row) const
{
	for (const Ref<SugarMonster>& crocodile : chrocodiles)
		if (crocodile && crocodile->Column == column && crocodile->Row == row)
			return true;
	return false;
}

bool MainGamePlay::CanFireMove(int column, int row) const
{
	for (const Cell way : Sides) {
		const CandyController* piece = level->GetJewel(column + way.Column, row + way.Row);
		if (piece && piece->PowerUp <= PlainPiece)
			return true;
	}
	return false;
}

void MainGamePlay::CheckPenguin(int column, int row)
{
	if (!level->AsksFor("Penguin"))
		return;
	// Figures can overlap: every one over the cell may be free now.
	for (int c = 0; c <= column; c++)
		for (int r = 0; r <= row; r++)
			if (DinosaurController* figure = level->GetPenguinAtLocation(c, r))
				if (c + figure->penguinWidth > column && r + figure->penguinHeight > row)
					figure->CollectCheck();
}

void MainGamePlay::PenguinCollect(int column, int row, int width, int height)
{
	for (int c = column; c < column + width; c++)
		for (int r = row; r < row + height; r++)
			if (CandyController* piece = PlayPoolFactory::current->GetJewelAtLocation(c, r))
				piece->OnHit({});
}

void MainGamePlay::OnPuzzleResolve()
{
	for (int puzzle = 1; puzzle <= 4; puzzle++)
		if (level->IsPuzzleSolved(puzzle))
			level->RevealPuzzles(puzzle);
	judge->Changed();
}

// The obstacles' turn, after a counted move.
void MainGamePlay::TakeTurns()
{
	fires = {};
	const auto blocksTakeTurn = [this](int column, int row, bool first) {
		Block* block = level->BlockMap(column, row); // a curtain does not keep it from its turn
		if (block && block->column == column && block->row == row && block->TakesTurnFirst() == first)
			block->TakeTurn();
	};
	for (int row = 0; row < level->Rows; row++)
		for (int column = 0; column < level->Columns; column++)
			blocksTakeTurn(column, row, true);
	for (int row = 0; row < level->Rows; row++) {
		for (int column = 0; column < level->Columns; column++) {
			blocksTakeTurn(column, row, false);
			if (FlyingMonster* monster = level->GetGhostAtLocation(column, row))
				monster->TakeTurn();
			if (CandyController* piece = level->GetJewel(column, row))
				piece->TakeTurn();
		}
	}
}
