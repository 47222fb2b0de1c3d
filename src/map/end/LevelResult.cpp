/*
 * Works out the stars, coins and gifts of a won level, and then saves them. RecordWin reads the
 * player's standing, lets ResultOf judge the win against that copy, and goes through the saves
 * with the result in hand. The standing has to be read before the first save, since new stars and
 * a first pass are measured against it.
 */
#include "map/end/LevelResult.h"

#include "data/player/DataBase.h"
#include "data/player/UnrecordedWin.h"
#include "data/reports/Reports.h"
#include "data/settings/BaseConfig.h"
#include "economy/events/BuffWiningManager.h"
#include "economy/events/PiggyBank.h"
#include "economy/events/season/Season.h"
#include "economy/events/weekly/WeeklyCollection.h"
#include "economy/rewards/GiftController.h"
#include "economy/rewards/PageGifts.h"
#include "engine/core/Log.h"
#include "hud/BoosterBar.h"
#include "level/LevelDesign.h"
#include "platform/Device.h"

#include <algorithm>

namespace {

constexpr int GiftCount = 3;

// The place in the unlock table picks the item: a level found second in UnlockLevels gives Item1 +
// 1, three of it. A level in neither table gives an empty award.
Award GiftsOf(int opened)
{
	Award gifts;
	const auto add = [&](const auto& levels, int firstItem) {
		const auto found = std::find(levels.begin(), levels.end(), opened);
		if (found != levels.end())
			gifts.push_back({firstItem + static_cast<int>(found - levels.begin()), GiftCount});
	};
	add(BoosterBar::UnlockLevels, ItemId::Item1);
	add(Player::BeginBoosterUnlockLevels, ItemId::Item7);
	return gifts;
}

} // namespace

LevelResult ResultOf(const Standing& before, const PlayedLevel& played)
{
	LevelResult result;
	result.stars = StarsFor(played.score, played.twoStars, played.threeStars);
	result.score = std::min(played.score, MostScore);
	result.newStars = std::max(result.stars - before.oldStars, 0);
	// Going from 2 old stars to 3 brings the coins; playing again with 3 old stars brings 0.
	result.coins = result.stars == 3 && before.oldStars < 3 ? Player::CoinsForThreeStars : 0;
	result.openedLevel = before.openedLevel;
	// On the last level nothing further opens, so a win there is no first pass and brings no
	// gifts.
	result.firstPass = played.level == before.openedLevel && before.openedLevel < LevelFactory::LastLevel();
	// The increment comes first, so passing level 7 looks up the gifts of level 8.
	if (result.firstPass)
		result.gifts = GiftsOf(++result.openedLevel);
	return result;
}

LevelResult RecordWin(const PlayedLevel& played)
{
	UnrecordedWin::Strike();
	WeeklyCollection::KeepPieces();
	DataBase& data = *DataBase::Instance();
	const Standing before{.openedLevel = data.openedLevel, .oldStars = data.scores.GetLevelStars(played.level)};
	LevelResult result = ResultOf(before, played);

	// Not tied to firstPass, so it also runs for a win on the last level.
	if (played.level == before.openedLevel) {
		LevelFactory::UnlockELevelffect = played.level;
		PageGifts::Win(played.level);
	}
	if (result.firstPass) {
		LogEvent_LevelUp(EventParams::LevelUp, played.level);
		data.curPassLevel = played.level;
		// First of all: what follows looks at the opened level.
		data.SaveOpendedLevel(result.openedLevel);
		if (played.level == 1)
			data.SaveFirstLoading(1);
		GrantAward(result.gifts);
		GiftController::IntroduceLater(result.gifts);
		PiggyBank::Fill(result.stars);
		BuffWiningManager::AddWin();
		data.IsPassMaxLevel = true;
	}
	if (result.coins > 0)
		data.SavePlayerCoin(result.coins);
	// At the end of the road, every level that is won there counts as a new one.
	if (played.level == before.openedLevel || played.byChance)
		Season::AddShell();
	if (played.byChance) {
		Device::Get().preferences.Delete(Keys::drawn_level);
		// The count goes up inside this log call, and SetInt below stores the raised number.
		Log::Info("MaxTopLevel:" + std::to_string(++LevelFactory::MaxTopLevel));
		Device::Get().preferences.SetInt(Keys::TopVersion, LevelFactory::MaxTopLevel);
	}
	data.PassLevelAddStarNum = result.newStars;
	data.SaveLevelStatistics(played.level, result.score, result.stars);
	return result;
}
