#pragma once

// What the player has chosen and the device remembers: speed, the answer about privacy, name and portrait.

#include <string>

struct Choices
{
	float speed_multiple = 1;
	int powersavingmode = 0;
	int frame_number = 0; // 0 is 60
	int PrivacyPolicyOK = 0;

	std::string UserNameShow;
	int UserHeadId = 0;
	int UserHeadSideId = 0;

	void LoadChoices();
};
