#pragma once

// Videos watched today, by what they earn. So many a day earn something: Tuning has the limits.

#include "data/settings/Keys.h"
#include "data/settings/Stored.h"

namespace VideoCounts {

constexpr Stored AdsTimesFreegift{Keys::ads_times_freegift};
constexpr Stored AdsTimesShopcoin{Keys::ads_times_shopcoin};
constexpr Stored AdsTimesTG{Keys::ads_times_tgcoin}; // coins in the holiday offer

// On a new day they count from 0 again. The map asks for it all the time.
void OtherDayCheck();

} // namespace VideoCounts
