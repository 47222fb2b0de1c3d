#include "data/player/DoubleBuff.h"

#include "data/settings/Keys.h"
#include "engine/core/Log.h"
#include "platform/Device.h"

#include <algorithm>

// So much of it can lie ahead: an hour, to which a gift of half an hour is added. If more than the hour is left, a gift
// begins anew, so that nobody piles it up.
static constexpr int MostAddedTo = 60 * 60;
static constexpr int MostSeconds = MostAddedTo + 30 * 60;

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
	const int left = GetItem18EndTimeInt();
	SetSecondsLeft((left > MostAddedTo ? 0 : left) + minutes * 60);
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
