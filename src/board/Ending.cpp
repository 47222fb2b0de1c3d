/*
 * Leads a level from its last move to the window with the result. Win starts the bonus show; the
 * other three ways pause the board first, then let the host offer help or show a window, and
 * afterwards read from the board whether play goes on. The routines hand over to each other
 * through the board's mode, so the order in which it is set matters. Each ending that is carried
 * through closes with Leave.
 */
#include "board/Ending.h"

#include "board/Boosters.h"
#include "board/Goals.h"
#include "board/MainGamePlay.h"
#include "engine/core/World.h"
#include "level/Level.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"

namespace {

constexpr float FirstPause = 0.35f; // between two special pieces of the show; each one is shorter
constexpr float ShorterBy = 0.04f;
constexpr float ShortPause = 0.15f;
constexpr float LastPause = 0.08f;
constexpr float addBlastWaitTime = 0.1f; // between a piece's star and its new sign
constexpr float ExplosionTime = 1.5f;    // of a time bomb
constexpr float LongestSettling = 5;     // of the board, before the show

} // namespace

void Ending::Win()
{
	// Lose reads this flag, so it must be set even if a window is open at that moment.
	board.IsWon = true;
	board.host->Won();
	board.Run(PlayShow(), "bonus show");
}

void Ending::SetOff(CandyController& piece)
{
	board.OnJewelMove();
	piece.OnHit({});
}

Routine Ending::PlayShow()
{
	// First, what the player sees fly must reach its counter, and a window or a lesson come to its end.
	co_await Until([this] { return board.GameMode == GameModes::Play && !board.goals->AreOnTheirWay(); });
	board.SetMode(GameModes::LevelCleared);
	board.host->ShowQuickEnd(true);
	// A board that does not settle holds the show up for 5 seconds at most.
	const float latest = Time::Now() + LongestSettling;
	co_await Until([this, latest] { return !board.IsAnythingUnderWay() || Time::Now() >= latest; });
	co_await board.host->LetPraiseEnd();
	Effects::Sound("LevelCleared");
	if (board.testPass)
		board.QuickEnd();
	else
		co_await board.host->ShowCleared();
	// Only one of the two has something to spend: SpendMoves passes over its loop in a timed
	// level, SpendSeconds in any other.
	co_await SpendMoves();
	co_await SpendSeconds();

	board.SetMode(GameModes::ShowTime);
	const Level& level = *board.level;
	float pause = FirstPause;
	// Picked afresh each time, since one piece going off can set off others or let new ones fall.
	// The show ends when none is found.
	while (CandyController* piece = level.GetRandomPowerUpJewel()) {
		SetOff(*piece);
		co_await Seconds(pause);
		// The pauses run 0.35, 0.31, 0.27 and so on; once one is no longer above ShortPause, it
		// stays as it is.
		if (pause > ShortPause)
			pause -= ShorterBy;
	}
	co_await Seconds(LastPause);
	board.SetMode(GameModes::LevelCleared);
	co_await Until([this] { return board.IsLanded; });
	co_await Seconds(0.5f);
	co_await Until([this] { return !board.holds.Any(); });
	co_await Leave();
}

Routine Ending::SpendMoves()
{
	Level& level = *board.level;
	level.MovesLeft = board.IsTimed() ? 0 : board.MovesLeft;
	while (!board.IsTimed() && board.MovesLeft > 0) {
		co_await Until([this] { return board.IsLanded; });
		// A reference, because the piece may be gone after the short wait below. OnMove() has been
		// called by then, and that move brings neither a special piece nor points.
		if (const Ref<CandyController> piece = level.GetRandomNonePowerUpJewel()) {
			board.OnMove();
			Effects::Show("star", piece->object->position);
			piece->SetIsOrb();
			co_await Seconds(addBlastWaitTime);
			if (piece && piece->IsActive) {
				piece->SetPowerUp(LinePiece, board.NextSilver(), false);
				board.AddScore(100, true, piece->object->position, piece->color);
				// Each move left is also worth its share of the three-star score: 60000 points and
				// 30 moves give 2000.
				board.AddScore(level.Score3Star / level.MaxMoves, false);
			}
			co_await NextFrame();
		} else if (level.GetRandomPowerUpJewel()) {
			// No plain piece is left to change, so the special ones go off first, and the loop
			// tries again with what has landed.
			co_await SetOffAll();
		} else {
			// Neither plain nor special pieces can be found, so the remaining moves are given up;
			// waiting on would never end.
			break;
		}
	}
	co_await Seconds(0.5f);
}

Routine Ending::SpendSeconds()
{
	const Level& level = *board.level;
	// A piece takes two seconds, but one is enough to get it: from 5 seconds, pieces come at 5, 3
	// and 1.
	while (board.IsTimed() && board.SecondsLeft >= 1) {
		co_await Until([this] { return board.IsLanded; });
		if (const Ref<CandyController> piece = level.GetRandomNonePowerUpJewel()) {
			board.AddTime(-SecondsPerPiece);
			piece->SetPowerUp(AreaBomb, false, false);
			board.AddScore(100, true, piece->object->position, "yellow");
			co_await Seconds(0.1f);
			co_await NextFrame();
		} else if (level.GetRandomPowerUpJewel()) {
			co_await SetOffAll();
		} else {
			break;
		}
	}
}

Routine Ending::SetOffAll()
{
	// One piece a frame, without the pauses of the show. The caller goes on only when everything
	// has landed.
	while (CandyController* piece = board.level->GetRandomPowerUpJewel()) {
		SetOff(*piece);
		co_await NextFrame();
	}
	co_await Until([this] { return board.IsLanded; });
}

// The last routine of a level.
Routine Ending::Leave()
{
	isOver = true;
	board.host->ShowQuickEnd(false);
	board.host->SlideOut();
	co_await NextFrame();
	board.host->OpenLevelEnd();
	board.AllowMove = false;
}

void Ending::OutOfMoves()
{
	// Set before the routine is started, so the board is paused even while that still waits for
	// the end of the frame.
	board.SetMode(GameModes::Paused);
	board.Run(OfferMoves(), "out of moves");
}

Routine Ending::OfferMoves()
{
	co_await EndOfFrame();
	co_await board.host->OfferMoves();
	// Pieces that came with the moves are still on their way.
	co_await Until([this] { return !board.holds.Any(); });
	// The player left the level from the window: the mode must stay Quit, and no result is opened.
	if (board.GameMode == GameModes::Quit)
		co_return;
	// The host's offer returns no answer; bought moves show only in this count.
	if (board.MovesLeft > 0)
		board.SetMode(GameModes::Play);
	else
		co_await Lose(GameModes::OutOfMoves);
}

void Ending::BombsAtZero()
{
	board.SetMode(GameModes::Paused);
	board.Run(OfferBombRescue(), "bombs");
}

Routine Ending::OfferBombRescue()
{
	co_await board.host->OfferBombRescue();
	// The rescue hits its bombs half a second after it begins. Counted sooner, bombs that are just
	// being rescued would end the level.
	co_await Until([this] { return !board.boosters->IsDefusing(); });
	if (board.GameMode == GameModes::Quit)
		co_return;
	const std::vector<Ref<CandyController>> left = board.BombsRunOut();
	if (left.empty()) {
		board.SetMode(GameModes::Play);
		co_return;
	}
	// One bomb is enough to end the level; others that have run out stay as they are.
	CandyController& bomb = *left.front();
	bomb.Reserve();
	// Only its picture goes: nothing may fall any more.
	Effects::ShowLeaving("bomb-explosion", bomb);
	bomb.Picture->SetActive(false);
	board.SetMode(GameModes::MissionFailed);
	Effects::Sound("BombExplosion");
	Effects::Shake();
	co_await Seconds(ExplosionTime);
	co_await Leave();
}

void Ending::TimeIsUp()
{
	board.SetMode(GameModes::Paused);
	board.Run(ShowTimeOver(), "time over");
}

Routine Ending::ShowTimeOver()
{
	co_await NextFrame();
	co_await board.host->ShowTimeOver();
	co_await Lose(GameModes::TimeUp);
}

// The goals may have been met behind the window: then nothing is lost.
Routine Ending::Lose(GameModes how)
{
	// A win behind the window has left PlayShow waiting for the mode Play, and this lets it go on.
	board.SetMode(board.IsWon ? GameModes::Play : how);
	// After a win PlayShow calls Leave itself; calling it here too would open the result twice.
	if (!board.IsWon)
		co_await Leave();
}
