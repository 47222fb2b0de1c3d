/*
 * Takes a snake apart hit by hit with one counter, which picks the next object to switch off,
 * tells crust from part by being even or odd, and gives the cell to aim at or to free.
 */
#include "obstacles/blocks/SugarStrandMonster.h"

#include "board/Goals.h"
#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "level/Level.h"
#include "pieces/Effects.h"

namespace {

const auto sugarStrandMonsterDescription = Describe<SugarStrandMonster, Block>("SugarStrandMonster")
                                               .Field("Bits", &SugarStrandMonster::Bits)
                                               .Field("HitSound", &SugarStrandMonster::HitSound);

} // namespace

// Parts count from the upper right one on, row by row.
Cell SugarStrandMonster::CellOf(int part) const
{
	return {column + 1 - part % 2, row + 2 - part / 2};
}

Cell SugarStrandMonster::Aim() const
{
	// Two hits share a part: with hitsTaken 5, part 2 is next, at column + 1, row + 1.
	return CellOf(hitsTaken / 2);
}

void SugarStrandMonster::React(const BlockHit& /*hit*/)
{
	const auto next = static_cast<std::size_t>(hitsTaken);
	// Once Bits is used up, a hit ends here and the index stays in range.
	if (next >= Bits.size() || !NoteHit(GuardTime))
		return;
	++hitsTaken;
	Object* bit = Bits[next];
	Effects::Sound(HitSound);
	Effects::Show("BreakEgg", bit->WorldPosition());
	bit->SetActive(false);
	const bool wasCrust = next % 2 == 0;
	if (wasCrust)
		return;
	MainGamePlay::current->goals->Collect(bit, "Snake");
	if (next + 1 == Bits.size())
		object->Destroy();
	const Cell cell = CellOf(static_cast<int>(next) / 2);
	FreeCells(cell.Column, cell.Row, 1, 1);
}
