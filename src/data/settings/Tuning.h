#pragma once

// The numbers by which the game is balanced. They stand in the template Logic/Base/BaseConfig and nowhere else. The
// game only reads them, unless a tester turns a knob.

#include "engine/core/Vec.h"

#include <array>
#include <string>

struct Tuning
{
	// Levels and the map.
	int maxLevel = 0; // the last one of the catalogue
	// The map is pages of twenty levels in place of one long trail, and every start of a level costs a life.
	bool FixedPages = false;
	int buyMoveFreeLevel = 0;  // up to this opened level, extra moves cost nothing
	int AddMoveTimesMax = 0;   // how often a level offers them
	int AppraiseOpenLevel = 0; // from this opened level on, the player is asked for a rating
	// Videos a day that earn the free gift, coins in the shop, and coins in the holiday offer.
	int AdsTimesFreegiftMax = 0;
	int AdsTimesShopcoinMax = 0;
	int AdsTimesTGMax = 0;

	// The piggy bank, the winning streak and the autumn gifts.
	int zhu_open = 0;                     // the opened level from which there is a piggy bank
	int zhu_enough = 0;                   // coins with which it can be opened
	std::array<int, 2> zhu_coin_num = {}; // the first is what each star of a win adds, the second is not used
	int BuffWiningOpenLevel = 0;          // the opened level from which wins in a row count
	// Both with a year, and the streak runs once; or both without one, and it runs every year, also over New Year.
	std::string BuffWiningStartTime;
	std::string BuffWiningEndTime;
	// With a year.
	std::string ThanksgivingStartTime;
	std::string ThanksgivingEndTime;

	// How pieces fall, in cells and seconds; down is negative. The names mislead.
	Vec3 drop_gravity;            // the speed at which a fall begins
	Vec3 drop_speed;              // what it gains in a second
	Vec3 drop_gravity_springback; // the highest speed
	float drop_speed_max = 0;     // and a limit to that
	float bounce_time = 0;        // how long a piece bounces as it lands
	float bounce_height = 0;      // and how high, after a fall at 30 cells a second
	float drop_gravity_y = 0;     // what a fall gains while levels play themselves
	// These the testers' panel shows, and no piece heeds them.
	bool drop_continuity = true;
	std::array<float, 5> drop_speed_springback = {};
	int drop_number_springback = 0;
	float drop_time_springback = 0;

	int frame_number = 0; // in a second; 0 is 60
	int versionDebug = 0; // the build
};
