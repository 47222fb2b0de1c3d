#pragma once

// The second page of the testers' panel: how many frames a second, and the size of the screen.

#include "engine/core/Component.h"

#include <vector>

class InputField;
class Toggle;

class DebugScreen : public Component
{
public:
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

	void Start() override;
};
