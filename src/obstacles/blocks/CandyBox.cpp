/*
 * Lights one lamp for each accepted hit and, when hitLevel is reached, throws ejectNum pieces onto
 * the board, then starts again from no lamps. React counts, Volley empties the lamps and picks the
 * targets, and each Throw flies and lands by itself. WaitEjectJewel shuts out hits until the
 * volley is over.
 */
#include "obstacles/blocks/CandyBox.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "level/Level.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"

namespace {

constexpr float WaitTime = 0.1f;
constexpr float FlightTime = 0.7f;

const auto candyBoxDescription = Describe<CandyBox, Frog>("CandyBox")
                                     .Field("Kind", &CandyBox::Kind)
                                     .Field("HitLevel", &CandyBox::hitLevel)
                                     .Field("EjectNum", &CandyBox::ejectNum);

const char* ThrownPicture(PieceKind thrown)
{
	switch (thrown) {
	case PieceKind::Butterfly:
		return "butterfly-fly";
	case PieceKind::Darts:
		return "darts-fly";
	case PieceKind::Random:
		return "thrown-random";
	default:
		return "thrown";
	}
}

} // namespace

// HitSprites: with no lamp lit, with one ...
void CandyBox::ShowLamps()
{
	if (const auto lamps = static_cast<std::size_t>(curhitLevel); lamps < HitSprites.size())
		spriteRenderer->sprite = HitSprites[lamps];
}

void CandyBox::React(const BlockHit& /*hit*/)
{
	if (WaitEjectJewel || !NoteHit(LongGuardTime))
		return;
	// Uses the count before this hit, so the first one plays TrophyHit0.
	Effects::Animate(*object, "TrophyHit" + std::to_string(curhitLevel));
	++curhitLevel;
	ShowLamps();
	if (curhitLevel < hitLevel) {
		Effects::Sound(HitSound);
		return;
	}
	WaitEjectJewel = true;
	Effects::Sound(CrackSound);
	Run(Volley());
}

Routine CandyBox::Volley()
{
	MainGamePlay& board = *MainGamePlay::current;
	const Hold hold = board.holds.Take("a trophy", WaitTime + FlightTime + 1);
	co_await Seconds(WaitTime);
	curhitLevel = 0;
	Effects::Animate(*object, "TrophyIdle0");
	ShowLamps();
	// Once the game is won or over the lamps still go out, but nothing is thrown.
	const bool isOver = board.IsWon || HasEnded(board.GameMode);
	for (int i = 0; i < ejectNum && !isOver; i++)
		if (CandyController* target = ChooseTarget()) {
			// A plain piece has the trophy's own colour; any other kind takes the colour of the
			// piece it replaces.
			const std::string color = Kind == PieceKind::Plain ? object->tag : target->color;
			Effects::Animate(*object, "TrophyEject");
			Run(Throw(Effects::Show(ThrownPicture(Kind), object->WorldPosition(), color), color, target));
		}
	co_await Seconds(FlightTime);
	// The throws wait for the same FlightTime; one more frame passes before hits count again. A
	// piece that hops on may still be in the air then.
	co_await NextFrame();
	WaitEjectJewel = false;
}

CandyController* CandyBox::ChooseTarget() const
{
	return MainGamePlay::current->level->GetRandomNonePowerUpJewelList2(
	    1, Kind == PieceKind::Plain ? object->tag : std::string())[0];
}

// The cell may have changed during the flight. A special piece stays, and so does one that is the same already.
bool CandyBox::CanLandIn(int column, int row, std::string_view color) const
{
	const Level& level = *MainGamePlay::current->level;
	const CandyController* there = level.GetJewel(column, row);
	if (!there)
		return level.IsCellEmpty(column, row);
	return there->CanBeTaken() && there->PowerUp == PlainPiece && !there->IsFruit() &&
	    (there->kind != Kind || there->color != color);
}

// Lands one thrown piece, or sends it on. Each flight takes its own hold, so a hop that outlasts
// the volley still has one.
Routine CandyBox::Throw(Ref<Object> flyer, std::string color, Ref<CandyController> target)
{
	MainGamePlay& board = *MainGamePlay::current;
	const Level& level = *board.level;
	const Hold hold = board.holds.Take("what a trophy has thrown", FlightTime + 1);
	// The cell is noted before the wait, because the target may be gone or elsewhere on landing.
	// The flyer keeps to this cell and does not follow the piece.
	const int c = target->Column();
	const int r = target->Row();
	if (flyer)
		Tween(flyer).JumpTo(PlaceOf(c, r), 2.5f, FlightTime);
	co_await Seconds(FlightTime);
	if (target)
		target->IsButterflyAttack = false;
	if (!CanLandIn(c, r, color)) {
		// It hops on to another piece.
		target = board.IsWon ? nullptr : ChooseTarget();
		// The hop starts a whole new flight with the same flyer and colour, and its landing is
		// tested afresh. With no target left, or once the game is won, the flyer just vanishes.
		if (target)
			Run(Throw(flyer, color, target));
		else if (flyer)
			flyer->SetActive(false);
		co_return;
	}

	if (flyer)
		flyer->SetActive(false);
	// A chain stays, and holds the new piece.
	if (CandyController* there = level.GetJewel(c, r))
		there->Destroy();
	CandyController* piece = PlayPoolFactory::current->Take(Kind, color);
	piece->PlaceAt(c, r);
	piece->object->SetActive(true);
	piece->IsLanded = piece->IsFromTrophy = true;
	// This asks about the trophy's own cell, not the landing cell: leaves on the trophy spread to
	// wherever its pieces land.
	if (level.GetLeavesSpreadAtLocation(column, row))
		Items::SpreadLeaves(c, r);
	board.OnJewelMove();
}
