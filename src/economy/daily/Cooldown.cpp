#include "economy/daily/Cooldown.h"

#include "engine/core/Number.h"
#include "platform/Device.h"

#include <algorithm>

static std::optional<DateTime> LastTurn(const char* key)
{
	const DateTime last = {NumberIn<std::int64_t>(Device::Get().preferences.GetText(key)).value_or(-1)};
	return last.ticks < 0 || last > DateTime::Of(9999, 1, 1) ? std::nullopt : std::optional(last);
}

int Cooldown::SecondsLeft() const
{
	const DateTime now = Device::Get().calendar.Now();
	const DateTime last = LastTurn(key).value_or(now);
	// A turn in the future was taken while the clock was wrong.
	if (last > now)
		Restart();
	return int(std::max(seconds - now.SecondsSince(std::min(last, now)), 0.0));
}

void Cooldown::Restart() const
{
	Device::Get().preferences.SetText(key, std::to_string(Device::Get().calendar.Now().ticks));
}

void Cooldown::StartIfMissing() const
{
	if (!LastTurn(key))
		Device::Get().preferences.SetText(key, std::to_string(Device::Get().calendar.Now().PlusDays(-7).ticks));
}
