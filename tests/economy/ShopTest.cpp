// The shops as a player uses them: from the empty booster in a level, from the map, and from the start window.

#include "app/windows/WindowController.h"
#include "data/player/Counters.h"
#include "data/player/VideoCounts.h"
#include "data/settings/BaseConfig.h"
#include "data/settings/Keys.h"
#include "economy/ads/AdsFactory.h"
#include "economy/OwnTables.h"
#include "economy/PaidOnce.h"
#include "economy/shop/Packs.h"
#include "economy/shop/ShopController.h"
#include "engine/draw/Canvas.h"
#include "engine/sound/Audio.h"
#include "Phone.h"

namespace {

// The game ships no purses, and its baskets may change.
struct OwnShelves : OwnTables
{
	// Replaces both lists with one purse and four baskets, so the tests know each name and count.
	// A basket brings 50 coins times its id: 50 from the first, 150 from the third.
	OwnShelves()
	{
		tables.PayItemList = {{.payId = 101, .itemId = "coins_25", .getGold = 25, .typeId = 2}};
		const auto basket = [](int id, const char* name, const char* items) {
			return PaymentItem{.payId = id,
			    .itemId = name,
			    .getGold = 50 * id,
			    .itemName = "IDS_COMMON_SHOP_PACK_1",
			    .itemList = items,
			    .typeId = 1};
		};
		tables.PayGiftList = {basket(1, "pack_welcome", "0#2:6#1"), basket(2, "pack_picnic", "1#2:2#2"),
		    basket(3, "pack_beach", "2#2:3#1:8#2"), basket(4, "pack_sailor", "0#3")};
	}
};

struct Shop : testing::Test, UsedPhone
{
	// In a level, before the hammers that the player does not have.
	void OpenShop()
	{
		// With no hammer left, a tap on it opens the shop instead of picking it up. This also
		// resets the stock for a second visit, so nine bought later are exactly nine.
		data.SaveSingleBreaker(0);
		Play(Plain);
		Do("tap Hammer");
		WaitForWindow("ShopProp(Clone)");
	}
};

TEST(Prices, OfMorePiecesAreLowerButNoGift)
{
	for (const BuyItem& booster : JsonLoader::Instance().BuyItemList) {
		// The price is made a double before dividing, so that small differences are not rounded
		// away.
		const auto apiece = [&](int offer) { return double(booster.offers[offer].money) / booster.offers[offer].num; };
		for (int offer = 1; offer < 3; offer++)
			EXPECT_TRUE(apiece(offer) <= apiece(offer - 1) && apiece(offer) >= apiece(0) / 2)
			    << "shop1.json, item " << booster.Id << ": " << booster.offers[offer].num << " for "
			    << booster.offers[offer].money << " coins, but one for " << apiece(0);
	}
}

TEST_F(Shop, ABoosterIsBoughtOnceAndThereAtOnce)
{
	const int price = data.GetBuyItemInfo(ItemId::Item1)->offers[1].money;
	// Enough for one set of three and one coin short of a second, so price - 1 must be left.
	SetCoins(2 * price - 1);
	OpenShop();
	EXPECT_EQ(board->GameMode, GameModes::Paused) << "nothing moves behind the shop";
	EXPECT_EQ(Words("Three/Price/Stack/Number"), std::to_string(price));
	Object& shop = The("ShopProp(Clone)");
	Do("tap Three");
	// Follows the tap at once, before the window has had time to go. It must neither take coins
	// nor add hammers.
	CallOperation(shop, "BuyOne");
	EXPECT_EQ(data.playerCoin, price - 1) << "an eager player pays once";
	EXPECT_EQ(data.GetSingleBreaker(), 3);
	EXPECT_EQ(Words("Hammer/Digits/Amount"), "3");

	WaitForWindow("ShopProp(Clone)", false);
	EXPECT_EQ(board->GameMode, GameModes::Play);
	// Uses one of the three on the board, which proves that they are usable and not only counted.
	Do("tap Hammer\ntap world 3 2");
	WaitFor([this] { return data.GetSingleBreaker() == 2; });

	SetCoins(5000);
	OpenShop();
	Do("tap Nine");
	EXPECT_EQ(data.GetSingleBreaker(), 9);
}

TEST_F(Shop, WhoHasTooFewCoinsIsShownWhereTheyComeFrom)
{
	SetCoins(25);
	// Three of the day's five videos are already used, so two remain, and the button counts 2 and
	// then 1.
	VideoCounts::AdsTimesShopcoin = 3;
	OpenShop();
	Template("AdRotator/AdsFactory").Make();
	Do("tap One");
	WaitForWindow("ShopWin(Clone)");
	EXPECT_EQ(data.playerCoin, 25);
	EXPECT_EQ(data.GetSingleBreaker(), 0);

	for (const char* left : {"2", "1"}) {
		WaitForWindow("VideoBtn");
		EXPECT_EQ(Words("VideoBtn/Times/Number"), left);
		Do("tap VideoBtn");
		// The sound pauses while the video plays, which shows that it has really started.
		WaitFor([] { return Audio::IsPaused(); });
		WaitForWindow("Gift(Clone)");
		Do("tap CollectBtn");
		WaitForWindow("Gift(Clone)", false);
	}
	// 25 coins and two videos of 10 each make 45.
	WaitFor([] { return Words("ShopWin(Clone)/Coins/Count") == "45"; });
	WaitForWindow("VideoBtn", false);
	EXPECT_EQ(data.playerCoin, 45);
	EXPECT_EQ(device->preferences.GetInt(Keys::ads_times_shopcoin), 5) << "that was the last one for today";

	// The back key closes one window after the other, and the game goes on.
	Do("key back");
	WaitForWindow("ShopWin(Clone)", false);
	// The booster shop is still open beneath, so the level must not run on yet.
	EXPECT_EQ(board->GameMode, GameModes::Paused);
	EXPECT_EQ(Words("ShopProp(Clone)/Coins/Count"), "45");
	Do("key back");
	WaitForWindow("ShopProp(Clone)", false);
	EXPECT_EQ(board->GameMode, GameModes::Play);
}

TEST_F(Shop, ItsCounterCountsUpAndDrops)
{
	SetCoins(100);
	OpenMap();
	Tap("Top/Coins");
	EXPECT_FALSE(Shows("CoinOffer")) << "there are no advertisements yet";
	// A reference and not a copy: the check after the shop has closed reads the value of that
	// moment through it. The map's counter has to live that long.
	const float& seenOnMap = The("Top/Coins").Get<CanvasGroup>()->alpha;
	EXPECT_EQ(seenOnMap, 0) << "one counter is enough";
	data.ItemsUpdate(ItemId::Gold, 500);
	// 150 is a step on the way from 100 to 600, so seeing it proves that the number climbs instead
	// of jumping.
	WaitFor([] { return Words("ShopWin(Clone)/Coins/Count") == "150"; });
	Seconds(1);
	EXPECT_EQ(Words("ShopWin(Clone)/Coins/Count"), "600");
	EXPECT_EQ(Words("Top/Coins/Count"), "600");
	data.ItemsUpdate(ItemId::Gold, -500);
	// No wait here: a drop is shown at once.
	EXPECT_EQ(Words("ShopWin(Clone)/Coins/Count"), "100");
	Do("key back");
	Seconds(0.5f);
	EXPECT_EQ(seenOnMap, 1);
	EXPECT_EQ(WindowController::Topmost(), nullptr);
}

TEST_F(Shop, TheFirstPackBringsACompanionAndEndsTheBanner)
{
	const OwnShelves shelves;
	OpenMap();
	StartAds();
	// The banner has to be seen first, or its absence in the shop would prove nothing.
	WaitFor(AdsFactory::IsBannerVisible);
	Tap("Top/Coins");
	Look("shop");
	EXPECT_FALSE(AdsFactory::IsBannerVisible());
	Tap("LeaveBtn");
	EXPECT_TRUE(AdsFactory::IsBannerVisible());

	const Stock before = Owned();
	Tap("Top/Coins");
	// Only some of the baskets are on show until ShowMore is tapped.
	EXPECT_FALSE(Shows("pack_picnic"));
	Tap("pack_welcome/TakeBtn");
	Seconds(0.5f);
	Look("shop-friend");
	Collect();
	EXPECT_FALSE(Shows("FirstPack"));
	EXPECT_FALSE(Shows("pack_welcome"));
	// Purses can be had again and again, but one tap brings one.
	for (int purse = 0; purse < 2; purse++) {
		Do("tap coins_25/TakeBtn");
		// A second choice right after the tap. Each round must add 25 coins once, which the text
		// below confirms with two entries for two rounds.
		CallOperation(The("coins_25"), "Choose");
		Seconds(0.5f);
		Collect();
	}
	Tap("ShowMore");
	Look("shop-all");
	Tap("pack_beach/TakeBtn");
	Collect();
	// Everything shown so far, in order: the companion of the first purchase, the first basket
	// with 50 coins, two purses, and the third basket with 150.
	EXPECT_EQ(AwardText(shown), "1003#1:9#50:0#2:6#1:9#25:9#25:9#150:2#2:3#1:8#2");
	EXPECT_EQ(Owned(), before + shown);
	Do("swipe 270 300 270 400 20\nwait 30\ntap ShowOne\nwait 30");
	Look("shop-short");
	EXPECT_TRUE(Shows("pack_picnic"));
	EXPECT_FALSE(Shows("pack_sailor"));
	// Baskets are remembered by their id; the purse 101 is not, as it may be bought again.
	EXPECT_EQ(data.alreadyBuyId, ":1:3");

	Tap("LeaveBtn");
	EXPECT_FALSE(AdsFactory::IsBannerVisible());
	// The purchase ends banners and interstitials, but videos stay, since the player gets
	// something for them.
	EXPECT_FALSE(AdsFactory::current->IsInterstitialsLoaded());
	EXPECT_TRUE(AdsFactory::IsVideoLoaded());
}

TEST_F(Shop, TheStartWindowLeadsToBoostersAndToTheFourthFriend)
{
	const OwnShelves shelves;
	data.SaveOpendedLevel(16);
	// Exactly the price of three, so nothing is left afterwards.
	SetCoins(data.GetBuyItemInfo(ItemId::Item2)->offers[1].money);
	OpenMap();
	Tap("PlayBtn");
	Look("start-boosters");
	EXPECT_FALSE(Shows("Stock3")) << "it is locked up to level 20";
	Tap("Stock1");
	Look("booster-shop");
	Tap("Three");
	// One was there before the three were bought.
	EXPECT_EQ(Words("Stock1/Amount"), "4");
	EXPECT_EQ(data.playerCoin, 0);

	// The friend is not owned yet, so the tap leads to the shop. The first purchase brings this
	// very companion, who is then chosen without another tap.
	Tap("Skills/3");
	Tap("pack_welcome/TakeBtn");
	Collect();
	Tap("LeaveBtn");
	EXPECT_EQ(data.EnergyBallChoose(), 3);
}

TEST_F(Shop, LivesAreSoldOnlyWhileSomeAreMissing)
{
	// ChangeLife takes a difference, so the wanted number less the present one sets it exactly,
	// here to 2.
	config.ChangeLife(2 - config.LivesLeft());
	OpenMap();
	StartAds();
	Tap("Top/LifeBar");
	Seconds(0.5f);
	Look("lives");
	EXPECT_EQ(Words("ShopLife(Clone)/Count/Number"), "2/" + std::to_string(config.maxLife));
	const int price = std::stoi(Words("RefillBtn/Price"));
	// One coin short: the tap opens the shop and must not take anything.
	SetCoins(price - 1);
	Tap("RefillBtn");
	Tap("LeaveBtn");
	EXPECT_EQ(data.playerCoin, price - 1) << "too few coins lead to the shop";
	Tap("VideoBtn");
	Seconds(0.5f);
	EXPECT_EQ(config.LivesLeft(), 3);

	// Sent without the pause of Tap, so the lives are filled up while the video still runs. Its
	// life is added all the same and goes one above the maximum.
	Do("tap VideoBtn");
	config.ChangeLife(config.maxLife - config.LivesLeft());
	Seconds(1);
	EXPECT_EQ(config.LivesLeft(), config.maxLife + 1) << "the video was watched, though the others came back meanwhile";
	config.ChangeLife(3 - config.LivesLeft());

	// The rest comes back by itself, in the very frame of the tap.
	SetCoins(price);
	config.ChangeLife(config.maxLife - config.LivesLeft());
	// No frame passes after the lives are full, so the window still offers the refill. The
	// operation has to count the lives itself and leave the coins alone.
	CallOperation(The("ShopLife(Clone)"), "GoldBuyLifeClick");
	EXPECT_EQ(data.playerCoin, price);

	config.ChangeLife(1 - config.LivesLeft());
	// 3725 seconds are 1 hour, 2 minutes and 5 seconds. Only the first seven characters are
	// compared, so the last digit may run down meanwhile.
	config.AddInfinite(3725);
	Frames(1);
	EXPECT_EQ(Words("ShopLife(Clone)/Count/Number").substr(0, 7), "01:02:0");
	Look("lives-endless");
	EXPECT_TRUE(Shows("PlayIsFree"));
	EXPECT_FALSE(Shows("RefillBtn") || Shows("VideoBtn"));
}

// The account's other computer was away when this one read the cloud, and has had the welcome basket since.
TEST_F(Shop, WhatAnotherComputerHasHadOpensNoEmptyWindow)
{
	const OwnShelves shelves;
	shelves.tables.StarAwardList = {{1, 20, "9#50"}, {2, 45, "9#50"}};
	data.scores.CompletePassedLevels(30);
	// The first purchase counts as made, so no companion is due that could open a gift window.
	data.SaveFirstPay();
	data.GiveOnce("basket1", [] {});
	data.GiveOnce("chest1", [] {});
	OpenMap();
	Tap("Top/Coins");
	// The basket is still on the shelf until it is tapped. Then it must vanish without paying and
	// without a window.
	Tap("pack_welcome/TakeBtn");
	EXPECT_FALSE(Shows("Gift(Clone)") || Shows("pack_welcome"));
	Tap("LeaveBtn");
	Tap("Top/Stars");
	Seconds(1);
	EXPECT_FALSE(Shows("Gift(Clone)"));
	EXPECT_EQ(Words("Bar/Count"), "25/25") << "of the second chest";
	// A claim that brings nothing must let go of the counters too, or they would stand still from
	// then on.
	EXPECT_TRUE(CounterHold::None());
}

TEST(PaidOnce, ABasket)
{
	const OwnShelves shelves;
	// The award includes the companion, because this is the first purchase of a new player.
	ExpectPaidOnce({.way = {"Top/Coins", "pack_welcome/TakeBtn"}, .award = "1003#1:9#50:0#2:6#1", .seconds = 0.5f});
}

TEST(PaidOnce, APurse)
{
	const OwnShelves shelves;
	// A purse may be bought again after a restart, so it is not remembered; a restart finds either
	// all of it or nothing.
	ExpectPaidOnce(
	    {.way = {"Top/Coins", "coins_25/TakeBtn"}, .award = "1003#1:9#25", .seconds = 0.5f, .isRemembered = false});
}

TEST(PaidOnce, ABooster)
{
	const int price = JsonLoader::Instance().BuyItemList.front().offers[0].money;
	// The player has exactly the price, and the award lists it as coins below zero: at 50 coins it
	// would read "9#-50:0#1".
	ExpectPaidOnce({.prepare = [=](UsedPhone& game) { game.SetCoins(price); },
	    .way = {"PlayBtn", "Stock0", "One"},
	    .award = "9#-" + std::to_string(price) + ":0#1"});
}

TEST(PaidOnce, Lives)
{
	// Four of five lives leave room for one. The 200 coins would pay for more than one refill, so
	// a second payment would show.
	const auto lacksOne = [](UsedPhone& game) {
		game.config.ChangeLife(4 - game.config.LivesLeft());
		game.SetCoins(200);
	};
	// The settings are not stored, so every start sets them again, along with the advertising
	// service.
	const auto start = [](UsedPhone& game) {
		game.config.maxLife = 5;
		game.config.recoveryCostPerLife = 10;
		game.StartAds();
	};
	// The 50 coins equal five lives at 10 each, although only one is missing.
	ExpectPaidOnce({.prepare = lacksOne, .start = start, .way = {"Top/LifeBar", "RefillBtn"}, .award = "9#-50:10#1"});
	ExpectPaidOnce({.prepare = lacksOne, .start = start, .way = {"Top/LifeBar", "VideoBtn"}, .award = "10#1"});
}

TEST(PaidOnce, CoinsForAVideo)
{
	// Four of five videos are used, so exactly one reward of 10 coins is due.
	ExpectPaidOnce({.prepare = [](UsedPhone&) { VideoCounts::AdsTimesShopcoin = 4; },
	    .start = &Phone::StartAds,
	    .way = {"Top/Coins", "VideoBtn"},
	    .award = "9#10"});
}

} // namespace
