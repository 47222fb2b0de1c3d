#include "board/Hints.h"

#include "board/MainGamePlay.h"
#include "engine/core/World.h"
#include "level/Level.h"
#include "pieces/CandyController.h"

namespace {

// Rest before a hint. Every frame counts as a FixedStep, so that at 60 frames a second 3 means 2.5 s.
constexpr float Soon = 3;
constexpr float Later = 5;

} // namespace

void Hints::Forget()
{
	shown = {};
	isFirst = false;
}

void Hints::Step()
{
	if (board.GameMode != GameModes::Play)
		return;
	waited = board.IsLanded && board.HasBegun() ? waited + Time::FixedStep : 0;
	if (waited < (early || isFirst ? Soon : Later))
		return;
	waited = 0;
	isFirst = false;
	Show();
}

const Match& Hints::Show()
{
	const Level& level = *board.level;
	if (!shown || version != level.Version()) {
		version = level.Version();
		shown = level.GetHintList();
		if (!shown)
			shown = level.FindButterflyPair();
	}
	if (shown)
		board.host->ShowHint(shown);
	return shown;
}

Routine Hints::ShowAtRest()
{
	co_await NextFrame();
	while (!board.IsLanded)
		co_await Seconds(1);
	Show();
}
