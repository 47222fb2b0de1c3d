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

// One line of cells after the other; calls end(first, length) for each run of one colour. Cells that take no part end a
// run and belong to none.
template <class End>
void ForRuns(const MatchBoard& board, At start, int step, int length, End&& end)
{
	At first = start;
	int run = 0;
	int colour = Spot::NoColour;
	for (int i = 0; i < length; i++, start = Go(start, step)) {
		const Spot& spot = board[start];
		if (TakesPart(spot) && run && spot.colour == colour) {
			run++;
			continue;
		}
		if (run > 1)
			end(first, run);
		first = start;
		run = TakesPart(spot);
		colour = spot.colour;
	}
	if (run > 1)
		end(first, run);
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

// Two matches that share a piece are one, and make an area bomb where they cross.
void Merge(FoundMatch& best, const FoundMatch& other)
{
	auto shared =
	    std::find_if(best.cells.begin(), best.cells.end(), [&](At cell) { return Contains(other.cells, cell); });
	if (shared == best.cells.end())
		return;
	best.powerUp = AreaBomb;
	best.special = static_cast<int>(shared - best.cells.begin());
	for (At cell : other.cells)
		if (!Contains(best.cells, cell))
			best.cells.push_back(cell);
}

// In sight, and of that colour.
bool Fits(const MatchBoard& board, At cell, int colour)
{
	return colour != Spot::NoColour && board[cell].colour == colour && !board[cell].covered;
}

// A square takes a fifth piece with it, if one of its colour lies right below or above it.
void AddFifth(const MatchBoard& board, FoundMatch& square)
{
	// Right before left, the lower row first.
	const At upperRight = square.cells[0], upperLeft = square.cells[1], lowerRight = square.cells[2],
	         lowerLeft = square.cells[3];
	const int colour = board[lowerRight].colour;
	// The place of the special piece is an index: it keeps its cell.
	const At special = square.special < 0 ? 0 : square.cells[static_cast<std::size_t>(square.special)];
	square.cells = {lowerRight, lowerLeft, upperRight, upperLeft};
	if (square.special >= 0)
		square.special =
		    static_cast<int>(std::find(square.cells.begin(), square.cells.end(), special) - square.cells.begin());
	for (At fifth : {Go(lowerRight, Down), Go(lowerLeft, Down), Go(upperRight, Up), Go(upperLeft, Up)})
		if (Fits(board, fifth, colour)) {
			square.cells.push_back(fifth);
			return;
		}
}

// A line of three that closes a square with two pieces beside it is a butterfly as well.
void TryButterfly(const MatchBoard& board, FoundMatch& line)
{
	const At middle = line.cells[1];
	const int colour = board[middle].colour;
	const bool vertical = MatchBoard::Column(line.cells[0]) == MatchBoard::Column(middle);
	static constexpr int beside[2][4][2] = {
	    {{Up, Up + Left}, {Up, Up + Right}, {Down, Down + Left}, {Down, Down + Right}},
	    {{Right, Right + Down}, {Left, Left + Down}, {Right, Right + Up}, {Left, Left + Up}},
	};
	for (const auto& [next, corner] : beside[vertical])
		if (Fits(board, Go(middle, next), colour) && Fits(board, Go(middle, corner), colour)) {
			line.cells.push_back(Go(middle, next));
			line.cells.push_back(Go(middle, corner));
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
	for (std::size_t lower = pairs.size(); lower-- > 0;)
		for (std::size_t upper = lower; upper-- > 0;)
			if (pairs[upper] == Go(pairs[lower], Up) && board[pairs[upper]].colour == board[pairs[lower]].colour)
				matches.push_back({{pairs[upper], Go(pairs[upper], Left), pairs[lower], Go(pairs[lower], Left)}, true,
				    ButterflyMatch});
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
		best.special = 2;
		return best;
	}
	if (!best.square)
		for (std::size_t i = 1; i < all.size(); i++)
			Merge(best, all[i]);

	if (!swapped) {
		best.special = Random::Whole(1, 3, "place of the special");
	} else {
		for (std::size_t i = 0; i < best.cells.size(); i++)
			if (best.cells[i] == swapped->moved || best.cells[i] == swapped->partner) {
				best.special = static_cast<int>(i);
				break;
			}
	}

	if (best.square)
		AddFifth(board, best);
	else if (best.cells.size() == 4 && best.powerUp == PlainPiece)
		best.powerUp = LinePiece;
	else if (best.cells.size() == 3)
		TryButterfly(board, best);
	return best;
}

namespace {

// What a swap towards `step` puts together around the cell where the piece arrives.
struct Around
{
	int ahead;  // towards F1, F2
	int side;   // towards A1, A2
	int across; // towards B1, B2
};
constexpr Around Directions[] = {{Right, Up, Down}, {Up, Right, Left}, {Left, Up, Down}, {Down, Right, Left}};

bool MayMove(const Spot& spot)
{
	return spot.free && spot.matchable;
}

// With whom a special piece makes a pair. A colour bomb takes any piece that can match; the others need their like.
template <class Found>
void ForPartners(const MatchBoard& board, At piece, Found&& found)
{
	if (board[piece].colour == Spot::Bomb)
		for (int step : {Right, Left, Up, Down})
			if (board[Go(piece, step)].matchable && board.CanSwap(piece, step))
				found(Go(piece, step));
	const int own = board[piece].powerUp;
	if (own != LinePiece && own != AreaBomb)
		return;
	for (int wanted : {LinePiece + AreaBomb - own, own}) // the other kind first
		for (int step : {Down, Up, Left, Right})
			if (board[Go(piece, step)].powerUp == wanted && board.CanSwap(piece, step))
				found(Go(piece, step));
}

} // namespace

bool HasMove(const MatchBoard& board)
{
	for (int row = 0; row < board.Rows(); row++)
		for (int column = 0; column < board.Columns(); column++) {
			const At at = MatchBoard::Of(column, row);
			if (!MayMove(board[at]))
				continue;
			bool any = false;
			ForPartners(board, at, [&any](At) { any = true; });
			if (any)
				return true;
			const int colour = board[at].colour;
			for (const Around& around : Directions) {
				if (!board.CanSwap(at, around.ahead))
					continue;
				const At there = Go(at, around.ahead);
				const bool side = Fits(board, Go(there, around.side), colour);
				const bool across = Fits(board, Go(there, around.across), colour);
				if ((side && across) || (side && Fits(board, Go(there, 2 * around.side), colour)) ||
				    (across && Fits(board, Go(there, 2 * around.across), colour)) ||
				    (Fits(board, Go(there, around.ahead), colour) && Fits(board, Go(there, 2 * around.ahead), colour)))
					return true;
			}
		}
	return false;
}

std::vector<FoundMove> FindMoves(const MatchBoard& board)
{
	std::vector<FoundMove> moves;
	auto add = [&](Cells cells, MoveKind kind) { moves.push_back({std::move(cells), kind}); };
	for (int row = 0; row < board.Rows(); row++)
		for (int column = 0; column < board.Columns(); column++) {
			const At at = MatchBoard::Of(column, row);
			if (!MayMove(board[at]))
				continue;
			ForPartners(board, at, [&](At partner) { add({at, partner}, MoveKind::EffectSwap); });

			const int colour = board[at].colour;
			for (const Around& around : Directions) {
				if (!board.CanSwap(at, around.ahead))
					continue;
				const At there = Go(at, around.ahead);
				const At f1 = Go(there, around.ahead), f2 = Go(there, 2 * around.ahead);
				const At a1 = Go(there, around.side), a2 = Go(there, 2 * around.side);
				const At b1 = Go(there, around.across), b2 = Go(there, 2 * around.across);
				const bool a = Fits(board, a1, colour), aa = Fits(board, a2, colour);
				const bool b = Fits(board, b1, colour), bb = Fits(board, b2, colour);
				const bool f = Fits(board, f1, colour) && Fits(board, f2, colour);
				if (a && aa && b && bb)
					add({at, there, a1, a2, b1, b2}, MoveKind::LineOfFive);
				else if (f && a && b && !aa && !bb)
					add({at, there, f1, f2, a1, b1}, MoveKind::AngleOfFive);
				else if (f && a && b && !aa)
					add({at, there, f1, f2, a1, b1, b2}, MoveKind::AngleOfFive);
				else if (f && a && b)
					add({at, there, f1, f2, a1, a2, b1}, MoveKind::AngleOfFive);
				else if (f && b && bb && !a && !aa)
					add({at, there, f1, f2, b1, b2}, MoveKind::AngleOfFive);
				else if (f && a && aa && !b && !bb)
					add({at, there, f1, f2, a1, a2}, MoveKind::AngleOfFive);
				else if (f)
					add({at, there, f1, f2}, MoveKind::LineOfThree);
				else if (a && aa && b)
					add({at, there, a1, a2, b1}, MoveKind::LineOfFour);
				else if (a && b && bb)
					add({at, there, a1, b1, b2}, MoveKind::LineOfFour);
				else if (a && aa)
					add({at, there, a1, a2}, MoveKind::LineOfThree);
				else if (b && bb)
					add({at, there, b1, b2}, MoveKind::LineOfThree);
				else if (a && b)
					add({at, there, a1, b1}, MoveKind::LineOfThree);
			}
		}
	return moves;
}

int ScoreOfPair(int moved, int partner)
{
	// By what moves and what it meets: plain, line piece, area bomb, colour bomb.
	static constexpr int scores[4][4] = {
	    {997, 997, 997, 997}, {0, 996, 998, 999}, {0, 998, 995, 999}, {997, 999, 999, 1000}};
	return scores[moved & 3][partner & 3];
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
