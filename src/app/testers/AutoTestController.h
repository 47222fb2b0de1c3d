#pragma once

// The testers' window for the runs in which the game plays by itself: it shows the settings and saves them, starts a
// run, and sends the last run's log by mail. It hangs on the template "Logic/Ai/LevelAuto".

#include "engine/core/Component.h"

#include <vector>

class InputField;

class AutoTestController : public Component
{
public:
	std::vector<Ref<InputField>> Levels; // first and last level, rounds, tries: as in AutoTestFactory
	std::vector<Ref<InputField>> MatchTypeTextList;
	std::vector<Ref<InputField>> MatchTypeFindText;
	std::vector<Ref<InputField>> Threshold;
	Ref<Object> HelpWin;

	void Save_LevelBase();
	void Save_MatchType();
	void Save_MatchTypeFind();
	void Save_Threshold();
	void StartTest();
	void GetTestData();
	void Help_Win_Show();
	void Help_Win_Hide();

	void Start() override;
};
