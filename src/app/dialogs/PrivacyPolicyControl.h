#pragma once

// Before the first level the player agrees to how the game treats data. The answer belongs to the device.

#include "engine/core/Component.h"

class PrivacyPolicyControl : public Component
{
public:
	// A level or the map begins: asks a newcomer who has not agreed yet, also under the loading screen.
	static void CheckPrivacyPolicyOK();

	void PrivacyPolicyOK();
	void PrivacyPolicy();
	void TeamsService();
};
