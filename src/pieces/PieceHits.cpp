#include "engine/core/World.h"
#include "level/Level.h"
#include "obstacles/Block.h"
#include "obstacles/CollectItemController.h"
#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"

#include <algorithm>
#include <array>

// Who takes the hit that comes to a piece: the piece itself, or what lies over it.

namespace {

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

// Afterwards the piece has to land anew. A colour bomb may have made it swell for nothing.
void HitLock(CandyController& piece)
{
	constexpr float CalmTime = 0.1f;
	piece.IsLanded = false;
	piece.ShowAt(piece.object->position, CalmTime);
	Board().OnHit(piece.Column(), piece.Row(), {.jewel = &piece});
}

void ShowDebris(const CandyController& piece)
{
	Effects::Show(piece.kind == PieceKind::GiftBox ? "gift-hit" : "lily-hit", piece.object->position);
}

} // namespace

void CandyController::OnHit(const PieceHit& given)
{
	if (Time::Now() < safeUntil)
		return;
	const Taker taker = TakerOf(*this, given);
	if (taker == Taker::Cover) {
		if (Block* block = TheLevel().GetBlockAtLocation(column, row); block && !Board().IsCurtain(column, row))
			block->OnHit({.force = given.force});
		return;
	}
	PieceHit hit = given;
	hit.spreadsLeaves |= Board().testPass;
	// Leaves grow in its cell, whoever takes the hit. A cell that takes no more spreads them with what the piece sets
	// off: mostly some lie there, but one under a monster does so too.
	if (!TheLevel().TakesSpreadingLeaves(column, row))
		hit.spreadsLeaves = true;
	else if (hit.spreadsLeaves)
		Items::SpreadLeaves(column, row);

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
	// Any piece hits its cell when it goes off. What pierces also goes right through it, with all its force.
	if (hit.force == Force::Piercing) {
		IsButterflyAttack = false;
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
