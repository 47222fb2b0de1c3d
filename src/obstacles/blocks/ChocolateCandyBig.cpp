/*
 * Breaks a two by two obstacle: its own object goes first, then the four cells are freed with
 * Replacement.
 */
#include "obstacles/blocks/ChocolateCandyBig.h"

#include "engine/core/Describe.h"
#include "obstacles/Block.h"

static const auto chocolateCandyBigDescription =
    Describe<ChocolateCandyBig>("ChocolateCandyBig").Field("Replacement", &ChocolateCandyBig::Replacement);

void ChocolateCandyBig::BoulderDestroy(int column, int row)
{
	object->Destroy();
	Block::FreeCells(column, row, 2, 2, Replacement);
}
