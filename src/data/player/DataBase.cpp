/*
 * Provides the running game's single player object and answers what screens ask about progress,
 * spans of time and curves. Instance makes the object on request, and Awake notes it in `current`
 * before it keeps the language and loads the saved data. Level limits come from BaseConfig, which
 * therefore has to be there first.
 */
#include "data/player/DataBase.h"

#include "catalogue/LevelFactory.h"
#include "data/player/Counters.h"
#include "data/settings/BaseConfig.h"
#include "data/settings/Persistent.h"
#include "data/text/Localization.h"
#include "engine/core/Describe.h"
#include "platform/Device.h"

#include <algorithm>

static const auto dataBaseDescription = Describe<DataBase>("DataBase")
                                            .Field("openedLaserLevel", &DataBase::openedLaserLevel)
                                            .Field("LaserEnergyMax", &DataBase::LaserEnergyMax)
                                            .Field("LaserEnergy0", &DataBase::LaserEnergy0)
                                            .Field("LaserEnergy1", &DataBase::LaserEnergy1)
                                            .Field("LaserEnergy2", &DataBase::LaserEnergy2)
                                            .Field("LaserEnergy3", &DataBase::LaserEnergy3)
                                            .Field("AwardLevelList", &DataBase::AwardLevelList);

static Ref<DataBase> current;

DataBase::DataBase() : Player(*BaseConfig::Instance()) {}

DataBase* DataBase::Instance()
{
	// Asked for ahead of MakeOnce, since the constructor dereferences it.
	BaseConfig::Instance();
	return MakeOnce(current, Paths::DataBaseManager);
}

void DataBase::Awake()
{
	current = this;
	Localization::KeepLanguage();
	LoadGameDataNew();
}

void DataBase::TakeTurns(const std::string& from, const std::string& to)
{
	// Only the Session part goes back to its defaults; the tuning fields stay as they are. This
	// and the forgotten levels come before Player changes over.
	static_cast<Session&>(*this) = {};
	LevelFactory::Forget();
	Player::TakeTurns(from, to);
}

// The hold lives in the routine's own frame, so it lasts through the wait and ends when the
// routine does.
static Routine HoldCounters()
{
	const CounterHold hold;
	co_await Seconds(1);
}

bool DataBase::ItemsUpdate(int item, int count, bool wait)
{
	// The hold has to start before the items change: the change is announced at once, and a
	// counter that finds no hold would move right away.
	if (wait)
		Run(HoldCounters());
	return ItemsUpdate(item, count);
}

bool DataBase::WaitLoading()
{
	return LoadingScreen && LoadingScreen->IsShown();
}

bool DataBase::CheckInternet()
{
	return Device::Get().online;
}

bool DataBase::IsZhuOpen() const
{
	// Coins already in it keep it open even below the level `zhu_open`.
	return openedLevel >= BaseConfig::Instance()->zhu_open || zhuCoin > 0;
}

bool DataBase::HasNewLevels() const
{
	return openedLevel < BaseConfig::Instance()->maxLevel;
}

bool DataBase::HasWonTheRoad() const
{
	// Having opened the last level is not enough, as it may still lack stars.
	return !HasNewLevels() && scores.GetLevelStars(BaseConfig::Instance()->maxLevel) == 3;
}

bool DataBase::IsShowGiftEffect(int level)
{
	constexpr int levels[] = {7, 10, 14, 18, 22, 24, 28};
	return std::ranges::find(levels, level) != std::end(levels);
}

std::string_view DataBase::getLevelType(int level, int difficulty)
{
	// The number is tested first, so level 10000 is "elite" even with difficulty 1.
	return level > 9999 ? "elite" : difficulty == 1 ? "difficulty" : "ordinary";
}

static std::string TwoDigits(int number)
{
	return (number < 10 ? "0" : "") + std::to_string(number);
}

// Below an hour `inWords` makes no difference: 599 gives "09:59". From an hour on the seconds are
// dropped, so 9000 gives "02:30". For 90000 seconds, which are 25 hours, the short form says 2
// days and the long one 1 day and 1 hour.
std::string DataBase::ChangeTimeToString(int seconds, bool inWords)
{
	const int minutes = seconds / 60, hours = minutes / 60, days = hours / 24;
	if (hours == 0)
		return TwoDigits(minutes) + ":" + TwoDigits(seconds % 60);
	if (days == 0 && !inWords)
		return TwoDigits(hours) + ":" + TwoDigits(minutes % 60);
	if (days == 0)
		return Localization::Get("IDS_COMMON_HOUR_FULL", {TwoDigits(hours)}) +
		    Localization::Get("IDS_COMMON_MINUTE_FULL", {TwoDigits(minutes % 60)});
	if (!inWords)
		return Localization::Get("IDS_COMMON_DAY", {std::to_string(days + 1)});
	return Localization::Get("IDS_COMMON_DAY_FULL", {std::to_string(days)}) +
	    Localization::Get("IDS_COMMON_HOUR_FULL", {std::to_string(hours % 24)});
}

Vec3 DataBase::GetBezierPoint(float t, Vec3 start, Vec3 center, Vec3 end)
{
	// The weights add up to 1. At t = 0.5 they are 1/4, 1/2 and 1/4, so `center` pulls the curve
	// without generally lying on it. `t` is not clamped.
	return start * ((1 - t) * (1 - t)) + center * (2 * t * (1 - t)) + end * (t * t);
}
