#pragma once

// The testers' four pages in the settings window (Logic/Debug/Panel): gifts and files, the frame rate, levels, and how
// pieces fall. It reaches into every part of the game, which is why it stands in the topmost. A field that holds no
// number changes nothing.

#include "engine/core/Component.h"

#include <vector>

class InputField;
class Toggle;

class DebugPanel : public Component
{
public:
	Ref<Object> GM_WIN2; // the sheet with the pages, over the settings
	std::vector<Ref<Object>> Pages;
	void ShowPage(int page);
	void ShowWin2() { GM_WIN2->SetActive(false); }

	// Gifts and files.
	Ref<InputField> ItemIdText;
	Ref<InputField> ItemNumText;
	Ref<InputField> FilePathText;
	Ref<InputField> FileOutText;
	void OnClick_AddMoney();
	void OnClick_AddLife();
	void OnClick_AddStar();
	void OnClick_addItem();
	// The same item in the plain list of rewards, on the map.
	void OnClick_ListItem();
	void OnClick_addCollect(int count);
	void AddSeasonItem(int count);
	void AddSeasonItemFull();
	void ChangeLanguage();
	void ChangeOtherConf();
	void ChangeFile();

	// The screen.
	std::vector<Ref<Toggle>> RateToggles; // 30, 60, as many as the display shows, and the tester's own
	Ref<Toggle> PowerToggle;
	Ref<Toggle> CounterToggle;
	Ref<InputField> FrameCustomText;
	Ref<InputField> ScreenWText;
	Ref<InputField> ScreenHText;
	void OnRateChanged();
	void OnClick_SetFrameCustom();
	void OnPowerSaving(bool on);
	void OnFrameCounter(bool on);
	void OnSetResolutionClick();

	// Levels.
	Ref<Toggle> SelfRunToggle;
	Ref<InputField> LevelText;
	Ref<InputField> LevelStartText;
	Ref<InputField> LevelEndText;
	Ref<InputField> LoopText;
	Ref<InputField> FailText;
	Ref<InputField> PassStartLevelText;
	void OnSelfRun(bool on);
	void OnClick_Level();
	void OnClick_AutoRunLevel();
	void StartTestPass();
	void OnClick_AI();
	void OnClick_OpenLevelFile();
	void OnClick_OpenLevelFile2();
	void LevelPass();
	void LevelFail();

	// How pieces fall, from the next level on and until the game is left.
	std::vector<Ref<InputField>> DropFields;
	void OnClick_SetDrop(int field);
	void OnClick_DropContinuityToggle(bool on);

	void Start() override;

private:
	void ShowScreenSettings();
	void ShowFall();
	void CloseSettings() const;
	void GoTo(int level) const;
};
