#include "economy/daily/Cooldown.h"

#include "engine/core/Number.h"
#include "platform/Device.h"

#include <algorithm>

int Cooldown::SecondsLeft() const
{
	const UniversalTime now = Device::Get().calendar.Moment();
	const auto stored = NumberIn<std::int64_t>(Device::Get().preferences.GetText(key));
	const UniversalTime last = {std::max<std::int64_t>(stored.value_or(0), 0)};
	return last > now ? 0 : int(std::max(last.PlusSeconds(seconds).SecondsSince(now), 0.0));
}

void Cooldown::Restart() const
{
	Device::Get().preferences.SetText(key, std::to_string(Device::Get().calendar.Moment().ticks));
}
