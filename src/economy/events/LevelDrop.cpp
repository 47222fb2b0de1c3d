#include "economy/events/LevelDrop.h"

#include "data/player/DataBase.h"
#include "economy/events/ActivityManager.h"
#include "economy/events/EventCalendar.h"
#include "economy/events/season/Season.h"
#include "engine/core/Random.h"

#include <algorithm>

bool LevelDrop::IsShowDropIconByLevel(int level) const
{
	const bool inFirst = level >= start1 && (end1 == 0 || level <= end1);
	const bool inSecond = (start2 != 0 || end2 != 0) && level >= start2 && (end2 < 1 || level <= end2);
	return inFirst || inSecond;
}

static bool IsEventOpen(const std::string& name)
{
	return std::ranges::any_of(ActivityManager::Instance()->GetActivityOpenList(), [&name](int id) {
		const Activity* row = EventCalendar::GetActivityInfo(id);
		return row && row->idname.find(name) != std::string::npos;
	});
}

bool updateDropItemNum(std::span<const LevelDrop> table, int passLevel, int passType, int levelType, bool justShowIcon)
{
	DataBase& data = *DataBase::Instance();
	if (Season::IsOver())
		return false;
	bool dropped = false;
	for (const LevelDrop& row : table) {
		const int amount = levelType == 1 ? row.num2 : levelType == 2 ? row.num3 : row.num1;
		const int draw = Random::Whole(1, 101, "level drop");
		data.DropId = -1;
		if (passType != row.condition1 || !row.IsShowDropIconByLevel(passLevel) || amount <= 0 ||
		    row.probability < draw || (!row.condition2.empty() && !IsEventOpen(row.condition2)))
			continue;
		const int room = row.max - data.GetCollectItemNumByType(row.id);
		dropped = room > 0;
		data.DropId = dropped ? row.id : -1;
		data.DropNum = std::min(amount, room);
		if (!justShowIcon)
			data.addCollectItenNum(data.DropId, data.DropNum);
	}
	return dropped;
}
