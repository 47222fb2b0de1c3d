// The rules of the live events, without a screen.

#include "economy/events/AutumnOffer.h"
#include "economy/events/BuffWiningManager.h"
#include "economy/events/EventCalendar.h"
#include "economy/events/LevelDrop.h"
#include "economy/events/PiggyBank.h"
#include "economy/events/season/Season.h"
#include "economy/events/weekly/EndlessTiers.h"
#include "economy/events/weekly/WeeklyCollection.h"
#include "economy/OwnTables.h"
#include "map/end/LevelResult.h"
#include "Phone.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

using namespace EventCalendar;

constexpr int Hearts = EventProgress::RedCandyEvent;
constexpr int Butterflies = EventProgress::ButterflyEvent;

struct EventRules : testing::Test, UsedPhone, OwnTables
{
	// On a Monday.
	EventRules()
	{
		SetClock("2023/10/16 12:00:00");
		SetSeason({0, 2, 5, 20});
	}
	void SetClock(std::string_view date) const { device->calendar.Set(*DateTime::ParseAny(date)); }
	void Win(int score) const { RecordWin({.level = data.openedLevel, .score = score}); }

	Preferences& store = device->preferences;
};

TEST_F(EventRules, ARowIsOpenByItsRule)
{
	const struct
	{
		const char* rule;
		const char* start;
		const char* end;
		const char* registered;
		bool open;
	} cases[] = {
	    {"collect", "2023/10/01", "2023/10/16 12:00:00", "", true},
	    {"collect", "2023/10/01", "2023/10/16 11:59:59", "", false},
	    {"collect", "2023/10/17", "2023/10/20", "", false},
	    {"collect", "0", "2001/01/01", "", true},
	    {"collect", "soon", "2023/10/20", "", true},
	    {"collect", "2023/10/01", "later", "", false},
	    {"register", "0", "3600", "0", false},
	    {"register", "0", "3600", "2023/10/16 11:00:00", true},
	    {"register", "0", "3599", "2023/10/16 11:00:00", false},
	    {"register", "2023/10/16 11:30:00", "9000", "2023/10/16 11:00:00", false},
	    {"register", "", "9000", "2023/10/16 11:00:00", false},
	    {"register", "0", "9223372036854775807", "2023/10/16 11:00:00", true},
	    {"register", "0", "1", "rubbish", true},
	    {"anything", "2001/01/01", "2001/01/02", "", true},
	};
	for (const auto& test : cases) {
		tables.ActivityList = {{.id = 7, .timestart = test.start, .timeend = test.end, .idname = test.rule}};
		store.SetText(Keys::register_date_time, test.registered);
		EXPECT_EQ(ActivityIsOpen(7), test.open) << test.rule << " " << test.start << " " << test.end;
		EXPECT_EQ(ActivityIsOpen(8), test.open) << "an id without a row is judged by the first";
	}
	data.SaveActivityIds("5:7");
	EXPECT_FALSE(ActivityIsOpen(7));
	EXPECT_TRUE(ActivityIsOpen(8));

	tables.ActivityList = {{.id = 7, .timestart = "2001/01/01", .timeend = "2001/01/02", .idname = "collect_old"}};
	data.SaveActivityIds("");
	tables.ActivityInfoList["collect_old"][0] = {.id = "collect_old", .type1 = 1, .condition1 = 3};
	EXPECT_FALSE(ActivityIsOpen(7));
	data.addCollectItenNum(1, 3);
	EXPECT_TRUE(ActivityIsOpen(7)) << "a step is still to be claimed";
}

TEST_F(EventRules, ASeasonOpensWithinItsLevelsAndThenStaysWhateverTheLevel)
{
	SetSeason({1}).levelend = "40";
	store.Delete(Keys::open_season_date_time);
	for (const int level : {18, 39}) {
		data.SaveOpendedLevel(level);
		Win(0);
		EXPECT_FALSE(ActivityIsOpen(Season::Id())) << level;
	}
	data.SaveOpendedLevel(19);
	Win(0);
	EXPECT_TRUE(ActivityIsOpen(Season::Id()));
	EXPECT_EQ(data.collect02, 0);
	Win(0);
	ASSERT_TRUE(Season::Claim(Season::Steps()[0], Season::Lane::Free));

	data.SaveOpendedLevel(40);
	data.LoadCycle();
	EXPECT_TRUE(ActivityIsOpen(Season::Id()));
	EXPECT_EQ(data.collect02, 1);
	EXPECT_EQ(Season::StateOf(Season::Steps()[0], Season::Lane::Free), Season::State::Claimed);
	SetSteps("season1001", {2});
	EXPECT_EQ(Season::StateOf(Season::Steps()[0], Season::Lane::Free), Season::State::Claimed) << "in a newer table";
}

TEST_F(EventRules, ASeasonThatHasRunOutWaitsForItsLastClaimAndThenForTheNextWin)
{
	const std::vector<ActivityStep> steps = Season::Steps();
	Season::SaveSeasonSide(2001);
	Season::SaveSeasonIocn(1005);
	Season::SaveSeasonIocn(1006);
	EXPECT_EQ(data.seasonIds, "1005#1006-2001");
	EXPECT_EQ(ActivityCollectShowRedByList(Season::Row()), 2);

	device->calendar.Set(device->calendar.Now().PlusDays(42).PlusSeconds(1));
	EXPECT_TRUE(Season::Claim(steps[0], Season::Lane::Free));
	EXPECT_FALSE(Season::Claim(steps[1], Season::Lane::Free));
	Win(0);
	EXPECT_EQ(data.collect02, 1);
	EXPECT_TRUE(Season::IsOver());
	EXPECT_TRUE(Season::Claim(steps[0], Season::Lane::Vip));
	EXPECT_FALSE(ActivityIsOpen(Season::Id()));
	EXPECT_EQ(data.collect02, 1) << "a look changes nothing";

	// The game was never closed.
	device->calendar.Advance(Day);
	Win(0);
	EXPECT_TRUE(ActivityIsOpen(Season::Id()));
	EXPECT_EQ(data.collect02, 0);
	EXPECT_EQ(SecondsLeft(*Season::Row()), 42 * Day);
	EXPECT_EQ(Season::StateOf(steps[0], Season::Lane::Free), Season::State::Claimable);
	EXPECT_EQ(Season::StateOf(steps[0], Season::Lane::Vip), Season::State::Locked);
}

// The player looks at everything while the clock is wrong, and wins a level if it is behind.
TEST_F(EventRules, AStartWithAWrongClockCostsNothing)
{
	for (const int days : {-3600, -60, -5, -3, 5, 60}) {
		SCOPED_TRACE(days);
		SetClock("2023/10/18 12:00:00");
		store.SetText(Keys::open_season_date_time, "2023/10/10 12:00:00");
		store.SetInt(Keys::collect02, 13);
		data.LoadCycle();
		WeeklyCollection::GetOtherData();
		data.CurCollectNum = 40;
		data.EndlessGetId = 3;
		data.SaveCycle();

		device->calendar.Advance(days * double(Day));
		data.LoadCycle();
		OpenMap();
		Seconds(2);
		if (days < 0)
			Win(0);
		for (const bool isStarted : {false, true}) {
			SetClock("2023/10/18 13:00:00");
			if (isStarted)
				data.LoadCycle();
			OpenMap();
			Seconds(2);
			EXPECT_EQ(data.CurCollectNum, 40);
			EXPECT_EQ(EndlessTiers::Next(), 3);
			EXPECT_EQ(data.collect02, 13 + (days < 0));
			EXPECT_EQ(SecondsLeft(*Season::Row()), 34 * Day - 3600);
		}
	}
}

TEST_F(EventRules, ThePassTellsTheNextStepAndWhereItsListBegins)
{
	const struct
	{
		int shells;
		Season::Progress progress;
		int listBegins;
	} cases[] = {
	    {0, {1, 0, 10}, 0}, {15, {2, 5, 15}, 0}, {25, {3, 0, 20}, 1}, {30, {3, 5, 20}, 1}, {50, {3, 20, 20}, 2}};
	SetSeason({0, 10, 25, 45});
	const std::vector<ActivityStep> steps = Season::Steps();
	for (const auto& test : cases) {
		EXPECT_EQ(Season::ProgressOf(steps, test.shells), test.progress) << test.shells;
		EXPECT_EQ(Season::GetCandyPassLevelByType(steps, test.shells), test.listBegins) << test.shells;
	}
}

TEST_F(EventRules, AWeeklyCycleLastsItsHalfOfTheWeek)
{
	const struct
	{
		const char* now;
		int stored;
		const char* began;
		bool stays;
	} cases[] = {
	    {"2023/10/16 00:00:00", Hearts, "2023/10/12 23:59:59", false},
	    {"2023/10/19 23:59:59", Hearts, "2023/10/16 00:00:00", true},
	    {"2023/10/20 00:00:00", Hearts, "2023/10/19 23:59:59", false},
	    {"2023/10/22 12:00:00", Butterflies, "2023/10/20 00:00:00", true},
	    {"2023/10/22 12:00:00", Butterflies, "2023/10/15 23:00:00", false},
	    {"2023/10/16 12:00:00", Hearts, "2024/10/16 12:00:00", true},
	    {"2023/10/16 12:00:00", Hearts, "Montag", true},
	};
	for (const auto& test : cases) {
		SetClock(test.now);
		data.CurCollectId = test.stored;
		data.CurCollectTime = test.began;
		data.CurCollectNum = 7;
		data.EndlessGetId = 3;
		data.SaveCycle();
		WeeklyCollection::GetOtherData();
		EXPECT_EQ(data.CurCollectNum, test.stays ? 7 : 0) << test.began;
		EXPECT_EQ(EndlessTiers::Next(), test.stays ? 3 : 0) << test.began;
	}
}

TEST_F(EventRules, PiecesFillFloorAfterFloorAndAreCountedOnce)
{
	SetSteps("collect21", {10, 20, 1, 30});
	WeeklyCollection::GetOtherData();
	const auto gather = [this](int hearts) {
		data.AddRedCandyNum(hearts);
		data.AddButterflyNum(5);
		WeeklyCollection::KeepPieces();
		return AwardText(WeeklyCollection::CountIn().award);
	};
	EXPECT_EQ(gather(25), "9#10");
	EXPECT_EQ(WeeklyCollection::FloorAt(WeeklyCollection::Floors(), 25), (WeeklyCollection::Floor{1, 15, 20, "9#20"}));
	EXPECT_EQ(gather(0), "");
	data.ItemsUpdate(ItemId::DoubleBuff, 30);
	EXPECT_EQ(gather(2), "");
	EXPECT_EQ(data.CurCollectNum, 29);
	device->calendar.Advance(1800);
	EXPECT_EQ(gather(31), "9#20:9#30");
	EXPECT_EQ(data.IsCollectFinish, 0);
	EXPECT_EQ(gather(500), "9#40");
	EXPECT_EQ(data.IsCollectFinish, Hearts);
}

TEST(RiverOfGifts, HasItsOwnNumbersForSomeItems)
{
	EXPECT_EQ(AwardText(EndlessTiers::AwardOf({.award = "12#1:13#1:14#2:15#3:16#4:17#5:18#6:1010#7"})),
	    "12#1:11#1:6#2:7#3:8#4:12#5:13#6:0#7");
}

TEST_F(EventRules, ThePiggyBankFillsFromTheFirstPassOfLevel49)
{
	config.zhu_open = 50;
	config.zhu_coin_num = {5, 10};
	config.zhu_enough = 300;
	data.SaveOpendedLevel(48);
	Win(3000);
	EXPECT_EQ(data.zhuCoin, 0);
	Win(3000);
	Win(1500);
	RecordWin({.level = 3, .score = 3000});
	EXPECT_EQ(data.zhuCoin, 25);
	EXPECT_EQ(PiggyBank::Break(), 0);
	data.SaveZhuCoin(515);
	Win(3000);
	EXPECT_EQ(data.zhuCoinCurAdd, 5);
	EXPECT_EQ(PiggyBank::Break(), 520);
}

TEST_F(EventRules, OnlyAFirstPassGivesTheStreakBack)
{
	SetClock("2023/11/20 00:00:01");
	data.SaveOpendedLevel(29);
	for (const int boosters : {0, 1, 2, 3, 3}) {
		EXPECT_EQ(BuffWiningManager::StartLevel(data.openedLevel), boosters);
		Win(0);
	}
	BuffWiningManager::StartLevel(5);
	EXPECT_EQ(data.BuffWining, 5) << "a level from before the event takes nothing";
	BuffWiningManager::StartLevel(30);
	RecordWin({.level = 30});
	EXPECT_EQ(BuffWiningManager::StartLevel(data.openedLevel), 0);
	Win(0);
	SetClock("2023/12/01 00:00:00");
	EXPECT_EQ(BuffWiningManager::StartLevel(data.openedLevel), 0);
	Win(0);
	EXPECT_EQ(data.BuffWining, 1);
	SetClock("2025/11/20 00:00:01");
	EXPECT_EQ(BuffWiningManager::StartLevel(data.openedLevel), 1) << "it comes back every year";
}

TEST_F(EventRules, TheStreakRunsOnceOrEveryYearAlsoOverNewYear)
{
	const struct
	{
		const char* start;
		const char* end;
		const char* today;
		int daysLeft; // none while it does not run
	} cases[] = {
	    {"2024/11/20 00:00:00", "2024/12/1 00:00:00", "2024/11/21", 10},
	    {"2024/11/20 00:00:00", "2024/12/1 00:00:00", "2025/11/21", 0},
	    {"2024/12/20", "2025/1/6", "2024/12/28", 9},
	    {"2024/12/20", "2025/1/6", "2025/1/3", 3},
	    {"2024/12/20", "2025/1/6", "2025/12/28", 0},
	    {"12/20", "1/6", "2023/12/19", 0},
	    {"12/20", "1/6", "2023/12/28", 9},
	    {"12/20", "1/6", "2024/1/3", 3},
	    {"12/20", "1/6", "2024/1/6", 0},
	    {"12/20", "1/6", "2024/12/28", 9},
	};
	for (const auto& test : cases) {
		config.BuffWiningStartTime = test.start;
		config.BuffWiningEndTime = test.end;
		SetClock(test.today);
		EXPECT_EQ(BuffWiningManager::IsOpen(30) ? BuffWiningManager::GetTimeLeft(30) : 0, test.daysLeft * Day)
		    << test.start << " to " << test.end << " on " << test.today;
	}
}

TEST_F(EventRules, ANewAutumnOfferForgetsTheTakenPacks)
{
	store.SetInt(Keys::activity_shop_id, 2);
	store.SetInt("thanksgiving1", 1);
	store.SetInt("thanksgiving2", 1);
	EXPECT_TRUE(AutumnOffer::Take(0));
	EXPECT_FALSE(AutumnOffer::Take(0));
	EXPECT_TRUE(AutumnOffer::Take(1));
}

TEST_F(EventRules, ALevelDropsWhatItsRowAllows)
{
	const LevelDrop table[] = {{.id = Season::Shell,
	    .condition1 = 1,
	    .condition2 = "season",
	    .start1 = 10,
	    .end1 = 20,
	    .start2 = 40,
	    .probability = 100,
	    .num1 = 2,
	    .num2 = 4,
	    .max = 5}};
	EXPECT_FALSE(updateDropItemNum(table, 30, 1, 0, false));
	EXPECT_FALSE(updateDropItemNum(table, 20, 0, 0, false));
	EXPECT_TRUE(updateDropItemNum(table, 20, 1, 0, true));
	EXPECT_TRUE(updateDropItemNum(table, 20, 1, 0, false));
	EXPECT_TRUE(updateDropItemNum(table, 900, 1, 1, false));
	EXPECT_EQ(data.DropNum, 3);
	EXPECT_FALSE(updateDropItemNum(table, 20, 1, 0, false));
	EXPECT_EQ(data.collect02, 5);

	LevelDrop other = table[0];
	other.id = 1;
	const LevelDrop both[] = {other, table[0]};
	EXPECT_TRUE(updateDropItemNum(both, 20, 1, 0, false)) << "there is no more room for the second";
	EXPECT_EQ(data.collect01, 2);
}

} // namespace
