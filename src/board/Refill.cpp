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
			// A special piece comes in place of the plain one, which stays hidden, and has its colour.
			CandyController* piece = Items::Take({}, NextColor(column, *row));
			if (const std::optional<PieceDesign> special = SpecialByInterval(column))
				piece = Items::Take(*special, piece->color);
			Place(*piece, column, *row);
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
// out. A fruit comes only while no more of them lie here than the goal waits for.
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

std::optional<PieceDesign> Refill::SpecialByInterval(int column)
{
	const Level& level = *board.level;
	// Each kind counts every new piece, whatever comes in the end.
	const bool bomb = ComesEvery(level.BombDropInterval, bombs);
	const bool butterfly = ComesEvery(level.ButterflyDropInterval, butterflies);
	const bool giftBox = ComesEvery(level.GiftboxDropInterval, giftBoxes);
	const bool lilyPad =
	    DropsLilyPads(column) && ComesEvery(level.LilipadDropInterval, lilipads[static_cast<std::size_t>(column)]);

	// The last fruits come slowly: only while no more of them lie here than are still to come.
	if (fruitAllowed && level.TakesFruit(level.BananaLeft)) {
		fruitAllowed = false;
		return PieceDesign{.kind = PieceKind::Fruit};
	}
	if (giftBox)
		return PieceDesign{.kind = PieceKind::GiftBox, .hits = level.GiftboxDropLevel, .type = level.GiftboxDropType};
	// Only one that comes is counted: a goal may wait for them all.
	if (lilyPad && (level.LilipadDropMax == -1 || lilipadsInAll < level.LilipadDropMax)) {
		++lilipadsInAll;
		return PieceDesign{.kind = PieceKind::LilyPad, .hits = level.LilipadDropLevel};
	}
	if (butterfly)
		return PieceDesign{.kind = PieceKind::Butterfly};
	if (bomb)
		return PieceDesign{.kind = PieceKind::TimeBomb};
	return {};
}
