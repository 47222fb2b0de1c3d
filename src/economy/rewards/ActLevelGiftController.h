#pragma once

// A tip at a level on the map that shows its gift. A tap anywhere sends it away.

#include "engine/core/Component.h"

class AwardRow;
class LocalizedText;

class ActLevelGiftController : public Component
{
public:
	Ref<LocalizedText> Words;
	Ref<AwardRow> ItemList;
	Ref<Object> Wheel; // in place of things

	void init(int level);
	void Hide();
};
