#pragma once

// The thanks for an account's first sign-in. The coins are the player's when the window opens; their counter waits
// until it has closed.

#include "engine/core/Component.h"

class Text;

class FBLoginCoinController : public Component
{
public:
	float waitTime = 1;
	Ref<Object> CurObj;   // where the coins start
	Ref<Object> CloseObj; // comes when they have flown
	Ref<Text> GoldText;

	// For the map to run when it begins.
	static Routine GiveIfDue();

	void Start() override;

private:
	Routine FlyCoins();
};
