/*
 * Removes an obstacle of two by two cells: it first clears all four in the level, then fills them
 * or checks them for figures, and finally destroys its own object.
 */
#include "obstacles/ChocolateCandyBig.h"

#include "board/MainGamePlay.h"
#include "engine/Describe.h"
#include "level/Level.h"
#include "pieces/Items.h"

static const auto description =
    Describe<ChocolateCandyBig>("ChocolateCandyBig").Field("Replacement", &ChocolateCandyBig::Replacement);

void ChocolateCandyBig::BoulderDestroy(int column, int row)
{
	MainGamePlay& board = *MainGamePlay::current;
	// For column 3 and row 5 these are (3,5), (4,5), (3,6) and (4,6).
	const Cell cells[] = {{column, row}, {column + 1, row}, {column, row + 1}, {column + 1, row + 1}};
	for (const Cell cell : cells) {
		board.level->SetBlockLocation(nullptr, cell.Column, cell.Row);
		board.level->SetLevelMapCodeAtLocation(1, cell.Column, cell.Row);
	}
	for (const Cell cell : cells) {
		if (Replacement.empty())
			board.CheckPenguin(cell.Column, cell.Row);
		else
			Items::Add(Replacement, cell.Column, cell.Row);
	}
	object->Destroy();
}
