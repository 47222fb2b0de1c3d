#include "data/player/DoubleBuff.h"

#include "data/settings/Keys.h"
#include "engine/core/Log.h"
#include "platform/Device.h"

#include <algorithm>

// More is not built upon: nobody piles it up for days.
static constexpr double MostAhead = 3600;
// What one gift brings.
static constexpr double HalfAnHour = 1800;

void DoubleBuff::LoadDoubleBuff()
{
	const Device& device = Device::Get();
	Item18EndTime = UniversalTime::Parse(device.preferences.GetText(Keys::item_18_endtime)).value_or(UniversalTime());
	// Such an end was set by another clock.
	if (GetItem18EndTimeInt() > MostAhead + HalfAnHour)
		Item18EndTime = device.calendar.Moment().PlusSeconds(HalfAnHour);
}

void DoubleBuff::AddItem18EndTime(int minutes)
{
	Device& device = Device::Get();
	const int left = GetItem18EndTimeInt();
	Item18EndTime = device.calendar.Moment().PlusSeconds((left > MostAhead ? 0 : left) + minutes * 60);
	device.preferences.SetText(Keys::item_18_endtime, Item18EndTime.Text());
	Log::Info(std::to_string(minutes) + " Item18EndTime:" + Item18EndTime.Text());
}

int DoubleBuff::GetItem18EndTimeInt() const
{
	return int(std::clamp(Item18EndTime.SecondsSince(Device::Get().calendar.Moment()), 0.0, 1e9));
}
