#include "board/Hints.h"

#include "board/MainGamePlay.h"
#include "board/Turn.h"
#include "engine/core/World.h"
#include "level/Level.h"
#include "pieces/CandyController.h"

namespace {

// The first hint of every level comes soon, and all hints of the first level do.
constexpr float Soon = 3;
constexpr float Later = 5;

} // namespace

void Hints::Forget()
{
	shown = {};
	isFirst = false;
}

float Hints::Patience() const
{
	return board.testMode ? board.testModeHintDelay : board.start.firstLevel || isFirst ? Soon : Later;
}

void Hints::Step()
{
	if (board.GameMode != GameModes::Play || board.HintHandShowBoo)
		return;
	if (!board.turn->allowHint || !board.IsLanded || !board.introOver) {
		waited = 0;
		return;
	}
	waited += Time::FixedStep;
	if (waited < Patience())
		return;
	waited = 0;
	isFirst = false;
	Show();
}

void Hints::Show()
{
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
