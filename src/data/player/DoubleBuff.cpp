#include "data/player/DoubleBuff.h"

#include "data/settings/Keys.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "platform/Device.h"

#include <algorithm>

// More is not built upon: nobody piles it up for days.
static constexpr double MostAhead = 3600;

void DoubleBuff::LoadDoubleBuff()
{
	Item18EndTime = Device::Get().preferences.GetText(Keys::item_18_endtime);
	SetItem18EndTimeInt();
}

void DoubleBuff::AddItem18EndTime(int minutes)
{
	DateTime now = Device::Get().calendar.Now();
	DateTime base = std::max(now, DateTime::ParseAny(Item18EndTime).value_or(now));
	if (base > now.PlusSeconds(MostAhead))
		base = now;
	Item18EndTime = base.PlusSeconds(minutes * 60).Text();
	Device::Get().preferences.SetText(Keys::item_18_endtime, Item18EndTime);
	Log::Info(std::to_string(minutes) + " Item18EndTime:" + Item18EndTime);
	SetItem18EndTimeInt();
}

void DoubleBuff::SetItem18EndTimeInt()
{
	auto end = DateTime::ParseAny(Item18EndTime);
	const double left = end ? end->SecondsSince(Device::Get().calendar.Now()) : 0;
	// Such an end was set by a clock that was wrong.
	Item18EndTimeInt = left > 2 * MostAhead ? 0 : int(left);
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
