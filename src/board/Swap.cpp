// What happens when two pieces change places: a match, a swap back, or two special pieces that combine.

#include "board/Hints.h"
#include "board/MainGamePlay.h"
#include "board/Turn.h"
#include "engine/core/World.h"
#include "level/Level.h"
#include "pieces/Beam.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"
#include "pieces/Projectiles.h"

namespace {

constexpr float changeJewelTime = 0.3f;
constexpr float PairBlastTime = 0.5f; // two special pieces swell before they go off
constexpr int SlideSteps = 8;         // of a colour bomb, one fixed step each

using Piece = Ref<CandyController>;

// Holds two pieces for a swap. However it ends, those that are left are free, in their cells.
class Grip
{
public:
	Grip(Piece piece, Piece other) : pieces{piece, other} {}
	Grip(const Grip&) = delete;
	~Grip()
	{
		for (const Piece& piece : pieces) {
			if (Stands(piece)) {
				piece->PlaceAt(piece->Column(), piece->Row());
				piece->LetGo();
			}
		}
	}
	// From here on somebody else lets them go.
	void HandOver() { pieces[0] = pieces[1] = nullptr; }

private:
	Piece pieces[2];
};

void ExchangeCells(CandyController& piece, CandyController& other)
{
	const int column = piece.Column();
	const int row = piece.Row();
	piece.PlaceAt(other.Column(), other.Row());
	other.PlaceAt(column, row);
}

} // namespace

// If one of them is hit on the way, the other keeps its cell.
Routine Turn::ChangePlaces(Piece piece, Piece other, bool pieceInFront)
{
	piece->ShowSwap(other->object->position, changeJewelTime, pieceInFront);
	other->ShowSwap(piece->object->position, changeJewelTime, !pieceInFront);
	co_await Seconds(changeJewelTime);
	if (Stands(piece) && Stands(other))
		ExchangeCells(*piece, *other);
}

Routine Turn::SwapPieces(Piece piece, Piece other)
{
	Grip grip(piece, other);
	Effects::Sound("BoardMove");
	co_await ChangePlaces(piece, other, true);
	if (!Stands(piece) || !Stands(other))
		co_return;
	if (piece->IsLineOrAreaBomb() && other->IsLineOrAreaBomb()) {
		if (piece->PowerUp == other->PowerUp)
			co_await PairBlast(piece, other);
		else
			co_await WideCross(piece, other);
		co_return;
	}
	if (ButterflyPair(*piece, *other)) {
		grip.HandOver();
		co_return;
	}
	if (Match match = board.level->FindBestMatch(piece, other)) {
		board.Tell({.kind = PlayEvent::Swapped, .column = piece->Column(), .row = piece->Row(), .amount = 1});
		ValidSwipe();
		grip.HandOver();
		co_await PlayMatches(std::move(match), piece, other);
		co_return;
	}

	Effects::Sound("IncorrectMove");
	co_await ChangePlaces(piece, other, false);
	if (Stands(piece) && Stands(other))
		board.Tell({.kind = PlayEvent::Swapped, .column = piece->Column(), .row = piece->Row(), .amount = 0});
}

// Only their pictures slide past each other: each piece keeps its cell, and goes off there.
Routine Turn::SwapColourBomb(Piece piece, Piece other)
{
	Grip grip(piece, other);
	Effects::Sound("BoardMove");
	board.Tell({.kind = PlayEvent::Swapped, .column = other->Column(), .row = other->Row(), .amount = 1});
	ValidSwipe();
	const bool spreads = board.level->GetLeavesSpreadAtLocation(piece->Column(), piece->Row()) ||
	    board.level->GetLeavesSpreadAtLocation(other->Column(), other->Row());
	const float seconds = SlideSteps * Time::FixedStep;
	piece->ShowAt(other->object->position, seconds, piece->PowerUp == ColourBomb);
	other->ShowAt(piece->object->position, seconds, other->PowerUp == ColourBomb);
	for (int i = 0; i < SlideSteps; i++)
		co_await NextFixedStep();
	// Either may have been hit on the way. A colour bomb that is left goes off all the same, and from under a web too.
	for (const auto& [bomb, partner] : {std::pair(other, piece), {piece, other}}) {
		if (!Stands(bomb) || bomb->PowerUp != ColourBomb)
			continue;
		grip.HandOver();
		bomb->LetGo();
		if (partner)
			partner->LetGo();
		bomb->OnHit({.by = partner, .throughLock = true, .spreadsLeaves = spreads});
		break;
	}
}

Routine Turn::PairBlast(Piece piece, Piece other)
{
	const Level& level = *board.level;
	const bool lines = piece->PowerUp == LinePiece;
	if (lines) {
		const bool alongRow = piece->Row() == other->Row();
		other->SetPowerUp(LinePiece, alongRow);
		piece->SetPowerUp(LinePiece, !alongRow);
	}
	board.Tell({.kind = PlayEvent::Swapped, .column = piece->Column(), .row = piece->Row(), .amount = 1});
	ValidSwipe();
	Effects::ShowPair("pair", *piece, *other);
	co_await Seconds(PairBlastTime);

	bool spreads = false;
	for (const Piece& one : {piece, other})
		if (one)
			spreads |= lines ? level.GetLeavesSpreadAtLocation(one->Column(), one->Row())
			                 : level.GetLeavesSpreadAtLocationBomb(one->Column(), one->Row(), false);
	for (const Piece& one : {piece, other}) {
		if (!Stands(one))
			continue;
		one->LetGo();
		one->OnHit({.by = one == piece ? other : piece, .spreadsLeaves = spreads});
	}
	Effects::Shake();
}

// A line piece and an area bomb: three rows and three columns around the cell of the touched piece.
Routine Turn::WideCross(Piece piece, Piece other)
{
	const Level& level = *board.level;
	const int column = piece->Column();
	const int row = piece->Row();
	const std::string color = piece->color;
	const bool spreads =
	    level.GetLeavesSpreadAtLocation(column, row) || level.GetLeavesSpreadAtLocation(other->Column(), other->Row());
	const Cell cells[] = {{column, row}, {other->Column(), other->Row()}};
	board.Tell({.kind = PlayEvent::Swapped, .column = column, .row = row, .amount = 1});
	Effects::ShowPair("pair", *piece, *other);
	piece->TakeLock();
	piece->SetPowerUp(PlainPiece, piece->Horizontal);
	other->SetPowerUp(PlainPiece, other->Horizontal);
	piece->Reserve();
	other->Destroy(LinePiece);
	co_await Seconds(PairBlastTime);

	ValidSwipe();
	Effects::Show("blast", PlaceOf(column, row), color);
	Effects::Sound("SilverExplosion");
	Effects::Shake();
	if (spreads) {
		for (const Cell& cell : cells)
			if (level.TakesSpreadingLeaves(cell.Column, cell.Row))
				Items::Add("LeavesSpread", cell.Column, cell.Row);
		co_await NextFrame();
	}

	std::vector<Beam> beams;
	// At an edge of the board, the light of the outer lane is seen beside it.
	const auto send = [&](Cell from, Cell way, float turn) {
		Effects::Show("beam", PlaceOf(from.Column, from.Row), color, turn);
		beams.emplace_back(
		    from, std::initializer_list<Cell>{way, {-way.Column, -way.Row}}, level.GetGridLength(), spreads);
	};
	for (const int lane : {-1, 0, 1})
		send({column, row + lane}, {1, 0}, 90);
	for (const int lane : {-1, 0, 1})
		send({column + lane, row}, {0, 1}, 0);
	for (bool anyLeft = true; anyLeft;) {
		anyLeft = false;
		for (Beam& beam : beams)
			anyLeft |= beam.Step(Sweep{.by = piece, .whileFalling = true});
		if (anyLeft)
			co_await Seconds(LineStep);
	}
	board.OnHit(column, row, {.jewel = piece, .force = Force::Special});
	if (piece)
		piece->Destroy(LinePiece);
}

// A butterfly carries the power of a special piece to where it lands. Such a pair costs no move.
bool Turn::ButterflyPair(CandyController& piece, CandyController& other)
{
	const auto load = [](CandyController& butterfly, CandyController& special) {
		// Darts strike their cross, whatever they meet.
		if (butterfly.IsCross())
			return;
		butterfly.Rider = &special;
		butterfly.ButterflyLevel = special.PowerUp == AreaBomb ? Projectiles::Blast
		    : special.Horizontal                               ? Projectiles::Row
		                                                       : Projectiles::Column;
	};
	if (piece.IsButterfly() && other.IsLineOrAreaBomb())
		load(piece, other);
	else if (other.IsButterfly() && piece.IsLineOrAreaBomb())
		load(other, piece);
	else if (piece.IsButterfly() && other.IsButterfly())
		piece.ButterFlyAtk();
	else
		return false;
	board.Tell({.kind = PlayEvent::Swapped, .column = piece.Column(), .row = piece.Row(), .amount = 1});
	PlayerHasMoved();
	piece.Destroy();
	other.Destroy();
	return true;
}
