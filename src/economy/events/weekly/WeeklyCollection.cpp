#include "economy/events/weekly/WeeklyCollection.h"

#include "data/player/DataBase.h"
#include "data/save/GameUtil.h"
#include "data/settings/BaseConfig.h"
#include "economy/events/EventCalendar.h"
#include "platform/Device.h"

#include <algorithm>

namespace {

constexpr const char* KeptKey = "collect_won";
constexpr Stored KeptPieces{KeptKey};

bool IsOfThisHalf(const EventProgress& cycle)
{
	if (cycle.CurCollectId != WeeklyCollection::Today())
		return false;
	const DateTime today = Device::Get().calendar.Now().Midnight();
	const int firstDay = GameUtil::IsWeek1to4() ? 1 : 5; // Monday or Friday
	const DateTime begin = today.PlusDays(firstDay - today.Weekday());
	return !cycle.CurCollectTime.empty() && GameUtil::TryParse(cycle.CurCollectTime) >= begin;
}

void Begin(EventProgress& cycle)
{
	cycle.CurCollectId = WeeklyCollection::Today();
	cycle.CurCollectTime.clear();
	cycle.CurCollectNum = cycle.IsCollectFinish = cycle.EndlessGetId = 0;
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

int WeeklyCollection::GetOtherData()
{
	EventProgress& cycle = *DataBase::Instance();
	const int other =
	    Today() == EventProgress::RedCandyEvent ? EventProgress::ButterflyEvent : EventProgress::RedCandyEvent;
	if (cycle.CurCollectId == other && KeptPieces > 0)
		return other;
	// The clock may have been wrong until now: then the stored one goes on.
	if (!IsOfThisHalf(cycle))
		cycle.LoadCycle();
	if (!IsOfThisHalf(cycle))
		Begin(cycle);
	return cycle.CurCollectId;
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
	const int byJoy = BaseConfig::Instance()->GetItem18EndTimeInt() > 0 ? pieces : 0;
	DataBase::Instance()->CurJoyAddNum += byJoy;
	cycle.SaveCycle();
	KeptPieces += pieces + byJoy;
}

void WeeklyCollection::DropPieces()
{
	DataBase::Instance()->CurJoyAddNum = 0;
	Device::Get().preferences.Delete(KeptKey);
}

bool WeeklyCollection::IsPending()
{
	return KeptPieces > 0;
}

WeeklyCollection::Haul WeeklyCollection::CountIn()
{
	EventProgress& cycle = *DataBase::Instance();
	Haul haul{.pieces = KeptPieces, .byJoy = DataBase::Instance()->CurJoyAddNum};
	DropPieces();

	const std::vector<ActivityStep> floors = Floors();
	const int before = FloorAt(floors, cycle.CurCollectNum).number;
	cycle.CurCollectNum += haul.pieces;
	const int now = FloorAt(floors, cycle.CurCollectNum).number;
	for (int full = before; full < now; full++)
		std::ranges::copy(ReadAward(floors[std::size_t(full)].award), std::back_inserter(haul.award));
	if (now == std::ssize(floors))
		cycle.IsCollectFinish = cycle.CurCollectId;
	cycle.SaveCycle();
	return haul;
}
