#pragma once

// For testers: go to any level, look at the board without its pieces or its blocks, empty the boosters. Test builds
// show it beside the board.

#include "engine/core/Component.h"

class InputField;

class PlayTester : public Component
{
public:
	Ref<InputField> LevelGoToText;

	// To the level that was written; Up and Down: to the one before and the one behind.
	void QuickStart();
	void QuickStartUp();
	void QuickStartDown();
	// Hides them, or shows them again.
	void ShowJewel();
	void ShowCrate();
	void CleanAllItemNum();

private:
	bool jewelsHidden = false;
	bool blocksHidden = false;
};
