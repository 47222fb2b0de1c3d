#include "obstacles/collectors/Bird.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/PlayPoolFactory.h"
#include "pieces/Projectiles.h"

#include <algorithm>
#include <random>

namespace {

constexpr float NumDecTime = 0.05f;
constexpr float BeamStep = 0.1f;
constexpr float AfterShot = 0.5f;
// The yellow one's take-off.
constexpr float FlyTime = 0.5f;
constexpr float FlyPos = 1.5f;
constexpr float FlyScale = 1.2f;
constexpr float HoverTime = 1;

const auto birdDescription = Describe<Bird, RocketGun>("Bird")
                                 .Field("PerNum", &Bird::PerNum)
                                 .Field("IdelPer", &Bird::IdelPer)
                                 .Field("BirdDieWait", &Bird::BirdDieWait)
                                 .Field("Angry", &Bird::Angry)
                                 .Field("ClickSoundAngry", &Bird::ClickSoundAngry)
                                 .Field("Trail", &Bird::Tuowei)
                                 .Field("Charge", &Bird::Charge)
                                 .MayLack("Charge", "Trail");

Level& TheLevel()
{
	return *MainGamePlay::current->level;
}

bool IsOvergrown(Cell cell)
{
	return TheLevel().GetLeavesSpreadAtLocation(cell.Column, cell.Row);
}

// None under a monster, which takes the hit.
CandyController* PieceAt(Cell cell)
{
	if (TheLevel().GetGhostAtLocation(cell.Column, cell.Row))
		return nullptr;
	return PlayPoolFactory::current->GetJewelAtLocation(cell.Column, cell.Row);
}

void Blast(Cell cell, bool spreadsLeaves)
{
	if (CandyController* piece = PieceAt(cell))
		piece->OnHit({.isEffect = true, .spreadsLeaves = spreadsLeaves});
	else
		MainGamePlay::current->OnHit(cell.Column, cell.Row, {.force = Force::Special, .spreadsLeaves = spreadsLeaves});
}

} // namespace

// ---- While it waits ----

void Bird::Start()
{
	RocketGun::Start();
	Act({});
}

void Bird::Act(std::string clip)
{
	StopRoutines("idle");
	if (Effects::Shown)
		Run(Idle(std::move(clip)), "idle");
}

Routine Bird::Idle(std::string first)
{
	// Not the game's chance: a game goes the same way whether anybody looks or not.
	static std::minstd_rand whim;
	if (!first.empty())
		co_await Seconds(Effects::Animate(*object, first));
	while (!IsAngry) {
		const auto draw = static_cast<int>(whim() % 100);
		const char* clip = draw < IdelPer[0] ? "Idle1" : draw < IdelPer[1] ? "Idle2" : "Idle3";
		co_await Seconds(Effects::Animate(*object, clip));
	}
	Effects::Animate(*object, "AngryIdle");
}

void Bird::OnTouchAni()
{
	if (IsShooted)
		return;
	Effects::Sound(IsAngry ? ClickSoundAngry : ClickSound);
	Act(IsAngry ? "" : "Hit");
}

void Bird::ShowArrival()
{
	if (counted == arrived++)
		Run(CountDown());
	if (!IsAngry && static_cast<float>(CurCollect) / static_cast<float>(targetNum) >= PerNum)
		GetAngry();
	Act("Hit");
}

// One by one, however many arrive at once.
Routine Bird::CountDown()
{
	while (counted < arrived) {
		co_await Seconds(NumDecTime);
		ShowNumber(targetNum - ++counted);
	}
}

void Bird::GetAngry()
{
	IsAngry = true;
	if (auto* picture = Picture->Get<SpriteRenderer>(); picture && !Angry.IsEmpty())
		picture->sprite = Angry;
	const std::string_view pink = "pink";
	if (object->tag != pink)
		return;
	lightningColor = PlayPoolFactory::current->GetRandomColor({&pink, 1}, TheLevel().JewelTypes);
	Log::Info("=============lightningColor=" + lightningColor);
	if (Charge && !lightningColor.empty()) {
		Charge->sprite = Sprite("pieces/" + lightningColor);
		Charge->object->SetActive(true);
	}
}

// ---- The shots ----

Routine Bird::PlayFull()
{
	StopRoutines("idle");
	if (object->tag == "green")
		co_await PlayFullBirdGreen();
	else if (object->tag == "red")
		co_await PlayFullBirdRed();
	else if (object->tag == "yellow")
		co_await PlayFullBirdYellow();
	else if (object->tag == "pink")
		co_await PlayFullBirdPink();
	else
		co_await PlayFullBird2();
}

void Bird::Die()
{
	Effects::Animate(*object, "Die");
	NumText->object->SetActive(false);
}

void Bird::HitOwnCell()
{
	LeaveCell();
	MainGamePlay::current->OnHit(column, row, {.force = Force::Special});
}

Routine Bird::Cross(std::function<void(Beam::Arm&)> hit)
{
	constexpr float frame = 0.0167f;
	constexpr float longestStep = 0.03f;
	const Level& level = TheLevel();
	Effects::Animate(*object, "Burst");
	Effects::Show("beam", PlaceOf(column, row), object->tag);
	Effects::Show("beam", PlaceOf(column, row), object->tag, 90);
	const Cell cell = {column, row};
	Beam beam(cell, {{0, -1}, {0, 1}, {-1, 0}, {1, 0}}, level.GetGridLength(), IsOvergrown(cell));
	const auto hitArm = [&](Beam::Arm& arm) {
		// Only upwards it reaches what is falling.
		const CandyController* piece = PieceAt(arm.cell);
		const bool escapes = piece && (piece->IsDestroyed || (!piece->IsLanded && !arm.IsUp()));
		if (!level.IsNullCell(arm.cell.Column, arm.cell.Row) && !escapes)
			hit(arm);
	};
	for (int step = 0; beam.Step(hitArm); step++)
		co_await Seconds(std::min(frame * static_cast<float>(step), longestStep));
}

Routine Bird::PlayFullBirdGreen()
{
	Die();
	co_await Seconds(BirdDieWait);
	Fire();
	HitOwnCell();
	co_await Cross([](Beam::Arm& arm) {
		if (CandyController* piece = PieceAt(arm.cell)) {
			piece->OnHit(
			    {.force = Force::Special, .isEffect = true, .spreadsLeaves = arm.spreadsLeaves, .playSound = false});
			arm.spreadsLeaves |= IsOvergrown(arm.cell);
		} else {
			MainGamePlay::current->OnHit(arm.cell.Column, arm.cell.Row, {.force = Force::Special});
			arm.spreadsLeaves = IsOvergrown(arm.cell);
		}
	});
	co_await Seconds(AfterShot);
}

Routine Bird::PlayFullBird2()
{
	co_await Seconds(LoadTime);
	Fire();
	LeaveCell();
	co_await Cross([](Beam::Arm& arm) {
		CandyController* piece = PieceAt(arm.cell);
		if (!piece || !arm.IsUp()) {
			Strike(arm.cell, arm.spreadsLeaves);
			return;
		}
		// What comes down from above is hit as by any line.
		arm.spreadsLeaves |= IsOvergrown(arm.cell);
		piece->OnHit({.isEffect = true, .spreadsLeaves = arm.spreadsLeaves, .playSound = false});
	});
}

Routine Bird::PlayFullBirdRed()
{
	Die();
	co_await Seconds(BirdDieWait);
	Fire();
	Effects::Animate(*object, "Burst");
	if (Object* blast = Effects::Show("blast", PlaceOf(column, row), object->tag))
		blast->scale = {1.6f, 1.6f};
	HitOwnCell();
	const bool spreads = IsOvergrown({column, row});
	for (int right = -2; right <= 2; right++)
		for (int up = -2; up <= 2; up++)
			if (std::abs(right) + std::abs(up) < 4)
				Blast({column + right, row + up}, spreads);
	MainGamePlay::current->OnJewelMove();
	co_await Seconds(AfterShot);
}

Routine Bird::PlayFullBirdYellow()
{
	Fire();
	HitOwnCell();
	const bool spreads = IsOvergrown({column, row});
	Effects::Show("darts-hit", PlaceOf(column, row), object->tag);
	for (const Cell way : {Cell{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
		Blast({column + way.Column, row + way.Row}, spreads);

	// Its picture outlives it, as what flies on.
	const Ref<Object> flyer = Effects::Shown ? Picture : nullptr;
	if (flyer) {
		Effects::Animate(*object, "TakeOff");
		flyer->SetParent(object->Parent());
		flyer->position = object->position;
		flyer->Get<SpriteRenderer>()->layer = "Effect";
		if (Tuowei)
			Tuowei->SetActive(true);
		Tween(flyer).MoveBy({0, FlyPos}, FlyTime).And().ScaleTo(FlyScale, FlyTime);
	}
	co_await Seconds(BirdDieWait);
	Projectiles::Launch({.object = flyer, .wait = HoverTime, .spreadsLeaves = spreads, .color = object->tag});
}

Routine Bird::PlayFullBirdPink()
{
	const Level& level = TheLevel();
	co_await NextFrame();
	Die();
	Fire();
	Effects::Show("colour-bomb", PlaceOf(column, row));
	std::vector<Ref<CandyController>> targets;
	for (int c = 0; c < level.Columns; c++)
		for (int r = 0; r < level.Rows; r++)
			if (CandyController* piece = level.GetJewel(c, r); piece && piece->IsLanded && !piece->IsReinforce() &&
			    (piece->color == "pink" || piece->color == lightningColor))
				targets.emplace_back(piece);

	const auto stands = [](const CandyController* piece) { return piece && piece->IsActive && !piece->IsDestroyed; };
	for (const Ref<CandyController>& target : targets) {
		if (!stands(target))
			continue;
		Effects::ShowRay("lightning", PlaceOf(column, row), target->object->position);
		Effects::Sound("OrbExplosion");
		co_await Seconds(BeamStep);
		if (!stands(target))
			continue;
		target->SetJewelOrbShakeAni();
		target->SetOrbShooting();
	}
	for (const Ref<CandyController>& target : targets)
		if (stands(target))
			target->OnHit({});
	Effects::Animate(*object, "Burst");
	if (Charge)
		Charge->object->SetActive(false);
	Effects::Show("shatter", PlaceOf(column, row), "orb");
	co_await Seconds(AfterShot);
	HitOwnCell();
}
