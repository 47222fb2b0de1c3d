/*
 * Counts what a gun collects and fires it once when it is full. A piece counts in two steps:
 * UpdateNum claims it, and UpdateShowNum follows on its arrival and may start Shoot. Shoot awaits
 * the virtual PlayFull, then releases the hold that the last claim took and destroys the gun, so
 * PlayFull has to leave the cell. Guns can share a cell: the level's list of them gives their
 * order, and LeaveCell brings up the next one.
 */
#include "obstacles/collectors/RocketGun.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tween.h"
#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/Colors.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>

namespace {

constexpr float LongestFlight = 2;
constexpr float LongestShot = 15;
constexpr float FlyCellTime = 0.16f;
constexpr float ShakeTime = 0.8f;
constexpr float AppearTime = 0.3f;

// In the order of GunDirection.
struct Aim
{
	Cell way;
	// Degrees, counter-clockwise from straight up.
	float turn;
};
constexpr Aim Aims[] = {{{0, 1}, 0}, {{0, -1}, 180}, {{-1, 0}, 90}, {{1, 0}, -90}};

const auto rocketGunDescription = Describe<RocketGun, Block>("RocketGun")
                                      .Field("Picture", &RocketGun::Picture)
                                      .Field("Number", &RocketGun::NumText)
                                      .Field("HitSound", &RocketGun::HitSound)
                                      .Field("ShootSound", &RocketGun::ShootSound)
                                      .Field("ClickSound", &RocketGun::ClickSound)
                                      .Operation("AddCollect", &RocketGun::AddCollect);

} // namespace

void RocketGun::Start()
{
	// The first of two in a cell is loaded first. The other one appears when that has fired.
	if (Collector* first = FirstInCell(); first != this) {
		// The level's entry for the cell has to name the first gun, whichever starts last; this
		// one waits at scale 0 until LeaveCell lets it grow.
		TheLevel().SetBlockLocation(first, column, row);
		object->scale = {0, 0};
	}
	// Nobody can load it with a colour that is not dealt, so it fires by itself.
	const bool isColor = Colors::Index(Colors::Pool, TargetName) >= 0;
	const auto dealt = PlayPoolFactory::current->ColorsInPlay(TheLevel().JewelTypes);
	if (isColor && std::ranges::find(dealt, TargetName) == dealt.end())
		Run(ShootAtOnce());
}

Routine RocketGun::ShootAtOnce()
{
	// One short of full, so that a single AddCollect fires it: of 6, 5 count as claimed and the
	// dial shows 1.
	CurCollect = targetNum - 1;
	ShowNumber(1);
	co_await Until([] { return Board().GameMode == GameModes::Play; });
	AddCollect();
}

void RocketGun::SetInfo(std::string_view target, int count, GunDirection direction)
{
	TargetName = target;
	// At least 1: with 0 the gun would be full from the start, and AddCollect would return without
	// firing.
	targetNum = std::max(count, 1);
	Direction = direction;
	Turn();
	ShowNumber(targetNum);
}

// The number stays upright, on the dial that turns with the cannon.
void RocketGun::Turn()
{
	Picture->rotation = Aims[static_cast<int>(Direction)].turn;
	// The result replaces the offset that it was worked out from, so a second call would turn the
	// number on from its new place.
	NumText->object->position = Picture->ToWorld(NumText->object->position) - object->WorldPosition();
}

void RocketGun::ShowNumber(int number) const
{
	NumText->text = std::to_string(std::max(number, 0));
}

void RocketGun::UpdateNum()
{
	++CurCollect;
	// Taken at the claim and not at the arrival, so the hold spans the last piece's flight as well
	// as the shot: 2 + 15 = 17 seconds.
	if (IsFull())
		shooting = Board().holds.Take("a gun", LongestFlight + LongestShot);
}

// It fires as soon as it has claimed enough, though some of that may still be in the air.
void RocketGun::UpdateShowNum()
{
	// Pieces that were still in the air when it fired end here, so Shoot runs only once.
	if (IsShooted)
		return;
	IsShooted = IsFull();
	ShowArrival();
	if (IsShooted)
		Run(Shoot());
	else
		Effects::Sound(HitSound);
}

void RocketGun::AddCollect()
{
	if (IsFull())
		return;
	UpdateNum();
	UpdateShowNum();
}

void RocketGun::ShowArrival()
{
	ShowNumber(targetNum - CurCollect);
	Effects::Show("star", object->WorldPosition());
	Effects::Move(Picture).ScaleTo(1.12f, 0.08f).ScaleTo(1, 0.16f);
}

void RocketGun::OnTouchAni()
{
	if (IsShooted)
		return;
	Effects::Sound(ClickSound);
	Effects::Move(Picture).ScaleTo({1.12f, 0.9f}, 0.08f).ScaleTo({0.95f, 1.06f}, 0.1f).ScaleTo(1, 0.12f);
}

Routine RocketGun::Shoot()
{
	MainGamePlay& board = Board();
	board.OnJewelMove();
	co_await PlayFull();
	board.OnJewelMove();
	shooting.Release();
	object->Destroy();
}

void RocketGun::Fire() const
{
	Effects::Sound(ShootSound);
	Effects::Shake(ShakeTime, 20, 0.2f, 0.2f);
	NumText->object->SetActive(false);
}

Collector* RocketGun::FirstInCell() const
{
	const auto& guns = TheLevel().rocketguns;
	const auto first = std::ranges::find_if(
	    guns, [this](const Collector* gun) { return gun && gun->column == column && gun->row == row; });
	return first == guns.end() ? nullptr : first->Get();
}

// The next gun in the cell takes its place, and the last one frees the cell.
void RocketGun::LeaveCell()
{
	// It has to be off the list first, or FirstInCell could find this gun again and the cell would
	// not be freed.
	std::erase(TheLevel().rocketguns, this);
	if (Collector* next = FirstInCell()) {
		TheLevel().SetBlockLocation(next, column, row);
		Effects::Move(next->object).ScaleTo(1, AppearTime);
	} else {
		FreeCells();
	}
}

void RocketGun::Strike(Cell cell, bool bringsLeaves)
{
	const Level& level = TheLevel();
	const auto [c, r] = cell;
	CandyController* piece = PlayPoolFactory::current->GetJewelAtLocation(c, r);
	if (!piece || level.GetGhostAtLocation(c, r))
		Board().OnHit(c, r, {.force = Force::Piercing});
	else if (piece->IsLanded && !piece->IsDestroyed)
		piece->OnHit({.force = Force::Piercing, .isEffect = true, .playSound = false});
	// This does not depend on the hit: a cell whose falling piece escaped gets its leaves as well.
	if (bringsLeaves && !level.GetLeavesSpreadAtLocation(c, r) && !level.IsNullCell(c, r))
		Items::Add("LeavesSpread", c, r);
}

Routine RocketGun::PlayFull()
{
	co_await Seconds(LoadTime);
	Fire();
	LeaveCell();
	Effects::Move(Picture).ScaleTo(1.4f, 0.15f).And().FadeTo(0, 0.2f);

	const Level& level = TheLevel();
	const Cell way = Aims[static_cast<int>(Direction)].way;
	if (Object* rocket = Effects::Show("rocket", PlaceOf(column, row), {}, Picture->rotation)) {
		// The board's longer side is far enough in each direction. At the same pace as the loop
		// below, 9 cells take 9 * 0.16 = 1.44 seconds.
		const int cells = std::max(level.Columns, level.Rows);
		Tween(rocket)
		    .MoveBy(PlaceOf(way.Column, way.Row) * static_cast<float>(cells), FlyCellTime * static_cast<float>(cells))
		    .Ease(Ease::Linear)
		    .Then([rocket = Ref<Object>(rocket)] { rocket->SetActive(false); });
	}
	bool bringsLeaves = level.GetLeavesSpreadAtLocation(column, row);
	Cell cell = {column + way.Column, row + way.Row};
	while (level.IsOnBoard(cell.Column, cell.Row)) {
		Strike(cell, bringsLeaves);
		// Once set, it stays set: on a shot up from a bare row 2 with leaves in row 4, row 3 gets
		// none, but row 5 and those beyond do.
		bringsLeaves |= level.GetLeavesSpreadAtLocation(cell.Column, cell.Row);
		co_await Seconds(FlyCellTime);
		cell = {cell.Column + way.Column, cell.Row + way.Row};
	}
}
