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
	const DateTime today = Device::Get().calendar.Now().Midnight();
	const int firstDay = GameUtil::IsWeek1to4() ? 1 : 5; // Monday or Friday
	const DateTime begin = today.PlusDays(firstDay - today.Weekday());
	return !cycle.CurCollectTime.empty() && GameUtil::TryParse(cycle.CurCollectTime) >= begin;
}

bool Runs(const EventProgress& cycle, int event)
{
	return cycle.CurCollectId == event && (event != WeeklyCollection::Today() || IsOfThisHalf(cycle));
}

void Begin(EventProgress& cycle, int event)
{
	cycle.CurCollectId = event;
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

int WeeklyCollection::Current()
{
	const int stored = DataBase::Instance()->CurCollectId;
	const bool isWeekly = stored == EventProgress::RedCandyEvent || stored == EventProgress::ButterflyEvent;
	return isWeekly && KeptPieces > 0 ? stored : Today();
}

void WeeklyCollection::GetOtherData(int event)
{
	EventProgress& cycle = *DataBase::Instance();
	if (Runs(cycle, event))
		return;
	// The clock may have been wrong until now: then the stored one goes on.
	cycle.LoadCycle();
	if (!Runs(cycle, event))
		Begin(cycle, event);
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
	DataBase::Instance()->ResetNum();
	DataBase::Instance()->CurJoyAddNum = 0;
	Device::Get().preferences.Delete(KeptKey);
}

bool WeeklyCollection::IsPending()
{
	const EventProgress& cycle = *DataBase::Instance();
	return cycle.CurRedCandyAddNum > 0 || cycle.CurButterflyAddNum > 0 || KeptPieces > 0;
}

WeeklyCollection::Haul WeeklyCollection::CountIn()
{
	EventProgress& cycle = *DataBase::Instance();
	KeepPieces();
	Haul haul{.pieces = KeptPieces, .byJoy = DataBase::Instance()->CurJoyAddNum};
	DropPieces();

	const std::vector<ActivityStep> floors = Floors();
	const int before = FloorAt(floors, cycle.CurCollectNum).number;
	cycle.CurCollectNum += haul.pieces;
	const int now = FloorAt(floors, cycle.CurCollectNum).number;
	for (int full = before; full < now; full++)
		if (const std::string& award = floors[std::size_t(full)].award; !award.empty())
			haul.award += (haul.award.empty() ? "" : ":") + award;
	if (now == std::ssize(floors))
		cycle.IsCollectFinish = cycle.CurCollectId;
	cycle.SaveCycle();
	return haul;
}
