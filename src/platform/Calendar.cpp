/*
 * Keeps two times: Now reads the device's clock, Moment counts on from the start by the time since
 * boot.
 */
#include "platform/Calendar.h"

#include <ctime>

static std::int64_t TicksOf(clockid_t clock)
{
	std::timespec time{};
	clock_gettime(clock, &time);
	// A tick is 100 nanoseconds.
	return time.tv_sec * DateTime::TicksPerSecond + time.tv_nsec / 100;
}

static UniversalTime DeviceTime()
{
	return {UniversalTime::Start1970 + TicksOf(CLOCK_REALTIME)};
}

// At 12:00, two hours after boot, this is 10:00; Moment adds the time since boot again.
Calendar::Calendar() : switchedOn{DeviceTime().ticks - TicksOf(CLOCK_BOOTTIME)} {}

DateTime Calendar::Now() const
{
	return (fixed ? fixed->PlusSeconds(corrected) : DeviceTime()).Local();
}

UniversalTime Calendar::Moment() const
{
	return fixed.value_or(UniversalTime{switchedOn.ticks + TicksOf(CLOCK_BOOTTIME)});
}

void Calendar::Set(DateTime now)
{
	fixed = now.Universal();
	corrected = 0;
}
