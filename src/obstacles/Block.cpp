/*
 * Keeps the timing of hits on a block and clears its cells from the level when it goes. NoteHit
 * stores the time of the last counted hit, which IsBusy reads too, while SetHitCoolDown sets a
 * separate time before which nothing counts.
 */
#include "obstacles/Block.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "level/CellCode.h"
#include "level/Level.h"
#include "pieces/Items.h"

static const auto blockDescription = Describe<Block>("Block").Operation("SetHitCoolDown", &Block::SetHitCoolDown);

Cell Block::Aim() const
{
	return {column, row};
}

void Block::SetHitCoolDown()
{
	coolsUntil = Time::Now() + 0.2f;
}

bool Block::IsBusy() const
{
	return lastHitTime >= 0 && Time::Now() - lastHitTime < LongGuardTime;
}

// A refused hit leaves the time untouched. With a guard of 0.1, hits at 0, 0.06 and 0.12 count at
// 0 and 0.12.
bool Block::NoteHit(float guard)
{
	const float now = Time::Now();
	if (now < coolsUntil || (lastHitTime >= 0 && now - lastHitTime < guard))
		return false;
	lastHitTime = now;
	return true;
}

void Block::FreeCells(int column, int row, int columns, int rows, std::string_view replacement)
{
	MainGamePlay& board = *MainGamePlay::current;
	const auto forEach = [&](auto&& visit) {
		for (int r = row; r < row + rows; r++)
			for (int c = column; c < column + columns; c++)
				visit(c, r);
	};
	forEach([&](int c, int r) {
		board.level->SetBlockLocation(nullptr, c, r);
		board.level->SetLevelMapCodeAtLocation(PlainPieceCode, c, r);
	});
	if (!replacement.empty())
		forEach([&](int c, int r) { Items::Add(replacement, c, r); });
	// Comes last, because a figure may lie under several of these cells.
	forEach([&](int c, int r) { board.CheckPenguin(c, r); });
}
