#include "economy/events/weekly/WeeklyCollection.h"

#include "data/player/DataBase.h"
#include "data/save/GameUtil.h"
#include "data/settings/BaseConfig.h"
#include "economy/events/EventCalendar.h"
#include "economy/events/weekly/EndlessTiers.h"
#include "platform/Device.h"

#include <algorithm>
#include <cstdlib>

namespace {

// No player comes near it: a stored count beyond it is damaged.
constexpr int MostPieces = 100'000'000;

constexpr const char* KeptKey = "collect_won";

int KeptPieces()
{
	return std::clamp(Device::Get().preferences.GetInt(KeptKey), 0, MostPieces);
}

int WaitingPieces(const EventProgress& cycle)
{
	const bool hearts = cycle.CurCollectId == EventProgress::RedCandyEvent;
	return KeptPieces() + (hearts ? cycle.CurRedCandyAddNum : cycle.CurButterflyAddNum);
}

bool IsRecent(const EventProgress& cycle)
{
	const auto began = DateTime::ParseAny(cycle.CurCollectTime);
	const int days = cycle.CurCollectId == EventProgress::RedCandyEvent ? 4 : 3;
	return began && std::abs((Device::Get().calendar.Now().ticks - began->ticks) / DateTime::TicksPerDay) <= days;
}

void ResetCollect(EventProgress& cycle, int event)
{
	Preferences& store = Device::Get().preferences;
	store.SetInt(Keys::collect_id, cycle.CurCollectId = event);
	store.SetText(Keys::collect_time, cycle.CurCollectTime = GameUtil::TimeNowToString());
	store.SetInt(Keys::collect_num, cycle.CurCollectNum = 0);
	cycle.CurCollectShowNum = 0;
	cycle.SetCollectFinish(0);
	store.Delete(KeptKey);
	EndlessTiers::ResetEndless();
}

} // namespace

int WeeklyCollection::Today()
{
	return GameUtil::IsWeek1to4() ? EventProgress::RedCandyEvent : EventProgress::ButterflyEvent;
}

int WeeklyCollection::SecondsLeft()
{
	return GameUtil::IsWeek1to4() ? GameUtil::GetWeekDayTime1to4() : GameUtil::GetWeekDayTime5to7();
}

int WeeklyCollection::Current()
{
	const int stored = DataBase::Instance()->CurCollectId;
	const bool isWeekly = stored == EventProgress::RedCandyEvent || stored == EventProgress::ButterflyEvent;
	return isWeekly && KeptPieces() > 0 ? stored : Today();
}

void WeeklyCollection::GetOtherData(int event)
{
	EventProgress& cycle = *DataBase::Instance();
	const bool runs = cycle.CurCollectId == event && (IsRecent(cycle) || KeptPieces() > 0);
	if (!runs || cycle.CurCollectNum < 0 || cycle.CurCollectNum > MostPieces)
		ResetCollect(cycle, event);
}

std::vector<ActivityStep> WeeklyCollection::Floors()
{
	return EventCalendar::GetActivityListInfo(EventCalendar::GetActivityInfo(DataBase::Instance()->CurCollectId));
}

WeeklyCollection::Floor WeeklyCollection::FloorAt(const std::vector<ActivityStep>& floors, int pieces)
{
	Floor floor;
	for (const ActivityStep& step : floors) {
		floor = {floor.number, std::min(pieces, step.condition1), step.condition1, step.award};
		if (pieces < step.condition1)
			break;
		pieces -= step.condition1;
		floor.number++;
	}
	return floor;
}

void WeeklyCollection::KeepPieces()
{
	EventProgress& cycle = *DataBase::Instance();
	if (const int pieces = WaitingPieces(cycle); pieces > 0)
		Device::Get().preferences.SetInt(KeptKey, pieces);
	cycle.ResetNum();
}

void WeeklyCollection::DropPieces()
{
	DataBase::Instance()->ResetNum();
	Device::Get().preferences.Delete(KeptKey);
}

bool WeeklyCollection::IsPending()
{
	const EventProgress& cycle = *DataBase::Instance();
	return cycle.CurRedCandyAddNum > 0 || cycle.CurButterflyAddNum > 0 || KeptPieces() > 0;
}

WeeklyCollection::Haul WeeklyCollection::CountIn()
{
	EventProgress& cycle = *DataBase::Instance();
	DoubleBuff& buff = *BaseConfig::Instance();
	buff.SetItem18EndTimeInt();
	Haul haul{.doubled = buff.GetItem18EndTimeInt()};
	haul.pieces = WaitingPieces(cycle) * (haul.doubled ? 2 : 1);
	DropPieces();

	const std::vector<ActivityStep> floors = Floors();
	const auto fullFloors = [&] { return static_cast<std::size_t>(FloorAt(floors, cycle.CurCollectNum).number); };
	std::size_t floor = fullFloors();
	cycle.AddCurCollectNum(haul.pieces);
	for (; floor < fullFloors(); floor++)
		if (!floors[floor].award.empty())
			haul.award += (haul.award.empty() ? "" : ":") + floors[floor].award;
	if (floor == floors.size())
		cycle.SetCollectFinish(cycle.CurCollectId);
	return haul;
}
