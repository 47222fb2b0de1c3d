#pragma once

// A tip at a level on the map that shows the gift for passing it.

#include "engine/core/Component.h"

class AwardRow;

class ActLevelGiftController : public Component
{
public:
	Ref<Object> ShowItem;
	Ref<Object> CloseBtn;
	Ref<AwardRow> ItemList;
	// For testers: the gifts of all levels are to be had again.
	bool CleanData = false;

	void init(int level);
	void Show() { SetShown(true); }
	void Hide() { SetShown(false); }

	void Update() override;

private:
	void SetShown(bool shown) const;
};
