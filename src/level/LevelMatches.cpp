// What lines up on a level, and which moves there are. Matching.h finds it on a plain picture of the board.

#include "board/MainGamePlay.h"
#include "level/Level.h"
#include "level/Machines.h"
#include "level/Matching.h"
#include "obstacles/CollectItemController.h"
#include "pieces/Colors.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>
#include <array>

// Holds one picture of the level, taken when it is constructed: a Spot for each cell, and beside
// it the piece in that cell under the same index. The search in Matching.cpp works on the Spots
// alone, and ToMatch turns the cells it answers with back into pieces. It is built anew for each
// question, since later changes on the level do not reach it.
struct Level::Board
{
	MatchBoard board;
	std::array<CandyController*, 256> pieces{};

	explicit Board(const Level& level) : board(level.Columns, level.Rows)
	{
		for (int column = 0; column < level.Columns; column++)
			for (int row = 0; row < level.Rows; row++) {
				// Column 2, row 1 becomes (1 + 3) * 16 + 2 + 3 = 69.
				const MatchBoard::At at = MatchBoard::Of(column, row);
				Spot& spot = board[at];
				spot.ropeAbove = level.HasRope(column, row, true);
				spot.ropeRight = level.HasRope(column, row, false);
				CandyController* piece = level.GetJewel(column, row);
				// The spot keeps its defaults, neither matchable nor free, so no line or swap
				// takes an empty cell.
				if (!piece)
					continue;
				pieces[at] = piece;
				// A colour bomb gets 6 instead of a colour's index, which keeps it out of runs and
				// lets ForPartners know it.
				spot.colour = piece->PowerUp == ColourBomb
				    ? Spot::Bomb
				    : static_cast<std::int8_t>(Colors::Index(Colors::Pool, piece->color));
				spot.powerUp = piece->PowerUp;
				spot.matchable = piece->IsMatchable();
				spot.gone = piece->IsDestroyed;
				spot.covered = level.GetTopReinforceLevelBool(column, row);
				spot.free = level.MayBeSwapped(*piece);
			}
	}

	Match ToMatch(const FoundMatch& found) const
	{
		Match match;
		for (MatchBoard::At cell : found.cells)
			match.jewels.push_back(pieces[cell]);
		match.powerUp = found.powerUp;
		if (found.special)
			match.powerUpJewel = pieces[*found.special];
		return match;
	}
};

MatchList Level::FindAllMatches() const
{
	const Board board(*this);
	MatchList matches;
	// Without the :: the name would mean this member, which takes no board.
	for (const FoundMatch& found : ::FindAllMatches(board.board))
		matches.push_back(board.ToMatch(found));
	return matches;
}

Match Level::FindBestMatch(const CandyController* moved, const CandyController* partner) const
{
	const Board board(*this);
	if (!moved || !partner)
		return board.ToMatch(::FindBestMatch(board.board, nullptr));
	const SwappedCells swapped = {
	    MatchBoard::Of(moved->Column(), moved->Row()), MatchBoard::Of(partner->Column(), partner->Row())};
	return board.ToMatch(::FindBestMatch(board.board, &swapped));
}

bool Level::MayBeSwapped(const CandyController& piece) const
{
	return piece.IsActive && !piece.IsDestroyed && !piece.IsDirt() && piece.AllowMove &&
	    !IsCellLocked(piece.Column(), piece.Row());
}

bool Level::HasMove() const
{
	return ::HasMove(Board(*this).board);
}

bool Level::IsMove(const CandyController& piece, const CandyController& partner) const
{
	const MatchBoard::At one = MatchBoard::Of(piece.Column(), piece.Row());
	const MatchBoard::At other = MatchBoard::Of(partner.Column(), partner.Row());
	// FindMoves puts the piece that lines up first, so a swap that helps just one of the two is
	// listed in one order and must be compared both ways.
	return std::ranges::any_of(FindMoves(Board(*this).board), [one, other](const FoundMove& move) {
		return (move.cells[0] == one && move.cells[1] == other) || (move.cells[0] == other && move.cells[1] == one);
	});
}

Match Level::FindButterflyPair() const
{
	for (int column = 0; column < Columns; column++)
		for (int row = 0; row < Rows; row++) {
			CandyController* butterfly = GetJewel(column, row);
			if (!butterfly || !butterfly->IsButterfly())
				continue;
			for (CandyController* other : GetNeighbors(column, row, false))
				if ((other->IsButterfly() || other->IsLineOrAreaBomb()) &&
				    MainGamePlay::current->IsMoveValid(butterfly, other))
					return {.jewels = {butterfly, other}};
		}
	return {};
}

// Whether clearing a piece beside this obstacle brings a goal nearer.
static bool IsWanted(const Level& level, const Block* block)
{
	// Asked before Frog, because a PuzzleTile is a Frog too and would otherwise be judged by its
	// marker.
	if (const auto* tile = dynamic_cast<const PuzzleTile*>(block))
		return !tile->IsResolved();
	// A null block fails both casts and ends here.
	if (!dynamic_cast<const Frog*>(block))
		return false;
	const auto* marker = block->Get<CollectItemController>();
	return marker && level.StillAsksFor(marker->ObstacleName);
}

Match Level::GetHintList() const
{
	const Board board(*this);
	// Has to outlive the choice: ChooseMove sorts this vector in place and returns a pointer into
	// it.
	std::vector<FoundMove> moves = FindMoves(board.board);
	Worth worth{};
	for (int column = 0; column < Columns; column++)
		for (int row = 0; row < Rows; row++) {
			const MatchBoard::At at = MatchBoard::Of(column, row);
			if (!board.pieces[at])
				continue;
			// Colours and leaves count even when their goal is met; obstacles do not.
			int sum = AsksFor(board.pieces[at]->color);
			sum += AsksFor("Leaves") && GetLeavesAtLocation(column, row);
			for (const auto& [right, up] : {std::pair(1, 0), {-1, 0}, {0, 1}, {0, -1}})
				sum += IsWanted(*this, GetBlockAtLocation(column + right, row + up));
			worth[at] = static_cast<std::uint8_t>(sum);
		}
	const FoundMove* move = ChooseMove(moves, board.board, worth, moveSettings);
	// Just the cells are passed on, so a hint has no powerUpJewel.
	return move ? board.ToMatch({move->cells}) : Match();
}
