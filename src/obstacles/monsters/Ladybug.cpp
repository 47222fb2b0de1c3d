/*
 * Makes the ghost strike or fly on whenever StepClock says so. A flight runs as Wander on the
 * ghost itself and is marked by isMoving; a strike runs on the board and is watched through the
 * strike handle. Without an active scythe or a victim before it, the ghost always flies.
 */
#include "obstacles/monsters/Ladybug.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"

namespace {

constexpr float CutTime = 0.3f;
constexpr float StrikeTime = 0.4f;

const auto ladybugDescription = Describe<Ladybug, FlyingMonster>("Ladybug")
                                    .Field("Skull", &Ladybug::Skull)
                                    .Field("Sythe", &Ladybug::Sythe)
                                    .MayLack("Sythe");

} // namespace

void Ladybug::Start()
{
	NextMove = Random::Real(MoveInterval, MoveInterval + 5.5f);
}

void Ladybug::Update()
{
	if (!StepClock())
		return;
	CandyController* victim = GetVictim();
	const bool wantsToStrike = Random::Whole(0, 2, "ghost") == 1;
	if (wantsToStrike && victim && Sythe && Sythe->IsActive())
		Swing(*victim);
	else
		MoveAround();
}

void Ladybug::Swing(CandyController& victim)
{
	if (Effects::Shown) {
		Tween(Sythe).TurnBy(-70, 0.15f).TurnBy(70, 0.35f);
		After(CutTime, [place = victim.object->WorldPosition()] { Effects::Show("HitBone", place); });
	}
	// The strike goes on even if the ghost is broken meanwhile.
	victim.Reserve();
	// The routine gets the victim and a copy of the skull's name, so it needs nothing of the ghost
	// later.
	strike = MainGamePlay::current->Run(Strike(&victim, Skull), "scythe");
}

// In the cell that it looks at.
CandyController* Ladybug::GetVictim() const
{
	// Drawn looking right and with a negative scale, it looks left, so the victim is in column -
	// 1.
	const bool left = (Picture->scale.x > 0) == LooksLeft;
	CandyController* piece = VictimAt(column + (left ? -1 : 1), row);
	return piece && !piece->IsFruit() ? piece : nullptr;
}

Routine Ladybug::Strike(Ref<CandyController> victim, std::string skull)
{
	co_await Seconds(StrikeTime);
	// The piece may have gone during the wait. Its cell is read only after that, so the skull
	// appears where the piece is now.
	if (!victim || !victim->IsActive)
		co_return;
	const int column = victim->Column();
	const int row = victim->Row();
	victim->object->SetActive(false);
	Items::Add(skull, column, row);
	Effects::Show("dust", PlaceOf(column, row));
	Effects::Sound("CreateFire0");
	MainGamePlay::current->OnJewelMove();
}

void Ladybug::MoveAround()
{
	// Set before the routine starts and cleared by Wander even if there is no cell to fly to.
	isMoving = true;
	Run(Wander(), "flight");
}

Routine Ladybug::Wander()
{
	if (const std::optional<Cell> cell = GetDestination()) {
		TakeCell(*cell);
		co_await FlyToCell();
	}
	isMoving = false;
}

void Ladybug::OnHit(Force force)
{
	// The projectile that was aimed at it has come, whether it feels that or not.
	IsButterflyAttack = false;
	FlyingMonster::OnHit(force);
}

void Ladybug::TakeHit()
{
	FlyingMonster::TakeHit();
	// From 3 hit points this is the second hit; a hit that leaves none drops nothing.
	if (HitPoints == 1)
		DropSythe();
}

void Ladybug::DropSythe()
{
	if (!Sythe || !Sythe->IsActive())
		return;
	if (!Effects::Shown) {
		Sythe->SetActive(false);
		return;
	}
	const Ref<Object> falling = Sythe;
	// From here on the ghost counts as unarmed, while the tween keeps its own reference to the
	// falling scythe.
	Sythe = nullptr;
	Tween(falling).MoveBy({0.6f, -9}, 1.1f).Ease(Ease::InQuad).And().TurnBy(-500, 1.1f).Then([falling] {
		falling->SetActive(false);
	});
}
