#pragma once

// Finds what matches on a board, and what a swap would make. It works on a plain picture of the board, so that it is
// fast and can be tried out on a few lines of text; Level takes that picture from the pieces and turns the answers back
// into them.

#include "level/Match.h"

#include <array>
#include <cstdint>
#include <optional>
#include <vector>

// What a cell shows to somebody who looks for matches.
struct Spot
{
	static constexpr std::int8_t NoColour = -1;
	static constexpr std::int8_t Bomb = 6; // a colour bomb has no colour of its own

	std::int8_t colour = NoColour; // 0 to 5, the same number for the same colour; none without a piece
	PowerUpCode powerUp = PlainPiece;
	bool matchable : 1 = false; // no fruit, dirt or lily pad
	bool gone : 1 = false;      // was hit and is going off
	bool free : 1 = false;      // may be swapped
	bool covered : 1 = false;   // lies under a top layer: takes no part in lines
	bool ropeRight : 1 = false;
	bool ropeAbove : 1 = false;
};

class MatchBoard
{
public:
	MatchBoard(int columns, int rows) : columns(columns), rows(rows) {}

	// Three empty cells lie around the board, as far as any pattern looks.
	static constexpr int Margin = 3;
	static constexpr int Width = 16;
	using At = std::uint8_t; // a cell as one number; steps to its neighbours are added
	static constexpr At Of(int column, int row) { return static_cast<At>((row + Margin) * Width + column + Margin); }
	static constexpr int Column(At at) { return at % Width - Margin; }
	static constexpr int Row(At at) { return at / Width - Margin; }
	static constexpr int Right = 1, Left = -1, Up = Width, Down = -Width;

	Spot& operator[](At at) { return spots[at]; }
	const Spot& operator[](At at) const { return spots[at]; }

	int Columns() const { return columns; }
	int Rows() const { return rows; }
	bool CanSwap(At a, int step) const; // with its neighbour: both free, no rope between them

private:
	int columns;
	int rows;
	std::array<Spot, 256> spots;
};

struct FoundMatch
{
	std::vector<MatchBoard::At> cells;
	bool square = false;
	PowerUpCode powerUp = PlainPiece;
	std::optional<MatchBoard::At> special; // the one of the cells that gets the special piece
	explicit operator bool() const { return !cells.empty(); }
};

// All lines of three or more, then all 2 x 2 squares.
std::vector<FoundMatch> FindAllMatches(const MatchBoard& board);

struct SwappedCells
{
	MatchBoard::At moved;
	MatchBoard::At partner;
};
// The one to play now. A special piece arises in one of the two cells that the player has swapped; without them, chance
// says where.
FoundMatch FindBestMatch(const MatchBoard& board, const SwappedCells* swapped);

bool HasMove(const MatchBoard& board);

// Kinds of moves, in the order of the settings that say how much the game likes each, and how often it finds it.
enum class MoveKind
{
	LineOfFive,
	AngleOfFive,
	LineOfFour,
	EffectNeighbour, // no move is of this kind; its settings exist
	EffectSwap,
	LineOfThree,
};

struct MoveSettings
{
	std::array<int, 6> priority = {2, 3, 4, 5, 1, 6};    // lower is better
	std::array<int, 6> find = {80, 88, 80, 10, 100, 70}; // percent
};
inline MoveSettings moveSettings; // those of the game; testers can change them

struct FoundMove
{
	std::vector<MatchBoard::At> cells; // from, to, and what lines up there
	MoveKind kind = MoveKind::LineOfThree;
	int score = 0;
};

// Every swap that lines up three or more, or brings two special pieces together, in the order in which they are found.
// What makes only a square is no such move, though a player may play it.
std::vector<FoundMove> FindMoves(const MatchBoard& board);

// How good a swap of special pieces is; always more than any line.
int ScoreOfPair(PowerUpCode moved, PowerUpCode partner);

// What clearing each cell brings for the goals.
using Worth = std::array<std::uint8_t, 256>;

// Sorts by score, then priority, and takes the first that chance finds; the best one if it finds none. Null without
// moves.
const FoundMove* ChooseMove(
    std::vector<FoundMove>& moves, const MatchBoard& board, const Worth& worth, const MoveSettings& settings);
