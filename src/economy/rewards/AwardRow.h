#pragma once

// Shows an award as cells, side by side around its object; many of them in several rows.

#include "economy/rewards/Award.h"
#include "engine/core/Template.h"

class StarRewardItemController;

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
