#pragma once

// How many pieces a level has brought, in the middle of the screen.

#include "engine/core/Component.h"

class ClipPlayer;
class Text;

class CandyCollectAward : public Component
{
public:
	Ref<Object> candyRed;
	Ref<Object> butterfly;
	Ref<Text> NumText;
	Ref<ClipPlayer> ani;

	// It is first seen without what double joy has added.
	Routine SetNum(int amount, int event, int byJoy);
	void PlayEffect(bool doubled);
	void HideAni();
};
