#pragma once

// What the game tells its makers about how it is played: levels started, won and lost, videos, coins, items, and errors
// that were caught. Each call becomes one event of the analytics service. Nothing here can fail or disturb the game.
// Level numbers are sent with 100000 added.

#include "data/player/Items.h"

#include <string_view>

namespace GameEvents {
constexpr const char* Init = "Init";
constexpr const char* LevelStart = "LevelStart";
constexpr const char* LevelComplete = "LevelComplete";
constexpr const char* LevelFailed = "LevelFailed";
constexpr const char* AdMob_Quest = "AdMob_Quest";
constexpr const char* OpinionOpen = "OpinionOpen";
constexpr const char* OpinionCancel = "OpinionCancel";
constexpr const char* GooglePlusClose = "GooglePlusClose";
constexpr const char* SubmissionClose = "SubmissionClose";
constexpr const char* GooglePlusClick = "GooglePlusClick";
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

void LogEvent_LevelUp(const char* parameter, int level);
void LogEvent_EarnVirtual(int coins);
void LogEvent_SpendVirtual(int item, int coins);

// An item was used; an item was bought for coins.
void AnalyticsSendUse(int item);
void AnalyticsSendBuy(int item, int coins);
