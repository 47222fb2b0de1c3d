/*
 * Works out facts about a level from its design, mostly by a walk over its map, and deals a
 * dropper's items. Only the dealing changes anything: the dropper's place in its list and its
 * counts.
 */
#include "level/LevelDesign.h"

#include "level/CellCode.h"
#include "level/Match.h"

#include <algorithm>

int DropperLocation::DropperUpdate(bool fruitAllowed)
{
	if (dropIndex >= static_cast<int>(dropList.size()))
		dropIndex = 0;
	int code = dropList[static_cast<std::size_t>(dropIndex++)];
	// A refused item gives way to a plain piece; it still uses its turn, but isn't counted. With a
	// most of 2, the first two of a group go out and the third comes as plain.
	for (Limit& limit : dropMax) {
		const CellCode& cell = CellCode::Of(code);
		if (cell.group != limit.group)
			continue;
		const bool isFruit = cell.piece && cell.piece->kind == PieceKind::Fruit;
		if ((isFruit && !fruitAllowed) || limit.given >= limit.most)
			code = PlainPieceCode;
		else
			++limit.given;
	}
	return code;
}

std::vector<std::vector<Cell>> LevelDesign::Diagonals() const
{
	std::vector<std::vector<Cell>> diagonals(static_cast<std::size_t>(Columns + Rows - 1));
	// Column plus row numbers the diagonal: 3 columns and 2 rows make four, the second of them
	// with 0, 1 and 1, 0.
	for (int column = 0; column < Columns; column++)
		for (int row = 0; row < Rows; row++)
			diagonals[static_cast<std::size_t>(column + row)].push_back({column, row});
	return diagonals;
}

bool LevelDesign::AsksFor(std::string_view goal) const
{
	return std::ranges::find(Goals, goal, &Goal::name) != Goals.end();
}

int LevelDesign::Fruits() const
{
	if (BananaCount > 0)
		return BananaCount;
	int lying = 0;
	for (int column = 0; column < Columns; column++)
		for (int row = 0; row < Rows; row++) {
			const auto& piece = CellCode::Of(Map(column, row)).piece;
			lying += piece && piece->kind == PieceKind::Fruit;
		}
	return lying;
}

bool LevelDesign::BeginsWithPlainPieces() const
{
	for (int column = 0; column < Columns; column++)
		for (int row = 0; row < Rows; row++) {
			const CellCode& cell = CellCode::Of(Map(column, row));
			const PieceDesign piece = cell.piece.value_or(PieceDesign());
			const bool isPlain = piece.kind == PieceKind::Plain || piece.kind == PieceKind::Random;
			if (cell.isOpen && isPlain && piece.powerUp == PlainPiece)
				return true;
		}
	return false;
}
