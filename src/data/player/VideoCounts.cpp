#include "data/player/VideoCounts.h"

#include "data/save/GameUtil.h"
#include "platform/Device.h"

void VideoCounts::OtherDayCheck()
{
	Preferences& store = Device::Get().preferences;
	const std::string today = GameUtil::DayStamp(Device::Get().calendar.Now());
	const std::string before = store.GetText(Keys::string_other_day_date);
	if (before == today)
		return;
	if (!before.empty())
		for (const Stored& count : {AdsTimesFreegift, AdsTimesShopcoin, AdsTimesTG})
			count = 0;
	store.SetText(Keys::string_other_day_date, today);
}
