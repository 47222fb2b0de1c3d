#pragma once

// A match that stands on the board, or a swap that would make one: its pieces, and what becomes of them.

#include "engine/core/Ref.h"

#include <cstdint>
#include <vector>

class CandyController;

// What becomes of a match; also the PowerUp of the piece that it leaves behind.
enum PowerUpCode : std::uint8_t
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
	PowerUpCode powerUp = PlainPiece;
	Ref<CandyController> powerUpJewel; // the piece of the match that becomes the special one
	// Set by the turn:
	bool IsLeavesSpread = false; // a piece stands on spreading leaves
	bool isDealt = false;        // it was there when new pieces had been dealt: nobody has played for it

	int Length() const { return static_cast<int>(jewels.size()); }
	explicit operator bool() const { return !jewels.empty(); }
};

using MatchList = std::vector<Match>;
