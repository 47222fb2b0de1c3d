/*
 * Plays a bird's shot, chosen by its tag. RocketGun's Shoot awaits PlayFull and then destroys the
 * bird, so each shot has to give up the cell itself, through HitOwnCell or LeaveCell, before it
 * returns. Green and the default shot share Cross, which walks four arms outwards and leaves the
 * kind of hit to a callback. Red and yellow hit fixed cells around them through Blast, while pink
 * picks its pieces from the whole board. In all but the pink shot, leaves in the bird's own cell
 * can spread.
 */
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "obstacles/collectors/Bird.h"
#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/PlayPoolFactory.h"
#include "pieces/Projectiles.h"

#include <algorithm>

// How a bird goes off, each colour in its way.

namespace {

constexpr float BeamStep = 0.1f;
constexpr float AfterShot = 0.5f;
// The yellow one's take-off.
constexpr float FlyTime = 0.5f;
constexpr float FlyPos = 1.5f;
constexpr float FlyScale = 1.2f;
constexpr float HoverTime = 1;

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
		Board().OnHit(cell.Column, cell.Row, {.force = Force::Special, .spreadsLeaves = spreadsLeaves});
}

} // namespace

Routine Bird::PlayFull()
{
	// The idle routine would otherwise go on playing its clips over those of the shot.
	idling.Stop();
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
	// The cell is freed, or handed to the next gun, before the hit comes.
	LeaveCell();
	Board().OnHit(column, row, {.force = Force::Special});
}

Routine Bird::Cross(void (*hit)(Beam::Arm& arm, CandyController* piece))
{
	// Each step takes a frame longer than the last one.
	constexpr float frame = 0.0167f;
	constexpr float longestStep = 0.03f;
	const Level& level = TheLevel();
	Effects::Animate(*object, "Burst");
	Effects::Show("beam", PlaceOf(column, row), object->tag);
	Effects::Show("beam", PlaceOf(column, row), object->tag, 90);
	const Cell cell = {column, row};
	Beam beam(cell, {{0, -1}, {0, 1}, {-1, 0}, {1, 0}}, level.GetGridLength(), IsOvergrown(cell));
	const auto hitArm = [&](Beam::Arm& arm) {
		CandyController* piece = PieceAt(arm.cell);
		if (level.IsNullCell(arm.cell.Column, arm.cell.Row) || (piece && arm.Misses(*piece)))
			return;
		hit(arm, piece);
		// Set after the hit, so leaves found here go on from the next cell of the arm.
		arm.spreadsLeaves |= IsOvergrown(arm.cell);
	};
	// The waits are 0, 0.0167 and from then on 0.03 seconds, since 2 * 0.0167 = 0.0334 is over the
	// limit.
	for (int step = 0; beam.Step(hitArm); step++)
		co_await Seconds(std::min(frame * static_cast<float>(step), longestStep));
}

Routine Bird::PlayFullBirdGreen()
{
	Die();
	co_await Seconds(BirdDieWait);
	Fire();
	HitOwnCell();
	co_await Cross([](Beam::Arm& arm, CandyController* piece) {
		if (piece) {
			piece->OnHit(
			    {.force = Force::Special, .isEffect = true, .spreadsLeaves = arm.spreadsLeaves, .playSound = false});
		} else {
			Board().OnHit(arm.cell.Column, arm.cell.Row, {.force = Force::Special});
			// Only a piece lets leaves pass.
			arm.spreadsLeaves = false;
		}
	});
	co_await Seconds(AfterShot);
}

Routine Bird::PlayFullBird2()
{
	co_await Seconds(LoadTime);
	Fire();
	LeaveCell();
	// Strike looks the cell up again, so it also takes the upward cells where PieceAt gave no
	// piece.
	co_await Cross([](Beam::Arm& arm, CandyController* piece) {
		// Upwards it is no stronger than a line.
		if (piece && arm.IsUp())
			piece->OnHit({.isEffect = true, .spreadsLeaves = arm.spreadsLeaves, .playSound = false});
		else
			Strike(arm.cell, arm.spreadsLeaves);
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
	// One reading serves the whole blast: its 21 cells, five by five less four corners, are all
	// hit with the same flag.
	const bool spreads = IsOvergrown({column, row});
	// All but the corners.
	for (int right = -2; right <= 2; right++)
		for (int up = -2; up <= 2; up++)
			if (std::abs(right) + std::abs(up) < 4)
				Blast({column + right, row + up}, spreads);
	// Shoot calls this again, but only after the pause below.
	Board().OnJewelMove();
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

	// Its picture outlives it: that is what flies on.
	const Ref<Object> flyer = Effects::Shown ? Picture : nullptr;
	if (flyer) {
		Effects::Animate(*object, "TakeOff");
		// As a sibling of the bird, it can take the bird's position unchanged.
		flyer->SetParent(object->Parent());
		flyer->position = object->position;
		flyer->Get<SpriteRenderer>()->layer = "Effect";
		if (Tuowei)
			Tuowei->SetActive(true);
		Tween(flyer).MoveBy({0, FlyPos}, FlyTime).And().ScaleTo(FlyScale, FlyTime);
	}
	co_await Seconds(BirdDieWait);
	// With no effects shown, flyer is null, but the launch is made all the same.
	Projectiles::Launch({.object = flyer, .wait = HoverTime, .spreadsLeaves = spreads, .color = object->tag});
}

Routine Bird::PlayFullBirdPink()
{
	const Level& level = TheLevel();
	co_await NextFrame();
	Die();
	Fire();
	Effects::Show("colour-bomb", PlaceOf(column, row));
	const auto isTarget = [this](const CandyController* piece) {
		return piece && piece->IsLanded && !piece->IsReinforce() &&
		    (piece->color == "pink" || piece->color == lightningColor);
	};
	// The list is fixed before the first ray, so a piece that lands later is left alone.
	std::vector<Ref<CandyController>> targets;
	for (int c = 0; c < level.Columns; c++)
		for (int r = 0; r < level.Rows; r++)
			if (CandyController* piece = level.GetJewel(c, r); isTarget(piece))
				targets.emplace_back(piece);

	for (const Ref<CandyController>& target : targets) {
		if (!Stands(target))
			continue;
		Effects::ShowRay("lightning", PlaceOf(column, row), target->object->position);
		Effects::Sound("OrbExplosion");
		co_await Seconds(BeamStep);
		// The board may have changed during the wait, so the piece is tested again.
		if (!Stands(target))
			continue;
		target->SetJewelOrbShakeAni();
		target->SetOrbShooting();
	}
	// The hits come together, after the last ray: 12 standing targets take 12 * 0.1 = 1.2 seconds
	// first.
	for (const Ref<CandyController>& target : targets)
		if (Stands(target))
			target->OnHit({});
	Effects::Animate(*object, "Burst");
	if (Charge)
		Charge->object->SetActive(false);
	Effects::Show("shatter", PlaceOf(column, row), "orb");
	co_await Seconds(AfterShot);
	// The bird gives up its cell only here, after its targets are hit; the other shots leave
	// theirs before they hit anything.
	HitOwnCell();
}
