#include "data/player/DoubleBuff.h"

#include "data/settings/Keys.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "platform/Device.h"

#include <algorithm>

void DoubleBuff::LoadDoubleBuff()
{
	Item18EndTime = Device::Get().preferences.GetText(Keys::item_18_endtime);
	SetItem18EndTimeInt();
}

void DoubleBuff::AddItem18EndTime(int minutes)
{
	DateTime now = Device::Get().calendar.Now();
	DateTime base = std::max(now, DateTime::ParseAny(Item18EndTime).value_or(now));
	// More than an hour ahead is not built upon: the buff cannot be piled up for days.
	if (base > now.PlusSeconds(3600))
		base = now;
	Item18EndTime = base.PlusSeconds(minutes * 60).Text();
	Device::Get().preferences.SetText(Keys::item_18_endtime, Item18EndTime);
	Log::Info(std::to_string(minutes) + " Item18EndTime:" + Item18EndTime);
	SetItem18EndTimeInt();
}

void DoubleBuff::SetItem18EndTimeInt()
{
	auto end = DateTime::ParseAny(Item18EndTime);
	Item18EndTimeInt = end ? int(end->SecondsSince(Device::Get().calendar.Now())) : 0;
	if (end)
		Log::Info("Item18EndTime:" + Item18EndTime + " Item18EndTimeInt:" + std::to_string(Item18EndTimeInt));
}

void DoubleBuff::CountDoubleBuff()
{
	if (RefreshTime >= 1) {
		Item18EndTimeInt = std::max(0, Item18EndTimeInt - 1);
		RefreshTime -= 1;
	} else {
		RefreshTime += Time::FixedStep;
	}
}
