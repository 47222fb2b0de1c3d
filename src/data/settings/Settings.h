#pragma once

// The game's settings, and what screens tell one another across a change of scene: the level chosen on the map,
// counters of the level being played, today's videos. Most values are given by the template Logic/Base/BaseConfig, some
// are read from the preferences. In the running game this is BaseConfig::Instance().

#include "data/player/Lives.h"
#include "engine/core/Vec.h"

#include <array>
#include <string>
#include <string_view>
#include <vector>

struct Activity;

class Settings : public Lives
{
public:
	// Levels and the map.
	int maxLevel = 100;
	int totalCount = 50;
	int level = 0;         // chosen to be played
	int autoPopup = 0;     // the map opens this level's start window by itself
	int curPassLevel = -1; // just passed: the player's figure walks on from here
	int ReplayLevel = -1;
	Vec3 OldPos; // where that figure stands
	int challengeAwardId = 0;
	int buyMoveFreeLevel = 20; // up to this opened level, extra moves cost nothing
	int AppraiseOpenLevel = 20;
	int beginFiveMovesLevel = 0;
	int beginRainbowLevel = 0;
	int beginBombBreakerLevel = 0;
	bool beginEffectOne = false;
	bool beginEffectTwo = false;
	bool beginEffectThree = false;
	int maxLifeAdd = 0; // extra lives during a season

	// Events and offers.
	std::string registerDateTime;
	std::string seasonOpenDateTime;
	int SevenDayId = 0;
	int SevenDayIsGet = 0;
	std::string LastSevenDayTime;
	bool SevenDayIsOpened = false;
	int EndlessGetId = 0;
	int ActivityGiftId = 0;
	const Activity* ActivityInfo = nullptr; // the event whose window is open
	int zhu_open = 50;
	std::array<int, 3> zhu_coin_list = {0, 300, 600};
	std::array<int, 2> zhu_coin_num = {5, 10};
	int buffwining_open = 60;
	std::string alreadyBuyId;
	std::string Item18EndTime; // of the double buff
	int Item18EndTimeInt = 0;  // seconds that are left of it
	float RefreshTime = 0;

	// Videos watched today, and how many a day earn something.
	int AdsTimesFreegift = 0;
	int AdsTimesFreegiftMax = 5;
	int AdsTimesShopcoin = 0;
	int AdsTimesShopcoinMax = 5;
	int AdsTimesTG = 0;
	int AdsTimesTGMax = 5;
	int PrivacyPolicyOK = 0;

	// The level being played.
	int AddMoveTimes = 0;
	int AddMoveTimesMax = 3;
	int BuyMoveTimesCur = 0;
	int OneLevelFailCur = 0;
	int OneLevelFailId = 0;

	// The player's profile.
	std::string UserNameShow;
	int UserHeadId = 0;
	int UserHeadSideId = 0;
	bool ChooseIconIsLock = false;
	bool ChooseSideIsLock = false;
	int StarLevel = 0;

	// Display and speed.
	float speed_multiple = 1;
	int powersavingmode = 0;
	int frame_number = 0; // 0 is 60

	// How pieces fall.
	Vec3 drop_speed = {0, -4, 0};
	Vec3 drop_gravity = {0, -4, 0};
	Vec3 drop_gravity_all = {0, -4, 0};
	Vec3 drop_gravity_springback = {0, 1.5f, 0};
	float drop_gravity_y = -4;
	bool drop_continuity = true;
	float bounce_time = 0.3f;
	float bounce_height = 0.12f;
	float drop_speed_max = -15;
	std::array<float, 5> drop_speed_springback = {0.3f, 0.2f, 0.1f, 0, 0};
	int drop_number_springback = 3;
	float drop_time_springback = 0.2f;

	// For testers: the build, and levels that play themselves.
	int versionDebug = 0;
	bool selfrunlevel = false;
	bool AutoRunLevel = false;
	bool AutoRunLevelTestPass = false;
	int LevelStart = 1;
	int LevelEnd = 10;
	int LevelLoop = 1;
	int LevelLoopCur = 0;
	int LevelFail = 1;
	int LevelFailCur = 0;

	std::vector<std::string> PenguinStandList = {
	    "PenguinS_1x1", "PenguinS_1x2", "PenguinS_2x2", "PenguinS_2x3", "PenguinS_3x3", "PenguinS_3x5", "PenguinS_3x6"};
	std::vector<std::string> PenguinLieList = {"PenguinL_2x1", "PenguinL_3x2", "PenguinL_5x3", "PenguinL_6x3"};
	std::vector<std::string> CurtainList = {"Curtain33", "Curtain44", "Curtain55", "Curtain23", "Curtain35",
	    "Curtain49", "Curtain94", "Curtain53", "Curtain32", "Curtain36"};

	// Reads what the preferences hold of all this.
	void InitPlayerPrefs();
	// The preferences were wiped for another player: nothing of the former one stays in memory either.
	void ForgetPlayer();

	// The map starts: on a new day the videos count from 0 again.
	void OtherDayCheck();
	void SaveAdsTimes() const;

	// The double buff: events count twice while it lasts.
	void AddItem18EndTime(int minutes);
	void SetItem18EndTimeInt();
	bool GetItem18EndTimeInt() const { return Item18EndTimeInt > 0; }
	// Once a frame.
	void CountDoubleBuff();

	int GetMaxLife() const { return maxLife + maxLifeAdd; }
	// Season head icons and frames, as the player owns them, earn extra lives while the season runs.
	void SetMaxLifeAdd(bool seasonRuns, std::string_view seasonIds);

	static int SkillIconChange(int id) { return id < 10 ? id : id % 10; }
	static int SkillInfoChange(int id) { return SkillIconChange(id); }
	// Where the picture of a goal stands in the template's list; a name that is no goal counts as "blue".
	static int TargetIndex(std::string_view goal);
};
