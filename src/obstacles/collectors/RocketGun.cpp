#include "obstacles/collectors/RocketGun.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/motion/Tween.h"
#include "pieces/CandyController.h"
#include "pieces/Colors.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>
#include <array>

namespace {

constexpr float LongestFlight = 2;
constexpr float LongestShot = 15;
constexpr float FlyCellTime = 0.16f;
constexpr float ShakeTime = 0.8f;

const auto rocketGunDescription = Describe<RocketGun, Block>("RocketGun")
                                      .Field("Picture", &RocketGun::Picture)
                                      .Field("Number", &RocketGun::NumText)
                                      .Field("HitSound", &RocketGun::HitSound)
                                      .Field("ShootSound", &RocketGun::ShootSound)
                                      .Field("ClickSound", &RocketGun::ClickSound)
                                      .Operation("AddCollect", &RocketGun::AddCollect);

} // namespace

// Nobody can load it with a colour that is not dealt, so it has been loaded before.
void RocketGun::Start()
{
	const bool isColor = Colors::Index(Colors::Pool, TargetName) >= 0;
	const auto dealt = PlayPoolFactory::current->ColorsInPlay(MainGamePlay::current->level->JewelTypes);
	if (isColor && std::ranges::find(dealt, TargetName) == dealt.end())
		Run(ShootAtOnce());
}

Routine RocketGun::ShootAtOnce()
{
	CurCollect = targetNum - 1;
	ShowNumber(1);
	co_await Until([] { return MainGamePlay::current->GameMode == GameModes::Play; });
	AddCollect();
}

void RocketGun::SetInfo(std::string_view target, int count, int direction)
{
	TargetName = target;
	targetNum = std::max(count, 1);
	Direction = std::clamp(direction, 0, 4);
	Turn();
	ShowNumber(targetNum);
}

// The number stays upright, on the dial that turns with the cannon.
void RocketGun::Turn()
{
	constexpr std::array<float, 5> turns = {0, 0, 180, 90, -90};
	Picture->rotation = turns[static_cast<std::size_t>(Direction)];
	NumText->object->position = Picture->ToWorld(NumText->object->position) - object->WorldPosition();
}

void RocketGun::ShowNumber(int number) const
{
	NumText->text = std::to_string(std::max(number, 0));
}

void RocketGun::UpdateNum()
{
	++CurCollect;
	if (IsFull())
		shooting = MainGamePlay::current->holds.Take("a gun", LongestFlight + LongestShot);
}

// It does not wait for what is still in the air.
void RocketGun::UpdateShowNum()
{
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
	MainGamePlay& board = *MainGamePlay::current;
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

// Two guns can share a cell; the last one frees it.
void RocketGun::LeaveCell()
{
	Level& level = *MainGamePlay::current->level;
	std::erase(level.rocketguns, this);
	const auto other = std::ranges::find_if(
	    level.rocketguns, [this](const Collector* gun) { return gun && gun->column == column && gun->row == row; });
	if (other == level.rocketguns.end())
		FreeCells(column, row, 1, 1);
	else
		level.SetBlockLocation(*other, column, row);
}

void RocketGun::Strike(Cell cell, bool& carries)
{
	MainGamePlay& board = *MainGamePlay::current;
	const Level& level = *board.level;
	const auto [c, r] = cell;
	const bool covered = level.GetLeavesSpreadAtLocation(c, r);
	CandyController* piece = PlayPoolFactory::current->GetJewelAtLocation(c, r);
	if (!piece || level.GetGhostAtLocation(c, r))
		board.OnHit(c, r, {.force = Force::Piercing});
	else if (piece->IsLanded && !piece->IsDestroyed)
		piece->OnHit({.force = Force::Piercing, .isEffect = true, .playSound = false});
	if (covered)
		carries = true;
	else if (carries && !level.IsNullCell(c, r))
		Items::Add("LeavesSpread", c, r);
}

Routine RocketGun::PlayFull()
{
	co_await Seconds(LoadTime);
	Fire();
	LeaveCell();
	Effects::Move(Picture).ScaleTo(1.4f, 0.15f).And().FadeTo(0, 0.2f);

	const Level& level = *MainGamePlay::current->level;
	constexpr std::array<Cell, 5> ways = {{{0, 1}, {0, 1}, {0, -1}, {-1, 0}, {1, 0}}};
	const Cell way = ways[static_cast<std::size_t>(Direction)];
	bool carries = level.GetLeavesSpreadAtLocation(column, row);
	Cell cell = {column + way.Column, row + way.Row};
	Object* rocket = Effects::Show("rocket", PlaceOf(column, row), {}, Picture->rotation);
	if (rocket) {
		const int cells = std::max(level.Columns, level.Rows);
		Tween(rocket)
		    .MoveBy(PlaceOf(way.Column, way.Row) * static_cast<float>(cells), FlyCellTime * static_cast<float>(cells))
		    .Ease(Ease::Linear)
		    .Then([rocket = Ref<Object>(rocket)] { rocket->SetActive(false); });
	}
	for (; level.IsOnBoard(cell.Column, cell.Row); cell = {cell.Column + way.Column, cell.Row + way.Row}) {
		Strike(cell, carries);
		co_await Seconds(FlyCellTime);
	}
}
