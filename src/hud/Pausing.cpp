#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "data/settings/Paths.h"
#include "engine/core/World.h"
#include "hud/BoosterBar.h"
#include "hud/Header.h"
#include "hud/lessons/NoviceGuideController.h"

// The way out of the board: a pause, or the end of the bonus show.

static constexpr float PauseDelay = 0.2f;

void Header::Back()
{
	const MainGamePlay* board = MainGamePlay::current;
	// The goals that are shown before a level take the key themselves.
	if (!board || !board->level || board->GameMode == GameModes::Paused || TargetObj->IsActive())
		return;
	if (quickEnd->IsActive())
		QuickEndFun();
	else
		ShowPauseMenu();
}

// The first touch only gives a chosen booster back.
void Header::ShowPauseMenu()
{
	if (Bar().ActiveBooster != Booster::None)
		CancelBoosters();
	else if (pausing.IsOver())
		pausing = Run(OpenPause(), "pause");
}

// What is under way is played to its end at once, so that a pause finds nothing half done and a move cannot be left
// before it has won.
static Routine FinishMove()
{
	World::Current().AfterFrame([] {
		World::Current().PlayUnseen([board = Ref(MainGamePlay::current)] {
			return !board || board->IsWon || board->GameMode == GameModes::Paused || HasEnded(board->GameMode) ||
			    !board->WhyNotAtRest();
		});
	});
	co_await NextFrame();
	co_await Until([] { return World::Current().IsSeen(); });
}

Routine Header::OpenPause()
{
	co_await Seconds(PauseDelay);
	MainGamePlay& board = *MainGamePlay::current;
	// What comes with bought moves is still on its way.
	co_await Until([&board] { return board.GameMode != GameModes::Paused || WindowController::Topmost(); });
	if (board.HasBegun() && !board.IsWon && board.WhyNotAtRest())
		co_await FinishMove();
	if (!IsPlayed(board.GameMode) || board.IsWon || WindowController::IsOpen("pause"))
		co_return;
	CancelBoosters();
	WindowController::Open(Paths::Pause, "Canvas");
	// The hand of a lesson stays, under the window.
	if (!NoviceGuideController::current)
		HideHint();
}
