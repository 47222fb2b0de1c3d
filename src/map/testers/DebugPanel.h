#pragma once

// The testers' panel in the settings window (Logic/Debug/Panel): a sheet with four pages, of which one is seen. Each
// has a component of its own. They reach into every part of the game, which is why they stand in the topmost.

#include "engine/core/Component.h"

#include <vector>

class DebugPanel : public Component
{
public:
	Ref<Object> GM_WIN2; // the sheet, over the settings
	std::vector<Ref<Object>> Pages;

	void ShowPage(int page);
	void ShowWin2() { GM_WIN2->SetActive(false); }

	void Start() override { ShowPage(0); }
};
