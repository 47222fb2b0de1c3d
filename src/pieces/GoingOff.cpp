/*
 * Runs the end of a piece as a routine that spreads over several frames. HitEffect waits, then
 * hands over to the routine for the piece's PowerUp, which hits cells and other pieces and ends in
 * Destroy. Destroy hides the object, reports the loss and lets a butterfly fly off. Line pieces
 * and area bombs pass through GoOrComeBack, which can bring the same object back as another
 * special piece.
 */
#include "board/Goals.h"
#include "engine/core/Random.h"
#include "level/Level.h"
#include "pieces/Beam.h"
#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/ColourBomb.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"
#include "pieces/Projectiles.h"

// What a piece does when it goes off, each kind in its way. The colour bomb has a source of its own.

namespace {

constexpr float PopTime = 0.15f;
constexpr float LineEnd = 0.2f;
constexpr float LaserTime = 0.1f;
constexpr float TimeBonusSeconds = 5;

// What comes out of a gift box: the last content whose number is not above the drawn one.
int ChooseGift(const CandyController& box)
{
	// The first content is the fallback whatever its number, and later ones replace it. With
	// numbers 0, 50, 80 a draw of 60 gives the second. Empty lists leave -1, which Pop takes as no
	// gift.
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
	// A match also reaches the cells beside it; a hit by an effect, such as a neighbour's blast,
	// stays in its own cell.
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
	// As long as the shrinking, so the piece is gone just when the picture is.
	co_await Seconds(PopTime);

	const int gift = piece.kind == PieceKind::GiftBox ? ChooseGift(piece) : -1;
	// Comes before the gift, since Items::Create puts a piece only into an empty cell.
	piece.Destroy();
	if (gift != -1)
		Items::Create(gift, cell.Column, cell.Row);
}

// At the end of a line or a blast. A piece in a match that makes a special one goes off, and is that special one next.
void GoOrComeBack(CandyController& piece, PowerUpCode energy, const PieceHit& hit)
{
	// Runs in full even for a piece that comes back, so its energy, event and goal still count for
	// the old one.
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
	// Plain while the beam still runs, so GoOrComeBack has to be told LinePiece outright.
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
	// Settled before any neighbour is hit, and used for them as well as for the bomb's own cell at
	// the end.
	const bool spreads = hit.spreadsLeaves || level.GetLeavesSpreadAtLocationBomb(column, row, false);
	for (const auto& [c, r] : level.GetNeighborCells(column, row, true)) {
		CandyController* beside = level.GetJewel(c, r);
		// Without a piece, or with a colour bomb or a ghost there, the hit goes to the cell. A
		// piece with OrbShooting set gets neither.
		if (!beside || beside->PowerUp == ColourBomb || level.GetGhostAtLocation(c, r))
			board.OnHit(c, r, {.jewel = &piece, .force = Force::Special, .spreadsLeaves = spreads});
		else if (!beside->OrbShooting)
			beside->OnHit({.by = &piece, .isEffect = true, .spreadsLeaves = spreads});
		// One cell a frame; the piece in the next cell is looked up only when its turn comes.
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

Routine CandyController::HitEffect(PieceHit hit)
{
	// Built before the first wait, from the hitting piece as it is then.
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
	// Destroy gives the lock back, so every way out of the switch has to reach it, and so must a
	// new case.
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

// The object is only switched off, not deleted: its position and cell can still be read below, and
// GoOrComeBack can switch it on again.
void CandyController::Destroy(PowerUpCode energy, bool collect)
{
	MainGamePlay& board = Board();
	const Vec3 place = object->position;
	ReleaseLock();
	object->SetActive(false);
	if (isAddLaserEnergy)
		board.Tell({.kind = PlayEvent::EnergyGained, .amount = energy, .name = color, .place = place});
	// The first match wins: a butterfly is reported as "butterfly", whatever its colour.
	const std::string_view what = IsButterfly() ? "butterfly" : IsBomb() ? "bomb" : std::string_view(color);
	board.Tell({.kind = PlayEvent::PieceGone, .column = column, .row = row, .name = what, .place = place});
	// Without collect only a random piece counts towards a goal, and one without a goal name never
	// does.
	if (const std::string_view goal = GoalName(); (collect || IsRandom()) && !goal.empty())
		board.goals->Collect(object, goal);
	if (IsButterfly())
		ButterFlyAtk();
}

// Reads place, cell and colour from the piece that Destroy has just hidden, so it must run before
// the object is used again.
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
