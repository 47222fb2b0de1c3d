#pragma once

// What the numbers in a level's map mean: their rows in resources/tables/cells.json.

#include "level/ItemDesign.h"
#include "level/Match.h"
#include "level/PieceKind.h"

#include <optional>
#include <string>
#include <vector>

// A piece to be taken out of the pool.
struct PieceDesign
{
	PieceKind kind = PieceKind::Plain;
	PowerUpCode powerUp = PlainPiece; // of a plain piece
	std::optional<bool> horizontal;   // of a line piece; row and column in turn if nothing is said
	std::string color;                // by chance if empty
	int hits = 0;                     // of lily pads and gift boxes
	int type = 0;                     // of a gift box
};

// What the map says of a cell that can have any piece and holds nothing else, such as one that an obstacle has left.
constexpr int PlainPieceCode = 1;

struct CellCode
{
	enum Kind
	{
		Unknown,
		NoCell,
		Gap,   // pieces fall through
		Empty, // begins without a piece
		Piece,
		Item,
		Filler, // of a large object
		Torch,  // or its switch
		PuzzleTile,
		Teleporter
	};
	Kind kind = Unknown;
	bool isOpen = false; // pieces can be here
	bool isHeld = false; // its piece can't be moved

	const ItemDesign* item = nullptr;
	std::vector<std::string> layers;  // over and under the piece
	std::optional<PieceDesign> piece; // at the start
	bool onlyIfPreSpawn = false;
	int after = PlainPieceCode; // the code from then on
	// The colours without which the cell could not be cleared, or looks wrong.
	std::vector<std::string> colors;

	// What a dropper gives: such a cell with all that is in it, or a loose piece. Its limits count by groups.
	bool isDroppedWhole = false;
	PieceDesign dropped;
	int group = 0;

	// Boards ask this many times a frame.
	static const CellCode& Of(int code)
	{
		// Without a sign, so that no number that a level's text may hold is too large.
		const auto place = static_cast<std::size_t>(code) - static_cast<std::size_t>(lowest);
		return place < known.size() ? *known[place] : Beyond(code);
	}
	// Reads the tables of goals, items and cells anew; a mistake in them is thrown as a sentence. Whoever is first
	// asked for one of the three does it.
	static void ReadTables();

private:
	static const CellCode& Beyond(int code);
	static inline std::vector<const CellCode*> known; // from the lowest code to the highest
	static inline int lowest = 0;
};
