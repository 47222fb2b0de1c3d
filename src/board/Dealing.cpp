/*
 * Gets the player out of a board without a move, in one of two ways. A deal is a routine that
 * shrinks the free pieces away and brings new ones in diagonal by diagonal, with the mode set to
 * Spawn and moves barred until it is done. Laying a move happens within one call: it goes through
 * neighbouring cells, recolours up to three pieces on the real board, asks the level for matches
 * and moves, and takes the colours back if the result will not do. EnsureMove chooses between the
 * two.
 */
#include "board/Dealing.h"

#include "board/MainGamePlay.h"
#include "board/Turn.h"
#include "level/CellCode.h"
#include "level/Level.h"
#include "pieces/CandyController.h"
#include "pieces/Colors.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"

#include <vector>

namespace {

constexpr float ShrinkTime = 0.4f;
constexpr float HalfTurn = 180;
constexpr float AppearTime = 0.2f;
constexpr int TriesByChance = 3;

// Asks the same IsFree() as Deal does, so that no deal is begun that would replace nothing.
bool HasPiecesToDeal()
{
	bool any = false;
	PlayPoolFactory::current->ForEach([&any](const CandyController& piece) { any |= piece.IsFree(); });
	return any;
}

// True only for a colour found in Colors::Pool; pieces without such a colour are never repainted.
bool HasColor(const CandyController& piece)
{
	return Colors::Index(Colors::Pool, piece.color) >= 0 && !piece.IsDestroyed;
}

} // namespace

void Dealing::DealAnew(bool noMove)
{
	if (IsPlayed(board.GameMode))
		board.Run(Deal(noMove), "deal");
}

bool Dealing::EnsureMove(int triesBefore)
{
	// With 0, 1 or 2 tries before, the pieces are dealt anew; from 3 on a move is laid.
	if (triesBefore >= TriesByChance || !HasPiecesToDeal())
		return LayMove();
	DealAnew(true);
	return true;
}

Routine Dealing::Deal(bool noMove)
{
	Level& level = *board.level;
	// Put back at the end, so a deal returns to the mode of play in which it began.
	const GameModes before = board.GameMode;
	board.host->HideHint();
	board.SetMode(GameModes::Spawn);
	board.AllowMove = false;
	board.OnJewelMove();
	board.Tell({.kind = PlayEvent::Dealt, .amount = noMove ? 1 : 0});
	if (noMove)
		co_await Seconds(0.5f);
	Effects::Sound("Deal");

	std::vector<Ref<CandyController>> old;
	const auto diagonals = level.Diagonals();
	for (const auto& diagonal : diagonals) {
		for (const auto [column, row] : diagonal) {
			CandyController* piece = level.GetJewel(column, row);
			if (!piece || !piece->IsFree())
				continue;
			const CellCode::Kind kind = CellCode::Of(level.GetLevelMapItemAtLocation(column, row)).kind;
			// The cell began without a piece: by its old code it would get none now either.
			if (kind == CellCode::Empty || kind == CellCode::Teleporter)
				level.SetLevelMapCodeAtLocation(PlainPieceCode, column, row);
			piece->ShowShrink(ShrinkTime, HalfTurn);
			old.emplace_back(piece);
		}
	}
	co_await Seconds(ShrinkTime);
	// Pieces may have gone during the wait, hence the references and the test.
	for (const Ref<CandyController>& piece : old)
		if (piece && piece->IsActive)
			piece->object->SetActive(false);
	co_await Seconds(0.1f);

	// The new pieces come in as a wave.
	const Grid<int> codes = level.Map;
	// The codes are a copy taken before the wave, so what is written to the map while it runs does
	// not alter what is dealt.
	for (const auto& diagonal : diagonals) {
		for (const auto [column, row] : diagonal)
			Items::DealAnew(codes(column, row), column, row, noMove);
		co_await NextFrame();
	}
	co_await Seconds(AppearTime);
	// Done while the mode is still Spawn and moves are still barred; the player gets the board
	// back only afterwards.
	board.turn->AfterDeal();
	board.AllowMove = true;
	board.SetMode(before);
}

bool Dealing::LayMove()
{
	const Level& level = *board.level;
	// Each pair of neighbours is tried from both ends, because only the piece at the starting cell
	// is meant to complete the line.
	for (const Means means : {Means::FreePieces, Means::ChainedPieces, Means::SpecialPieces, Means::AMatchAtOnce})
		for (int column = 0; column < level.Columns; column++)
			for (int row = 0; row < level.Rows; row++)
				for (const Cell way : {Cell{1, 0}, {0, 1}, {-1, 0}, {0, -1}})
					if (LayMove({column, row}, way, means))
						return true;
	return false;
}

bool Dealing::LayMove(Cell from, Cell way, Means means)
{
	const Level& level = *board.level;
	// Counts cells along the way and across it. From (2,3) with way (1,0), step(2,0) is (4,3) and
	// step(1,1) is (3,4).
	const auto step = [&](int ahead, int aside) {
		return Cell{
		    from.Column + way.Column * ahead + way.Row * aside, from.Row + way.Row * ahead + way.Column * aside};
	};
	const Cell to = step(1, 0);
	if (!board.IsMoveValid(level.GetJewel(from.Column, from.Row), level.GetJewel(to.Column, to.Row)))
		return false;
	// The two that it meets lie ahead, to one side, to the other, or on both.
	const Line lines[] = {{from, step(2, 0), step(3, 0)}, {from, step(1, 1), step(1, 2)},
	    {from, step(1, -1), step(1, -2)}, {from, step(1, 1), step(1, -1)}};
	// Each line names the cells to paint before the swap. From (2,3) with way (1,0), the first
	// paints (2,3), (4,3) and (5,3); the swap then moves the first piece to (3,3), and three stand
	// in a row.
	for (const Line& line : lines)
		for (const std::string_view color : PlayPoolFactory::current->ColorsInPlay(level.JewelTypes))
			if (Paint(line, color, means))
				return true;
	return false;
}

bool Dealing::Paint(const Line& line, std::string_view color, Means means)
{
	const Level& level = *board.level;
	// The first loop only collects, so a piece that refuses leaves the board untouched.
	std::vector<std::pair<Cell, std::string>> painted; // and the colour before
	for (const Cell cell : line) {
		const CandyController* piece = level.GetJewel(cell.Column, cell.Row);
		if (!piece || piece->IsReinforce())
			return false;
		// It has the colour already, so its kind does not matter and there is nothing to take
		// back.
		if (piece->color == color)
			continue;
		const bool mayChange = means == Means::FreePieces ? piece->IsFree()
		    : means == Means::ChainedPieces               ? piece->IsBare()
		                                                  : HasColor(*piece);
		if (!mayChange)
			return false;
		painted.emplace_back(cell, piece->color);
	}
	for (const auto& [cell, before] : painted)
		level.GetJewel(cell.Column, cell.Row)->Recolor(color);
	// The level judges the pieces as they stand, so they must wear the new colour before it is
	// asked.
	const bool matches = !level.FindAllMatches().empty();
	// A laid move must not match by itself, or it would go off before the player could swap. Only
	// the last means settles for just that.
	const bool isEnough = means == Means::AMatchAtOnce ? matches : !matches && level.HasMove();
	for (const auto& [cell, before] : painted) {
		CandyController* piece = level.GetJewel(cell.Column, cell.Row);
		if (!isEnough)
			piece->Recolor(before);
		else if (board.HasBegun()) // before that, nobody is to notice it
			piece->ShowArrival();
	}
	return isEnough;
}
