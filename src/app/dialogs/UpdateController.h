#pragma once

// "There is a newer version." The player can silence it for today; only the day of the month is kept for that.

#include "engine/core/Component.h"

class Toggle;

class UpdateController : public Component
{
public:
	Ref<Toggle> m_AutoAcceptToggle1; // not again today

	void NeedUpdate();
	// Notes the player's wish; the button closes the window.
	void CloseWin();
};

// Asks for that version when the game starts, once the cloud can be used.
class UpdateOffer : public Component
{
public:
	void InitializeFirebaseAndStart() { Run(StartCloud()); }
	void InitializeFirebaseAndInit() { Run(ReadNewestVersion()); } // offered

private:
	Routine StartCloud();
	Routine ReadNewestVersion();
	Routine ShowUpdate();
};
