// Award texts, the reward window and the star chests.

#include "app/windows/WindowController.h"
#include "data/text/Localization.h"
#include "economy/daily/SevenDayController.h"
#include "economy/events/weekly/EndlessTiers.h"
#include "economy/OwnTables.h"
#include "economy/PaidOnce.h"
#include "economy/rewards/AwardRow.h"
#include "economy/rewards/GiftController.h"
#include "economy/rewards/StarRewardController.h"
#include "economy/rewards/StarRewardItemController.h"
#include "engine/core/Assets.h"
#include "engine/core/Template.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "Errors.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace {

// Each test of this fixture gets a new phone; the tests that use plain TEST bring their own or
// need none.
struct Rewards : testing::Test, UsedPhone
{};

// Each case holds a text, what is left of it when read and written again, and the number of
// errors. Reading stops at the first bad part and keeps what came before: "0#1:9:1#1" gives "0#1"
// and one error, and the good "1#1" behind it is lost. A third field, as in "9#5#x", is ignored,
// an empty text is no error, and a count too large for an int is one.
TEST(Awards, AreReadUpToWhatCannotBeRead)
{
	const std::tuple<const char*, const char*, int> cases[] = {{"0#3:9#50", "0#3:9#50", 0}, {"9#5#x", "9#5", 0},
	    {"", "", 0}, {"9#5:", "9#5", 1}, {"9#5::0#1", "9#5", 1}, {"0#1:9:1#1", "0#1", 1}, {"9#5x", "", 1},
	    {"9#99999999999", "", 1}};
	for (const auto& [text, read, errors] : cases) {
		EXPECT_EQ(AwardText(ReadAward(text)), read);
		// TakeErrors also clears the list, so each case is charged with its own errors only.
		EXPECT_EQ(int(TakeErrors().size()), errors) << text;
	}
}

TEST_F(Rewards, OfEveryTableAndDayBringWhatTheySay)
{
	// A companion's id is its number above Companions, and an award that names one is good only if
	// there is a figure to show for it.
	const auto exists = [](AwardItem item) {
		const int companion = item.id - AwardItem::Companions;
		return !item.IsCompanion() || Template("UI/Play/Top/SpineFriend" + std::to_string(companion)).Exists();
	};
	// Grants the award for real and compares the stock, so the stock grows from one check to the
	// next and is measured anew each time. Errors from reading and from granting both count. An
	// award that loses an item on the way fails by its size.
	const auto check = [&](const std::string& text, bool isOfRiver) {
		const Award award = isOfRiver ? EndlessTiers::AwardOf({.award = text}) : ReadAward(text);
		const Stock before = Owned();
		const Award given = GrantAward(award);
		return TakeErrors().empty() && !given.empty() && given.size() == award.size() && Owned() == before + given &&
		    std::ranges::all_of(award, exists);
	};
	for (const std::string name : {"award", "awardlev", "shop2", "updatetxt", "hardleveldb"}) {
		const auto table = nlohmann::json::parse(Assets::Read("tables/" + name + ".json"));
		for (const auto& [list, rows] : table.items())
			for (std::size_t row = 0; row < rows.size(); row++)
				for (const char* column : {"itemList", "award", "award2", "Award"}) {
					// A row without the column gives an empty text, which passes without being
					// granted.
					const std::string text = rows[row].value(column, "");
					// Lists whose name starts with Endless belong to the river and are read by its
					// own reader.
					EXPECT_TRUE(text.empty() || check(text, list.starts_with("Endless")))
					    << name << ".json, " << list << ", row " << row + 1 << ": \"" << text << "\" is no award";
				}
	}
	const Ref<Object> window = Template("UI/LevelMap/AwardDaily/DailyRewardsPopup").Make();
	// Left in place, those errors would make the check of the first day fail.
	TakeErrors(); // the day that they speak of is read again
	for (const Ref<SignInGiftController>& day : window->Get<SevenDayController>()->DailyReawrdList)
		EXPECT_TRUE(check(AwardText(day->ItemInfo()), false))
		    << "DailyRewardsPopup.json, day " << day->curDay << ": its Gift or FriendId is no award";
}

// One cell is used for all cases, and their order matters: the empty award only hides the cell, so
// its text and picture are still those of the case before. One item shows its own picture, while
// several share a chest.
TEST_F(Rewards, FitIntoOneSmallCell)
{
	OpenMap();
	auto* cell = Template("UI/ItemCommon").Make<ItemCommonControl>({}, Object::Find("Canvas"));
	const std::tuple<const char*, const char*, const char*> cases[] = {{"18#30", "30min", "items/double"},
	    {"", "30min", "items/double"}, {"9#5:0#1", "1", "interface/chest-wood"},
	    {"0#1:1#1:2#1:3#1:4#1", "1", "interface/chest-red"}};
	for (const auto& [award, count, picture] : cases) {
		cell->SetInfo(ReadAward(award));
		EXPECT_EQ(cell->IsShown(), *award != 0);
		EXPECT_EQ(cell->ItemNumText->text, count) << award;
		EXPECT_EQ(cell->ItemIcon->sprite.Name(), picture) << award;
	}
	// The tip goes away by itself within the two seconds.
	Template("UI/ItemCommonTips").Make<ItemCommonTips>({}, Object::Find("Canvas"))->Init({ItemId::Gold, 25});
	Look("cell-and-tip");
	Seconds(2);
	EXPECT_FALSE(Shows("ItemCommonTips(Clone)"));
}

// The item with a count of zero is dropped, and the companion who is there already turns into 100
// coins, so 30 become 130. The stock has them at once, while the counter stands at 0 until the
// coins arrive.
TEST_F(Rewards, AreOwnedAtOnceAndCountedWhenTheyHaveFlownHome)
{
	OpenMap();
	const Stock before = Owned();
	GiftController::Give("9#30:1#0:0#2:10#1:1020#1:1001#1");
	const Award given = ReadAward("9#130:0#2:10#1:1020#1");
	EXPECT_EQ(Owned(), before + given) << "a companion who is there already brings coins";
	EXPECT_EQ(shown, given);
	Seconds(1);
	Look("gift");
	Seconds(2);
	Do("key back");
	// Long enough for the window to be gone, short enough for the coins to be still in the air.
	Seconds(0.4f);
	Look("gift-flight");
	EXPECT_FALSE(Shows("Gift(Clone)"));
	EXPECT_EQ(Words("Top/Coins/Count"), "0");
	Seconds(1);
	EXPECT_EQ(Words("Top/Coins/Count"), "130");
	EXPECT_FALSE(Shows("Cell(Clone)"));
	EXPECT_EQ(Owned(), before + given);
}

TEST_F(Rewards, CoinsMayWaitForTheirWindowToo)
{
	OpenMap();
	// The last argument holds back the counter and not the coins: the stock has 100 at once, and
	// the number appears when the window closes, though that window brings only a booster.
	data.ItemsUpdate(ItemId::Gold, 100, true);
	GiftController* gift = GiftController::Show({{ItemId::Item1, 1}});
	Seconds(3);
	EXPECT_EQ(data.playerCoin, 100);
	EXPECT_EQ(Words("Top/Coins/Count"), "0");
	gift->Get<WindowController>()->Close();
	Seconds(1);
	EXPECT_EQ(Words("Top/Coins/Count"), "100");
}

TEST_F(Rewards, PlayKeepsItsSizeUnderALandingBooster)
{
	OpenMap();
	const Object& play = *Object::Find("PlayBtn");
	GiftController::Give("0#2");
	Seconds(2);
	Do("tap CollectBtn");
	// The button swells when the booster lands. The tap must come in the middle of that, or the
	// size would be 1 in any case.
	WaitFor([&play] { return play.scale.x > 1.1f; });
	Tap("PlayBtn");
	EXPECT_EQ(play.scale, (Vec2{1, 1}));
}

TEST_F(Rewards, NoWayOutLeavesTheCountersStanding)
{
	OpenMap();
	// Closed directly instead of by its button; the coins must be counted all the same.
	GiftController::Give("9#30")->Get<WindowController>()->Close();
	Seconds(1);
	EXPECT_EQ(Words("Top/Coins/Count"), "30");

	GiftController::Give("9#30:11#2")->GetActivityGift();
	// The flight is under way and holds the counters. Loading the scene now cuts it off, and the
	// hold must end with it.
	Frames(20);
	EXPECT_FALSE(CounterHold::None());
	world.LoadScene("LevelMap");
	Frames(2);
	EXPECT_TRUE(CounterHold::None());
}

TEST_F(Rewards, SomeWindowsOnlyShow)
{
	OpenMap();
	// Compared again at the end: four windows are shown and collected, and none of them may change
	// the stock.
	const Stock before = Owned();
	GiftController::Open()->SetInfo(14);
	Seconds(1);
	Look("gift-unlocked");
	EXPECT_EQ(Words("Cell(Clone)/Count"), "x1");
	Collect();
	GiftController::Open()->SetInfo(15);
	EXPECT_FALSE(Shows("Cell(Clone)"));
	Collect();
	const PaymentItem& basket = JsonLoader::Instance().PayGiftList.front();
	GiftController::Open()->SetItemInfo(basket.itemId);
	// Only the basket is in `shown`, so the two windows before it have added nothing.
	EXPECT_EQ(shown, ContentsOf(basket));
	Collect();
	GiftController::Show(ReadAward("12#24"));
	EXPECT_EQ(Words("Cell(Clone)/Count"), "24H");
	Collect();
	EXPECT_EQ(Owned(), before);
}

TEST_F(Rewards, ThePlainListGrantsAndItsCellsCanFlyStraight)
{
	OpenMap();
	Tap("Daily");
	WindowController::Open<StarRewardResultController>("UI/LevelMap/Star/StarAward_1", "CanvasH")->SetInfo("9#7");
	Seconds(1);
	Look("plain-list");
	// Called directly, because the daily window lies beneath the list and a tap would not reach
	// it. It must do nothing while covered, which the count of 7 shows later.
	CallOperation(The("DailyRewardsPopup(Clone)"), "GetAwardBtn");
	auto* cell = The("StarAward_1(Clone)").GetInChildren<StarRewardItemController>();
	// The cell flies to the coin counter on its own, without the list being closed first.
	cell->Run(cell->GoToBtnWait(RewardTarget::For(ItemId::Gold)->object));
	Seconds(1.4f);
	EXPECT_FALSE(Shows("Cell(Clone)"));
	Tap("OkBtn");
	EXPECT_EQ(Words("Top/Coins/Count"), "7") << "no daily gift is claimed beneath it";
	EXPECT_FALSE(Shows("DailyRewardsPopup(Clone)"));
}

TEST(PaidOnce, TheGiftOfAnEvent)
{
	const Activity event = {.id = 77, .award = "9#40:2#1"};
	ExpectPaidOnce({.start =
	                    [&](UsedPhone& game) {
		                    // A restart forgets the window, so it is opened again at each start,
		                    // and two seconds let its button appear. The award expected is the
		                    // event's own text.
		                    GiftController::Open()->SetActivityInfo(event);
		                    game.Seconds(2);
	                    },
	    .way = {"CollectBtn"},
	    .award = event.award,
	    .seconds = 0.5f});
}

TEST_F(Rewards, StarsOpenOneChestAfterTheOther)
{
	const OwnTables own;
	// A small table of our own keeps the sums fixed. The numbers are totals, so the bar runs over
	// 20, then 25, then 35 stars.
	own.tables.StarAwardList = {{1, 20, "9#50:0#1"}, {2, 45, "9#50:1#1"}, {3, 80, "9#20"}};
	data.SaveOpendedLevel(18);
	data.scores.CompletePassedLevels(18);
	// Seventeen passed levels with three stars make 51; one star less leaves 50.
	data.scores.SetLevelStars(4, 2);
	OpenMap();
	Tap("Top/Stars");
	Look("chest-ready");
	EXPECT_EQ(Words("Bar/Count"), "20/20");
	EXPECT_EQ(Words("Chest/Red/Number"), "2") << "50 stars reach the chests of 20 and 45";
	for (int chest = 0; chest < 2; chest++) {
		Tap("OpenBtn");
		Look("chest-open");
		Seconds(1);
		Collect();
	}
	// `shown` gathers over both chests, in the order in which they were opened.
	EXPECT_EQ(AwardText(shown), "9#50:0#1:9#50:1#1");
	// 50 stars less the 45 of the second chest leave 5, and from 45 to 80 it is 35.
	EXPECT_EQ(Words("Bar/Count"), "5/35");
	EXPECT_EQ(Words("StarAward(Clone)/Words"), Localization::Get("IDS_COMMON_STARAWARD_WIN_3", {"35"}));
	EXPECT_EQ(Words("Top/Stars/Count"), "5/35");
	EXPECT_FALSE(Shows("OpenBtn"));
	Look("chest-shut");
	Tap("MoreBtn");
	Look("more-stars");
	EXPECT_TRUE(Shows("StarMore(Clone)"));

	// Now no passed level lacks a star, so the window points to new levels instead of offering a
	// list of old ones.
	data.scores.SetLevelStars(4, 3);
	OpenMap();
	Tap("Top/Stars");
	Look("stars-in-new-levels");
	EXPECT_TRUE(Shows("NewOnes"));
	EXPECT_FALSE(Shows("MoreBtn"));
}

TEST_F(Rewards, AChestThatAnotherComputerHasOpenedIsPassedOver)
{
	const OwnTables own;
	own.tables.StarAwardList = {{1, 20, "9#50:0#1"}, {2, 45, "9#50:1#1"}, {3, 80, "9#20"}};
	data.SaveOpendedLevel(18);
	data.scores.CompletePassedLevels(18);
	OpenMap();
	EXPECT_EQ(Words("Top/Stars/Count"), "20/20");
	// The news comes while the map is seen.
	for (const char* opened : {"chest1", "chest3"})
		data.GiveOnce(opened, [] {});
	// The two chests were marked as taken with an empty action, so nothing was paid. The window
	// must read that anew and go on with the second, whose 25 stars are full.
	Tap("Top/Stars");
	EXPECT_EQ(Words("Bar/Count"), "25/25");
	Tap("OpenBtn");
	Seconds(1);
	Collect();
	EXPECT_EQ(AwardText(shown), "9#50:1#1");
	for (const char* counter : {"Bar/Count", "Top/Stars/Count"})
		EXPECT_EQ(Words(counter), "6/35") << "the stars here are too few for the third";
}

TEST(PaidOnce, AStarChest)
{
	const StarAward& chest = JsonLoader::Instance().StarAwardList.front();
	// Division drops the rest, so one level is added for it and one because the opened level
	// itself is not yet passed. For 20 stars that is 6 + 2 = 8: seven passed levels, room for 21
	// stars.
	ExpectPaidOnce({.prepare = [&](UsedPhone& game) { game.data.SaveOpendedLevel(chest.StarNum / 3 + 2); },
	    .way = {"Top/Stars", "OpenBtn"},
	    .award = chest.itemList});
}

} // namespace
