#include "hud/LevelCountdown.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

#include <algorithm>

static const auto levelCountdownDescription = Describe<LevelCountdown>("LevelCountdown")
                                                  .Field("TimerNumber", &LevelCountdown::TimerNumber)
                                                  .Field("Clock", &LevelCountdown::_anim)
                                                  .Field("HaveTime", &LevelCountdown::haveTime);

std::string LevelCountdown::ToText(int seconds)
{
	seconds = std::clamp(seconds, 0, 599);
	const int rest = seconds % 60;
	return std::to_string(seconds / 60) + (rest < 10 ? ":0" : ":") + std::to_string(rest);
}

void LevelCountdown::OnEnable()
{
	shown = -1;
}

void LevelCountdown::Update()
{
	const int seconds = static_cast<int>(MainGamePlay::current->SecondsLeft);
	if (seconds == shown)
		return;
	shown = seconds;
	TimerNumber->text = ToText(seconds);
	// It shakes on even if a bonus brings time.
	if (seconds <= haveTime && !_anim->IsPlaying())
		_anim->Play("shake");
}
