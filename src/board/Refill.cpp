#include "board/Refill.h"

#include "board/MainGamePlay.h"
#include "board/Turn.h"
#include "engine/core/Object.h"
#include "level/CellCode.h"
#include "level/Level.h"
#include "pieces/CandyController.h"
#include "pieces/Colors.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"

namespace {

constexpr float EntryTime = 0.12f; // while a new piece appears above the board

bool ComesEvery(int interval, int& count)
{
	return interval > 0 && ++count % interval == 0;
}

bool FallsThrough(const Level& level, int column, int row)
{
	return level.HoldsPieces(column, row) && !level.IsCellLocked(column, row) && !level.HasRope(column, row, true);
}

// The colours on the board, once everything has fallen straight down.
Grid<std::string_view> AfterFalling(const Level& level)
{
	Grid<std::string_view> colors(level.Columns, level.Rows);
	for (int column = 0; column < level.Columns; column++) {
		int lowest = 0;
		for (int row = 0; row < level.Rows; row++) {
			const CandyController* piece = level.GetJewel(column, row);
			if (piece && !piece->IsDestroyed)
				colors(column, piece->IsLocked() ? row : lowest++) = piece->color;
			if (!FallsThrough(level, column, row))
				lowest = row + 1;
		}
	}
	return colors;
}

} // namespace

Refill::Refill(MainGamePlay& board) : board(board), lilipads(static_cast<std::size_t>(board.level->Columns)) {}

std::optional<int> Refill::Entry(int column) const
{
	const Level& level = *board.level;
	std::optional<int> row;
	const int top = level.Rows - 1;
	if (level.IsCellEmpty(column, top) && !level.GetTeleporterAtLocation(column, top))
		row = top;
	if (!row)
		for (const DropLocation& entry : level.DropLocations)
			if (entry.column == column && level.IsCellEmpty(column, entry.row))
				row = entry.row;
	// A dropper goes first.
	for (const DropperLocation& dropper : level.DropperLocations)
		if (dropper.column == column && level.IsCellEmpty(column, dropper.row))
			row = dropper.row;
	return row;
}

bool Refill::DropsLilyPads(int column) const
{
	const Level& level = *board.level;
	const auto place = static_cast<std::size_t>(column);
	return level.LilipadDropInterval > 0 && place < level.LilipadDropColumn.size() &&
	    level.LilipadDropColumn[place] == 1;
}

void Refill::Step()
{
	Level& level = *board.level;
	const bool free = PlayPoolFactory::current->Locks() == 0 || board.GameMode == GameModes::ShowTime;
	if (!board.AllowMove || !free)
		return;
	// As long as nothing has moved, there is no more room than the last time. A new piece is such a move: another entry
	// of its column may still be empty.
	if (triedVersion == level.Version())
		return;
	triedVersion = level.Version();

	for (int column = 0; column < level.Columns; column++) {
		const std::optional<int> row = Entry(column);
		if (!row)
			continue;
		board.OnJewelMove();
		const int code = NextOfDroppers(column);
		if (code == 0 || !IsPlayed(board.GameMode)) {
			Place(*ByInterval(column, *row), column, *row);
			continue;
		}
		const CellCode& given = CellCode::Of(code);
		if (given.isDroppedWhole) {
			Items::Create(code, column, *row);
			board.turn->AfterDeal();
			return;
		}
		const PieceDesign& design = given.dropped;
		CandyController* piece = Items::Take(design,
		    design.color.empty() ? PlayPoolFactory::current->GetRandomColor({}, level.JewelTypes) : design.color);
		Place(*piece, column, *row);
		Items::Empower(*piece, design);
	}
}

// A cell code, or 0 without a dropper. Every one with an empty cell moves on by one item, but only the last one's comes
// out.
int Refill::NextOfDroppers(int column)
{
	Level& level = *board.level;
	int code = 0;
	for (DropperLocation& dropper : level.DropperLocations)
		if (dropper.column == column && level.IsCellEmpty(column, dropper.row))
			code = dropper.DropperUpdate(level.TakesFruit(level.BananaLeftAll));
	return code;
}

void Refill::Place(CandyController& piece, int column, int row)
{
	Level& level = *board.level;
	piece.PlaceAt(column, row);
	piece.object->position = PlaceOf(column, row + 1);
	piece.object->SetActive(true);
	piece.ShowGrow(EntryTime);
	if (piece.IsBomb()) {
		// Falls in step with the pieces below it.
		piece.object->position.y = static_cast<float>(row + 1) - level.GetJewelMoveDistance(column, row - 1);
	} else if (!piece.IsButterfly() && level.TimeBonusInterval > 0 && --level.TimeBonusLeft <= 0) {
		piece.AddTimeBonus(5);
		level.TimeBonusLeft = level.TimeBonusInterval;
	}
}

// A lesson's next step must find the board as it was planned: there, new pieces match nothing where they will land.
std::string_view Refill::NextColor(int column, int row) const
{
	const Level& level = *board.level;
	const PlayPoolFactory& pool = *PlayPoolFactory::current;
	std::string_view color;
	if (board.GameMode == GameModes::Hint) {
		const Grid<std::string_view> landed = AfterFalling(level);
		while (row > 0 && FallsThrough(level, column, row - 1) && landed(column, row - 1).empty())
			--row;
		color = pool.GetRandomColor(Colors::ThatWouldMatch([&](int right, int up) {
			return landed.Has(column + right, row + up) ? landed(column + right, row + up) : std::string_view();
		}),
		    level.JewelTypes);
	}
	return color.empty() ? pool.GetRandomColor({}, level.JewelTypes) : color;
}

// A later kind wins over an earlier one, and each counts all pieces.
CandyController* Refill::ByInterval(int column, int row)
{
	Level& level = *board.level;
	PlayPoolFactory& pool = *PlayPoolFactory::current;
	const std::string_view color = NextColor(column, row);
	CandyController* piece = pool.Take(PieceKind::Plain, color);
	if (ComesEvery(level.BombDropInterval, bombs))
		piece = pool.Take(PieceKind::TimeBomb, color);
	if (ComesEvery(level.ButterflyDropInterval, butterflies))
		piece = pool.Take(PieceKind::Butterfly, color);
	if (DropsLilyPads(column) && (level.LilipadDropMax == -1 || lilipadsInAll < level.LilipadDropMax) &&
	    ComesEvery(level.LilipadDropInterval, lilipads[static_cast<std::size_t>(column)]))
		piece = pool.Take(PieceKind::LilyPad, {}, level.LilipadDropLevel);
	if (ComesEvery(level.GiftboxDropInterval, giftBoxes))
		piece = pool.Take(PieceKind::GiftBox, {}, level.GiftboxDropLevel, level.GiftboxDropType);
	// Never more of them lie here than are still to come, so the last ones come slowly. A dropper goes by what the goal
	// waits for.
	if (fruitAllowed && level.TakesFruit(level.BananaLeft)) {
		fruitAllowed = false;
		--level.BananaLeft;
		piece = pool.Take(PieceKind::Fruit);
	}
	// One whose place another kind has taken must still come: a goal may wait for it.
	if (piece->kind == PieceKind::LilyPad)
		++lilipadsInAll;
	return piece;
}
