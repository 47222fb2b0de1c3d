#pragma once

// Videos watched today, by what they earn: the free gift, coins in the shop, coins in the holiday offer. So many a day
// earn something.

struct VideoCounts
{
	int AdsTimesFreegift = 0;
	int AdsTimesFreegiftMax = 5;
	int AdsTimesShopcoin = 0;
	int AdsTimesShopcoinMax = 5;
	int AdsTimesTG = 0;
	int AdsTimesTGMax = 5;

	void LoadAdsTimes();
	void SaveAdsTimes() const;
	// On a new day the videos count from 0 again. The map asks for it all the time.
	void OtherDayCheck();
};
