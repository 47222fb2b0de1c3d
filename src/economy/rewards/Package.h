#pragma once

// The bag: how many boosters the player has, as of the moment in which it is opened.

#include "engine/core/Component.h"

class Text;

class Package : public Component
{
public:
	Ref<Text> singleBreaker;
	Ref<Text> rowBreaker;
	Ref<Text> colBreaker;
	Ref<Text> rainbowBreaker;
	Ref<Text> ovenBreaker;

	void OnEnable() override;
};
