#pragma once

// The numbers by which the game is balanced. The template Logic/Base/BaseConfig gives them; the game only reads them,
// unless a tester turns a knob.

#include "engine/core/Vec.h"

#include <array>
#include <string>

struct Tuning
{
	// Levels and the map.
	int maxLevel = 100;
	// The map is pages of twenty levels in place of one long trail, and every start of a level costs a life.
	bool FixedPages = false;
	int buyMoveFreeLevel = 20; // up to this opened level, extra moves cost nothing
	int AddMoveTimesMax = 3;
	int AppraiseOpenLevel = 20;
	// Videos a day that earn the free gift, coins in the shop, and coins in the holiday offer.
	int AdsTimesFreegiftMax = 5;
	int AdsTimesShopcoinMax = 5;
	int AdsTimesTGMax = 5;

	// The piggy bank, the winning streak and the autumn gifts.
	int zhu_open = 50;
	int zhu_enough = 300; // coins with which the piggy bank can be opened
	std::array<int, 2> zhu_coin_num = {5, 10};
	int BuffWiningOpenLevel = 30;
	std::string BuffWiningStartTime;
	std::string BuffWiningEndTime;
	std::string ThanksgivingStartTime;
	std::string ThanksgivingEndTime;

	// How pieces fall.
	Vec3 drop_speed = {0, -4, 0};
	Vec3 drop_gravity = {0, -4, 0};
	Vec3 drop_gravity_springback = {0, 1.5f, 0};
	float drop_gravity_y = -4; // while levels play themselves
	float bounce_time = 0.3f;
	float bounce_height = 0.12f;
	float drop_speed_max = -15;
	// These the testers' panel shows, and no piece heeds them.
	bool drop_continuity = true;
	std::array<float, 5> drop_speed_springback = {0.3f, 0.2f, 0.1f, 0, 0};
	int drop_number_springback = 3;
	float drop_time_springback = 0.2f;

	int frame_number = 0; // in a second; 0 is 60
	int versionDebug = 0; // the build
};
