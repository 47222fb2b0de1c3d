#include "data/player/VideoCounts.h"

#include "data/save/GameUtil.h"
#include "data/settings/BaseConfig.h"
#include "platform/Device.h"

int VideoCount::Left() const
{
	return std::max(0, BaseConfig::Instance()->*most - *this);
}

void VideoCounts::OtherDayCheck()
{
	Preferences& store = Device::Get().preferences;
	const std::string today = GameUtil::DayStamp(Device::Get().calendar.Now());
	const std::string before = store.GetText(Keys::string_other_day_date);
	if (before == today)
		return;
	if (!before.empty())
		for (const VideoCount& count : {AdsTimesFreegift, AdsTimesShopcoin, AdsTimesTG})
			count = 0;
	store.SetText(Keys::string_other_day_date, today);
}
