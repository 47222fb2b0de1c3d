#pragma once

// A tip at a level on the map that shows its gift. A touch anywhere sends it away, and may move the map.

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

	void Update() override;
};
