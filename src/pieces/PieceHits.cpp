#include "board/Goals.h"
#include "engine/core/Object.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "level/Level.h"
#include "obstacles/Block.h"
#include "obstacles/CollectItemController.h"
#include "pieces/Beam.h"
#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"
#include "pieces/Projectiles.h"

#include <algorithm>
#include <array>

// What happens to a piece that is hit, and what it does when it goes off. The colour bomb has a file of its own.

namespace {

constexpr float PopTime = 0.15f;
constexpr float LineEnd = 0.2f;
constexpr float LaserTime = 0.1f;
constexpr float TimeBonusSeconds = 5;
// So many pieces in one move earn praise.
constexpr std::array Praised = {15, 25, 40, 60, 80, 100};

} // namespace

// From the outside in.
CandyController::Taker CandyController::TakerOf(const PieceHit& hit) const
{
	if (IsReinforce() && !hit.throughLock)
		return Taker::Cover;
	if (IsDestroyed || !IsActive)
		return Taker::Nobody;
	if (IsFruit())
		return IsLocked() ? Taker::Lock : Taker::Nobody;
	if (IsLilipad())
		return Taker::Wrap;
	// A monster locks what it hovers over, but does not shield it.
	if (IsLocked() && !hit.throughLock && !TheLevel().GetGhostAtLocation(column, row))
		return hit.isDoubleTap ? Taker::Nobody : Taker::Lock;
	return Taker::Piece;
}

void CandyController::OnHit(const PieceHit& given)
{
	if (Time::Now() < safeUntil)
		return;
	const Taker taker = TakerOf(given);
	const Level& level = TheLevel();
	if (taker == Taker::Cover) {
		if (Block* block = level.GetBlockAtLocation(column, row); block && !Board().IsCurtain(column, row))
			block->OnHit({.force = given.force});
		return;
	}
	// Leaves grow in its cell, whoever takes the hit.
	PieceHit hit = given;
	hit.spreadsLeaves |= Board().testPass;
	const bool takesLeaves = level.TakesSpreadingLeaves(column, row);
	if (hit.spreadsLeaves && takesLeaves)
		Items::Add("LeavesSpread", column, row);
	hit.spreadsLeaves |= !takesLeaves;

	if (taker == Taker::Lock)
		HitLock();
	else if (taker == Taker::Wrap)
		HitLilipad(hit);
	else if (taker == Taker::Piece)
		TakeHit(hit);
}

void CandyController::TakeHit(PieceHit hit)
{
	MainGamePlay& board = Board();
	if (hit.force == Force::Piercing) {
		IsLanded = IsButterflyAttack = false;
		board.OnHit(column, row, {.jewel = this, .force = Force::Piercing});
	}
	// These two burst even in a beam, which swallows the others.
	hit.showCrush |= hit.isEffect && (IsBomb() || IsButterfly());
	CollectItemController::MarkBroken(*object);
	const int hits = ++ComboHitCounter;
	if (const auto praise = std::find(Praised.begin(), Praised.end(), hits); praise != Praised.end())
		board.Tell({.kind = PlayEvent::Combo, .amount = static_cast<int>(praise - Praised.begin()) + 1});
	board.Tell({.kind = PlayEvent::PieceHit, .column = column, .row = row, .amount = PowerUp, .name = color});
	if (!hit.noScore)
		board.AddScore(10 + 20 * PowerUp, true, PlaceOf(column, row), color);
	GoOff(hit, true);
}

void CandyController::HitLock()
{
	IsLanded = false;
	Board().OnHit(column, row, {.jewel = this});
}

void CandyController::HitLilipad(const PieceHit& hit)
{
	IsButterflyAttack = false;
	if (IsLocked()) {
		HitLock();
	} else if (hit.force == Force::Piercing || LilipadHitPoints <= 1) {
		GoOff({.delay = hit.delay}, false);
	} else {
		SetHitPoints(LilipadHitPoints - 1);
		Board().level->Touch();
		Effects::Sound("LilipadDestroy");
		ShowDebris();
		ShowArrival();
	}
}

void CandyController::AddShatterEffect()
{
	Effects::Show("shatter", SeenAt(), color);
	if (IsLilipad())
		ShowDebris();
}

void CandyController::ShowDebris() const
{
	Effects::Show(kind == PieceKind::GiftBox ? "gift-hit" : "lily-hit", object->position);
}

void CandyController::GoOff(const PieceHit& hit, bool hitsCell)
{
	IsDestroyed = true;
	Board().OnJewelMove();
	Board().level->Touch();
	Run(HitEffect(hit, hitsCell), "hit");
}

Routine CandyController::HitEffect(PieceHit hit, bool hitsCell)
{
	MainGamePlay& board = Board();
	// The partner may be gone or be something else when it matters.
	const Ref<CandyController> partner = hit.by;
	const std::string partnerColor = partner ? partner->color : std::string();
	const int partnerPower = partner ? partner->PowerUp : static_cast<int>(PlainPiece);
	const bool partnerFlies = partner && partner->IsButterfly();

	if (hit.delay > 0)
		co_await Seconds(hit.delay);
	else
		co_await NextFrame();
	if (timeBonus > 0 && board.IsTimed() && IsUnderWay(board.GameMode)) {
		board.AddTime(TimeBonusSeconds);
		Effects::Sound("TimeBonus");
		Effects::Show("time-bonus", object->position);
	}
	if (PowerUp != PlainPiece)
		TakeLock();
	switch (PowerUp) {
	case PlainPiece:
		co_await Pop(hit, hitsCell);
		break;
	case LinePiece:
		co_await ClearLine(hit, hitsCell);
		break;
	case AreaBomb:
		co_await Blast(hit, hitsCell);
		break;
	case LaserPiece:
		co_await LaserBlast();
		break;
	case ColourBomb:
		if (partnerColor == "orb")
			co_await ShootBoard(hit, partner);
		else
			co_await ShootColor(hit, hitsCell, partnerColor, partnerPower, partnerFlies);
		break;
	default:
		Destroy();
	}
}

Routine CandyController::Pop(PieceHit hit, bool hitsCell)
{
	MainGamePlay& board = Board();
	if (hit.playSound && board.GameMode != GameModes::ShowTime)
		Effects::Sound("JewelPop" + std::to_string(board.ComboCount % 6));
	if (hitsCell)
		board.OnHit(column, row, {.jewel = this, .neighbors = !hit.isEffect});
	if (hit.showCrush) {
		AddShatterEffect();
		ShowShrink(PopTime);
	} else {
		HidePicture();
	}
	if (IsLilipad())
		Effects::Sound("LilipadDestroy");
	co_await Seconds(PopTime);

	const int gift = kind == PieceKind::GiftBox ? ChooseGift() : -1;
	const Cell cell = {column, row};
	Destroy();
	if (gift != -1)
		Items::Create(gift, cell.Column, cell.Row, true, true);
}

// The last content whose number is not above the drawn one.
int CandyController::ChooseGift() const
{
	const int draw = Random::Whole(0, 100, "gift");
	int chosen = -1;
	for (std::size_t i = 0; i < GiftboxBreakList.size() && i < GiftboxBreakRandomList.size(); i++)
		if (i == 0 || GiftboxBreakRandomList[i] <= draw)
			chosen = GiftboxBreakList[i];
	return chosen;
}

Routine CandyController::ClearLine(PieceHit hit, bool hitsCell)
{
	MainGamePlay& board = Board();
	const Level& level = *board.level;
	Effects::Sound("SilverExplosion");
	PowerUp = PlainPiece;
	Effects::Show("beam", PlaceOf(column, row), color, Horizontal ? 90 : 0);
	AddShatterEffect();
	HidePicture();
	if (hitsCell)
		board.OnHit(column, row, {.jewel = this, .neighbors = !hit.isEffect, .force = Force::Special});

	Beam beam = Horizontal ? Beam({column, row}, {{-1, 0}, {1, 0}}, level.Columns, hit.spreadsLeaves)
	                       : Beam({column, row}, {{0, -1}, {0, 1}}, level.Rows, hit.spreadsLeaves);
	while (beam.Step(Sweep{.by = this}))
		co_await Seconds(LineStep);
	co_await Seconds(LineEnd);
	Destroy(LinePiece, true, hit.comesBackAs, hit.comesBackHorizontal);
}

Routine CandyController::Blast(PieceHit hit, bool hitsCell)
{
	MainGamePlay& board = Board();
	const Level& level = *board.level;
	Effects::Shake();
	Effects::Sound("GoldExplosion");
	Effects::Show("blast", object->position, color);
	HidePicture();
	if (hitsCell)
		board.OnHit(column, row, {.jewel = this, .force = Force::Special});
	const bool spreads = hit.spreadsLeaves || level.GetLeavesSpreadAtLocationBomb(column, row, false);
	const std::vector<Cell> cells = level.GetNeighborCells(column, row, true);
	for (const Cell& cell : cells) {
		CandyController* piece = level.GetJewel(cell.Column, cell.Row);
		if (!piece || piece->PowerUp == ColourBomb || level.GetGhostAtLocation(cell.Column, cell.Row))
			board.OnHit(cell.Column, cell.Row, {.jewel = this, .force = Force::Special, .spreadsLeaves = spreads});
		else if (!piece->OrbShooting)
			piece->OnHit({.by = this, .isEffect = true, .spreadsLeaves = spreads});
		co_await NextFrame();
	}
	AddShatterEffect();
	if (spreads && level.TakesSpreadingLeaves(column, row))
		Items::Add("LeavesSpread", column, row);
	Destroy(AreaBomb, true, hit.comesBackAs, hit.comesBackHorizontal);
}

// Unlike an area bomb it hits all cells at once, and each of them like a match: what stands beside them feels it too.
Routine CandyController::LaserBlast()
{
	MainGamePlay& board = Board();
	const Level& level = *board.level;
	Effects::Sound("GoldExplosion");
	Effects::Show("blast", object->position, color);
	ShowShrink(LaserTime);
	co_await Seconds(LaserTime);
	for (const auto& [c, r] : level.GetNeighborCells(column, row, true)) {
		if (CandyController* piece = level.GetJewel(c, r); piece && !level.GetGhostAtLocation(c, r))
			piece->OnHit({});
		else
			board.OnHit(c, r, {.jewel = this, .force = Force::Special});
	}
	Destroy();
}

void CandyController::Destroy(int energy, bool collect, int comesBackAs, bool comesBackHorizontal)
{
	MainGamePlay& board = Board();
	const Vec3 place = object->position;
	ReleaseLock();
	object->SetActive(false);
	if (std::exchange(isAddLaserEnergy, true))
		board.Tell({.kind = PlayEvent::EnergyGained, .amount = energy, .name = color, .place = place});
	const std::string_view what = IsButterfly() ? "butterfly" : IsBomb() ? "bomb" : std::string_view(color);
	board.Tell({.kind = PlayEvent::PieceGone, .column = column, .row = row, .name = what, .place = place});
	if (const std::string_view goal = GoalName(); (collect || IsRandom()) && !goal.empty())
		board.goals->Collect(object, goal);
	if (IsButterfly())
		ButterFlyAtk();
	if (comesBackAs != 0) {
		object->SetActive(true);
		SetPowerUp(comesBackAs, comesBackHorizontal);
	} else if (IsRandom()) {
		SetColor("random");
	}
}

void CandyController::ButterFlyAtk()
{
	Projectiles::Launch({.from = object->position,
	    .picture = IsCross() ? "darts-fly" : "butterfly-fly",
	    .pattern = IsCross() ? Projectiles::Cross : ButterflyLevel,
	    .spreadsLeaves = Board().level->GetLeavesSpreadAtLocation(column, row),
	    .sparesTrophies = IsFromTrophy,
	    .color = color,
	    .rider = Rider});
}
