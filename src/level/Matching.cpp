#include "level/Matching.h"

#include "engine/core/Random.h"

#include <algorithm>

namespace {

using At = MatchBoard::At;
using Cells = std::vector<At>;

constexpr int Right = MatchBoard::Right, Left = MatchBoard::Left, Up = MatchBoard::Up, Down = MatchBoard::Down;

At Go(At from, int step)
{
	return static_cast<At>(from + step);
}

bool TakesPart(const Spot& spot)
{
	return spot.matchable && !spot.gone && !spot.covered && spot.colour != Spot::NoColour && spot.colour != Spot::Bomb;
}

// Calls found(first, length) for each run of two or more pieces of one colour in a line of cells.
template <class Found>
void ForRuns(const MatchBoard& board, At start, int step, int length, Found&& found)
{
	for (int i = 0, run = 0; i < length; i += run) {
		const At first = Go(start, i * step);
		run = 1;
		if (!TakesPart(board[first]))
			continue;
		for (At next = Go(first, step); i + run < length; next = Go(next, step), run++)
			if (!TakesPart(board[next]) || board[next].colour != board[first].colour)
				break;
		if (run > 1)
			found(first, run);
	}
}

Cells Line(At first, int step, int length)
{
	Cells cells(static_cast<std::size_t>(length));
	for (At& cell : cells) {
		cell = first;
		first = Go(first, step);
	}
	return cells;
}

bool Contains(const Cells& cells, At cell)
{
	return std::find(cells.begin(), cells.end(), cell) != cells.end();
}

// Adds a match that shares a piece with the best one. Together they make an area bomb: where they cross, unless a swap
// or chance puts it elsewhere.
void Merge(FoundMatch& best, const FoundMatch& other)
{
	const auto shared = std::ranges::find_if(best.cells, [&](At cell) { return Contains(other.cells, cell); });
	if (shared == best.cells.end())
		return;
	best.powerUp = AreaBomb;
	best.special = *shared;
	for (const At cell : other.cells)
		if (!Contains(best.cells, cell))
			best.cells.push_back(cell);
}

// In sight, and of that colour. It may even be going off: a square takes it along all the same.
bool Fits(const MatchBoard& board, At cell, int colour)
{
	return colour != Spot::NoColour && board[cell].colour == colour && !board[cell].covered;
}

// A square takes a fifth piece with it, if one of its colour lies right below or above it.
void AddFifth(const MatchBoard& board, Cells& square)
{
	// The lower row is hit first.
	std::rotate(square.begin(), square.begin() + 2, square.end());
	for (const At fifth : {Go(square[0], Down), Go(square[1], Down), Go(square[2], Up), Go(square[3], Up)})
		if (Fits(board, fifth, board[square[0]].colour)) {
			square.push_back(fifth);
			return;
		}
}

// A line of three that closes a square with two pieces beside it is a butterfly as well.
void TryButterfly(const MatchBoard& board, FoundMatch& line)
{
	const At middle = line.cells[1];
	const int colour = board[middle].colour;
	const bool isColumn = MatchBoard::Column(line.cells[0]) == MatchBoard::Column(middle);
	// They lie beside its middle, and beside one of its ends.
	using Pair = std::pair<int, int>;
	static constexpr Pair besideRow[] = {{Up, Up + Left}, {Up, Up + Right}, {Down, Down + Left}, {Down, Down + Right}};
	static constexpr Pair besideColumn[] = {
	    {Right, Right + Down}, {Left, Left + Down}, {Right, Right + Up}, {Left, Left + Up}};
	for (const auto& [next, corner] : isColumn ? besideColumn : besideRow)
		if (Fits(board, Go(middle, next), colour) && Fits(board, Go(middle, corner), colour)) {
			line.cells.insert(line.cells.end(), {Go(middle, next), Go(middle, corner)});
			line.powerUp = ButterflyMatch;
			return;
		}
}

} // namespace

bool MatchBoard::CanSwap(At a, int step) const
{
	const At b = Go(a, step);
	if (!spots[a].free || !spots[b].free)
		return false;
	switch (step) {
	case Right:
		return !spots[a].ropeRight;
	case Left:
		return !spots[b].ropeRight;
	case Up:
		return !spots[a].ropeAbove;
	default:
		return !spots[b].ropeAbove;
	}
}

std::vector<FoundMatch> FindAllMatches(const MatchBoard& board)
{
	std::vector<FoundMatch> matches;
	Cells pairs; // right cells of the rows' runs of exactly two
	for (int row = board.Rows() - 1; row >= 0; row--)
		ForRuns(board, MatchBoard::Of(board.Columns() - 1, row), Left, board.Columns(), [&](At first, int length) {
			if (length > 2)
				matches.push_back({Line(first, Left, length)});
			else
				pairs.push_back(first);
		});
	for (int column = 0; column < board.Columns(); column++)
		ForRuns(board, MatchBoard::Of(column, 0), Up, board.Rows(), [&](At first, int length) {
			if (length > 2)
				matches.push_back({Line(first, Up, length)});
		});
	// A square is two such pairs, one above the other. The lowest goes first.
	std::ranges::reverse(pairs);
	for (const At lower : pairs) {
		const At upper = Go(lower, Up);
		if (Contains(pairs, upper) && board[upper].colour == board[lower].colour)
			matches.push_back({{upper, Go(upper, Left), lower, Go(lower, Left)}, true, ButterflyMatch});
	}
	return matches;
}

FoundMatch FindBestMatch(const MatchBoard& board, const SwappedCells* swapped)
{
	std::vector<FoundMatch> all = FindAllMatches(board);
	if (all.empty())
		return {};
	std::stable_sort(all.begin(), all.end(),
	    [](const FoundMatch& a, const FoundMatch& b) { return a.cells.size() > b.cells.size(); });
	FoundMatch best = std::move(all[0]);
	if (best.cells.size() >= 5) {
		best.powerUp = ColourBomb;
		best.special = best.cells[2];
		return best;
	}
	if (!best.square)
		for (std::size_t i = 1; i < all.size(); i++)
			Merge(best, all[i]);

	const auto wasSwapped = [swapped](At cell) { return cell == swapped->moved || cell == swapped->partner; };
	if (!swapped)
		best.special = best.cells[static_cast<std::size_t>(Random::Whole(1, 3, "place of the special"))];
	else if (const auto cell = std::ranges::find_if(best.cells, wasSwapped); cell != best.cells.end())
		best.special = *cell;

	if (best.square)
		AddFifth(board, best.cells);
	else if (best.cells.size() == 4 && best.powerUp == PlainPiece)
		best.powerUp = LinePiece;
	else if (best.cells.size() == 3)
		TryButterfly(board, best);
	return best;
}

namespace {

struct Way
{
	int ahead;
	int sides[2];
};
constexpr Way ways[] = {{Right, {Up, Down}}, {Up, {Right, Left}}, {Left, {Up, Down}}, {Down, {Right, Left}}};

// With whom a special piece makes a pair: a colour bomb with any piece that can match, a line piece or an area bomb
// with either of these two.
template <class Found>
void ForPartners(const MatchBoard& board, At piece, Found&& found)
{
	if (board[piece].colour == Spot::Bomb)
		for (int step : {Right, Left, Up, Down})
			if (board[Go(piece, step)].matchable && board.CanSwap(piece, step))
				found(Go(piece, step));
	const PowerUpCode own = board[piece].powerUp;
	if (own != LinePiece && own != AreaBomb)
		return;
	const PowerUpCode otherKind = own == LinePiece ? AreaBomb : LinePiece;
	for (const PowerUpCode wanted : {otherKind, own})
		for (int step : {Down, Up, Left, Right})
			if (board[Go(piece, step)].powerUp == wanted && board.CanSwap(piece, step))
				found(Go(piece, step));
}

// Where one piece can go, and what it makes there.
void AddMovesOf(const MatchBoard& board, At piece, std::vector<FoundMove>& moves)
{
	if (!board[piece].free || !board[piece].matchable)
		return;
	ForPartners(board, piece, [&](At partner) { moves.push_back({{piece, partner}, MoveKind::EffectSwap}); });

	const int colour = board[piece].colour;
	const auto fits = [&board, colour](At cell) { return Fits(board, cell, colour); };
	for (const Way& way : ways) {
		if (!board.CanSwap(piece, way.ahead))
			continue;
		const At there = Go(piece, way.ahead);
		const auto add = [&](MoveKind kind, Cells lined) {
			lined.insert(lined.begin(), {piece, there});
			moves.push_back({std::move(lined), kind});
		};
		const Cells ahead = {Go(there, way.ahead), Go(there, 2 * way.ahead)};
		const bool goesOn = std::ranges::all_of(ahead, fits);
		Cells across;        // the line in which it arrives, without itself
		bool hasGap = false; // on one side only the second piece is of its colour
		for (const int side : way.sides) {
			const At next = Go(there, side);
			const At second = Go(next, side);
			if (fits(next))
				across.push_back(next);
			else
				hasGap |= fits(second);
			if (fits(next) && fits(second))
				across.push_back(second);
		}

		// An angle beside a gap counts as a line of three only.
		if (across.size() == 4) {
			add(MoveKind::LineOfFive, across);
		} else if (goesOn && across.size() >= 2 && !hasGap) {
			across.insert(across.begin(), ahead.begin(), ahead.end());
			add(MoveKind::AngleOfFive, across);
		} else if (goesOn) {
			add(MoveKind::LineOfThree, ahead);
		} else if (across.size() >= 2) {
			add(across.size() == 3 ? MoveKind::LineOfFour : MoveKind::LineOfThree, across);
		}
	}
}

} // namespace

std::vector<FoundMove> FindMoves(const MatchBoard& board)
{
	std::vector<FoundMove> moves;
	for (int row = 0; row < board.Rows(); row++)
		for (int column = 0; column < board.Columns(); column++)
			AddMovesOf(board, MatchBoard::Of(column, row), moves);
	return moves;
}

bool HasMove(const MatchBoard& board)
{
	std::vector<FoundMove> moves;
	for (int row = 0; row < board.Rows() && moves.empty(); row++)
		for (int column = 0; column < board.Columns() && moves.empty(); column++)
			AddMovesOf(board, MatchBoard::Of(column, row), moves);
	return !moves.empty();
}

int ScoreOfPair(PowerUpCode moved, PowerUpCode partner)
{
	// By what moves and what it meets: plain, line piece, area bomb, colour bomb.
	static constexpr int scores[4][4] = {
	    {997, 997, 997, 997}, {0, 996, 998, 999}, {0, 998, 995, 999}, {997, 999, 999, 1000}};
	return scores[moved][partner];
}

const FoundMove* ChooseMove(
    std::vector<FoundMove>& moves, const MatchBoard& board, const Worth& worth, const MoveSettings& settings)
{
	if (moves.empty())
		return nullptr;
	auto priority = [&](const FoundMove& move) { return settings.priority[static_cast<std::size_t>(move.kind)]; };
	for (FoundMove& move : moves) {
		move.score = 0;
		if (move.kind == MoveKind::EffectSwap)
			move.score = ScoreOfPair(board[move.cells[0]].powerUp, board[move.cells[1]].powerUp);
		else
			for (At cell : move.cells)
				move.score += worth[cell];
	}
	std::stable_sort(moves.begin(), moves.end(), [&](const FoundMove& a, const FoundMove& b) {
		return a.score != b.score ? a.score > b.score : priority(a) < priority(b);
	});
	for (const FoundMove& move : moves)
		if (Random::Whole(0, 100, "hint") <= settings.find[static_cast<std::size_t>(move.kind)])
			return &move;
	return &moves[0];
}
