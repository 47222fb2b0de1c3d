/*
 * Turns the player's helpers into hits, new piece kinds or a fresh deal. Use looks at the tapped
 * cell and leads to Hammer or Apply, which do nothing to the stock of helpers until it is clear
 * that the tap can help. What takes time runs as a routine on the board, while the host is told at
 * once that the helper is spent and no longer chosen. Since the board goes on changing during a
 * wait, the routines look cells up afresh or test their references before they hit.
 */
#include "board/Boosters.h"

#include "board/Dealing.h"
#include "board/Hints.h"
#include "board/MainGamePlay.h"
#include "board/Turn.h"
#include "level/Level.h"
#include "obstacles/Block.h"
#include "obstacles/fixtures/IceCubeController.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"

namespace {

// In seconds, from the moment the hammer is shown to its blow.
constexpr float HammerFalls = 0.2f;

// `piece` is the one in that cell, or null if a cover hides it.
bool TakesHammer(const Level& level, const CandyController* piece, int column, int row)
{
	// The first thing found decides, in the order monster, piece, obstacle. A monster that feels
	// no hits therefore shields what lies under it from the tap.
	const FlightTarget* target = level.GetGhostAtLocation(column, row);
	if (!target)
		target = piece;
	if (!target)
		target = level.GetBlockAtLocation(column, row);
	// Leaves count only where none of the three is found, and not in a locked cell.
	return target ? target->FeelsHits() : level.GetLeavesAtLocation(column, row) && !level.IsCellLocked(column, row);
}

} // namespace

void Boosters::Use(Booster booster, int column, int row)
{
	CandyController* piece = board.level->GetJewel(column, row);
	// A covered piece counts as none: helpers that change a piece then do nothing, while the
	// hammer goes on to look for an obstacle or leaves.
	if (piece && piece->IsReinforce())
		piece = nullptr;
	if (booster == Booster::Lightening) {
		if (!TakesHammer(*board.level, piece, column, row))
			return;
		Hammer(column, row);
	} else if (piece) {
		Apply(*piece, booster);
	} else {
		return;
	}
	// One that the piece cannot take waits for another tap.
	if (board.host->ActiveBooster() == Booster::None)
		board.host->LessonStepDone();
}

void Boosters::Apply(CandyController& piece, Booster booster)
{
	// Whatever is neither silver nor gold makes a colour bomb, so another helper of this sort
	// needs a case of its own.
	const PowerUpCode kind = booster == Booster::SilverBooster ? LinePiece
	    : booster == Booster::GoldBooster                      ? AreaBomb
	                                                           : ColourBomb;
	// Refused before anything is spent: the helper stays chosen, and the player can tap another
	// piece.
	if (!piece.CanBecome(kind)) {
		piece.SetJewelShakeAni();
		Effects::Sound("IncorrectMove");
		return;
	}
	board.hints->Forget();
	// NextSilver() is asked only for a line piece; for the other kinds the && stops before the
	// call.
	piece.SetPowerUp(kind, kind == LinePiece && board.NextSilver());
	if (kind != ColourBomb)
		Effects::Show("slam", piece.object->position);
	board.host->SpendBooster(booster);
	board.host->CancelBoosters();
}

void Boosters::Hammer(int column, int row)
{
	board.hints->Forget();
	board.Run(Strike(column, row));
	board.host->SpendBooster(Booster::Lightening);
	board.host->CancelBoosters();
}

Routine Boosters::Strike(int column, int row)
{
	const Level& level = *board.level;
	Effects::Show("hammer", PlaceOf(column, row));
	// Lives until the routine ends, so the turn counts as being played during the hammer's fall
	// and the blow itself.
	const Turn::Playing busy(*board.turn);
	board.OnJewelMove();
	co_await Seconds(HammerFalls);
	Effects::Sound("BombExplosion");
	Effects::Shake();
	// Looked up only after the fall, because the cell may have changed since the tap. One thing
	// alone takes the blow.
	if (FlyingMonster* monster = level.GetGhostAtLocation(column, row)) {
		monster->OnHit(Force::Special);
	} else if (CandyController* piece = level.GetJewel(column, row)) {
		const bool spreads = level.GetLeavesSpreadAtLocation(column, row) ||
		    (piece->PowerUp == AreaBomb && level.GetLeavesSpreadAtLocationBomb(column, row, false));
		piece->OnHit({.delay = 0.1f, .spreadsLeaves = spreads});
	} else if (Block* block = level.GetBlockAtLocation(column, row)) {
		block->OnHit({.force = Force::Special});
	} else if (IceCubeController* leaves = level.GetLeavesAtLocation(column, row)) {
		if (!level.IsCellLocked(column, row))
			leaves->OnHit();
	}
}

void Boosters::Storm()
{
	board.hints->Forget();
	board.dealing->DealAnew(false);
	board.host->SpendBooster(Booster::Storm);
	board.host->CancelBoosters();
}

void Boosters::AddMoves(int moves)
{
	board.host->SpendBooster(Booster::FiveMoves);
	board.AddMoves(moves);
	board.host->CancelBoosters();
}

void Boosters::DefuseBombs()
{
	board.Run(Defuse(), "defuse");
}

Routine Boosters::Defuse()
{
	// Ending waits for this flag to clear before it counts the bombs that are left, so it must
	// stay set until the hits below are done.
	defusing = true;
	const std::vector<Ref<CandyController>> bombs = board.BombsRunOut();
	for (const Ref<CandyController>& bomb : bombs)
		Effects::Show("thunderbolt", bomb->object->position);
	co_await Seconds(0.5f);
	// Half a second has passed since the list was made, so a bomb may be gone or inactive by now.
	for (const Ref<CandyController>& bomb : bombs)
		if (bomb && bomb->IsActive)
			bomb->OnHit({.throughLock = true});
	defusing = false;
}

void Boosters::Sweep()
{
	board.host->SpendBooster(Booster::Storm);
	board.Run(SweepColumns(), "sweep");
	board.host->CancelBoosters();
}

Routine Boosters::SweepColumns()
{
	const Level& level = *board.level;
	for (int column = 0; column < level.Columns; column++) {
		for (int row = 0; row < level.Rows; row++) {
			// One hit for each cell in each sweep: a monster comes before an obstacle, and an
			// obstacle before a piece.
			if (FlyingMonster* monster = level.GetGhostAtLocation(column, row)) {
				monster->OnHit(Force::Special);
			} else if (Block* block = level.GetBlockAtLocation(column, row)) {
				block->OnHit({.neighbor = true, .force = Force::Special, .everywhere = true});
			} else if (CandyController* piece = level.GetJewel(column, row)) {
				Effects::Show("thunderbolt", piece->object->position);
				piece->OnHit({});
			}
		}
		Effects::Sound("BombExplosion");
		// One column a frame: 9 columns take 9 frames, and later columns are met as the earlier
		// hits have left them.
		co_await NextFrame();
	}
}
