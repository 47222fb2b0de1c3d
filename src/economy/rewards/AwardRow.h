#pragma once

// Shows an award as cells, side by side around its object; many of them in several rows.

#include "economy/rewards/Award.h"
#include "engine/core/Template.h"

class Image;
class StarRewardItemController;
class Text;

class AwardRow : public Component
{
public:
	Template ItemPrefab{"UI/LevelMap/Gift/Cell"};
	int Columns = 4; // at most
	Vec2 Spacing = {216, 230};
	bool ShowsCards = true;
	// The cells shine, and spring up one after the other from this many seconds on. Below 0 they simply stand there.
	float PopsAfter = -1;

	// In place of what it showed before.
	void Show(const Award& award);
	// Until the last cell stands.
	float PopTime() const;
	// Every cell flies home.
	void Collect();

private:
	std::vector<Ref<StarRewardItemController>> ItemList;
};

// UI/ItemCommon: one small cell for all of an award, with a chest for several things.
class ItemCommonControl : public Component
{
public:
	AwardItem Item; // if it shows only one
	Ref<Image> ItemIcon;
	Ref<Text> ItemNumText;

	// An empty award hides the cell.
	void SetInfo(const Award& award);
};

// UI/ItemCommonTips: "+3" beside an item rises, fades and is gone.
class ItemCommonTips : public Component
{
public:
	Ref<Image> Icon;
	Ref<Text> Num;

	void Init(AwardItem item);
};
