/*
 * Gathers the ids of open events, first from the whole calendar in Awake and later through
 * AddActivity. The one instance is held in current.
 */
#include "economy/events/ActivityManager.h"

#include "data/player/DataBase.h"
#include "data/settings/Paths.h"
#include "data/settings/Persistent.h"
#include "economy/events/EventCalendar.h"
#include "economy/events/season/Season.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"

#include <algorithm>

static const auto activityManagerDescription = Describe<ActivityManager>("ActivityManager");

static Ref<ActivityManager> current;

ActivityManager* ActivityManager::Instance()
{
	return MakeOnce(current, Paths::ActivityManager);
}

void ActivityManager::Awake()
{
	// Set before the rest, so that a request for the instance made further down finds this one.
	current = this;
	object->KeepAcrossScenes();
	// A player who has no season yet gets the first.
	Season::Id();
	for (const Activity& row : JsonLoader::Instance().ActivityList)
		if (EventCalendar::ActivityIsOpen(row.id))
			AddActivity(row.id);
	const EventProgress& cycle = *DataBase::Instance();
	Log::Info("==========开启中的收集活动时间:" + cycle.CurCollectTime + " (start of the weekly collection)");
	Log::Info("==========开启中的收集活动ID:" + std::to_string(cycle.CurCollectId) + " (its event)");
	Log::Info("==========开启中的收集活动进度:" + std::to_string(cycle.CurCollectNum) + " (its pieces)");
}

void ActivityManager::AddActivity(int id)
{
	// Keeps the ids unique and in the order in which they were found. Nothing takes them out, so
	// an event that has closed stays listed.
	if (std::ranges::find(ActivityOpenList, id) == ActivityOpenList.end())
		ActivityOpenList.push_back(id);
}
