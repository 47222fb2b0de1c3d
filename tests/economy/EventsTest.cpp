// The live events on the map, by touch.

#include "app/windows/NotificationCenter.h"
#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/Counters.h"
#include "data/player/UnrecordedWin.h"
#include "data/player/VideoCounts.h"
#include "data/text/Localization.h"
#include "economy/ads/AdsFactory.h"
#include "economy/daily/RedDots.h"
#include "economy/events/ActFactory.h"
#include "economy/events/challenges/Challenges.h"
#include "economy/events/challenges/HardLevelButtonControl.h"
#include "economy/events/challenges/HardLevelControl.h"
#include "economy/events/challenges/HardLevelMoreControl.h"
#include "economy/events/EventCalendar.h"
#include "economy/events/season/Season.h"
#include "economy/events/weekly/CandyCollectItemList.h"
#include "economy/events/weekly/EndlessTiers.h"
#include "economy/events/weekly/WeeklyCollection.h"
#include "economy/OwnTables.h"
#include "economy/PaidOnce.h"
#include "economy/rewards/ActLevelGiftController.h"
#include "economy/rewards/PageGifts.h"
#include "engine/draw/Image.h"
#include "engine/draw/Layout.h"
#include "engine/sound/Audio.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollList.h"
#include "Errors.h"
#include "map/end/LevelResult.h"
#include "map/world/MapController.h"
#include "Phone.h"

#include <gtest/gtest.h>

namespace {

// The tests share one pattern: put the player's state into data, store or tables, open the map,
// touch it, and compare windows and stock. The tables are the test's own, so the numbers set in
// the constructor explain the counts that are expected below.
struct Events : testing::Test, UsedPhone, OwnTables
{
	// On a Monday in the time of the autumn gifts, for a player who is not asked anything.
	Events()
	{
		device->calendar.Set(DateTime::Of(2023, 10, 16, 12));
		store.SetInt(Keys::is_pingfen_ok, 1);
		data.SevenDayIsOpened = true;
		// Each number is what that floor needs by itself, not a running total. 50 pieces fill 15
		// and 30 and leave 5, which the meter shows as 5/45.
		SetSteps("collect21", {15, 30, 45, 60});
		SetSteps("collect22", {2});
		// These are running totals, unlike the floors above. 13 shells have passed the step at 12
		// and stand at 1 of the 5 that lead to 17.
		SetSeason({0, 2, 5, 8, 12, 17});
	}
	// From a level that has gathered so many hearts.
	void ReturnToMap(int hearts)
	{
		world.LoadScene("LevelMap");
		Frames(1);
		data.CurRedCandyAddNum = hearts;
		WeeklyCollection::KeepPieces();
		Frames(1);
	}
	// The half second lets the window finish closing before the next touch.
	void Back()
	{
		Do("key back");
		Seconds(0.5f);
	}
	// The buttons of the map's two edges, from above.
	static std::string Buttons()
	{
		std::string names;
		for (const char* edge : {"Canvas/DailyRewards", "Canvas/Right", "Canvas/Weekly"})
			for (const Object* button : The(edge).Children())
				if (button->IsShown() && button->Get<Layout>())
					names += (names.empty() ? "" : " ") + button->Name();
		return names;
	}

	Preferences& store = device->preferences;
};

TEST_F(Events, ButtonsComeByTheirRulesAndNeverTouch)
{
	const std::pair<int, const char*> levels[] = {
	    {3, ""},
	    {5, "Daily Shop"},
	    {10, "Daily Wheel FreeGift Shop"},
	    {12, "Daily Wheel FreeGift Shop Gift Progress"},
	    {30, "Daily Wheel FreeGift Shop Gift Season Progress"},
	    {50, "Daily Wheel FreeGift Shop Gift Season Piggy River Progress"},
	};
	device->calendar.Set(DateTime::Of(2024, 3, 4));
	// The calendar has just jumped by months, so the opening time that was kept for the season is
	// dropped.
	store.Delete(Keys::open_season_date_time);
	for (const auto& [level, buttons] : levels) {
		data.SaveOpendedLevel(level);
		Season::AddShell();
		OpenMap();
		EXPECT_EQ(Buttons(), buttons) << level;
	}

	// Both this event and the streak end at the first moment of March 5, one day after the date
	// set above. Advancing by exactly a day therefore lands on the end itself, which no longer
	// belongs to them.
	config.ThanksgivingEndTime = "2024/03/05 00:00:00";
	config.BuffWiningStartTime = "3/1";
	config.BuffWiningEndTime = "3/5";
	data.SaveBuffWining(2);
	data.ItemsUpdate(ItemId::DoubleBuff, 30);
	StartAds();
	OpenMap();
	Look("map-full");
	std::vector<std::pair<std::string, Box>> boxes;
	for (const char* group : {"Canvas/DailyRewards", "Canvas/Right", "Canvas/Weekly", "Canvas/Bottom"}) {
		for (const Object* button : The(group).Children()) {
			const Box own = Layout::BoxOf(*button);
			// The corners are taken to world space, since buttons of different groups have
			// different parents and their own boxes cannot be compared.
			const Box box = {button->ToWorld(own.from).Flat(), button->ToWorld(own.to).Flat()};
			if (!button->IsShown() || own.Size() == Vec2())
				continue;
			// Two boxes overlap only if each begins before the other ends, on both axes. Each new
			// box is held against those before it, so every pair is compared once.
			for (const auto& [name, other] : boxes)
				EXPECT_FALSE(box.from.x < other.to.x && other.from.x < box.to.x && box.from.y < other.to.y &&
				    other.from.y < box.to.y)
				    << name << " and " << button->Name();
			boxes.emplace_back(button->Name(), box);
		}
	}
	// Without this count the loop would also pass if it had found no buttons at all.
	EXPECT_EQ(boxes.size(), 15u);

	device->calendar.Advance(Day);
	Seconds(1.1f);
	EXPECT_FALSE(Shows("Right/Streak") || Shows("Right/Autumn"));
}

TEST_F(Events, EveryWindowOfTheMapOpensOnceAndGoesWithTheBackKey)
{
	OpenMap();
	for (const std::string_view name : MapController::WindowNames()) {
		MapController::instance->OpenWindow(name);
		// A second request for a window that is open must be refused, or one back key would not be
		// enough to leave it.
		EXPECT_FALSE(MapController::instance->OpenWindow(name)) << name;
		Seconds(0.5f);
		ASSERT_TRUE(WindowController::Topmost()) << name;
		Look(std::string(name));
		Back();
		ASSERT_FALSE(WindowController::Topmost()) << name;
	}
	EXPECT_TRUE(MapController::instance->IsAtRest());
}

TEST_F(Events, BadgesTellWhatWaits)
{
	// Three of the day's five videos are used, so the badge says 2 once there are ads and 5 again
	// on the next day.
	VideoCounts::AdsTimesFreegift = 3;
	OpenMap();
	EXPECT_TRUE(Shows("Wheel/Dot"));
	EXPECT_FALSE(Shows("FreeGift/Dot") || Shows("Shop/Dot") || Shows("Autumn/Dot") || Shows("Daily/Dot"));
	StartAds();
	store.SetText(Keys::string_seven_day_date, "2023/10/16");
	// Nothing tells the badges that the store has changed; they look for themselves, and a little
	// over a second is enough for that.
	Seconds(1.1f);
	EXPECT_EQ(Words("FreeGift/Dot/Red/Number"), "2");
	EXPECT_EQ(Words("Shop/Dot/Red/Number"), "5");
	EXPECT_EQ(Words("Autumn/Dot/Red/Number"), "5");
	EXPECT_TRUE(Shows("Daily/Dot"));

	// Both waits start at this moment, so neither the free gift nor the day's free turn is ready.
	for (const char* clock : {"LastFreeGiftTimeTicks", "LastFreeTurnTimeTicks"})
		store.SetText(clock, std::to_string(device->calendar.Moment().ticks));
	Seconds(1.1f);
	EXPECT_FALSE(Shows("Wheel/Dot") || Shows("FreeGift/Dot"));
	EXPECT_EQ(Words("FreeGift/Wait"), "00:10");
	// A turn won by playing lights the wheel's badge although the day's own turn is still waiting.
	PageGifts::Win(data.AwardLevelList.front() - 1);
	Seconds(1.1f);
	EXPECT_TRUE(Shows("Wheel/Dot")) << "a level has brought a turn";
	device->calendar.Advance(Day);
	Seconds(1.1f);
	EXPECT_EQ(Words("FreeGift/Dot/Red/Number"), "5") << "though the game was left open";
}

// The order is collection, gift, piggy bank, season pass and start window, and each waits for the
// one before. The stock is ahead of them all: the gifts are owned before the first window appears.
TEST_F(Events, AWonLevelComesHomeOneThingAfterTheOther)
{
	data.SaveOpendedLevel(62);
	data.scores.CompletePassedLevels(62);
	// With one shell in the store, the win of level 62 reaches the step at 2, which is cell 1 of
	// the pass.
	data.addCollectItenNum(Season::Shell, 1);
	OpenMap();
	data.ItemsUpdate(ItemId::DoubleBuff, 30);
	RecordWin({.level = 62, .score = 3000});
	const Stock before = Owned();
	// The 25 hearts count twice under the double buff. 50 pieces fill the floors of 15 and 30, so
	// two awards are due and 5 of 45 remain.
	ReturnToMap(25);
	const std::map<int, ActivityStep>& steps = tables.ActivityInfoList.at("collect21");
	const Award floors = ReadAward(steps.at(0).award + ":" + steps.at(1).award);
	EXPECT_EQ(Owned(), before + floors) << "before anything is shown";

	WaitForWindow("CandyCollectAward(Clone)");
	EXPECT_EQ(Words("Body/Number"), "+25");
	Seconds(1.3f);
	Look("weekly-doubled");
	EXPECT_EQ(Words("Body/Number"), "+50");
	// The meter still stands where it was before the level, as the pieces have yet to arrive.
	EXPECT_EQ(Words("Meter/Count"), "0/15");
	WaitForWindow("Gift(Clone)");
	EXPECT_EQ(shown, (Award{{ItemId::Gold, 30}})) << "the coins of two floors are one card";
	EXPECT_EQ(Words("Meter/Count"), "5/45");
	Seconds(3);
	EXPECT_EQ(Words("Piggy/Tag/Time"), "0") << "the rest waits for the reward window";
	Collect();

	WaitForWindow("SeasonPopup(Clone)");
	EXPECT_EQ(Words("Piggy/Tag/Time"), std::to_string(3 * config.zhu_coin_num.front()));
	EXPECT_TRUE(Shows("Cell 1/Free/Lock"));
	Seconds(1.2f);
	Look("season-step");
	EXPECT_TRUE(Shows("Cell 1/Free/Waits") && !Shows("Cell 1/Extra"));
	EXPECT_FALSE(Shows("LevelStartWin(Clone)"));
	Back();
	WaitForWindow("LevelStartWin(Clone)");
	Look("start-doubled");
	EXPECT_EQ(Words("LevelStartWin(Clone)/Double/Badge/Time"), "30:00");
	EXPECT_EQ(LevelFactory::CurrentLevel, 63);
}

// The win of level 62 brings the second shell and so reaches a step. The win of level 63 brings
// none to the next step at 5, so the start window must come at once instead of the pass.
TEST_F(Events, ThePassOpensOnceForEachStepHoweverSoonItIsClosed)
{
	data.SaveOpendedLevel(62);
	data.scores.CompletePassedLevels(62);
	data.addCollectItenNum(Season::Shell, 1);
	for (const auto& [level, window] : {std::pair(62, "SeasonPopup(Clone)"), {63, "LevelStartWin(Clone)"}}) {
		RecordWin({.level = level, .score = 3000});
		world.LoadScene("LevelMap");
		Frames(2);
		// The back key follows as soon as a window is there, without letting it finish opening.
		// Even so the pass must count as seen.
		WaitFor([] { return WindowController::Topmost(); });
		EXPECT_EQ(WindowController::Topmost()->object->Name(), window) << "after level " << level;
		Do("key back");
	}
}

// Fifteen hearts fill the first floor, whose 10 coins are owned but not yet shown when the shop is
// opened. The shop must count them: 10 and the 30 added here make 40. The gift's window holds back
// until the shop is closed.
TEST_F(Events, TheShopsCoinsCountWhileAGiftStillWaitsForTheMap)
{
	OpenMap();
	ReturnToMap(15);
	WaitForWindow("CandyCollectAward(Clone)");
	Tap("Top/Coins");
	data.ItemsUpdate(ItemId::Gold, 30);
	Seconds(2);
	EXPECT_EQ(Words("ShopWin(Clone)/Coins/Count"), "40");
	EXPECT_FALSE(Shows("Gift(Clone)"));
	Back();
	WaitForWindow("Gift(Clone)");
}

TEST_F(Events, TheCollectionsWindowShowsItsFloorsAndFridayBringsButterflies)
{
	OpenMap();
	data.AddRedCandyNum(50);
	WeeklyCollection::KeepPieces();
	Object& bar = The("Weekly/Progress");
	// The pieces are already kept, so a bar that is switched off and on again must neither lose
	// them nor count them twice.
	bar.SetActive(false); // nothing is lost meanwhile
	Frames(5);
	bar.SetActive(true);
	Tap("Weekly/Progress");
	EXPECT_EQ(data.CurCollectNum, 50) << "the window has counted nothing again";
	EXPECT_EQ(Words("CandyCollect(Clone)/Progress/Meter/Count"), "5/45");
	EXPECT_FALSE(Shows("Gift(Clone)")) << "it waits until it can be seen alone";
	Back();
	WaitForWindow("Gift(Clone)");
	Collect();
	Tap("Weekly/Progress");
	Look("weekly");
	const auto* list = The("CandyCollect(Clone)/List").Get<ScrollList>();
	// CellOf may give null, and such a floor counts as not showing the mark. A negated call is
	// therefore also true for a floor that has no cell at the moment.
	const auto floorShows = [list](int floor, const char* mark) {
		return list->CellOf(floor) && list->CellOf(floor)->Child(mark)->IsShown();
	};
	// Floors are counted from 0: with 50 pieces, floors 0 and 1 are full, floor 2 is being filled
	// and floor 3 is still locked.
	EXPECT_TRUE(floorShows(2, "Card/Current") && floorShows(3, "Card/Lock") && !floorShows(3, "Card/Current"));
	Do("swipe 270 500 270 250 10");
	Seconds(1);
	EXPECT_TRUE(floorShows(1, "Card/Done") && !floorShows(2, "Card/Done"));
	Back();

	// Far more than the 150 pieces that all four floors need together, so the collection is
	// finished and its button goes.
	data.AddRedCandyNum(20000);
	WeeklyCollection::KeepPieces();
	WaitForWindow("Gift(Clone)");
	Collect();
	EXPECT_FALSE(Shows("Weekly/Progress"));
	// From Monday to Friday, when the other collection begins with its single floor of 2.
	device->calendar.Advance(4 * Day);
	Seconds(1.1f);
	Tap("Weekly/Progress");
	Look("weekly-butterflies");
	EXPECT_EQ(Words("Meter/Count"), "0/2");
}

// The time running out does not end the pass for the player: gifts of steps that were reached can
// still be claimed, and the window and the button go with the last of them. The higher life limit,
// however, ends with the season.
TEST_F(Events, ThePassPaysBothLanesAndEndsWithItsLastClaim)
{
	// The gift of cell 4 becomes a companion the player has already, which is paid out as 100
	// coins instead.
	tables.ActivityInfoList["season1001"][4].award = "1010#1";
	data.addCollectItenNum(Season::Shell, 13);
	data.SaveFriendsOpenedId(10);
	OpenMap();
	const Stock before = Owned();
	Tap("Right/Season");
	Look("season");
	EXPECT_TRUE(Shows("Cell 0/Free/Waits")) << "the list begins where the first gift waits";
	// The list starts at cell 3 here, so that cells 3 to 5 can be tapped.
	The("SeasonPopup(Clone)/List").Get<ScrollList>()->RefillCells(3);
	EXPECT_EQ(Words("SeasonPopup(Clone)/Bar/Count"), "1/5");
	Tap("HelpBtn");
	Look("season-help");
	Tap("OkBtn");
	EXPECT_FALSE(Shows("Cell 3/Extra") || Shows("Lanes")) << "there is one lane for everyone";
	// Cell 5 needs 17 shells and there are 13, so the tap gives nothing; the only gift shown
	// afterwards is that of cell 4.
	Tap("Cell 5/Free");
	EXPECT_TRUE(Shows("Cell 4/Free/Coins"));
	Tap("Cell 4/Free");
	Collect();
	EXPECT_EQ(AwardText(shown), "9#100") << "for a companion who is there already";
	// The gift is taken by now, so a second tap pays nothing and opens the companion's window.
	Tap("Cell 4/Free");
	ASSERT_TRUE(Shows("FriendsInfoPopup(Clone)"));
	Look("season-companion");
	Back();

	// Opens the second lane, whose Extra gifts were hidden until now.
	Season::SaveSeasonIocn(1001);
	Seconds(1.1f);
	Tap("Cell 3/Extra");
	Collect();
	Look("season-extra");
	EXPECT_EQ(Season::GetMaxLife(), config.maxLife + 3);

	device->calendar.Advance(EventCalendar::SecondsLeft(*Season::Row()) + Day);
	The("SeasonPopup(Clone)/List").Get<ScrollList>()->RefillCells(0);
	Seconds(1.1f);
	EXPECT_EQ(Words("Season/Tag/Time"), Localization::Get("IDS_COMMON_SEASON_OVER"));
	EXPECT_EQ(Season::GetMaxLife(), config.maxLife);
	// What is left of cells 0 to 3, since 3/Extra is taken. With 4/Free, 3/Extra and 4/Extra these
	// seven make the ten gifts counted at the end.
	for (const char* gift : {"0/Free", "0/Extra", "1/Free", "1/Extra", "2/Free", "2/Extra", "3/Free"}) {
		Tap(std::string("Cell ") + gift);
		Collect();
	}
	Do("swipe 270 250 270 350 40");
	Seconds(1);
	Tap("Cell 4/Extra");
	Collect();
	EXPECT_FALSE(Shows("SeasonPopup(Clone)") || Shows("Right/Season"));
	EXPECT_EQ(shown.size(), 10u);
	EXPECT_EQ(Owned(), before + shown);
}

TEST_F(Events, TheRiverGivesItsTiersInOrder)
{
	data.SaveOpendedLevel(31);
	OpenMap();
	const Stock before = Owned();
	Tap("Right/River");
	// The place is read at the moment of the tap, because the rafts move on when a tier is taken.
	// A failed ASSERT leaves only this lambda, not the test.
	const auto tap = [this](int tier) {
		Object* cell = The("EndlessTreasure(Clone)/List").Get<ScrollList>()->CellOf(tier);
		ASSERT_TRUE(cell) << tier;
		const Vec3 place = cell->Child("Raft/Bob/Place")->WorldPosition();
		Do("tap world " + std::to_string(place.x) + " " + std::to_string(place.y));
	};
	// Tier 1 is locked while tier 0 has not been taken: the player gets a tip and no gift.
	tap(1);
	Seconds(0.4f);
	Look("river-locked");
	EXPECT_TRUE(Shows("CommonTextTips(Clone)"));
	EXPECT_TRUE(shown.empty());
	for (int tier = 0; tier < EndlessTiers::Count(); tier++) {
		tap(tier);
		Seconds(0.3f);
		if (tier == 5)
			Look("river");
		// Every other one is taken before the river has moved on.
		if (tier % 2 == 1)
			Seconds(1.2f);
	}
	Seconds(1);
	Look("river-end");
	EXPECT_FALSE(Shows("GetBtn"));
	Award all;
	for (const EndlessTier& tier : tables.Endless1ShopList)
		std::ranges::copy(EndlessTiers::AwardOf(tier), std::back_inserter(all));
	// Compares the order too: the gifts must have come tier by tier as in the table.
	EXPECT_EQ(shown, all);
	EXPECT_EQ(Owned(), before + all);
}

TEST_F(Events, ALightPiggyBankSendsThePlayerOnAndAHeavyOneBursts)
{
	// One coin below the limit. Breaking the bank pays nothing then and leads to the next level
	// instead.
	data.SaveZhuCoin(config.zhu_enough - 1);
	OpenMap();
	Tap("Right/Piggy");
	Look("piggy-light");
	EXPECT_TRUE(Shows("NotYet"));
	Tap("HelpBtn");
	Look("piggy-help");
	Tap("ZhuHelp(Clone)/OkBtn");
	Tap("BreakBtn");
	WaitForWindow("LevelStartWin(Clone)");
	EXPECT_EQ(LevelFactory::CurrentLevel, data.openedLevel);
	EXPECT_EQ(data.playerCoin, 0);

	// At the limit itself the bank can be broken, and the whole content is paid.
	data.SaveZhuCoin(config.zhu_enough);
	OpenMap();
	Tap("Right/Piggy");
	Look("piggy");
	Tap("BreakBtn");
	Seconds(0.3f);
	Look("piggy-bursts");
	Seconds(3);
	EXPECT_FALSE(Shows("ZhuBuy(Clone)") || Shows("Right/Piggy"));
	EXPECT_EQ(Words("Top/Coins/Count"), std::to_string(config.zhu_enough));
}

TEST_F(Events, AFullPiggyBankSaysSoAndTheLastCoinsAreNotLockedIn)
{
	// The text is looked up at each call, so after a change of language the comparison uses the
	// new language.
	const auto text = [](const std::string& key) { return Localization::Get("IDS_COMMON_PIGGY_" + key); };
	data.SaveZhuCoin(1000);
	OpenMap();
	Look("map-piggy-full");
	EXPECT_EQ(Words("Right/Piggy/Tag/Time"), text("FULL"));
	Localization::SwitchLanguage("German");
	EXPECT_EQ(Words("Right/Piggy/Tag/Time"), text("FULL"));
	Localization::SwitchLanguage("English");
	Tap("Right/Piggy");
	Look("piggy-full");
	EXPECT_EQ(Words("Bank/Saved/Count"), Words("Bar/Full/Coins"));
	EXPECT_EQ(Words("ZhuBuy(Clone)/Words"), text("OVERFLOWS"));

	// Behind the last level nothing more can be saved, so a full bank and one with 40 coins both
	// say that these are the last ones. Those 40 can be taken, and the button goes with them.
	data.SaveOpendedLevel(config.maxLevel);
	for (const int coins : {1000, 40}) {
		data.SaveZhuCoin(coins);
		OpenMap();
		Tap("Right/Piggy");
		Look("piggy-last");
		EXPECT_EQ(Words("ZhuBuy(Clone)/Words"), text("LAST")) << coins;
	}
	Tap("BreakBtn");
	Seconds(3);
	EXPECT_EQ(data.playerCoin, 40);
	OpenMap();
	EXPECT_FALSE(Shows("Right/Piggy"));
}

TEST_F(Events, ASeasonIsDoneWithItsLastStep)
{
	OpenMap();
	const std::vector<ActivityStep> steps = Season::Steps();
	const int all = steps.back().condition1;
	data.addCollectItenNum(Season::Shell, all - 1);
	// One shell is missing and three levels are won: the count stops at the last step instead of
	// running past it.
	for (int win = 0; win < 3; win++)
		RecordWin({.level = data.openedLevel});
	EXPECT_EQ(data.collect02, all);
	// Clears what the wins have left to be flown in, so that the map opens at rest.
	data.PassLevelAddStarNum = data.collect02CurAdd = 0;
	OpenMap();
	Tap("Right/Season");
	// The bar shows the last stretch by itself: with steps at 12 and 17 that is 5/5, not 17/17.
	const std::string span = std::to_string(all - steps[steps.size() - 2].condition1);
	EXPECT_EQ(Words("SeasonPopup(Clone)/Bar/Count"), span + "/" + span);
	// Reaching the last step is not enough; the season says that it is done once the gifts are
	// claimed.
	for (const ActivityStep& step : steps)
		EXPECT_TRUE(Season::Claim(step, Season::Lane::Free));
	Seconds(1.1f);
	Look("season-done");
	const std::string done = Localization::Get("IDS_COMMON_SEASON_DONE");
	EXPECT_EQ(Words("SeasonPopup(Clone)/Bar/Count"), done);
	Back();
	Look("map-season-done");
	EXPECT_EQ(Words("Season/Tag/Time"), done);
}

TEST_F(Events, BehindTheLastLevelTheSeasonGoesOnAndAStreakThatIsOverGoes)
{
	device->calendar.Set(DateTime::Of(2023, 11, 21));
	OpenMap();
	data.SaveOpendedLevel(config.maxLevel);
	data.SaveBuffWining(2);
	// At the last level a streak still running keeps its button; with the streak at 0 the button
	// goes, while the season's stays.
	OpenMap();
	EXPECT_TRUE(Shows("Right/Season") && Shows("Right/Streak"));
	Tap("Right/Season");
	Tap("Cell 0/Free");
	Collect();
	data.SaveBuffWining(0);
	OpenMap();
	Look("map-last");
	EXPECT_TRUE(Shows("Right/Season") && !Shows("Right/Streak"));
	LevelFactory::MaxRandomLevel = 700;
	// A level beyond the regular ones still brings its shell.
	RecordWin({.level = 700});
	EXPECT_EQ(data.collect02, 1);
	OpenMap();
	Seconds(3);
	// collect02CurAdd is the part still to be shown, and it falls to 0 when the shell has arrived
	// on the map.
	EXPECT_EQ(data.collect02CurAdd, 0) << "it has flown home";
}

TEST_F(Events, AStreakStartsALevelWithItsBoostersAndGrowsByTheWin)
{
	device->calendar.Set(DateTime::Of(2023, 11, 21));
	data.SaveOpendedLevel(33);
	data.SaveBuffWining(3);
	OpenMap();
	Tap("Right/Streak");
	Look("streak");
	EXPECT_TRUE(Shows("3/Current"));
	Tap("BuffWiningPopup(Clone)/PlayBtn");
	Tap("StartBtn");
	WaitForWindow("BeginItemWin(Clone)");
	Look("streak-boosters");
	EXPECT_TRUE(Shows("Items/2"));
	// The stored streak drops to 0 as soon as the level starts, so a level that is left or lost
	// ends it. The three wins come back only through the win.
	EXPECT_EQ(store.GetInt(Keys::buff_wining), 0);
	// The win is called by hand, so the board must first be in play and have come to rest.
	WaitFor(
	    [] { return MainGamePlay::current->GameMode == GameModes::Play && !MainGamePlay::current->WhyNotAtRest(); });
	MainGamePlay::current->LevelWin();
	Seconds(1);
	// The win is stored with its streak before the bonus show is over; the level's end has not
	// been reached yet.
	EXPECT_EQ(UnrecordedWin::Load().value().streak, 3) << "for a game that ends in the bonus show";
	Seconds(7);
	MainGamePlay::current->QuickEnd();
	WaitForWindow("LevelEndWindow(Clone)");
	Seconds(2);
	Look("streak-won");
	EXPECT_EQ(Words("Cup/Wins"), "x2");

	Back();
	WaitForWindow("CandyCollectAward(Clone)");
	// No hearts were added by hand here, so the ones counted come from the board itself.
	EXPECT_GT(store.GetInt(Keys::collect_num), 0) << "the board's hearts";
}

// From the map or the start window, to a board that has gathered so many hearts.
void GatherInLevel(UsedPhone& game, int hearts)
{
	// After NextBtn the start window is open already, and then PlayBtn must not be tapped.
	if (!Phone::Shows("StartBtn"))
		game.Tap("PlayBtn");
	game.Tap("StartBtn");
	// The hearts may be added only when the board exists and loading is over.
	game.WaitFor([] { return MainGamePlay::current && !DataBase::WaitLoading(); });
	game.data.AddRedCandyNum(hearts);
}

TEST_F(Events, PiecesOfWonLevelsWaitForTheMapThroughFurtherLevelsAndIntoTheNextEvent)
{
	OpenMap();
	// 9 and 8 pieces of the won levels add up to 17, while the 500 of the lost one are dropped.
	// There is no NextBtn after a loss, so that level's end window is the one left through MapBtn.
	for (const auto& [hearts, won] : {std::pair(9, true), {8, true}, {500, false}}) {
		GatherInLevel(*this, hearts);
		EndLevel(won);
		if (won)
			Tap("NextBtn");
	}
	// It is Friday when the player comes home, yet the 17 pieces still count for the hearts they
	// were gathered for and pay the floor of 15. The 2 left over do not pass into the butterflies,
	// which start at 0.
	device->calendar.Advance(4 * Day);
	Tap("MapBtn");
	WaitForWindow("CandyCollectAward(Clone)");
	EXPECT_EQ(Words("Body/Number"), "+17");
	WaitForWindow("Gift(Clone)");
	EXPECT_EQ(AwardText(shown), tables.ActivityInfoList.at("collect21").at(0).award);
	EXPECT_EQ(std::pair(data.CurCollectId, data.CurCollectNum), std::pair(EventProgress::ButterflyEvent, 0));
}

// Here the other half of the week is skipped altogether: pieces won on Thursday come home on the
// following Monday, when hearts are collected again. They count for the new week, whose meter
// starts without last week's 100 and shows 9/15.
TEST_F(Events, WhatWaitsSinceLastWeekGoesIntoTheNewOne)
{
	data.SaveOpendedLevel(31);
	const DateTime thursday = DateTime::Of(2023, 10, 19, 22);
	device->calendar.Set(thursday);
	OpenMap();
	data.AddRedCandyNum(100);
	WeeklyCollection::KeepPieces();
	WaitForWindow("Gift(Clone)");
	Collect();
	// The river is taken to its end, so that the new week has something to start anew.
	data.EndlessGetId = EndlessTiers::Count();
	GatherInLevel(*this, 9);
	EndLevel(true);
	device->calendar.Set(thursday.PlusDays(4));
	Tap("MapBtn");
	WaitForWindow("CandyCollectAward(Clone)");
	Seconds(4);
	EXPECT_EQ(Words("Meter/Count"), "9/15");
	EXPECT_EQ(data.EndlessGetId, 0);

	// Another week passes without the map being loaded again, so the change must be noticed by the
	// map itself.
	device->calendar.Advance(7 * Day);
	Seconds(2.1f);
	EXPECT_EQ(Words("Meter/Count"), "0/15") << "the map was open all the time";
}

TEST_F(Events, AWindowOfTheWeekThatIsLeftOpenGoesOverIntoTheOtherHalf)
{
	data.SaveOpendedLevel(31);
	const DateTime friday = DateTime::Of(2023, 10, 20);
	for (const char* button : {"Weekly/Progress", "Right/River"}) {
		// One minute before the week's second half begins; the window is opened on this side and
		// stays open over midnight.
		device->calendar.Set(friday.PlusSeconds(-60));
		OpenMap();
		data.EndlessGetId = 5;
		data.SaveCycle();
		Tap(button);
		device->calendar.Set(friday);
		WaitFor([this] { return data.CurCollectId == EventProgress::ButterflyEvent; });
		Frames(1);
		// Only one of the two windows is open in each round, so Find gives null for the other and
		// its checks are skipped.
		if (const Object* river = Object::Find("EndlessTreasure(Clone)/List")) {
			EXPECT_TRUE(river->Get<ScrollList>()->CellOf(0)) << "a free raft of the old river is locked already";
		}
		Seconds(1.1f);
		Look(std::string("friday-") + (button[0] == 'W' ? "collection" : "river"));
		if (const Object* window = Object::Find("CandyCollect(Clone)")) {
			const auto* floors = window->GetInChildren<CandyCollectItemList>();
			// The picture behind the floors must have changed to that of the second half as well.
			EXPECT_EQ(floors->Scene->sprite, floors->SceneRes[1]);
		}
	}
}

// The buff lasts 30 minutes and the calendar moves 20 after each level, so the wins fall at 0, 20
// and 40 minutes. The first two count double and the third does not: 3 + 4 + 1 = 8 is shown first,
// then 6 + 8 + 1 = 15.
TEST_F(Events, DoubleJoyCountsForTheLevelsThatAreWonUnderIt)
{
	OpenMap();
	data.ItemsUpdate(ItemId::DoubleBuff, 30);
	for (const int hearts : {3, 4, 1}) {
		GatherInLevel(*this, hearts);
		EndLevel(true);
		device->calendar.Advance(20 * 60);
		Tap(hearts > 1 ? "NextBtn" : "MapBtn");
	}
	WaitForWindow("CandyCollectAward(Clone)");
	EXPECT_EQ(Words("Body/Number"), "+8");
	Seconds(1.6f);
	EXPECT_EQ(Words("Body/Number"), "+15");
	EXPECT_EQ(data.CurCollectNum, 15);
}

TEST(PaidOnce, ThePiecesOfAWonLevelAndTheirFloor)
{
	OwnTables own;
	own.SetSteps("collect21", {15, 30});
	// The level ends here with the win; the end window, the way home and the gift belong to the
	// second step.
	const auto win = [](UsedPhone& game) {
		game.OpenMap();
		GatherInLevel(game, 20);
		game.Seconds(1);
		MainGamePlay::current->MovesLeft = 0;
		MainGamePlay::current->LevelWin();
	};
	const auto goHome = [](UsedPhone& game) {
		game.WaitFor([] { return Phone::Shows("LevelEndWindow(Clone)"); });
		game.Seconds(1);
		game.Tap("MapBtn");
		game.WaitFor([] { return Phone::Shows("Gift(Clone)"); });
		game.Seconds(0.5f);
		game.Collect();
	};
	AfterEveryWrite(win, goHome, [](UsedPhone& game) {
		game.OpenMap();
		// Twenty pieces fill the first floor of 15, which pays 10 coins. Both sums are exact, so
		// anything lost or counted twice shows.
		EXPECT_EQ(game.data.CurCollectNum, 20);
		EXPECT_EQ(game.data.playerCoin, 10);
	});
}

TEST_F(Events, AutumnPacksGoWhenTheyAreTakenExceptForTheLast)
{
	OpenMap();
	StartAds();
	Tap("Right/Autumn");
	// Pack 2 goes when it is taken, while pack 4, the last, stays and can be taken again at once.
	// That makes 2400 and twice 29999 coins, and the video adds 20.
	for (const char* button : {"2/TakeBtn", "4/TakeBtn", "4/TakeBtn"}) {
		Tap(button);
		Collect();
	}
	Look("autumn");
	EXPECT_FALSE(Shows("2/TakeBtn"));
	Tap("ThangsgivingShop(Clone)/Video/VideoBtn");
	WaitForWindow("Gift(Clone)");
	Collect();
	EXPECT_EQ(data.playerCoin, 2400 + 2 * 29999 + 20);
	EXPECT_EQ(VideoCounts::AdsTimesTG, 1);
}

TEST_F(Events, GiftsForLevelsComeOneAfterTheOtherFromOneButton)
{
	data.SaveOpendedLevel(51);
	OpenMap();
	const Stock before = Owned();
	// The button leads to one gift at a time, and its badge counts those that still wait. After
	// the second it goes.
	for (const char* waiting : {"2", "1"}) {
		EXPECT_EQ(Words("Gift/Dot/Red/Number"), waiting);
		Tap("DailyRewards/Gift");
		Collect();
	}
	EXPECT_FALSE(Shows("DailyRewards/Gift"));
	const auto gift = [](int event) { return ReadAward(EventCalendar::GetActivityInfo(event)->award); };
	EXPECT_EQ(Owned(), before + gift(1) + gift(2));
}

TEST_F(Events, TheMapStaysPlayableWithRubbishInTheStoreOrNothingInTheTables)
{
	// Takes the state in from the store and then goes the player's whole way: a win, the return,
	// the windows that come by themselves and those behind the buttons. It asks only that the
	// start window is reached and that no counter is left held.
	const auto play = [this] {
		data.LoadGameDataNew();
		RecordWin({.level = data.openedLevel, .score = 3000});
		ReturnToMap(3);
		// The condition also acts: in each check it closes whatever window is on top, until the
		// start window is the one that shows.
		WaitFor([] {
			if (WindowController* window = WindowController::Topmost(); window && !Shows("LevelStartWin(Clone)"))
				window->Back();
			return Shows("LevelStartWin(Clone)");
		});
		Back();
		for (const char* name : {"SeasonPopup", "CandyCollect", "EndlessTreasure", "ZhuBuy", "BuffWiningPopup"}) {
			MapController::instance->OpenWindow(name);
			Seconds(0.3f);
			Back();
		}
		EXPECT_TRUE(CounterHold::None());
	};
	data.SaveOpendedLevel(60);
	// Each text goes into all the text keys and its number into all the number keys: nothing,
	// separators without content, the first and last dates with four-digit years, and the limits
	// of int, where adding or negating would overflow.
	const std::pair<const char*, int> rubbish[] = {
	    {"", -1}, {"-#:&#\xff", INT_MAX}, {"9999/12/31 23:59:59", INT_MIN}, {"0001/01/01", 23}, {"1:x::-", 1000}};
	for (const auto& [text, number] : rubbish) {
		SCOPED_TRACE(text);
		for (const char* key : {Keys::activity_ids, Keys::season_ids, Keys::collect_time, Keys::open_season_date_time,
		         Keys::register_date_time, Keys::item_18_endtime, Keys::hardlevel_data, Keys::string_seven_day_date,
		         "LastFreeGiftTimeTicks", "LastFreeTurnTimeTicks"})
			store.SetText(key, text);
		for (const char* key : {Keys::collect02, Keys::collect_num, Keys::collect_id, Keys::collect_finish,
		         Keys::endless_getid, Keys::is_curopen_season, Keys::is_curopen_season_vip, Keys::zhu_coin,
		         Keys::buff_wining, "collect_won", "season1001-0-1"})
			store.SetInt(key, number);
		play();
	}
	// At first only the events' steps and the river are missing, then everything.
	tables.ActivityInfoList.clear();
	tables.Endless1ShopList.clear();
	play();
	tables = {};
	play();
}

TEST_F(Events, AChallengeIsWalkedLevelByLevelOnceItIsSwitchedOn)
{
	tables.LoadHardLevel();
	tables.HardLevelDict[2].LevelList = "95:128:150";
	data.SaveOpendedLevel(220);
	// An entry reads as number, stars of each level and whether the chest is taken, so challenge 1
	// is complete here. Entries are joined with &, as the stored text further down shows.
	data.hardLevels.Read("1#3:3:3#1");
	OpenMap();
	auto* window = WindowController::Open<HardLevelControl>("UI/LevelMap/HardLevel/HardLevel", "Canvas");
	auto* entry =
	    Template("UI/LevelMap/HardLevel/HardLevelBtnGhost").Make<HardLevelBtnGhostControl>({}, &The("Middle"));
	entry->BoxShow();
	EXPECT_TRUE(Shows("HardLevelBtnGhost(Clone)/InProgress") && Shows("HardLevelBtnGhost(Clone)/Ghost3"));
	std::vector<int> opened;
	for (const auto& button : window->LevelBtnList)
		button->OnOpen.Listen([&](const Argument& level) { opened.push_back(level.As<int>()); });
	window->Init(*Challenges::Find(2), true);
	Seconds(0.5f);
	// None of these may start a level: the later levels and the chest are still closed, and after
	// all the taps only level 95 has been opened.
	for (const char* button : {"Land/2", "Land/1", "Chest/Closed", "InfoBtn"})
		Tap(button);
	Look("challenge-inside");
	Tap("Inside");
	EXPECT_EQ(opened, std::vector{95});

	// A copy, so the stored challenge stays without stars while the window is shown one that has
	// them.
	HardLevel walked = *Challenges::Find(2);
	walked.star[0] = 3;
	window->Init(walked, true);
	Seconds(1.5f);
	// Interrupts the walk to the second level. The window must go back to the first button with an
	// empty road, and the earlier walk must not move the head any more.
	window->Init(*Challenges::Find(2), false);
	Seconds(1);
	EXPECT_EQ(window->HeadPic->position, window->LevelBtnList[0]->object->position) << "an old walk goes on";
	EXPECT_EQ(window->RoadPic[0]->fill, 0);

	for (int level = 0; level < 3; level++) {
		Back();
		EXPECT_FALSE(Shows("PopupBackground"));
		Challenges::UpdateHardLevelData(2, level, 3 - level);
		entry->Init(*Challenges::Find(2));
		// The chest is ready only when the last of the three levels has its stars.
		EXPECT_EQ(Shows("HardLevelBtnGhost(Clone)/Ready"), level == 2);
		window->Init(*Challenges::Find(2), true);
		Seconds(3.2f);
		Look("challenge-" + std::to_string(level));
	}
	// Each finished level leads on to the next one without a tap, and each is opened once. The
	// interrupted walk above has opened nothing.
	EXPECT_EQ(opened, (std::vector{95, 128, 150}));
	EXPECT_EQ(store.GetText(Keys::hardlevel_data), "1#3:3:3#1&2#3:2:1#1");
	Back();

	entry->Init(*Challenges::Find(4));
	EXPECT_TRUE(Shows("HardLevelBtnGhost(Clone)/Locked"));
	std::vector<std::string> heard;
	Audio::Listen([&](const std::string& name, float) { heard.push_back(name); });
	entry->Get<Button>()->Click();
	// The listener holds a reference to a local list, so it has to be taken away before the test
	// ends.
	Audio::Listen(nullptr);
	EXPECT_EQ(heard.size(), 1u);

	const auto openList = [this] {
		auto* list = WindowController::Open<HardLevelMoreControl>("UI/LevelMap/HardLevel/HardLevelMore", "Canvas");
		Seconds(0.5f);
		return list;
	};
	const auto& entries = openList()->LevelGrid->Children();
	Look("challenges");
	EXPECT_EQ(Words("Taken/Count"), "2/" + std::to_string(tables.HardLevelDict.size()));
	// Entries are counted from 0, so these are challenges 2, 3 and 4: complete, open and still
	// locked.
	EXPECT_TRUE(entries[1]->Child("Passed")->IsShown() && entries[2]->Child("Open")->IsShown() &&
	    entries[3]->Child("Closed")->IsShown());
	Do("swipe 270 300 270 500 20");
	Seconds(1);
	Back();
	// The list that is opened again does not begin at its top.
	EXPECT_GT(openList()->List->Offset().y, 100);
	Back();

	for (int level = 0; level < 3; level++)
		Challenges::UpdateHardLevelData(3, level, 1);
	window->Init(*Challenges::Find(3), true);
	Do("wait 20\ntap Chest/Closed");
	EXPECT_EQ(Challenges::Find(3)->isGet, 1) << "the chest opens to a touch before the walk is over";
}

TEST_F(Events, ThingsFlyOnlyBetweenWhatIsSeenAndTheNextMapWaitsForItsLevels)
{
	data.SaveOpendedLevel(20);
	OpenMap();
	MapController& map = *MapController::instance;
	// There is no piggy bank button on the map at level 20, so no coins may set off towards it.
	// The lives at the top are visible and get their flight, which is over after about a second.
	map.SShowShootingEffectFun(map.zhogxin, map.ZhuBtn, 0, 4);
	map.SShowShootingEffectFun(map.zhogxin, map.TopsLife, 1, 0);
	Seconds(0.9f);
	EXPECT_FALSE(Shows("CollectCoin(Clone)"));
	EXPECT_TRUE(Shows("CollectLife(Clone)"));
	Seconds(0.2f);
	EXPECT_FALSE(Shows("CollectLife(Clone)"));

	// Level 20 is not enough for the next map and brings only a message; with level 21 the second
	// map is chosen and starts loading.
	map.MapDeliveryBtn(false);
	EXPECT_TRUE(Shows("ErrorShow(Clone)"));
	data.SaveOpendedLevel(21);
	map.MapDeliveryBtn(false);
	EXPECT_EQ(data.ChooseMap, 2);
	EXPECT_TRUE(DataBase::WaitLoading());
}

TEST_F(Events, WhatNoButtonAsksForTodayWorksWhenItIsAsked)
{
	data.SaveOpendedLevel(31);
	// Gives the first tier a key, so that the message about a purchase further down can be matched
	// with it.
	tables.Endless1ShopList[0].buyid = "first";
	tables.ActivityList[3].award = "9#100";
	OpenMap();
	StartAds();
	MapController& map = *MapController::instance;
	map.ActivityCollectAward("9#1");
	Collect();
	map.Run(map.StarAwardResult("9#20"));
	map.ShopWinGiftButtonClick(tables.PayGiftList.front().itemId);
	Collect();
	map.OpenWindow("Gift");
	map.Run(map.WaitOpenGiftPopup(3));
	Seconds(0.5f);
	Collect();
	map.Run(map.PlayVideoAd());
	WaitFor([] { return AdsFactory::current->IsVideoPlaying(); });
	Seconds(2);
	map.OnViewAdCompleted();
	EXPECT_EQ(data.playerCoin, 1 + 20 + 100 + 100);

	data.DropNum = 3;
	CallOperation(*map.SeasonBtn, "PlayAction");
	EXPECT_EQ(Words("Season/Drop"), "x3");
	Seconds(1.5f);
	EXPECT_FALSE(Shows("Season/Drop"));
	map.SeasonBtn->SetActive(false);
	// On a hidden button the action cannot be shown; exactly one error is expected, and it is
	// taken here.
	map.SeasonBtn->Get<ActFactory>()->PlayAction();
	EXPECT_EQ(TakeErrors().size(), 1u);
	map.SeasonBtn->SetActive(true);

	RedDotManager& dots = *The("Canvas").GetInChildren<RedDotManager>();
	dots.LuckySpinDot = Object::Make("dot");
	dots.LuckySpinOpen = false;
	Seconds(1.1f);
	EXPECT_FALSE(dots.LuckySpinDot->IsShown());

	tables.ActivityList.push_back({.id = 101});
	map.ActivityButtonClick(101);
	WaitForWindow("CandyCollect(Clone)");
	Back();

	Tap("Right/River");
	// The purchase named "another" does not belong to the tier that is due, so the count is still
	// 0 when the second round checks it. Only "first" moves the river on to tier 1.
	for (const char* key : {"another", "first"}) {
		EXPECT_EQ(data.EndlessGetId, 0);
		NotificationCenter::Get().DispatchEvent("ENDLESS_GET0", std::string(key));
	}
	EXPECT_EQ(store.GetInt(Keys::endless_getid), 1);
	Back();

	Tap("Right/Season");
	Object& pass = The("SeasonPopup(Clone)");
	// A reference, so that the value read after the effect is the image's current one.
	const float& fill = pass.Child("Bar/Filled")->Get<Image>()->fill;
	CallOperation(pass, "AddBarEffect", 0.4f);
	Seconds(1);
	EXPECT_EQ(fill, 0.4f);
	data.addCollectItenNum(Season::Shell, 2);
	CallOperation(pass, "AddNumShow");
	Seconds(1.1f);
	// Two shells stand exactly on the step at 2, and the next is at 5: nothing of 3.
	EXPECT_EQ(Words("SeasonPopup(Clone)/Bar/Count"), "0/3");
}

TEST_F(Events, TheSeasonsButtonGoesWhenItsTimeRunsOutOnTheMap)
{
	OpenMap();
	// The first step needs no shells. With its gift claimed nothing waits in the pass, and so the
	// button may go with the end of the season; an unclaimed gift would keep it.
	ASSERT_TRUE(Season::Claim(Season::Steps()[0], Season::Lane::Free));
	Collect();
	const DateTime end = device->calendar.Now().PlusSeconds(EventCalendar::SecondsLeft(*Season::Row()));
	device->calendar.Set(end.PlusSeconds(-10));
	Seconds(1.1f);
	EXPECT_TRUE(Shows("Right/Season"));
	device->calendar.Set(end.PlusSeconds(1));
	Seconds(2.1f);
	EXPECT_FALSE(Shows("Right/Season"));
}

TEST_F(Events, ATipShowsTheGiftOfALevel)
{
	OpenMap();
	WindowController::Open<ActLevelGiftController>("UI/LevelMap/Map/LevelGiftTip", "Canvas", true)
	    ->init(tables.ChallengeLevelAwardList.front().LevelNum);
	Seconds(0.3f);
	Look("level-gift");
	// The bubble holds one child for each thing in the level's award.
	EXPECT_EQ(
	    The("Bubble/Things").Children().size(), ReadAward(tables.ChallengeLevelAwardList.front().itemList).size());
	Do("tap 270 200");
	Seconds(0.3f);
	EXPECT_FALSE(Shows("Bubble"));
}

TEST(PaidOnce, AStepOfTheSeason)
{
	OwnTables own;
	own.SetSeason({0, 5});
	ExpectPaidOnce({.way = {"Right/Season", "Cell 0/Free"}, .award = "9#10", .seconds = 0.5f});
	// The Extra cell can be tapped only after the second lane has been opened in the store.
	ExpectPaidOnce({.prepare = [](UsedPhone&) { Season::SaveSeasonIocn(1001); },
	    .way = {"Right/Season", "Cell 0/Extra"},
	    .award = "9#10",
	    .seconds = 0.5f});
}

TEST(PaidOnce, ATierOfTheRiver)
{
	// Leaves only the last tier to be taken. SaveCycle puts the changed count into the store,
	// since setting EndlessGetId alone changes just the value in memory.
	const auto lastTier = [](UsedPhone& game) {
		game.data.SaveOpendedLevel(31);
		game.OpenMap();
		game.data.EndlessGetId = EndlessTiers::Count() - 1;
		game.data.SaveCycle();
	};
	const Award award = EndlessTiers::AwardOf(JsonLoader::Instance().Endless1ShopList.back());
	ExpectPaidOnce({.prepare = lastTier, .way = {"Right/River", "GetBtn"}, .award = AwardText(award)});
}

TEST(PaidOnce, ThePiggyBank)
{
	ExpectPaidOnce({.prepare = [](UsedPhone& game) { game.data.SaveZhuCoin(Player::zhuCoinMax); },
	    .way = {"Right/Piggy", "BreakBtn"},
	    .award = "9#" + std::to_string(Player::zhuCoinMax)});
}

TEST(PaidOnce, AnAutumnPack)
{
	ExpectPaidOnce({.way = {"Right/Autumn", "1/TakeBtn"}, .award = "9#240:0#3:1#3:2#3:3#3", .seconds = 0.5f});
}

TEST(PaidOnce, TheLastAutumnPackAndTheLastAutumnVideo)
{
	// Pack 4 stays on offer after it has been taken, so this case is not expected to be remembered
	// as taken.
	ExpectPaidOnce({.way = {"Right/Autumn", "4/TakeBtn"}, .award = "9#29999", .seconds = 0.5f, .isRemembered = false});
	// Four of the day's five videos are used, so this one is the last.
	const auto oneIsLeft = [](UsedPhone&) { VideoCounts::AdsTimesTG = 4; };
	ExpectPaidOnce(
	    {.prepare = oneIsLeft, .start = &Phone::StartAds, .way = {"Right/Autumn", "Video/VideoBtn"}, .award = "9#20"});
}

// Nothing is tapped for these: whenever the player leaves the map, the store has the pieces together with their gifts.
TEST_F(Events, TheGiftsOfFullFloorsAreStoredWithTheirPieces)
{
	OpenMap();
	data.AddRedCandyNum(20);
	WeeklyCollection::KeepPieces();
	// Leaves the map after 1, 38, 75 and so on up to 297 frames, nine different moments of the
	// show. Each time the store must hold all 20 pieces and the 10 coins of their floor, neither
	// fewer nor paid again.
	for (int frames = 1; frames < 300; frames += 37) {
		Frames(frames);
		EXPECT_EQ(store.GetInt(Keys::collect_num), 20);
		EXPECT_EQ(store.GetInt(Keys::player_coin), 10);
		world.LoadScene("LevelMap");
	}
	Frames(2);
	EXPECT_EQ(Words("Meter/Count"), "5/30");
	EXPECT_EQ(AwardText(shown), "9#10") << "the next map shows it, once";
}

} // namespace
