#pragma once

// The world map: one long trail of pages from the bottom up, of which only those in view exist. What is seen on
// them and where the levels stand is known to Lands.

#include "engine/ui/ScrollList.h"

#include <vector>

class Graphic;
class LevelBtnController;
class MapPicture;

class MapList : public Component
{
public:
	// Levels on a page. The trail begins with some places of the first page that carry none.
	static constexpr int LevelNum = 10;
	static constexpr int Map1HideNum = 3;
	// Where a level stands: pages count from 1, buttons from 0.
	static int PageOf(int level) { return (level - 1 + Map1HideNum) / LevelNum + 1; }
	static int ButtonOf(int level) { return (level - 1 + Map1HideNum) % LevelNum; }
	static int LevelOf(int page, int button) { return (page - 1) * LevelNum + button + 1 - Map1HideNum; }

	float PageScale() const;
	void Start() override;
	void Update() override;

private:
	void Fill();
	// The list's offset with the foot of the player's page at that of the screen, and with their level in the middle.
	float PageOffset() const;
	float LevelOffset() const;
	Routine move();

	float pageWidth = 0; // for which the pages were made
};

// One page, as long as it is in view.
class MapListItem : public Component, public ScrollCell
{
public:
	Ref<MapPicture> Map;
	std::vector<Ref<LevelBtnController>> MapLevelList;
	Ref<Object> MapDiObj;  // what lies below the first page
	Ref<Object> MapTopObj; // and beyond the last one
	Ref<Graphic> image;    // offered: it takes another colour on every page
	int RealMapId = 0;

	// From red at 0 through all colours to red at 1.
	static Color Rainbow(float progress);

	void ScrollCellIndex(int index) override;
	void ScrollCellReturn() override;
};
