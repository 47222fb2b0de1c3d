#include "obstacles/blocks/Recover.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "level/Match.h"

namespace {

const auto recoverDescription =
    Describe<Recover, Frog>("Recover").Field("HealTime", &Recover::HealTime).Field("MaxLives", &Recover::MaxLives);

} // namespace

void Recover::OnHit(const BlockHit& hit)
{
	if (object->IsDying())
		return;
	if (!IsNewHit(Child ? 0 : LongGuardTime) || ChainTakes(hit))
		return;
	IsButterflyAttack = false;
	if (hit.force == Force::Piercing || HitLives < 2) {
		DestroyThis();
		return;
	}
	LoseLife();
	HealCounter = static_cast<float>(HealTime);
}

void Recover::Update()
{
	const MainGamePlay& board = *MainGamePlay::current;
	if (HealCounter <= 0 || HitLives >= MaxLives || !board.IsLanded || !board.DoClocksRun())
		return;
	HealCounter -= Time::FixedStep;
	if (HealCounter > 0)
		return;
	++HitLives;
	ShowLives();
	HealCounter = HitLives < MaxLives ? static_cast<float>(HealTime) : 0;
}
