#include "board/Turn.h"

#include "board/Dealing.h"
#include "board/Hints.h"
#include "board/Judge.h"
#include "board/MainGamePlay.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "level/AnyOf.h"
#include "level/Level.h"
#include "obstacles/fixtures/SugarMonster.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>

namespace {

// After so many seconds without any change, a board that still does not rest is set free or, if nothing holds it, taken
// as it is. Some of its waits count time and others frames, so a slow frame counts no more than a usual one.
constexpr float LongestQuiet = 5;

constexpr float togetherTime = 0.2f;  // while pieces slide together
constexpr float BombBlastTime = 0.4f; // an area bomb in a match that no swap has made

int ScoreOfSpecial(PowerUpCode powerUp)
{
	return powerUp == ColourBomb ? 100 : 20 + 20 * powerUp;
}

// False if none was held, and none held the board.
bool LetGoOfPieces()
{
	bool any = PlayPoolFactory::current->Locks() > 0;
	PlayPoolFactory::current->ForEach([&any](CandyController& piece) {
		piece.ReleaseLock();
		if (!piece.AllowMove) {
			piece.LetGo();
			any = true;
		}
	});
	return any;
}

// A piece that was held for a swap.
void Release(Ref<CandyController>& swapped)
{
	if (swapped)
		swapped->LetGo();
	swapped = nullptr;
}

} // namespace

void Turn::Swap(CandyController& piece, CandyController& other)
{
	board.IsLanded = false;
	CandyController::ComboHitCounter = 0;
	piece.HoldStill();
	other.HoldStill();
	const bool canSlide = piece.IsMatchable() && other.IsMatchable();
	const bool bomb = piece.PowerUp == ColourBomb || other.PowerUp == ColourBomb;
	board.Run(bomb && canSlide ? SwapColourBomb(&piece, &other) : SwapPieces(&piece, &other), "swap");
}

void Turn::PlayerHasMoved()
{
	board.hints->Forget();
	board.judge->PlayerHasMoved();
}

void Turn::ValidSwipe()
{
	PlayerHasMoved();
	if (!board.IsTimed())
		board.OnMove();
	if (!board.chrocodiles.empty())
		board.Run(FeedCrocodile());
}

Routine Turn::FeedCrocodile()
{
	const Hold hold = board.holds.Take("a hungry crocodile", Holds::UntilRest);
	co_await NextFrame();
	co_await Until([this] { return board.IsLanded; });
	std::vector<SugarMonster*> hungry;
	for (const Ref<SugarMonster>& crocodile : board.chrocodiles)
		if (crocodile && crocodile->HasJewel())
			hungry.push_back(crocodile);
	if (SugarMonster* crocodile = AnyOf(hungry, "crocodile"))
		crocodile->OnMove();
}

void Turn::Settle()
{
	if (playing > 0 || !board.AllowMove || HasSettled())
		return;
	// What changes a resting board, such as an obstacle that breaks late, begins no new step of a combo.
	const bool rested = board.IsLanded;
	// While the board rests, pieces do not look whether they would fall. Now they must.
	board.IsLanded = false;
	if (!PlayPoolFactory::current->AllJewelsLanded()) {
		CountQuietTime();
		if (quietTime <= LongestQuiet)
			return;
		quietTime = 0;
		Log::Error(std::string("The board did not come to rest: ") + board.WhyNotAtRest());
		// Those that are held may fall now. If none is, the board is taken as it is.
		if (LetGoOfPieces())
			return;
	}
	if (!rested)
		++board.ComboCount;
	Match match = board.level->FindBestMatch();
	match.isDealt = newlyDealt;
	newlyDealt = false;
	if (match)
		board.Run(PlayMatches(std::move(match), nullptr, nullptr), "matches");
	else
		Rest();
}

void Turn::CountQuietTime()
{
	const unsigned version = board.level->Version();
	if (quietVersion != version)
		quietTime = 0;
	quietVersion = version;
	if (board.GameMode != GameModes::Paused)
		quietTime += std::min(Time::Delta(), World::UsualFrame);
}

void Turn::Rest()
{
	board.IsLanded = true;
	restedVersion = board.level->Version();
	board.Tell({.kind = PlayEvent::Rested, .total = board.ComboCount});
	if (!hasBegun)
		Begin();
}

bool Turn::HasSettled() const
{
	return board.IsLanded && board.level->Version() == restedVersion;
}

// Plays one match after the other, as long as there is one among the pieces that stand. The next one is looked for
// while the last one's pieces are still going off. piece, other: those that were swapped for the first match, if any.
//
// In a dealt match no pieces gather, an area bomb swells first, and whatever goes off scores. In any other match, area
// bombs do not score for themselves, nor does a special piece that comes back as a new one.
Routine Turn::PlayMatches(Match match, Piece piece, Piece other)
{
	const Playing busy(*this);
	const Level& level = *board.level;
	while (match) {
		const unsigned before = level.Version();
		board.IsLanded = false;
		match.IsLeavesSpread = std::ranges::any_of(match.jewels, [&level](const Piece& jewel) {
			return jewel && level.GetLeavesSpreadAtLocation(jewel->Column(), jewel->Row());
		});
		if (match.isDealt)
			co_await SwellBomb(match);

		const bool makesSpecial =
		    match.powerUp != PlainPiece && match.powerUpJewel && board.GameMode != GameModes::LevelCleared;
		if (makesSpecial) {
			const bool goesOff = match.powerUpJewel->IsLineOrAreaBomb();
			if (!goesOff && !match.isDealt)
				co_await Gather(match);
			if (match.powerUpJewel)
				MakeSpecial(match, goesOff);
		}
		const bool anyGone = HitPieces(match, makesSpecial);

		Release(piece);
		Release(other);
		// No hit can change this match. It stays on the board.
		if (!anyGone && !makesSpecial && level.Version() == before)
			break;
		match = level.FindBestMatch();
	}

	// If nothing is going off, the board rests at once: Settle would find a match that stays, and play it for ever.
	if (PlayPoolFactory::current->AllJewelsLanded())
		Rest();
}

// A bomb among pieces that nobody has swapped swells first, so that the player sees where it comes from.
Routine Turn::SwellBomb(Match match)
{
	const auto bomb = std::ranges::find_if(
	    match.jewels, [](const Piece& jewel) { return jewel && jewel->PowerUp == AreaBomb && !jewel->IsLocked(); });
	if (bomb == match.jewels.end())
		co_return;
	Effects::Show("bomb-swell", (*bomb)->object->position, (*bomb)->color);
	co_await Seconds(BombBlastTime);
}

// The pieces of the match slide into the one that becomes special.
Routine Turn::Gather(Match match)
{
	for (const Piece& jewel : match.jewels)
		if (jewel && !jewel->IsLocked())
			jewel->ShowGather();
	co_await Seconds(board.togetherWaitTime);
	if (const CandyController* special = match.powerUpJewel)
		for (const Piece& jewel : match.jewels)
			if (jewel && jewel != special && jewel->PowerUp == PlainPiece && !jewel->IsLocked())
				jewel->ShowSlide(special->object->position, togetherTime);
	co_await Seconds(togetherTime);
}

// All but the one that has become special. False if none of them goes.
bool Turn::HitPieces(const Match& match, bool madeSpecial)
{
	const CandyController* special = madeSpecial ? match.powerUpJewel.Get() : nullptr;
	bool any = false;
	for (const Piece& jewel : match.jewels) {
		if (!jewel || jewel == special || jewel->IsDestroyed)
			continue;
		PieceHit hit;
		hit.spreadsLeaves = match.IsLeavesSpread;
		hit.noScore = jewel->PowerUp == AreaBomb && !match.isDealt;
		hit.showCrush = !madeSpecial || match.isDealt;
		jewel->OnHit(hit);
		any |= !jewel || jewel->IsDestroyed;
	}
	return any;
}

// The level's first rest, behind the panel that shows the goals. What has fallen into place so far is no combo, and
// nobody is told that no move is left before the first one; only the board of a lesson stays as it was planned.
void Turn::Begin()
{
	hasBegun = true;
	board.ComboCount = 0;
	if (!board.level->ShowHint && !board.level->HasMove())
		board.dealing->LayMove();
}

// goesOff: the piece is special already. It comes back as what the match makes.
void Turn::MakeSpecial(const Match& match, bool goesOff)
{
	board.NextSilver();
	const Piece special = match.powerUpJewel;
	const Vec3 place = special->object->position;
	const std::string color = special->color;
	const int column = special->Column();
	const int row = special->Row();
	if (goesOff) {
		PieceHit hit;
		hit.comesBackAs = match.powerUp;
		hit.comesBackHorizontal = board.LastMoveVertical;
		hit.force = match.powerUp == ButterflyMatch ? Force::Piercing : Force::Match;
		hit.spreadsLeaves = match.IsLeavesSpread;
		hit.noScore = !match.isDealt;
		special->OnHit(hit);
	}
	board.AddScore(ScoreOfSpecial(match.powerUp), true, place, color);
	board.OnHit(column, row,
	    {.jewel = special,
	        .neighbors = true,
	        .spreadsLeaves = match.IsLeavesSpread,
	        .becomes = goesOff ? PlainPiece : match.powerUp});
	board.Tell({.kind = PlayEvent::SpecialMade,
	    .column = column,
	    .row = row,
	    .amount = match.powerUp,
	    .total = match.Length(),
	    .name = color});
}
