#include "hud/LevelRecords.h"

#include "board/MainGamePlay.h"
#include "data/save/GameUtil.h"
#include "level/Level.h"

#include <algorithm>

void LevelRecords::Begin(const LevelStart& start)
{
	std::string key = GameUtil::TimeNowToString();
	std::ranges::replace_if(
	    key, [](char c) { return c == ':' || c == '/' || c == ' '; }, '.');
	const std::string level = std::to_string(start.level);
	const std::array<int, 4> items = {start.twoLines, start.threeMoves, start.areaBomb, 0};
	UserLevelStart = UserStartData("Start", "Start", key, level, items);
	UserLevelEnd = {{.message = "End", .level = level}, key};
	UserPause = {{.message = "Pause", .level = level}, key};
}

void LevelRecords::End(const char* type, const MainGamePlay& board, std::span<const int> uses)
{
	const Level& level = *board.level;
	const std::array<int, 3> targets = {
	    level.BananaCount > 0 ? level.BananaLeftAll : level.GoalAt(0).left, level.GoalAt(1).left, level.GoalAt(2).left};
	std::array<int, 8> items{};
	std::ranges::copy(uses.first(std::min(uses.size(), items.size())), items.begin());
	const int stars = StarsFor(board.Score, level.Score2Star, level.Score3Star);
	UserLevelEnd.SetUserEndData(
	    type, "0", std::to_string(stars), std::to_string(std::clamp(board.Score, 0, MostScore)), targets, items);
}
