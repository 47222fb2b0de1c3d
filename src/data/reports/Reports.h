#pragma once

// What the game tells its makers about how it is played: levels started, won and lost, videos, coins, items, and errors
// that were caught. Each call becomes one event of the analytics service. Nothing here can fail or disturb the game.
// Level numbers are sent with 100000 added.

#include "data/player/Items.h"

#include <string_view>

// What events and their parameters are called.
namespace GameEvents {
constexpr const char* Init = "Init";
constexpr const char* GameStart = "GameStart";
constexpr const char* LevelStart = "LevelStart";
constexpr const char* LevelComplete = "LevelComplete";
constexpr const char* LevelFailed = "LevelFailed";
constexpr const char* LevelRestart = "LevelRestart";
constexpr const char* GameRate = "GameRate";
constexpr const char* AdMob_Quest = "AdMob_Quest";
constexpr const char* AdMob_GetAward = "AdMob_GetAward";
constexpr const char* AdMob_Quest_MoveBomb = "AdMob_Quest_MoveBomb";
constexpr const char* AdMob_GetAward_MoveBomb = "AdMob_GetAward_MoveBomb";
constexpr const char* AdMob_Quest_AddMove3 = "AdMob_Quest_AddMove3";
constexpr const char* AdMob_GetAward_AddMove3 = "AdMob_GetAward_AddMove3";
constexpr const char* AdMob_Quest_life1 = "AdMob_Quest_life1";
constexpr const char* AdMob_GetAward_life1 = "AdMob_GetAward_life1";
constexpr const char* AdMob_Quest_PlayGmae = "AdMob_Quest_PlayGmae";
constexpr const char* AdMob_GetAward_PlayGmae = "AdMob_GetAward_PlayGmae";
constexpr const char* AdMob_Quest_PassGmae = "AdMob_Quest_PassGmae";
constexpr const char* AdMob_GetAward_PassGmae = "AdMob_GetAward_PassGmae";
constexpr const char* AdMob_Quest_ShopCoin = "AdMob_Quest_ShopCoin";
constexpr const char* AdMob_GetAward_ShopCoin = "AdMob_GetAward_ShopCoin";
constexpr const char* AdMob_Quest_LuckySpin = "AdMob_Quest_LuckySpin";
constexpr const char* AdMob_GetAward_LuckySpin = "AdMob_GetAward_LuckySpin";
constexpr const char* OpinionOpen = "OpinionOpen";
constexpr const char* OpinionCancel = "OpinionCancel";
constexpr const char* GooglePlusClose = "GooglePlusClose";
constexpr const char* SubmissionClose = "SubmissionClose";
constexpr const char* GooglePlusClick = "GooglePlusClick";
constexpr const char* Use = "Use";
constexpr const char* AdMob_Quest_TGCoin = "AdMob_Quest_TGCoin";
} // namespace GameEvents

namespace EventParams {
constexpr const char* Version = "Version";
constexpr const char* Level = "Level";
constexpr const char* LevelUp = "LevelUp";
constexpr const char* LevelOpend = "LevelOpend";
} // namespace EventParams

// With the level being played.
void LogEventStringWithLevel(std::string_view event);
inline void LogEventCurrentLevel(std::string_view event)
{
	LogEventStringWithLevel(event);
}
// With the highest opened level.
void LogEventOpenedLevel(std::string_view event);
void LogEventJustTimes(std::string_view event);

void LogEvent(std::string_view event, const char* parameter, int value);
// Where an error was caught, and what it said.
void LogEventError(std::string_view place, std::string_view text);

void LogEvent_LevelUp(const char* parameter, int value);
void LogEvent_EarnVirtual(int coins);
void LogEvent_SpendVirtual(int item, int coins);

// An item was used; an item was bought for coins.
void AnalyticsSendUse(int item);
void AnalyticsSendBuy(int item, int coins);
// "StartLevel", "FinishLevel" or "FailLevel"; nothing for any other key.
void SendDataAnalytics(std::string_view key);
