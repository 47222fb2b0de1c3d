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

Cell SugarStrandMonster::Aim() const
{
	return {column + (HitPoints / 2 % 2 == 0 ? 1 : 0), row + 2 - HitPoints / 4};
}

void SugarStrandMonster::OnHit(const BlockHit& /*hit*/)
{
	constexpr int parts = 6;
	IsButterflyAttack = false;
	if (HitPoints >= 2 * parts || !IsNewHit(GuardTime))
		return;
	Object* bit =
	    static_cast<std::size_t>(HitPoints) < Bits.size() ? Bits[static_cast<std::size_t>(HitPoints)].Get() : nullptr;
	++HitPoints;
	Effects::Sound(HitSound);
	if (bit) {
		Effects::Show("BreakEgg", bit->WorldPosition());
		bit->SetActive(false);
	}
	if (HitPoints % 2 == 1)
		return;
	MainGamePlay::current->goals->Collect(bit ? bit : object, "Snake");
	const int part = HitPoints / 2 - 1;
	if (part == parts - 1)
		object->Destroy();
	FreeCells(column + 1 - part % 2, row + 2 - part / 2, 1, 1);
}
