#pragma once

// What the map, a level and its end hand to one another across a change of scene. Nothing of it is kept.

#include "engine/core/Vec.h"

struct Handover
{
	// From the map to a level, and back.
	int level = 0;         // chosen to be played
	int autoPopup = 0;     // the map opens this level's start window by itself
	int curPassLevel = -1; // just passed: the player's figure walks on from here
	int ReplayLevel = -1;
	Vec3 OldPos; // where that figure stands
	bool beginEffectOne = false;
	bool beginEffectTwo = false;
	bool beginEffectThree = false;
	int StarLevel = 0;

	// From one try of a level to the next.
	int AddMoveTimes = 0;
	int BuyMoveTimesCur = 0;
	int OneLevelFailCur = 0;
	int OneLevelFailId = 0;

	// Levels that play themselves, for testers.
	bool selfrunlevel = false;
	bool AutoRunLevel = false;
	bool AutoRunLevelTestPass = false;
	int LevelStart = 1;
	int LevelEnd = 10;
	int LevelLoop = 1;
	int LevelLoopCur = 0;
	int LevelFail = 1;
	int LevelFailCur = 0;
};
