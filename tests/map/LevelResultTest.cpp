// What a won level brings, and that all of it is written down at once.

#include "map/end/LevelResult.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/Keys.h"
#include "engine/core/World.h"
#include "platform/Device.h"

#include <gmock/gmock.h>

namespace {

struct Case
{
	const char* what;
	Standing before;
	PlayedLevel played;
	int stars;
	int newStars;
	int openedLevel;
	int coins;
	Award gifts;
};

TEST(LevelResult, FollowsFromHowThingsStoodAndHowTheLevelWasPlayed)
{
	const int last = LevelFactory::LastLevel();
	const Case cases[] = {
	    {"a first pass opens the next level", {.openedLevel = 6}, {6, 1499}, 1, 1, 7, 0, {}},
	    {"a star is won at exactly its score", {.openedLevel = 6}, {6, 1500}, 2, 2, 7, 0, {}},
	    {"three stars bring coins", {.openedLevel = 6}, {6, 3000}, 3, 3, 7, 5, {}},
	    {"a level can unlock two boosters", {.openedLevel = 9}, {9, 100}, 1, 1, 10, 0,
	        {{ItemId::Item2, 3}, {ItemId::Item7, 3}}},
	    {"the fifth booster opens before the fourth", {.openedLevel = 17}, {17, 100}, 1, 1, 18, 0,
	        {{ItemId::Item5, 3}, {ItemId::Item8, 3}}},
	    {"a better replay brings the stars that were missing", {.openedLevel = 60, .oldStars = 1}, {9, 3000}, 3, 2, 60,
	        5, {}},
	    {"a worse replay brings nothing", {.openedLevel = 60, .oldStars = 3}, {9, 100}, 1, 0, 60, 0, {}},
	    {"three stars pay only once", {.openedLevel = 60, .oldStars = 3}, {9, 9000}, 3, 0, 60, 0, {}},
	    {"behind the last level there is none", {.openedLevel = last}, {last, 2000}, 2, 2, last, 0, {}},
	};
	for (const Case& test : cases) {
		SCOPED_TRACE(test.what);
		const LevelResult result = ResultOf(test.before, test.played);
		EXPECT_EQ(result.stars, test.stars);
		EXPECT_EQ(result.newStars, test.newStars);
		EXPECT_EQ(result.openedLevel, test.openedLevel);
		EXPECT_EQ(result.firstPass, test.openedLevel != test.before.openedLevel);
		EXPECT_EQ(result.coins, test.coins);
		EXPECT_EQ(result.gifts, test.gifts);
	}
}

// The program may die right after the win: everything must have been stored by then.
TEST(LevelResult, IsKeptWhateverHappensNext)
{
	TestDevice device;
	const auto win = [](int level, int score) { return RecordWin({.level = level, .score = score}); };
	{
		World world;
		DataBase::Instance()->SaveOpendedLevel(4);
		DataBase::Instance()->SavePlayerCoin(100);
		win(4, 2000); // opens level 5 and its booster
		win(4, 3000); // the first three stars
		win(4, 1000);
		device->preferences.Flush();
	}
	World world;
	DataBase& data = *DataBase::Instance();
	EXPECT_EQ(data.openedLevel, 5);
	EXPECT_EQ(data.GetLevelStar(4), 3);
	EXPECT_EQ(data.GetLevelScore(4), 3000);
	EXPECT_EQ(data.playerCoin, 105);
	EXPECT_EQ(data.GetSingleBreaker(), 4);
	// And a first pass with three stars is paid once, too.
	win(5, 3000);
	win(5, 3000);
	EXPECT_EQ(data.playerCoin, 110);

	// Beyond the end of the map, the wins are counted.
	LevelFactory::MaxRandomLevel = 501;
	const int top = LevelFactory::MaxTopLevel;
	win(501, 100);
	LevelFactory::MaxRandomLevel = 0;
	// The next version of the game still knows them.
	device->versionCode++;
	Settings().InitPlayerPrefs();
	EXPECT_EQ(LevelFactory::MaxTopLevel, top + 1);
}

} // namespace
