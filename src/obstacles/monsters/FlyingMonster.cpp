/*
 * Gives the monsters a shared clock, the choice of a new cell, the flight to it and the way a hit
 * wears them down. A subclass that acts by time calls StepClock once a frame and keeps isMoving
 * set while it is under way, so that StepClock does not answer true again. To move, it calls
 * TakeCell, which changes column, row and the level's entry at once, and then awaits FlyToCell,
 * which brings the object there. OnHit sorts hits by force and time, TakeHit takes off a hit
 * point, and Explode clears the level's entry at the end.
 */
#include "obstacles/monsters/FlyingMonster.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/draw/SpriteRenderer.h"
#include "obstacles/CollectItemController.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float GuardTime = 0.4f;
constexpr float WaitSpread = 5.5f;
constexpr float FlightDepth = 0.5f;

const auto flyingMonsterDescription = Describe<FlyingMonster>("FlyingMonster")
                                          .Field("Neighbors", &FlyingMonster::neighbors)
                                          .Field("HitPoints", &FlyingMonster::HitPoints)
                                          .Field("MoveInterval", &FlyingMonster::MoveInterval)
                                          .Field("MoveSpeed", &FlyingMonster::moveSpeed)
                                          .Field("HitSprites", &FlyingMonster::HitSprites)
                                          .Field("Picture", &FlyingMonster::Picture)
                                          .Field("LooksLeft", &FlyingMonster::LooksLeft)
                                          .Field("HitSounds", &FlyingMonster::HitSounds)
                                          .Field("BreakSounds", &FlyingMonster::BreakSounds)
                                          .Field("HitEffect", &FlyingMonster::HitEffect)
                                          .Field("BreakEffect", &FlyingMonster::BreakEffect);

} // namespace

// Not to the board's sides and top, and in another column and row: it crosses the board.
std::optional<Cell> FlyingMonster::GetDestination() const
{
	// With 9 columns and 9 rows, this tries columns 1 to 7 and rows 0 to 7. A locked piece does
	// not rule a cell out, but a monster there does.
	const Level& level = *MainGamePlay::current->level;
	std::vector<Cell> cells;
	for (int c = 1; c <= level.Columns - 2; c++) {
		for (int r = 0; r <= level.Rows - 2; r++) {
			const CandyController* piece = level.GetJewel(c, r);
			if (piece && !piece->IsDirt() && !piece->IsFruit() && c != column && r != row &&
			    !level.GetGhostAtLocation(c, r))
				cells.push_back({c, r});
		}
	}
	if (cells.empty())
		return {};
	return cells[static_cast<std::size_t>(Random::Whole(0, static_cast<int>(cells.size()), "monster's way"))];
}

CandyController* FlyingMonster::VictimAt(int column, int row)
{
	CandyController* piece = MainGamePlay::current->level->GetJewel(column, row);
	const bool fits =
	    piece && piece->CanBeTaken() && !piece->IsBomb() && piece->PowerUp != ColourBomb && !piece->IsLocked();
	return fits ? piece : nullptr;
}

void FlyingMonster::Awake()
{
	ShowHitPoints();
	Effects::Animate(*object, "Idle");
}

float FlyingMonster::Tick() const
{
	return Time::FixedStep;
}

bool FlyingMonster::StepClock()
{
	const MainGamePlay& board = *MainGamePlay::current;
	if (!board.DoClocksRun())
		return false;
	NextMove -= Tick();
	// If time runs out while pieces still fall, NextMove stays at or below zero, and the monster
	// acts in the first frame that allows it.
	if (NextMove > 0 || !board.IsLanded || isMoving)
		return false;
	NextMove = Random::Real(MoveInterval, MoveInterval + WaitSpread);
	return true;
}

void FlyingMonster::Face(float way)
{
	// The absolute value keeps repeated calls from turning it back. Drawn looking right, it gets a
	// negative scale for a way of -2; a way of 0 leaves it as it is.
	if (way != 0)
		Picture->scale.x = std::abs(Picture->scale.x) * ((way < 0) == LooksLeft ? 1.0f : -1.0f);
}

void FlyingMonster::SetLocation(int newColumn, int newRow)
{
	Placed::SetLocation(newColumn, newRow);
	MainGamePlay::current->level->SetGhostLocation(this, column, row);
}

void FlyingMonster::TakeCell(Cell cell)
{
	// SetLocation overwrites column and row, so the old cell is kept first. The new cell must
	// differ from it, or the last line would erase the monster's own entry.
	const Cell from = {column, row};
	SetLocation(cell.Column, cell.Row);
	MainGamePlay::current->level->SetGhostLocation(nullptr, from.Column, from.Row);
}

Routine FlyingMonster::FlyToCell()
{
	const Vec3 start = object->position;
	// The goal comes from column and row, so TakeCell has to come before this.
	const Vec3 end = PlaceOf(column, row, FlightDepth);
	Face(end.x - start.x);
	Effects::Animate(*object, "Walk");
	for (float way = 0; way < 1;) {
		way = std::min(1.0f, way + moveSpeed * Tick());
		// Starts and ends gently: a quarter of the way in time is about 0.16 of the distance, and
		// half is half.
		const float eased = way * way * (3 - 2 * way);
		object->position = {Mix(start.x, end.x, eased), Mix(start.y, end.y, eased), FlightDepth};
		co_await NextFrame();
	}
	Effects::Animate(*object, "Idle");
}

// Hits that follow each other too quickly are one.
bool FlyingMonster::IsBusy() const
{
	return object->IsDying() || (LastHitTime >= 0 && Time::Now() - LastHitTime < GuardTime);
}

void FlyingMonster::OnHit(Force force)
{
	if (!FeelsHits() || IsBusy())
		return;
	if (force != Force::Special) {
		// A shrug leaves LastHitTime alone, so a special hit right after it still counts.
		Shrug();
		return;
	}
	IsButterflyAttack = false;
	TakeHit();
}

void FlyingMonster::Shrug() const
{
	if (!isMoving)
		Effects::Animate(*object, "Shrug");
}

void FlyingMonster::TakeHit()
{
	LastHitTime = Time::Now();
	if (--HitPoints < 1) {
		Explode();
		return;
	}
	ShowHitPoints();
	Effects::Show(HitEffect, object->WorldPosition());
	if (const auto sound = static_cast<std::size_t>(HitPoints - 1); sound < HitSounds.size())
		Effects::Sound(HitSounds[sound]);
	Effects::Animate(*object, "Hit");
}

void FlyingMonster::ShowHitPoints()
{
	// With no hit points left, the index wraps to a huge number and fails the size test below.
	const auto picture = static_cast<std::size_t>(HitPoints - 1);
	auto* renderer = Picture->Get<SpriteRenderer>();
	if (renderer && picture < HitSprites.size())
		renderer->sprite = HitSprites[picture];
}

void FlyingMonster::Explode()
{
	Effects::Show(BreakEffect, object->WorldPosition());
	for (const std::string& sound : BreakSounds)
		Effects::Sound(sound);
	CollectItemController::MarkBroken(*object);
	Level& level = *MainGamePlay::current->level;
	// The entry is cleared only if it is this monster's own.
	if (level.GetGhostAtLocation(column, row) == this)
		level.SetGhostLocation(nullptr, column, row);
	object->Destroy();
}
