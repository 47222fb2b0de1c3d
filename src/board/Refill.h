#pragma once

// Lets new pieces come in: at the top of each column, at entries further down, and out of droppers, at most one a
// column and frame. What comes is a chance colour, every so often one of the kinds that the level drops, or what the
// dropper has next.

#include <optional>
#include <string_view>
#include <vector>

class CandyController;
class MainGamePlay;
struct PieceDesign;

class Refill
{
public:
	explicit Refill(MainGamePlay& board);

	void Step();
	// The row at which the next piece of this column would come in now; none if there is no room for one.
	std::optional<int> Entry(int column) const;
	// They come in at the top of this column.
	bool DropsLilyPads(int column) const;
	// One fruit may come each time the board has come to rest.
	void AllowFruit() { fruitAllowed = true; }

private:
	int NextOfDroppers(int column);
	std::string_view NextColor(int column, int row) const;
	// What comes in place of a plain piece, if it is the turn of a kind that the level drops. Counts this piece.
	std::optional<PieceDesign> SpecialByInterval(int column);
	void Place(CandyController& piece, int column, int row);

	MainGamePlay& board;
	std::optional<unsigned> triedVersion; // of the level, when new pieces were last looked for
	bool fruitAllowed = true;
	int bombs = 0;
	int butterflies = 0;
	int giftBoxes = 0;
	std::vector<int> lilipads; // for each column
	int lilipadsInAll = 0;     // that have come
};
