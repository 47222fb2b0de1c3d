#pragma once

// The seconds that are left of a timed level, as 1:05. Near the end its clock begins to shake.

#include "engine/core/Component.h"

#include <string>

class ClipPlayer;
class Text;

class LevelCountdown : public Component
{
public:
	// 599 seconds are the most that it can show.
	static std::string ToText(int seconds);

	Ref<Text> TimerNumber;
	Ref<ClipPlayer> _anim; // the clock
	int haveTime = 30;     // so many seconds before the end it begins to shake

	void OnEnable() override;
	void Update() override;

private:
	int shown = -1;
};
