#pragma once

// A match that stands on the board, or a swap that would make one: its pieces, and what it is worth.

#include "engine/core/Ref.h"

#include <vector>

class CandyController;
class Frog;
class SplicingMonster;

// What becomes of a match; also the PowerUp of the piece that it leaves behind.
enum PowerUpCode
{
	PlainPiece = 0,
	LinePiece = 1,
	AreaBomb = 2,
	ColourBomb = 3,
	LaserPiece = 4,      // no match makes one
	ButterflyMatch = 10, // the piece it leaves is a butterfly, whose own PowerUp is 0
};

struct Match
{
	// For a swap: the piece that moves, the piece it changes places with, then those that it lines up with.
	std::vector<Ref<CandyController>> jewels;
	int powerUp = PlainPiece;
	Ref<CandyController> powerUpJewel; // the piece of the match that becomes the special one
	bool matchTianRow = false;         // a 2 x 2 square
	bool IsLeavesSpread = false;       // set by the turn: a piece stands on spreading leaves

	// Of a swap: its kind's priority (lower is better), what meets (4 colour bomb and another, 5 area bomb and line,
	// 6 two area bombs, 7 two lines, 0 a line of pieces), its score, and its place in the search.
	int matchType = 0;
	int matchType2 = 0;
	int clearNum = 0;
	int index = 0;

	// What a lesson lights up beside the pieces.
	std::vector<Ref<Frog>> crates;
	std::vector<Ref<SplicingMonster>> puzzles;

	int Length() const { return static_cast<int>(jewels.size()); }
	explicit operator bool() const { return !jewels.empty(); }
};

using MatchList = std::vector<Match>;
