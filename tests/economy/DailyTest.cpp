// What comes with the days: the seven gifts, the lucky wheel and the coin calendar.

#include "app/windows/WindowController.h"
#include "economy/daily/Cooldown.h"
#include "economy/daily/LuckyTurntableController.h"
#include "economy/daily/SevenDayController.h"
#include "economy/daily/SevenDays.h"
#include "economy/daily/SignInPart.h"
#include "economy/OwnTables.h"
#include "economy/PaidOnce.h"
#include "economy/rewards/PageGifts.h"
#include "economy/rewards/StarRewardItemController.h"
#include "engine/draw/Text.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

constexpr int Hour = 3600;
constexpr const char* CoinCalendar = "UI/LevelMap/AwardDaily/CoinCalendar";

// Each test gets a fixture of its own, and with it a phone whose stock, calendar and windows the
// tests below reach by plain names such as device, data and shown.
struct Daily : testing::Test, UsedPhone
{};

// Every sector has the same prize, and a spin costs 300 coins.
LuckyTurntableController& OpenWheelOf(LUCKY_SPIN_REWARDS prize)
{
	auto* wheel = WindowController::Open<LuckyTurntableController>("UI/LevelMap/AwardDaily/LuckySpinPopup", "Canvas");
	// The prize and the price are set on the window that is already open, so they hold for this
	// one wheel and must be in place before its first spin.
	wheel->Sectors.fill(prize);
	wheel->SpinCost = 300;
	return *wheel;
}

// A claimed day moves the count on by one, whatever the gap: day 3 claimed on 05/10 gives day 4 on
// 05/14, not day 7. Day 7 is followed by day 1, and day 4 that was left unclaimed is still day 4
// two days later. 2024/01/11 and 2024/11/01 would look alike as digits without padding, and
// 2025/05/10 differs from 2024/05/10 in the year alone; both must count as new days.
TEST(SevenDays, MoveOnByOneHoweverLongThePlayerStaysAway)
{
	const struct
	{
		SevenDays stored;
		const char* today;
		int claims; // 0: nothing
	} cases[] = {{{}, "2024/05/10", 1}, {{7, true, "2024/05/10"}, "2024/05/11", 1},
	    {{3, true, "2024/05/10"}, "2024/05/14", 4}, {{3, true, "2024/05/10"}, "2024/05/10", 0},
	    {{4, false, "2024/05/10"}, "2024/05/12", 4}, {{2, true, "2024/01/11"}, "2024/11/01", 3},
	    {{3, true, "2024/05/10"}, "2025/05/10", 4}};
	// The binding is a copy, because Claim changes the days it is called on while the cases are
	// const. SevenDayId is read after Claim has returned true, so it is the day that was just
	// claimed.
	for (auto [days, today, claims] : cases)
		EXPECT_EQ(days.Claim(*DateTime::ParseAny(today)) ? days.SevenDayId : 0, claims) << today;
}

// Fourteen days walk through the seven gifts twice, so gifts[1] and gifts[8] are both the second
// day. They may differ only by companion 1020, who comes in the first round alone; the same goes
// for 1021 on the seventh day.
TEST_F(Daily, TwoWeeksOfGiftsBringTheirCompanionsOnce)
{
	OpenMap();
	const Stock before = Owned();
	std::vector<std::string> gifts;
	for (int day = 1; day <= 14; day++) {
		// Marks where this day's gifts begin in shown, which goes on growing over all the days.
		const auto from = std::ssize(shown);
		Tap("Daily");
		const auto& things = The("Day7/Items").Children();
		ASSERT_EQ(things.front()->position.x, -things.back()->position.x) << "they stand in the middle";
		if (day == 2 || day == 7)
			Look("daily-" + std::to_string(day));
		Tap("ClaimBtn");
		if (day == 2)
			Look("daily-opens");
		Seconds(0.8f);
		Collect();
		gifts.push_back(AwardText({shown.begin() + from, shown.end()}));
		device->calendar.Advance(24 * Hour);
	}
	EXPECT_EQ(gifts[1], gifts[8] + ":1020#1");
	EXPECT_EQ(gifts[6], gifts[13] + ":1021#1");
	// Over the two weeks the stock has grown by exactly what the player was shown.
	EXPECT_EQ(Owned(), before + shown);
}

TEST_F(Daily, TheNextGiftComesAtMidnightInTheOpenWindow)
{
	// Ten seconds before midnight on the last day of a year, so day, month and year all change at
	// once.
	device->calendar.Set(DateTime::Of(2023, 12, 31, 23, 59, 50));
	SevenDays{3, true, "2023/12/31"}.Save();
	OpenMap();
	Tap("Daily");
	Look("daily-taken");
	EXPECT_FALSE(Shows("ClaimBtn"));
	EXPECT_EQ(Words("Next/Time"), "00:00:10");
	// Calls the claim behind the hidden button; a day that is already taken must pay nothing.
	CallOperation(The("DailyRewardsPopup(Clone)"), "GetAwardBtn");
	EXPECT_EQ(data.playerCoin, 0);
	// Half a second is left now, and the window shows whole seconds rounded down. The gift itself
	// may come only with the other half second.
	device->calendar.Advance(9.5);
	Frames(1);
	EXPECT_EQ(Words("Next/Time"), "00:00:00");
	device->calendar.Advance(0.5);
	Frames(1);
	EXPECT_TRUE(Shows("ClaimBtn"));
	EXPECT_TRUE(Shows("Day4/Today"));
	// The flag is set from outside and takes effect in the next frame: the open window starts over
	// at its first day.
	The("DailyRewardsPopup(Clone)").Get<SevenDayController>()->CleanTime = true;
	Frames(1);
	EXPECT_TRUE(Shows("Day1/Today"));
}

TEST(PaidOnce, TheDailyGift)
{
	const auto openSecond = [](UsedPhone& game) {
		game.Tap("Daily");
		// The gift is replaced in the open window, so the expected award does not hang on the
		// table. Companion 1020 still comes on top of it.
		The("Day2").Get<SignInGiftController>()->Gift = "0#1";
	};
	ExpectPaidOnce({.prepare =
	                    [](UsedPhone&) {
		                    SevenDays{1, true, "2023/10/15"}.Save();
	                    },
	    .start = openSecond,
	    .way = {"ClaimBtn"},
	    .award = "0#1:1020#1"});
}

TEST_F(Daily, TheWheelStopsAtWhatItGives)
{
	SetCoins(4000);
	OpenMap();
	// This win brings one free turn besides the day's own, which makes the first two of the eight
	// spins free and the other six paid.
	PageGifts::Win(data.AwardLevelList.front() - 1);
	Tap("Wheel");
	Look("wheel");
	const int price = The("LuckySpinPopup(Clone)").Get<LuckyTurntableController>()->SpinCost;
	const Stock before = Owned();
	constexpr int Spins = 8;
	for (int spin = 0; spin < Spins; spin++) {
		ASSERT_EQ(Shows("FreeBtn"), spin < 2) << "the turn that was won on the road leaves the day's own";
		Tap(spin < 2 ? "FreeBtn" : "PaidBtn");
		EXPECT_FALSE(Shows("PaidBtn"));
		// The wheel is still turning after 3.3 seconds and has stopped by 4.1, when the prize can
		// be taken.
		Seconds(3.3f);
		EXPECT_FALSE(Shows("TakeBtn"));
		Seconds(0.8f);
		Look("wheel-prize");
		// The circle has turned, so only world positions tell which sector stands at the top. That
		// sector must show the same thing and count as the gift.
		const Object* top = *std::ranges::max_element(
		    The("Circle").Children(), {}, [](const Object* cell) { return cell->WorldPosition().y; });
		const auto* cell = top->Get<StarRewardItemController>();
		EXPECT_EQ(cell->itemId, shown.back().id);
		EXPECT_EQ(cell->num->text, CountText(shown.back()));
		Tap("TakeBtn");
		Seconds(0.4f);
		EXPECT_FALSE(Shows("PaidBtn")) << "a finger that taps on would pay";
		Collect();
	}
	Look("wheel-paid");
	// The outer parentheses keep the commas inside the braces from splitting the macro's
	// arguments.
	EXPECT_EQ(Owned(), (before + shown + Award{{ItemId::Gold, -price * (Spins - 2)}}));
	EXPECT_EQ(Words("LuckySpinPopup(Clone)/Coins/Count"), std::to_string(data.playerCoin));
	EXPECT_EQ(Words("Next/Time"), "06:00:00");

	// One coin short of a spin: the shop opens, and the coins stay as they are.
	SetCoins(price - 1);
	Tap("PaidBtn");
	EXPECT_TRUE(Shows("ShopWin(Clone)"));
	EXPECT_EQ(data.playerCoin, price - 1);
	device->calendar.Advance(6 * Hour);
	Frames(1);
	EXPECT_TRUE(Shows("FreeBtn"));
}

// Both clocks are started 400 days ahead and the calendar is then set back. A start that lies in
// the future must count as a wait that is over, or the player would wait out those days as well.
TEST_F(Daily, AClockThatWasAheadCostsNoWait)
{
	device->calendar.Advance(400.0 * Day);
	FreeSpinClock.Restart();
	FreeGiftClock.Restart();
	device->calendar.Advance(-400.0 * Day);
	OpenMap();
	Tap("Wheel");
	EXPECT_TRUE(Shows("FreeBtn"));
	EXPECT_TRUE(FreeGiftClock.IsOver());
}

TEST_F(Daily, AVideoDoublesThePrizeAndClosingTheWheelLosesNone)
{
	// Exactly the price of the one paid spin further down.
	SetCoins(300);
	OpenMap();
	StartAds();
	const Stock before = Owned();
	OpenWheelOf(LUCKY_SPIN_REWARDS::BEGIN_BOMB_BREAKER_REWARD);
	Seconds(0.5f);
	Tap("FreeBtn");
	Seconds(4);
	Look("wheel-video");
	Do("tap VideoBtn");
	// Asks for the video again in each of 90 frames; the prize must still be doubled just once, to
	// 8#2.
	for (int frame = 0; frame < 90; frame++, Frames(1))
		CallOperation(The("LuckySpinPopup(Clone)"), "Watch");
	EXPECT_EQ(AwardText({shown.back()}), "8#2");
	Collect();
	EXPECT_FALSE(Shows("VideoBtn"));
	// Shows the prize again without giving it, as the sum at the end proves: two from the doubled
	// free spin and one from the paid spin make 8#3.
	CallOperation(The("LuckySpinPopup(Clone)"), "JustShowGift");
	EXPECT_EQ(AwardText({shown.back()}), "8#1");
	Collect();
	Tap("PaidBtn");
	// Closes the wheel right after the paid turn has begun; its prize must be in the stock all the
	// same.
	Tap("CloseBtn");
	Collect();
	EXPECT_EQ(Owned(), before + ReadAward("8#3:9#-300"));
}

TEST(PaidOnce, ASpin)
{
	const auto open = [](UsedPhone&) { OpenWheelOf(LUCKY_SPIN_REWARDS::OVEN_BREAKER_REWARD); };
	ExpectPaidOnce({.start = open, .way = {"FreeBtn"}, .award = "5#1", .seconds = 4.2f});
	ExpectPaidOnce({.prepare =
	                    [](UsedPhone& game) {
		                    // With the free turn just used, the wheel offers the paid button.
		                    FreeSpinClock.Restart();
		                    game.SetCoins(300);
	                    },
	    .start = open,
	    .way = {"PaidBtn"},
	    .award = "9#-300:5#1",
	    .seconds = 4.2f});
}

TEST(PaidOnce, TheDoubledPrize)
{
	const auto spin = [](UsedPhone& game) {
		game.StartAds();
		OpenWheelOf(LUCKY_SPIN_REWARDS::TWENTY_COINS_REWARD);
		game.Seconds(0.5f);
		game.Tap("FreeBtn");
		game.Seconds(4);
	};
	// The spin in start has already brought the first twenty coins, so the video's part is another
	// twenty and not forty.
	ExpectPaidOnce({.start = spin, .way = {"VideoBtn"}, .award = "9#20", .isRemembered = false});
}

TEST_F(Daily, AWheelWithoutButtonsCanStillBeTurned)
{
	SetCoins(10);
	OpenMap();
	LuckyTurntableController& wheel = OpenWheelOf(LUCKY_SPIN_REWARDS::FIVE_COINS_REWARD);
	// With both kinds of turn switched off, a click must neither take coins nor send the player to
	// the shop.
	wheel.IsFreeTurnEnabled = wheel.IsPaidTurnEnabled = false;
	Seconds(0.5f);
	wheel.TurnWheelButtonClick();
	EXPECT_FALSE(Shows("FreeBtn") || Shows("PaidBtn") || Shows("ShopWin(Clone)"));
	EXPECT_EQ(data.playerCoin, 10);
	CallOperation(*wheel.object, "TurnWheelForCoins");
	// A turn costs 300 but only 10 coins are there: all 10 go and the prize of 5 comes, which
	// counts as soon as the turn begins.
	EXPECT_EQ(data.playerCoin, 5) << "it takes what there is";
}

// A prize is due from 24 hours after the last one, and the row breaks when the wait grows too
// long: day 2 gives nothing after 23.9 hours, day 3 after 30 and day 1 after 50. After day 8, or
// after a stored day out of range such as 999 or -5, it begins at day 1.
TEST_F(Daily, TheCoinCalendarGoesOnAfterADayAndBeginsAnewAfterTwo)
{
	OpenMap();
	const struct
	{
		int last;
		double hoursAgo;
		int offered;
	} cases[] = {{2, 23.9, 0}, {2, 30, 3}, {2, 50, 1}, {8, 24, 1}, {999, 24, 1}, {-5, 24, 1}};
	auto* calendar = WindowController::Open<SignInPart>(CoinCalendar, "Canvas");
	for (const auto [last, hoursAgo, offered] : cases) {
		device->preferences.SetInt(SignInPart::LAST_REWARD, last);
		// Counted back from the window's own timer, which runs on with the frames and is what the
		// waits below are measured by.
		device->preferences.SetText(
		    SignInPart::LAST_REWARD_TIME, calendar->timer.PlusSeconds(-hoursAgo * Hour).RoundTripText());
		calendar->CheckRewards();
		EXPECT_EQ(calendar->availableReward, offered) << last << " after " << hoursAgo;
	}

	Seconds(0.5f);
	Tap("ClaimBtn");
	Look("calendar-coins");
	Tap("OkBtn");
	EXPECT_NE(Words("Due").find("23:59:59"), std::string::npos) << Words("Due");
	The("CoinCalendar(Clone)").Child("Tests")->SetActive(true);
	Tap("HourBtn");
	// The last digit is left open, since some seconds may have passed since the claim.
	EXPECT_NE(Words("Due").find("22:59:5"), std::string::npos) << Words("Due");
	Tap("DayBtn");
	Look("calendar");
	Tap("ClaimBtn");
	Tap("OkBtn");
	// Five seconds short of the next prize: one second later there is still no button, and after
	// six it has come.
	calendar->timer = calendar->timer.PlusSeconds(24 * Hour - 5);
	Seconds(1);
	EXPECT_FALSE(Shows("ClaimBtn"));
	Seconds(5);
	EXPECT_TRUE(Shows("ClaimBtn")) << "the next day has come while it is open";
	int again = 0;
	calendar->onPrizeAlreadyClaimed.Listen(calendar, [&](int day) { again = day; });
	// Day 2 is claimed already, so the call only reports it to the listener; the coins at the end
	// are those of two prizes.
	calendar->ClaimPrize(2);
	EXPECT_EQ(again, 2);
	Tap("ResetBtn");
	EXPECT_EQ(calendar->availableReward, 1);
	EXPECT_EQ(data.playerCoin, calendar->rewards[0] + calendar->rewards[1]);
}

TEST(PaidOnce, TheCoinCalendar)
{
	const auto open = [](UsedPhone&) {
		WindowController::Open<SignInPart>(CoinCalendar, "Canvas")->rewards.front() = 10;
	};
	ExpectPaidOnce({.start = open, .way = {"ClaimBtn"}, .award = "9#10"});
}

TEST_F(Daily, RubbishInTheStoreAndEmptyTablesLeaveEverythingPlayable)
{
	const OwnTables own;
	// The first round has broken text and negative numbers with the usual tables. The second has
	// the largest 64-bit number as text, a day far beyond seven and empty tables.
	for (const bool emptyTables : {false, true}) {
		const std::string rubbish = emptyTables ? "9223372036854775807" : "::x#-1:\xff";
		for (const char* key :
		    {FreeSpinClock.key, FreeGiftClock.key, Keys::string_seven_day_date, SignInPart::LAST_REWARD_TIME})
			device->preferences.SetText(key, rubbish);
		data.SaveAlreadyBuyId(rubbish);
		device->preferences.SetInt(Keys::string_seven_day_num, emptyTables ? 99 : -4);
		data.SaveStartAwardId(emptyTables ? 0 : -7);
		// Emptied before the map opens, so that the map and its windows are built from nothing.
		if (emptyTables)
			own.tables = {};
		OpenMap();
		const std::pair<const char*, const char*> ways[] = {{"Top/Stars", "Chest"}, {"Top/Coins", "Shelves"},
		    {"Daily", "ClaimBtn"}, {"Wheel", "FreeBtn"}, {"PlayBtn", "StartBtn"}};
		for (const auto& [button, inside] : ways) {
			Tap(button);
			EXPECT_TRUE(Shows(inside)) << button;
			Do("key back");
			Seconds(0.5f);
		}
		auto* calendar = WindowController::Open<SignInPart>(CoinCalendar, "Canvas");
		EXPECT_EQ(calendar->availableReward, 1);
		// Neither -4 nor 99 is a day of the seven, so loading falls back to the first.
		EXPECT_EQ(SevenDays::Load().SevenDayId, 1);
	}
}

} // namespace
