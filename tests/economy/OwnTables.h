#pragma once

// The data tables, for a test to change. They are as before when it ends.

#include "data/tables/JsonLoader.h"

#include <algorithm>

struct OwnTables
{
	~OwnTables() { tables = before; }

	// Steps that ask for so many pieces each. In both lanes, the first gives 10 coins, the second 20 ...
	void SetSteps(const std::string& event, const std::vector<int>& pieces)
	{
		auto& steps = tables.ActivityInfoList[event];
		steps.clear();
		for (int step = 0; step < int(pieces.size()); step++) {
			const std::string coins = "9#" + std::to_string(10 * (step + 1));
			steps[step] = {.id = event,
			    .idtype = step,
			    .type1 = 2,
			    .condition1 = pieces[std::size_t(step)],
			    .award = coins,
			    .award2 = coins};
		}
	}
	// The same for the season, which lasts six weeks and begins at level 20.
	Activity& SetSeason(const std::vector<int>& shells)
	{
		SetSteps("season1001", shells);
		Activity& row = *std::ranges::find(tables.ActivityList, "season1001", &Activity::idname);
		row.leveltype = "20";
		row.timeend = std::to_string(42 * 86400);
		return row;
	}

	JsonLoader& tables = JsonLoader::Instance();
	const JsonLoader before = tables;
};
