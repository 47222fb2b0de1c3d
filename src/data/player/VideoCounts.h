#pragma once

// Videos watched today, by what they earn. So many a day earn something.

#include "data/settings/Keys.h"
#include "data/settings/Stored.h"
#include "data/settings/Tuning.h"

struct VideoCount : Stored
{
	int Tuning::*most;

	using Stored::operator=;
	int Left() const;
};

namespace VideoCounts {

constexpr VideoCount AdsTimesFreegift{Stored(Keys::ads_times_freegift), &Tuning::AdsTimesFreegiftMax};
constexpr VideoCount AdsTimesShopcoin{Stored(Keys::ads_times_shopcoin), &Tuning::AdsTimesShopcoinMax};
// Coins in the holiday offer.
constexpr VideoCount AdsTimesTG{Stored(Keys::ads_times_tgcoin), &Tuning::AdsTimesTGMax};

// On a new day they count from 0 again. The map asks for it all the time.
void OtherDayCheck();

} // namespace VideoCounts
