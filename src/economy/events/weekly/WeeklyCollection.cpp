#include "economy/events/weekly/WeeklyCollection.h"

#include "data/player/DataBase.h"
#include "data/save/GameUtil.h"
#include "data/settings/BaseConfig.h"
#include "economy/events/EventCalendar.h"
#include "economy/events/weekly/EndlessTiers.h"
#include "platform/Device.h"

#include <algorithm>

namespace {

// No player comes near it: a stored count beyond it is damaged.
constexpr int MostPieces = 100'000'000;

constexpr const char* KeptKey = "collect_won";

int KeptPieces()
{
	return std::clamp(Device::Get().preferences.GetInt(KeptKey), 0, MostPieces);
}

// Of this week: Monday to Thursday, or Friday to Sunday.
bool IsOfThisHalf(EventProgress& cycle)
{
	const DateTime today = Device::Get().calendar.Now().Midnight();
	const DateTime half = today.PlusDays((GameUtil::IsWeek1to4() ? 1 : 5) - today.Weekday());
	const DateTime began = GameUtil::TryParse(cycle.CurCollectTime, Keys::collect_time);
	cycle.CurCollectTime = began.Text();
	return began >= half;
}

void ResetCollect(EventProgress& cycle, int event)
{
	Preferences& store = Device::Get().preferences;
	store.SetInt(Keys::collect_id, cycle.CurCollectId = event);
	store.SetText(Keys::collect_time, cycle.CurCollectTime = GameUtil::TimeNowToString());
	store.SetInt(Keys::collect_num, cycle.CurCollectNum = 0);
	cycle.CurCollectShowNum = 0;
	cycle.SetCollectFinish(0);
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
	const bool runs = cycle.CurCollectId == event && (event != Today() || IsOfThisHalf(cycle));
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
	const int pieces =
	    cycle.CurCollectId == EventProgress::RedCandyEvent ? cycle.CurRedCandyAddNum : cycle.CurButterflyAddNum;
	cycle.ResetNum();
	if (pieces <= 0)
		return;
	DoubleBuff& joy = *BaseConfig::Instance();
	joy.SetItem18EndTimeInt();
	const int more = joy.GetItem18EndTimeInt() ? pieces : 0;
	cycle.CurJoyAddNum += more;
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
	cycle.AddCurCollectNum(haul.pieces);
	for (; floor < fullFloors(); floor++)
		if (!floors[floor].award.empty())
			haul.award += (haul.award.empty() ? "" : ":") + floors[floor].award;
	if (floor == floors.size())
		cycle.SetCollectFinish(cycle.CurCollectId);
	return haul;
}
