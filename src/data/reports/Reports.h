#pragma once

// What the game tells its makers about how it is played: levels started, won and lost, videos, coins, items, and errors
// that were caught. Each call becomes one event of the analytics service. Nothing here can fail or disturb the game.
// Level numbers are sent with 100000 added.

#include "data/player/Items.h"

#include <string_view>

// An event is sent under the value's own name.
enum class GameEvents
{
	Init,
	GameStart,
	LevelStart,
	LevelComplete,
	LevelFailed,
	LevelRestart,
	GameRate,
	AdMob_Quest,
	AdMob_GetAward,
	AdMob_Quest_MoveBomb,
	AdMob_GetAward_MoveBomb,
	AdMob_Quest_AddMove3,
	AdMob_GetAward_AddMove3,
	AdMob_Quest_life1,
	AdMob_GetAward_life1,
	AdMob_Quest_PlayGmae,
	AdMob_GetAward_PlayGmae,
	AdMob_Quest_PassGmae,
	AdMob_GetAward_PassGmae,
	AdMob_Quest_ShopCoin,
	AdMob_GetAward_ShopCoin,
	AdMob_Quest_LuckySpin,
	AdMob_GetAward_LuckySpin,
	OpinionOpen,
	OpinionCancel,
	GooglePlusClose,
	SubmissionClose,
	GooglePlusClick,
	Use,
	AdMob_Quest_TGCoin,
};

enum class EventParams
{
	Version,
	Level,
	LevelUp,
	LevelOpend,
};

// With the level being played.
void LogEventCurrentLevel(GameEvents event);
void LogEventStringWithLevel(std::string_view event);
// With the highest opened level.
void LogEventOpenedLevel(GameEvents event);
void LogEventJustTimes(std::string_view event);

void LogEvent(GameEvents event, EventParams parameter, int value);
// Where an error was caught, and what it said.
void LogEventError(std::string_view place, std::string_view text);

void LogEvent_LevelUp(EventParams parameter, int value);
void LogEvent_EarnVirtual(int coins);
void LogEvent_SpendVirtual(int item, int coins);

// An item was used; an item was bought for coins.
void AnalyticsSendUse(int item);
void AnalyticsSendBuy(int item, int coins);
// "StartLevel", "FinishLevel" or "FailLevel"; nothing for any other key.
void SendDataAnalytics(std::string_view key);
