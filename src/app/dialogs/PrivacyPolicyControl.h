#pragma once

// Before the first level the player agrees to how the game treats data. The answer belongs to the device. A text that
// has no address is shown in a window.

#include "engine/core/Component.h"

class PrivacyPolicyControl : public Component
{
public:
	// Until the player has agreed, now or before.
	static Routine Ask();

	void PrivacyPolicyOK();
	void PrivacyPolicy();
	void TeamsService();
};
