// The gifts along the road: presents for passing a level, free turns at the wheel for coming to one.

#include "app/windows/WindowController.h"
#include "catalogue/LevelFactory.h"
#include "data/text/Localization.h"
#include "economy/daily/Cooldown.h"
#include "economy/daily/LuckyTurntableController.h"
#include "economy/OwnTables.h"
#include "economy/PaidOnce.h"
#include "economy/rewards/PageGifts.h"
#include "engine/ui/Input.h"
#include "engine/ui/ScrollList.h"
#include "map/end/LevelResult.h"

namespace {

// Plays the game from level to level and checks which reward windows come, how often, and what
// they add to the player's stock. The fixture puts its own gifts into the level table, and
// OwnTables restores the former tables afterwards. StandAt sets the starting level, and TakeAll
// goes to the map, takes what opens and returns the names. ExpectKept passes both to
// AfterEveryWrite, to repeat the check from each stored state.
struct LevelGifts : testing::Test, OwnTables
{
	LevelGifts()
	{
		// Item 9 is coins, so passing level 20 brings 50 coins and one each of items 1 and 7: the
		// 2 boosters that ExpectKept(20, 2) counts.
		tables.ChallengeLevelAwardList = {{1, 20, "9#50:1#1:7#1"}, {2, 40, "9#50:2#1:8#1"}};
		SetSeason({100}); // whose steps would come between
	}
};

const std::vector<int> Turns = {15, 35, 55};

// Whoever stands there has a free turn at the wheel for nothing but a gift.
void StandAt(UsedPhone& game, int level)
{
	game.data.AwardLevelList = Turns;
	game.data.SaveOpendedLevel(level);
	game.device->preferences.SetInt(Keys::is_pingfen_ok, 1);
	FreeSpinClock.Restart();
}

// To the map, where whatever opens by itself is taken, until the next level is offered or nothing more comes. Tells the
// names of the windows.
std::string TakeAll(UsedPhone& game)
{
	std::string windows;
	// Set here too, because the later games in ExpectKept start from stored files and come here
	// without StandAt.
	game.data.AwardLevelList = Turns;
	game.data.SevenDayIsOpened = true;
	game.world.LoadScene("LevelMap");
	for (int look = 0; look < 30; look++) {
		game.Seconds(0.3f);
		if (Phone::Shows("LevelStartWin(Clone)"))
			break;
		if (Phone::Shows("Gift(Clone)/CollectBtn")) {
			// Unlocked boosters and level gifts share one window, so only the title tells them
			// apart. It has to be read before Collect closes it.
			const bool isNew = Phone::Words("Gift(Clone)/Title/Label") == Localization::Get("IDS_COMMON_GIFT_NEW");
			windows += isNew ? "Booster " : "Gift ";
			game.Look("road-gift");
			game.Collect();
		} else if (Phone::Shows("LuckySpinPopup(Clone)")) {
			windows += "Wheel ";
			game.Look("road-wheel");
			// With one prize in all sectors, the result does not depend on where the wheel stops.
			The("LuckySpinPopup(Clone)")
			    .Get<LuckyTurntableController>()
			    ->Sectors.fill(LUCKY_SPIN_REWARDS::SINGLE_BREAKER_REWARD);
			game.Tap("FreeBtn");
			game.WaitFor([] { return Phone::Shows("TakeBtn"); });
			game.Tap("TakeBtn");
			game.Seconds(1);
			EXPECT_FALSE(Phone::Shows("FreeBtn")) << "one turn";
			game.Do("key back\nwait 40");
		}
	}
	return windows;
}

int Boosters()
{
	int count = 0;
	for (int item = ItemId::Item1; item <= ItemId::Item9; item++)
		count += Phone::Data().Stock(item);
	return count;
}

// Wins levels 9 to 40 and files the windows under the level just opened. So the gift for passing
// 20 is found at 21, but the wheel for coming to 15 at 15.
TEST_F(LevelGifts, EachComesOnceOnTheRoadFromLevel9To41)
{
	UsedPhone game;
	StandAt(game, 9);
	const Stock before = game.Owned();
	std::map<int, std::string> came;
	for (int level = 9; level < 41; level++) {
		RecordWin({.level = level, .score = 1000});
		if (const std::string windows = TakeAll(game); !windows.empty())
			came[level + 1] = windows;
	}
	EXPECT_EQ(came,
	    (std::map<int, std::string>{{10, "Booster "}, {15, "Wheel Booster "}, {18, "Booster "}, {20, "Booster "},
	        {21, "Gift "}, {24, "Booster "}, {35, "Wheel "}, {41, "Gift "}}));
	const Award unlocked = ReadAward("1#3:6#3:2#3:4#3:7#3:3#3:8#3:1001#1:1002#1");
	// What the unlocking presents bring is not in shown, so it is added by hand.
	EXPECT_EQ(game.Owned(), before + game.shown + unlocked);
	// Two wheel prizes of one entry each and two gifts of three entries each make 8.
	EXPECT_EQ(game.shown.size(), 2 + 2 * 3U);
}

TEST_F(LevelGifts, TheWayToTheNextLevelLeadsOverThem)
{
	UsedPhone game;
	StandAt(game, 20);
	game.data.SevenDayIsOpened = true;
	game.Enter(20);
	game.EndLevel(true);
	game.Tap("NextBtn");
	game.WaitForWindow("Gift(Clone)");
	game.Look("road-next");
	EXPECT_EQ(AwardText(game.shown), tables.ChallengeLevelAwardList.front().itemList);
	game.Collect();
	game.WaitForWindow("LevelStartWin(Clone)");
	EXPECT_EQ(LevelFactory::CurrentLevel, 21);
}

// Wins that level, and closes the game at any moment from then on: the next run brings as many boosters as this one.
void ExpectKept(int level, int boosters)
{
	SCOPED_TRACE(level);
	int before = 0;
	AfterEveryWrite(
	    [&](UsedPhone& game) {
		    StandAt(game, level);
		    before = Boosters();
	    },
	    [&](UsedPhone& game) {
		    RecordWin({.level = level});
		    TakeAll(game);
	    },
	    [&](UsedPhone& game) {
		    // A game that ended before the win was stored owes nothing yet, so the count must then
		    // be unchanged.
		    const bool won = game.data.openedLevel > level;
		    // The second visit would reveal a gift that is paid again.
		    for (int visit = 0; visit < 2; visit++) {
			    TakeAll(game);
			    EXPECT_EQ(Boosters(), before + (won ? boosters : 0));
		    }
	    });
}

TEST_F(LevelGifts, WaitForWhoeverClosesTheGameBeforeTakingThem)
{
	// The one added to the three is the wheel's prize.
	ExpectKept(14, 3 + 1); // level 15 unlocks three more
	ExpectKept(20, 2);
}

TEST_F(LevelGifts, NothingWaitsForWhoeverHasPassedThemBefore)
{
	UsedPhone game;
	StandAt(game, 40);
	EXPECT_EQ(TakeAll(game), "");
	EXPECT_FALSE(PageGifts::IsLeft(20) || PageGifts::IsLeft(35));
	// Level 40 is open but not yet won, so its gift is still ahead.
	EXPECT_TRUE(PageGifts::IsLeft(40) && PageGifts::IsLeft(55));
}

TEST_F(LevelGifts, AMarkTellsWhatALevelAheadBrings)
{
	UsedPhone game;
	for (const auto& [level, mark] : {std::pair(18, "3/Gift"), std::pair(33, "8/Gift")}) {
		SCOPED_TRACE(level);
		StandAt(game, level);
		game.OpenMap();
		game.Look("road-" + std::to_string(level));
		game.Tap(mark);
		game.Look("road-tip-" + std::to_string(level));
		EXPECT_TRUE(Phone::Shows("ChallengeLevelAwardShow"));
		game.Do(level == 18 ? "tap 270 800\nwait 2" : "key back\nwait 2");
		EXPECT_FALSE(Phone::Shows("ChallengeLevelAwardShow"));
		EXPECT_FALSE(WindowController::Topmost());
	}
}

TEST_F(LevelGifts, WhoMovesTheMapSendsATipAway)
{
	UsedPhone game;
	StandAt(game, 18);
	game.OpenMap();
	const auto* map = The("Canvas/Map").Get<ScrollList>();
	const std::function<void()> ways[] = {[&] { game.Do("swipe 270 800 270 760"); },
	    [] {
		    Input::Wheel({270, 500}, 1);
	    }};
	// Both ways use the same map, so the tip is opened anew and the offset measured afresh for
	// each.
	for (const auto& move : ways) {
		game.Tap("3/Gift");
		ASSERT_TRUE(Phone::Shows("ChallengeLevelAwardShow"));
		const float before = map->Offset().y;
		move();
		game.Seconds(1);
		EXPECT_FALSE(Phone::Shows("ChallengeLevelAwardShow"));
		EXPECT_GT(std::abs(map->Offset().y - before), 20);
	}
}

// A level's number stands for its gift.
TEST_F(LevelGifts, NoLevelHasTwo)
{
	// Puts back the tables the fixture changed, as this check is about the loaded ones. StandAt is
	// not called, since it would replace the list of levels with Turns.
	tables = before;
	UsedPhone game;
	for (const int level : game.data.AwardLevelList)
		EXPECT_TRUE(PageGifts::Of(level).empty()) << level;
}

} // namespace
