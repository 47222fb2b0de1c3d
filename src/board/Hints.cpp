#include "board/Hints.h"

#include "board/MainGamePlay.h"
#include "board/Turn.h"
#include "engine/core/World.h"
#include "level/Level.h"
#include "pieces/CandyController.h"

Hints::Hints(MainGamePlay& board) : board(board), delay(board.testMode ? board.testModeHintDelay : 3) {}

float Hints::Patience() const
{
	return board.testMode ? board.testModeHintDelay : board.IsFirstLevel() ? 3.0f : 5.0f;
}

void Hints::Step()
{
	if (board.GameMode != GameModes::Play || board.HintHandShowBoo)
		return;
	if (!board.turn->allowHint || !board.IsLanded) {
		delay = Patience();
		return;
	}
	delay -= Time::FixedStep;
	if (delay > 0)
		return;
	delay = Patience();
	Show();
}

void Hints::Show()
{
	if (!board.IsLanded)
		return;
	if (board.testPass) {
		board.OnMove();
		board.StormSweep();
		return;
	}
	const Level& level = *board.level;
	if (!shown || version != level.Version()) {
		version = level.Version();
		shown = level.GetHintList();
		if (!shown)
			shown = level.FindButterflyPair();
	}
	// Without a move, the judge has the pieces dealt anew.
	if (!shown || !shown.jewels[0] || !shown.jewels[1])
		return;
	board.host->ShowHint(shown);
	if (board.testMode)
		board.SwipeJewels(shown.jewels[0], shown.jewels[1]);
}

Routine Hints::ShowAtRest()
{
	co_await NextFrame();
	while (!board.IsLanded)
		co_await Seconds(1);
	Show();
}
