#include "economy/events/weekly/WeeklyCollection.h"

#include "data/player/Amount.h"
#include "data/player/DataBase.h"
#include "data/save/GameUtil.h"
#include "data/settings/BaseConfig.h"
#include "economy/events/EventCalendar.h"
#include "economy/events/weekly/EndlessTiers.h"
#include "platform/Device.h"

#include <algorithm>

namespace {

constexpr const char* KeptKey = "collect_won";

int KeptPieces()
{
	return SoundAmount(Device::Get().preferences.GetInt(KeptKey));
}

// Of this week: Monday to Thursday, or Friday to Sunday.
bool IsOfThisHalf(const EventProgress& cycle)
{
	const DateTime today = Device::Get().calendar.Now().Midnight();
	const DateTime half = today.PlusDays((GameUtil::IsWeek1to4() ? 1 : 5) - today.Weekday());
	return !cycle.CurCollectTime.empty() && GameUtil::TryParse(cycle.CurCollectTime) >= half;
}

bool Runs(const EventProgress& cycle, int event)
{
	return cycle.CurCollectId == event && (event != WeeklyCollection::Today() || IsOfThisHalf(cycle));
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
	// The clock may have been wrong until now: then the stored one goes on.
	if (!Runs(cycle, event))
		cycle.LoadCycle();
	if (Runs(cycle, event))
		return;
	cycle.CurCollectId = event;
	cycle.CurCollectTime.clear();
	cycle.CurCollectNum = cycle.IsCollectFinish = cycle.EndlessGetId = 0;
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
	const int pieces =
	    cycle.CurCollectId == EventProgress::RedCandyEvent ? cycle.CurRedCandyAddNum : cycle.CurButterflyAddNum;
	cycle.ResetNum();
	if (pieces <= 0)
		return;
	const int more = BaseConfig::Instance()->GetItem18EndTimeInt() > 0 ? pieces : 0;
	cycle.CurJoyAddNum += more;
	cycle.SaveCycle();
	Device::Get().preferences.SetInt(KeptKey, KeptPieces() + pieces + more);
}

void WeeklyCollection::DropPieces()
{
	DataBase::Instance()->ResetNum();
	DataBase::Instance()->CurJoyAddNum = 0;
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
	KeepPieces();
	Haul haul{.pieces = KeptPieces(), .byJoy = cycle.CurJoyAddNum};
	DropPieces();

	const std::vector<ActivityStep> floors = Floors();
	const auto fullFloors = [&] { return static_cast<std::size_t>(FloorAt(floors, cycle.CurCollectNum).number); };
	std::size_t floor = fullFloors();
	cycle.CurCollectNum += haul.pieces;
	for (; floor < fullFloors(); floor++)
		if (!floors[floor].award.empty())
			haul.award += (haul.award.empty() ? "" : ":") + floors[floor].award;
	if (floor == floors.size())
		cycle.IsCollectFinish = cycle.CurCollectId;
	cycle.SaveCycle();
	return haul;
}
