#include "data/player/DoubleBuff.h"

#include "data/settings/Keys.h"
#include "engine/core/Log.h"
#include "platform/Device.h"

#include <algorithm>

// So much of it can lie ahead. What a gift brings beyond that is lost.
static constexpr int MostSeconds = 90 * 60;

void DoubleBuff::LoadDoubleBuff()
{
	const std::string stored = Device::Get().preferences.GetText(Keys::item_18_endtime);
	Item18EndTime = UniversalTime::Parse(stored).value_or(UniversalTime());
	// Such an end was set by a clock that was ahead of today's.
	if (GetItem18EndTimeInt() > MostSeconds)
		SetSecondsLeft(MostSeconds);
}

void DoubleBuff::AddItem18EndTime(int minutes)
{
	SetSecondsLeft(std::min(GetItem18EndTimeInt() + minutes * 60, MostSeconds));
	Log::Info(std::to_string(minutes) + " Item18EndTime:" + Item18EndTime.Text());
}

int DoubleBuff::GetItem18EndTimeInt() const
{
	return int(std::clamp(Item18EndTime.SecondsSince(Device::Get().calendar.Moment()), 0.0, 1e9));
}

void DoubleBuff::SetSecondsLeft(int seconds)
{
	Device& device = Device::Get();
	Item18EndTime = device.calendar.Moment().PlusSeconds(seconds);
	device.preferences.SetText(Keys::item_18_endtime, Item18EndTime.Text());
}
