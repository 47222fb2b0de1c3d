/*
 * Goes through a drop table once for a passed level and tests chance, level, way of passing and
 * open events for each row. The result travels through DropId and DropNum of the player's data,
 * which are written even when only the icon is wanted.
 */
#include "economy/events/LevelDrop.h"

#include "data/player/DataBase.h"
#include "economy/events/ActivityManager.h"
#include "economy/events/EventCalendar.h"
#include "economy/events/season/Season.h"
#include "engine/core/Random.h"

#include <algorithm>

bool LevelDrop::IsShowDropIconByLevel(int level) const
{
	// 10 and 20 cover levels 10 to 20; 10 and 0 cover all from 10 on.
	const bool inFirst = level >= start1 && (end1 == 0 || level <= end1);
	// Two zeros switch this stretch off; without that test they would cover every level, as an end
	// of 0 is open.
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

static int AmountIn(const LevelDrop& row, int levelType)
{
	if (levelType == 1)
		return row.num2;
	return levelType == 2 ? row.num3 : row.num1;
}

bool updateDropItemNum(std::span<const LevelDrop> table, int passLevel, int passType, int levelType, bool justShowIcon)
{
	DataBase& data = *DataBase::Instance();
	// Reset before the first return, so that no drop of an earlier level remains; -1 stands for
	// none.
	data.DropId = -1;
	if (Season::IsOver())
		return false;
	for (const LevelDrop& row : table) {
		// With a max of 10 and 8 in hand, a row that gives 5 yields 2. A full store leaves 0 or
		// less, and the row is skipped.
		const int room = row.max - data.GetCollectItemNumByType(row.id);
		const int amount = std::min(AmountIn(row, levelType), room);
		// Drawn for each row, even if another test fails, so the number of draws depends only on
		// the table's length.
		const bool isLucky = Random::Whole(1, 101, "level drop") <= row.probability;
		const bool isItsLevel = passType == row.condition1 && row.IsShowDropIconByLevel(passLevel);
		const bool isItsTime = row.condition2.empty() || IsEventOpen(row.condition2);
		if (amount <= 0 || !isLucky || !isItsLevel || !isItsTime)
			continue;
		data.DropId = row.id;
		data.DropNum = amount;
		if (!justShowIcon)
			data.addCollectItenNum(row.id, amount);
	}
	return data.DropId != -1;
}
