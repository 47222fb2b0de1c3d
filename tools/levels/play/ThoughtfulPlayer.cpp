/*
 * Makes a move whenever the board has been at rest long enough. Step counts the rest and calls
 * Choose, which builds a fresh View of the level and asks it for the worth of each swap to the
 * right and up. View notes what a hit on a cell, a match beside it and its piece are worth; Swap
 * then looks for a pair that goes off together, and failing that tries the exchange and adds up
 * the matches. The best swap, with a little chance added, goes to the board.
 */
#include "play/ThoughtfulPlayer.h"

#include "board/MainGamePlay.h"
#include "engine/core/World.h"
#include "level/Level.h"
#include "level/Machines.h"
#include "level/Matching.h"
#include "obstacles/CollectItemController.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/CandyController.h"
#include "pieces/Colors.h"

#include <algorithm>
#include <bitset>

namespace {

using At = MatchBoard::At;
constexpr int Right = MatchBoard::Right, Up = MatchBoard::Up;
constexpr int Sides[] = {Right, -Right, Up, -Up};

constexpr float ShortestLook = 0.05f; // what has just changed shows in the next frame

// What things are worth, against a hit of something that a goal counts.
constexpr float Goal = 1;
// Two obstacles (0.9) weigh less than one goal, three (1.35) more.
constexpr float InTheWay = 0.45f;
constexpr float AnyPiece = 0.04f;
constexpr float UnderFruit = 0.9f;
constexpr float TimeBomb = 2;
constexpr float NewLine = 1.6f, NewAreaBomb = 2.2f, NewColourBomb = 4.5f, NewButterfly = 1.7f;
constexpr float Flight = 1.5f;
constexpr float Depth = 0.015f; // for each row above a match: more falls, more may match
constexpr float Whim = 0.1f;

At Go(At from, int step)
{
	return static_cast<At>(from + step);
}

// The board as the player sees it, and what a swap on it would be worth.
class View
{
public:
	explicit View(const Level& level) : level(level), spots(level.Columns, level.Rows)
	{
		// Rows go upwards, because Look adds the worth of a fruit to the cells below it and asks
		// whether their onTouch is set; they must have been looked at by then.
		for (int column = 0; column < level.Columns; column++)
			for (int row = 0; row < level.Rows; row++)
				Look(column, row);
	}

	CandyController* Piece(At at) const { return pieces[at]; }

	// 0 if it makes nothing.
	float Swap(At from, int step)
	{
		const At to = Go(from, step);
		if (!spots.CanSwap(from, step))
			return 0;
		if (const float pair = Pair(from, to))
			return pair;
		// The exchange is tried on the View itself and must be undone, since Choose goes on using
		// it for other swaps.
		Exchange(from, to);
		float worth = MatchAt(from) + MatchAt(to);
		// `from` is the lower cell here. A fruit that is there after the exchange has sunk by a
		// row and gains; otherwise it was lifted, and that costs as much.
		if (worth > 0 && step == Up && (pieces[from]->IsFruit() || pieces[to]->IsFruit()))
			worth += pieces[from]->IsFruit() ? UnderFruit : -UnderFruit;
		Exchange(from, to);
		return worth;
	}

private:
	using Cells = std::bitset<256>;

	bool IsWanted(std::string_view name) const
	{
		const auto waits = [name](const Ref<Collector>& one) { return one && one->TargetName == name; };
		return level.StillAsksFor(name) || std::ranges::any_of(level.curtains, waits) ||
		    std::ranges::any_of(level.rocketguns, waits);
	}
	float WorthOf(const Component& thing) const
	{
		const auto* marker = thing.Get<CollectItemController>();
		const auto* tile = dynamic_cast<const PuzzleTile*>(&thing);
		return (marker && IsWanted(marker->ObstacleName)) || (tile && !tile->IsResolved()) ? Goal : InTheWay;
	}

	void Look(int column, int row)
	{
		const At at = MatchBoard::Of(column, row);
		Spot& spot = spots[at];
		spot.ropeAbove = level.HasRope(column, row, true);
		spot.ropeRight = level.HasRope(column, row, false);
		const bool overFigure = level.GetPenguinCoverAtLocation(column, row);
		// Leaves over a figure count like a goal even if no goal asks for them; others are in the
		// way only while LeavesSpreadNum is positive.
		if (level.GetLeavesAtLocation(column, row))
			onHit[at] += overFigure || IsWanted("Leaves") ? Goal : level.LeavesSpreadNum > 0 ? InTheWay : 0;
		if (const FlyingMonster* monster = level.GetGhostAtLocation(column, row)) {
			onHit[at] += WorthOf(*monster);
			onTouch[at] += monster->neighbors ? WorthOf(*monster) : 0;
		}
		if (const Block* block = level.GetBlockAtLocation(column, row)) {
			const auto* frog = dynamic_cast<const Frog*>(block);
			const float worth = overFigure ? Goal : WorthOf(*block);
			onHit[at] += worth;
			onTouch[at] += frog && frog->AllowNeighborHit ? worth : 0;
		}
		spread[at] = level.GetLeavesSpreadAtLocation(column, row);
		bare[at] = level.TakesSpreadingLeaves(column, row);

		CandyController* piece = pieces[at] = level.GetJewel(column, row);
		if (!piece)
			return;
		spot.colour = static_cast<std::int8_t>(Colors::Index(Colors::Pool, piece->color));
		spot.matchable = piece->IsMatchable() && !level.GetTopReinforceLevelBool(column, row);
		spot.free = !piece->IsDestroyed && !piece->IsDirt() && piece->AllowMove && !level.IsCellLocked(column, row);
		ofPiece[at] = AnyPiece + (IsWanted(piece->GoalName()) ? Goal : 0) + (piece->IsBomb() ? TimeBomb : 0);
		if (piece->IsLilipad() || piece->IsDirt())
			onTouch[at] += std::max(ofPiece[at], InTheWay);
		if (piece->IsFruit())
			for (int below = 0; below < row; below++) {
				const At under = MatchBoard::Of(column, below);
				onHit[under] += UnderFruit;
				onTouch[under] += onTouch[under] > 0 ? UnderFruit : 0;
			}
	}

	// Swaps what travels with a piece; onHit, onTouch and the ropes stay with the cell. A second
	// call with the same cells undoes the first.
	void Exchange(At a, At b)
	{
		std::swap(pieces[a], pieces[b]);
		std::swap(ofPiece[a], ofPiece[b]);
		std::swap(spots[a].colour, spots[b].colour);
		const bool matchable = spots[a].matchable;
		spots[a].matchable = spots[b].matchable;
		spots[b].matchable = matchable;
	}

	// columns and rows are the reach to each side, cut off at the edges of the level: 1 and 1 make
	// 3 by 3 cells, 0 columns a single column.
	void AddArea(Cells& cells, At middle, int columns, int rows) const
	{
		const int column = MatchBoard::Column(middle), row = MatchBoard::Row(middle);
		for (int c = std::max(column - columns, 0); c <= std::min(column + columns, level.Columns - 1); c++)
			for (int r = std::max(row - rows, 0); r <= std::min(row + rows, level.Rows - 1); r++)
				cells.set(MatchBoard::Of(c, r));
	}

	template <class Visit>
	void ForCells(const Cells& cells, Visit&& visit) const
	{
		for (int at = MatchBoard::Of(0, 0); at <= MatchBoard::Of(level.Columns, level.Rows - 1); at++)
			if (cells[static_cast<std::size_t>(at)])
				visit(static_cast<At>(at));
	}

	float Clearing(const Cells& cells) const
	{
		// Three cells, one with spreading leaves and two bare, are worth 2 before hits and pieces
		// are added. Without such leaves among them, bare cells add nothing.
		float worth = (cells & spread).any() ? Goal * static_cast<float>((cells & bare).count()) : 0;
		ForCells(cells, [&](At at) { worth += onHit[at] + ofPiece[at]; });
		return worth;
	}

	// 0 means that the two do not go off together, and Swap then looks for matches. The piece with
	// the greater PowerUp becomes a, so each mix is tested in one order.
	float Pair(At a, At b) const
	{
		if (!spots[a].matchable || !spots[b].matchable)
			return 0;
		if (pieces[a]->PowerUp < pieces[b]->PowerUp)
			std::swap(a, b);
		const int greater = pieces[a]->PowerUp, lesser = pieces[b]->PowerUp;
		const int across = level.GetGridLength();
		Cells cells;
		if (greater == ColourBomb) {
			AddArea(cells, a, across, across);
			if (lesser != PlainPiece || pieces[b]->IsButterfly())
				return Clearing(cells);
			// Narrows the whole board to the colour of b. Each visit changes just the bit it has
			// read, so the walk is not disturbed.
			ForCells(cells, [&](At at) { cells[at] = spots[at].colour == spots[b].colour; });
			return Clearing(cells) + AnyPiece;
		}
		// A pair with a butterfly costs no move.
		if (pieces[b]->IsButterfly() && (pieces[a]->IsButterfly() || greater != PlainPiece))
			return 100;
		if (lesser == PlainPiece)
			return 0;
		if (lesser == AreaBomb) {
			AddArea(cells, a, 2, 2);
		} else {
			// The comparison serves as a reach of 1 or 0: with an area bomb three rows and three
			// columns go, with two lines one of each.
			AddArea(cells, a, across, greater == AreaBomb);
			AddArea(cells, a, greater == AreaBomb, across);
		}
		return Clearing(cells) + AnyPiece;
	}

	float MatchAt(At at) const
	{
		const auto same = [&](At other) { return spots[other].matchable && spots[other].colour == spots[at].colour; };
		if (!spots[at].matchable || spots[at].colour == Spot::NoColour)
			return 0;
		Cells matched;
		int lines = 0, longest = 0;
		for (const int step : {Right, Up}) {
			// Goes back to the start of the line, then counts forward: with equal pieces in
			// columns 2 to 5 and `at` in 4, first is in 2 and length is 4. No edge is tested, so
			// the walk relies on a rim of cells that do not match.
			At first = at;
			while (same(Go(first, -step)))
				first = Go(first, -step);
			int length = 1;
			while (same(Go(first, length * step)))
				length++;
			if (length < 3)
				continue;
			lines++;
			longest = std::max(longest, length);
			for (int i = 0; i < length; i++)
				matched.set(Go(first, i * step));
		}
		bool square = false;
		for (const int side : {Right, -Right})
			for (const int way : {Up, -Up})
				if (!square && same(Go(at, side)) && same(Go(at, way)) && same(Go(at, side + way))) {
					square = true;
					matched.set(at).set(Go(at, side)).set(Go(at, way)).set(Go(at, side + way));
				}
		if (matched.none())
			return 0;
		// The order decides when several apply: five in a line beat two crossing lines, and a line
		// of four beats a square.
		const float made = longest >= 5 ? NewColourBomb
		    : lines == 2                ? NewAreaBomb
		    : longest == 4              ? NewLine
		    : square                    ? NewButterfly
		                                : 0;
		return made + Matching(matched) + Depth * static_cast<float>(level.Rows - MatchBoard::Row(at));
	}

	// With what stands beside the pieces, and what the special ones among them do.
	float Matching(const Cells& matched) const
	{
		float worth = 0;
		Cells hit = matched;
		ForCells(matched, [&](At at) {
			for (const int side : Sides)
				worth += matched[Go(at, side)] ? 0 : onTouch[Go(at, side)];
			const CandyController& piece = *pieces[at];
			// Special pieces in the match widen the hit; those that the wider hit merely reaches
			// do not go off in turn. As a set, hit counts a cell once.
			if (piece.PowerUp == LinePiece)
				AddArea(hit, at, piece.Horizontal ? level.Columns : 0, piece.Horizontal ? 0 : level.Rows);
			else if (piece.PowerUp == AreaBomb)
				AddArea(hit, at, 1, 1);
			worth += piece.IsButterfly() ? Flight : 0;
		});
		return worth + Clearing(hit);
	}

	const Level& level;
	MatchBoard spots;
	std::array<CandyController*, 256> pieces{};
	std::array<float, 256> ofPiece{}; // moves with the piece
	std::array<float, 256> onHit{};   // of the cell
	std::array<float, 256> onTouch{}; // by a match beside the cell
	Cells spread, bare;               // spreading leaves lie here, or may come
};

} // namespace

void ThoughtfulPlayer::Step()
{
	restsFor =
	    board.GameMode == GameModes::Play && board.IsLanded && !board.WhyNotAtRest() ? restsFor + Time::Delta() : 0;
	if (restsFor < std::max(thinking, ShortestLook))
		return;
	restsFor = 0;
	// Without a move, the judge has the pieces dealt anew.
	if (const auto [piece, partner] = Choose(); piece)
		board.SwipeJewels(piece, partner);
}

std::pair<CandyController*, CandyController*> ThoughtfulPlayer::Choose()
{
	const Level& level = *board.level;
	View view(level);
	float best = 0;
	CandyController* piece = nullptr;
	CandyController* partner = nullptr;
	// Right and up are enough: each pair of neighbours is then met once, from its left or lower
	// cell.
	for (int column = 0; column < level.Columns; column++)
		for (int row = 0; row < level.Rows; row++)
			for (const int step : {Right, Up}) {
				const At at = MatchBoard::Of(column, row);
				const float worth = view.Swap(at, step);
				if (worth == 0)
					continue;
				// A worth below 0, as when a poor match lifts a fruit, is raised to 0.04, so that
				// the move can be taken if there is nothing better. The chance part stays below
				// 0.1 and decides between near equals.
				const float liked = std::max(worth, AnyPiece) + Whim * static_cast<float>(chance() % 100) / 100;
				if (liked > best) {
					best = liked;
					piece = view.Piece(at);
					partner = view.Piece(Go(at, step));
				}
			}
	return {piece, partner};
}
