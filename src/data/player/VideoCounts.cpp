#include "data/player/VideoCounts.h"

#include "data/save/GameUtil.h"
#include "data/settings/Keys.h"
#include "platform/Device.h"

void VideoCounts::LoadAdsTimes()
{
	const Preferences& store = Device::Get().preferences;
	AdsTimesFreegift = store.GetInt(Keys::ads_times_freegift);
	AdsTimesShopcoin = store.GetInt(Keys::ads_times_shopcoin);
	AdsTimesTG = store.GetInt(Keys::ads_times_tgcoin);
}

void VideoCounts::SaveAdsTimes() const
{
	Preferences& store = Device::Get().preferences;
	store.SetInt(Keys::ads_times_freegift, AdsTimesFreegift);
	store.SetInt(Keys::ads_times_shopcoin, AdsTimesShopcoin);
	store.SetInt(Keys::ads_times_tgcoin, AdsTimesTG);
}

void VideoCounts::OtherDayCheck()
{
	Preferences& store = Device::Get().preferences;
	std::string today = GameUtil::DayStamp(Device::Get().calendar.Now());
	std::string before = store.GetText(Keys::string_other_day_date);
	if (before == today)
		return;
	if (!before.empty()) {
		AdsTimesShopcoin = AdsTimesFreegift = AdsTimesTG = 0;
		SaveAdsTimes();
	}
	store.SetText(Keys::string_other_day_date, today);
}
