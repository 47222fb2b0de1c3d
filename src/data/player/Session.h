#pragma once

// What screens tell one another while the game runs, across every change of scene. Nothing of it is kept. What is the
// player's goes with them when somebody else's turn comes (DataBase::TakeTurns).

#include "data/player/EventProgress.h"
#include "data/settings/Settings.h"
#include "engine/core/Vec.h"

#include <array>

// Levels that play themselves, for testers. Each start of such a run sets all of it.
struct LevelRun
{
	bool AutoRunLevel = false;
	bool AutoRunLevelTestPass = false; // it only passes through
	int LevelStart = 1;
	int LevelEnd = 10;
	int LevelLoop = 1; // rounds
	int LevelLoopCur = 0;
	int LevelFail = 1; // tries of each level
	int LevelFailCur = 0;

	bool IsTestRun() const { return AutoRunLevel || AutoRunLevelTestPass; }
};

struct Program : LevelRun
{
	bool LoadingOnce = true; // the start screen has not done its work yet
	bool LoadingMapOk = true;

	// Advertising.
	int AdmobInitLevel = 10; // opened levels from which ads are fetched, and shown
	int AdOpenLevel = 11;
	bool AdmobIsInit = false;

	bool selfrunlevel = false; // a tester watches: how each level went is written down
};

struct Session : EventGains
{
	float AdScore = 0; // grows with every level that is played, until an advertisement comes
	// What was drawn last as a prize.
	int AwardItemId = 0;
	int AwardItemNum = 0;

	// Chosen for the next level: the start boosters (Item7 to Item9), and two pieces for a video.
	std::array<bool, 3> beginChoose{};
	bool beginChooseAds = false;
	int FriendSpineId = 0; // the companion
	int EnergyBallChoose() const { return Settings::SkillIconChange(FriendSpineId); }

	// From the map to a level, and back.
	int autoPopup = 0;     // the map opens this level's start window by itself
	int curPassLevel = -1; // just passed: the player's figure walks on from here
	Vec3 OldPos;           // where that figure stands

	// From one try of a level to the next.
	int AddMoveTimes = 0;    // more moves for a video
	int BuyMoveTimesCur = 0; // and for coins
	int OneLevelFailCur = 0; // losses in a row
	int OneLevelFailId = 0;  // of this level

	// What the last level brought, for the map to show.
	bool IsPassMaxLevel = false; // the next level's start window is still to open
	int PassLevelAddStarNum = 0;
	int zhuCoinCurAdd = 0;
	bool BuffWiningAdd = false; // the streak has grown
	int BuffWiningTemp = 0;     // the streak itself, while a level is played

	// The map.
	int ChooseMap = 1;             // its page, where the pages are fixed
	bool SevenDayIsOpened = false; // the daily gift opens by itself once in a run
	bool IsShowCoinEffect = false; // offered: keeps the shop open
	int FbFirstLoadingGetGold = 100;

	// Hard levels.
	float HardLevelListPosY = 0;
	bool IsOpenHardLevel = false; // offered

	int StarLevel = 0; // given to the game by its player

	static constexpr int LevelsOnPage = 20;
	static int MapOfLevel(int level) { return (level - 1) / LevelsOnPage + 1; }
	// The last level on a page of the map.
	static int GetMapMaxLevel(int page) { return page * LevelsOnPage; }
};
