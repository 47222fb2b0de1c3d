#pragma once

// The third page of the testers' panel: any level, levels that play themselves, and the logs of how they went.

#include "engine/core/Component.h"

class InputField;
class Toggle;

class DebugLevels : public Component
{
public:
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

	void Start() override;

private:
	void CloseSettings() const;
	void GoTo(int level) const;
};
