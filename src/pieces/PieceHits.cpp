#include "board/Goals.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "level/Level.h"
#include "obstacles/Block.h"
#include "obstacles/CollectItemController.h"
#include "pieces/Beam.h"
#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/ColourBomb.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"
#include "pieces/Projectiles.h"

#include <algorithm>
#include <array>

// What happens to a piece that is hit, and what it does when it goes off.

namespace {

constexpr float PopTime = 0.15f;
constexpr float LineEnd = 0.2f;
constexpr float LaserTime = 0.1f;
constexpr float TimeBonusSeconds = 5;
// So many pieces in one move earn praise.
constexpr std::array Praised = {15, 25, 40, 60, 80, 100};

enum class Taker
{
	Nobody,
	Cover, // what lies over its cell
	Lock,
	Wrap, // of a lily pad or a gift box; its own lock comes first
	Piece
};

// From the outside in.
Taker TakerOf(const CandyController& piece, const PieceHit& hit)
{
	if (piece.IsReinforce() && !hit.throughLock)
		return Taker::Cover;
	if (piece.IsDestroyed || !piece.IsActive)
		return Taker::Nobody;
	if (piece.IsFruit())
		return piece.IsLocked() ? Taker::Lock : Taker::Nobody;
	if (piece.IsLilipad())
		return Taker::Wrap;
	// A monster locks what it hovers over, but does not shield it.
	if (piece.IsLocked() && !hit.throughLock && !TheLevel().GetGhostAtLocation(piece.Column(), piece.Row()))
		return hit.isDoubleTap ? Taker::Nobody : Taker::Lock;
	return Taker::Piece;
}

void HitCover(int column, int row, Force force)
{
	if (Block* block = TheLevel().GetBlockAtLocation(column, row); block && !Board().IsCurtain(column, row))
		block->OnHit({.force = force});
}

void HitLock(CandyController& piece)
{
	piece.IsLanded = false;
	Board().OnHit(piece.Column(), piece.Row(), {.jewel = &piece});
}

void ShowDebris(const CandyController& piece)
{
	Effects::Show(piece.kind == PieceKind::GiftBox ? "gift-hit" : "lily-hit", piece.object->position);
}

// ---- Going off ----

// What comes out of a gift box: the last content whose number is not above the drawn one.
int ChooseGift(const CandyController& box)
{
	const int draw = Random::Whole(0, 100, "gift");
	int chosen = -1;
	for (std::size_t i = 0; i < box.GiftboxBreakList.size() && i < box.GiftboxBreakRandomList.size(); i++)
		if (i == 0 || box.GiftboxBreakRandomList[i] <= draw)
			chosen = box.GiftboxBreakList[i];
	return chosen;
}

Routine Pop(CandyController& piece, PieceHit hit)
{
	MainGamePlay& board = Board();
	const Cell cell = {piece.Column(), piece.Row()};
	if (hit.playSound && board.GameMode != GameModes::ShowTime)
		Effects::Sound("JewelPop" + std::to_string(board.ComboCount % 6));
	if (hit.hitsCell)
		board.OnHit(cell.Column, cell.Row, {.jewel = &piece, .neighbors = !hit.isEffect});
	if (hit.showCrush) {
		piece.AddShatterEffect();
		piece.ShowShrink(PopTime);
	} else {
		piece.HidePicture();
	}
	if (piece.IsLilipad())
		Effects::Sound("LilipadDestroy");
	co_await Seconds(PopTime);

	const int gift = piece.kind == PieceKind::GiftBox ? ChooseGift(piece) : -1;
	piece.Destroy();
	if (gift != -1)
		Items::Create(gift, cell.Column, cell.Row);
}

// At the end of a line or a blast. A piece in a match that makes a special one goes off, and is that special one next.
void GoOrComeBack(CandyController& piece, int energy, const PieceHit& hit)
{
	piece.Destroy(energy);
	if (hit.comesBackAs == PlainPiece)
		return;
	piece.object->SetActive(true);
	piece.SetPowerUp(hit.comesBackAs, hit.comesBackHorizontal);
}

Routine ClearLine(CandyController& piece, PieceHit hit)
{
	MainGamePlay& board = Board();
	const Level& level = *board.level;
	const Cell cell = {piece.Column(), piece.Row()};
	Effects::Sound("SilverExplosion");
	piece.PowerUp = PlainPiece;
	Effects::Show("beam", PlaceOf(cell.Column, cell.Row), piece.color, piece.Horizontal ? 90 : 0);
	piece.AddShatterEffect();
	piece.HidePicture();
	if (hit.hitsCell)
		board.OnHit(cell.Column, cell.Row, {.jewel = &piece, .neighbors = !hit.isEffect, .force = Force::Special});

	Beam beam = piece.Horizontal ? Beam(cell, {{-1, 0}, {1, 0}}, level.Columns, hit.spreadsLeaves)
	                             : Beam(cell, {{0, -1}, {0, 1}}, level.Rows, hit.spreadsLeaves);
	while (beam.Step(Sweep{.by = &piece}))
		co_await Seconds(LineStep);
	co_await Seconds(LineEnd);
	GoOrComeBack(piece, LinePiece, hit);
}

Routine Blast(CandyController& piece, PieceHit hit)
{
	MainGamePlay& board = Board();
	const Level& level = *board.level;
	const auto [column, row] = Cell{piece.Column(), piece.Row()};
	Effects::Shake();
	Effects::Sound("GoldExplosion");
	Effects::Show("blast", piece.object->position, piece.color);
	piece.HidePicture();
	if (hit.hitsCell)
		board.OnHit(column, row, {.jewel = &piece, .force = Force::Special});
	const bool spreads = hit.spreadsLeaves || level.GetLeavesSpreadAtLocationBomb(column, row, false);
	for (const auto& [c, r] : level.GetNeighborCells(column, row, true)) {
		CandyController* beside = level.GetJewel(c, r);
		if (!beside || beside->PowerUp == ColourBomb || level.GetGhostAtLocation(c, r))
			board.OnHit(c, r, {.jewel = &piece, .force = Force::Special, .spreadsLeaves = spreads});
		else if (!beside->OrbShooting)
			beside->OnHit({.by = &piece, .isEffect = true, .spreadsLeaves = spreads});
		co_await NextFrame();
	}
	piece.AddShatterEffect();
	if (spreads)
		Items::SpreadLeaves(column, row);
	GoOrComeBack(piece, AreaBomb, hit);
}

// Unlike an area bomb it hits all cells at once, and each of them like a match: what stands beside them feels it too.
Routine LaserBlast(CandyController& laser)
{
	MainGamePlay& board = Board();
	const Level& level = *board.level;
	Effects::Sound("GoldExplosion");
	Effects::Show("blast", laser.object->position, laser.color);
	laser.ShowShrink(LaserTime);
	co_await Seconds(LaserTime);
	for (const auto& [c, r] : level.GetNeighborCells(laser.Column(), laser.Row(), true)) {
		if (CandyController* piece = level.GetJewel(c, r); piece && !level.GetGhostAtLocation(c, r))
			piece->OnHit({});
		else
			board.OnHit(c, r, {.jewel = &laser, .force = Force::Special});
	}
	laser.Destroy();
}

} // namespace

void CandyController::OnHit(const PieceHit& given)
{
	if (Time::Now() < safeUntil)
		return;
	const Taker taker = TakerOf(*this, given);
	if (taker == Taker::Cover) {
		HitCover(column, row, given.force);
		return;
	}
	// Leaves grow in its cell, whoever takes the hit. Those that lie there already spread with what it sets off.
	PieceHit hit = given;
	hit.spreadsLeaves |= Board().testPass;
	const bool hadRoom = TheLevel().TakesSpreadingLeaves(column, row);
	if (hit.spreadsLeaves)
		Items::SpreadLeaves(column, row);
	hit.spreadsLeaves |= !hadRoom;

	if (taker == Taker::Lock)
		HitLock(*this);
	else if (taker == Taker::Wrap)
		HitWrap(hit);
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
	if (const auto praise = std::ranges::find(Praised, hits); praise != Praised.end())
		board.Tell({.kind = PlayEvent::Combo, .amount = static_cast<int>(praise - Praised.begin()) + 1});
	board.Tell({.kind = PlayEvent::PieceHit, .column = column, .row = row, .amount = PowerUp, .name = color});
	if (!hit.noScore)
		board.AddScore(10 + 20 * PowerUp, true, PlaceOf(column, row), color);
	GoOff(hit);
}

void CandyController::HitWrap(const PieceHit& hit)
{
	IsButterflyAttack = false;
	if (IsLocked()) {
		HitLock(*this);
	} else if (hit.force == Force::Piercing || LilipadHitPoints <= 1) {
		GoOff({.delay = hit.delay, .hitsCell = false});
	} else {
		SetHitPoints(LilipadHitPoints - 1);
		TheLevel().Touch();
		Effects::Sound("LilipadDestroy");
		ShowDebris(*this);
		ShowArrival();
	}
}

void CandyController::AddShatterEffect()
{
	Effects::Show("shatter", SeenAt(), color);
	if (IsLilipad())
		ShowDebris(*this);
}

void CandyController::GoOff(const PieceHit& hit)
{
	IsDestroyed = true;
	Board().OnJewelMove();
	TheLevel().Touch();
	Run(HitEffect(hit), "hit");
}

Routine CandyController::HitEffect(PieceHit hit)
{
	const BombPartner partner(hit.by);
	if (hit.delay > 0)
		co_await Seconds(hit.delay);
	else
		co_await NextFrame();
	MainGamePlay& board = Board();
	if (timeBonus > 0 && board.IsTimed() && IsUnderWay(board.GameMode)) {
		board.AddTime(TimeBonusSeconds);
		Effects::Sound("TimeBonus");
		Effects::Show("time-bonus", object->position);
	}
	if (PowerUp != PlainPiece)
		TakeLock();
	switch (PowerUp) {
	case PlainPiece:
		co_await Pop(*this, hit);
		break;
	case LinePiece:
		co_await ClearLine(*this, hit);
		break;
	case AreaBomb:
		co_await Blast(*this, hit);
		break;
	case LaserPiece:
		co_await LaserBlast(*this);
		break;
	case ColourBomb:
		co_await GoOffAsColourBomb(*this, hit, partner);
		break;
	default:
		Destroy();
	}
}

void CandyController::Destroy(int energy, bool collect)
{
	MainGamePlay& board = Board();
	const Vec3 place = object->position;
	ReleaseLock();
	object->SetActive(false);
	const bool givesEnergy = std::exchange(isAddLaserEnergy, true);
	if (givesEnergy)
		board.Tell({.kind = PlayEvent::EnergyGained, .amount = energy, .name = color, .place = place});
	const std::string_view what = IsButterfly() ? "butterfly" : IsBomb() ? "bomb" : std::string_view(color);
	board.Tell({.kind = PlayEvent::PieceGone, .column = column, .row = row, .name = what, .place = place});
	if (const std::string_view goal = GoalName(); (collect || IsRandom()) && !goal.empty())
		board.goals->Collect(object, goal);
	if (IsButterfly())
		ButterFlyAtk();
	if (IsRandom())
		SetColor("random");
}

void CandyController::ButterFlyAtk()
{
	Projectiles::Launch({.from = object->position,
	    .picture = IsCross() ? "darts-fly" : "butterfly-fly",
	    .pattern = IsCross() ? Projectiles::Cross : ButterflyLevel,
	    .spreadsLeaves = TheLevel().GetLeavesSpreadAtLocation(column, row),
	    .sparesTrophies = IsFromTrophy,
	    .color = color,
	    .rider = Rider});
}
