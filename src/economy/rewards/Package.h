#pragma once

// The bag: the boosters that the player has for use in a level, as of the moment in which it is opened.

#include "engine/core/Component.h"

class AwardRow;

class Package : public Component
{
public:
	Ref<AwardRow> Items;
	Ref<Object> Empty; // what it says without any

	void OnEnable() override;
};
