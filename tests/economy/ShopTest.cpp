// The shops as a player uses them: from the empty booster in a level, and from the counter on the map.

#include "../map/TouchedGame.h"
#include "data/settings/BaseConfig.h"
#include "data/settings/Keys.h"
#include "economy/ads/AdsFactory.h"
#include "engine/sound/Audio.h"

#include <unistd.h>

namespace {

class Shop : public TouchedGame
{
protected:
	Shop() : TouchedGame(folder)
	{
		BaseConfig::Instance()->PrivacyPolicyOK = 1;
		data.SaveSingleBreaker(0);
	}
	~Shop() override { std::filesystem::remove_all(folder); }

	// In a level, before the hammers that the player does not have.
	void OpenShop()
	{
		Play(Plain);
		Do("tap Hammer");
		WaitForWindow("ShopProp(Clone)");
	}

	static inline const std::filesystem::path folder =
	    std::filesystem::temp_directory_path() / ("shop-" + std::to_string(getpid()));
};

TEST_F(Shop, ABoosterIsBoughtOnceAndThereAtOnce)
{
	SetCoins(200);
	OpenShop();
	EXPECT_EQ(board->GameMode, GameModes::Paused) << "nothing moves behind the shop";
	EXPECT_EQ(Words("Three/Price/Stack/Number"), "80");
	Object* shop = Object::Find("ShopProp(Clone)");
	Do("tap Three\ntap Three\ntap Nine");
	CallOperation(*shop, "BuyOne");
	EXPECT_EQ(data.playerCoin, 120) << "an eager player pays once";
	EXPECT_EQ(data.GetSingleBreaker(), 3);
	EXPECT_EQ(Words("Hammer/Digits/Amount"), "3");

	WaitForWindow("ShopProp(Clone)", false);
	EXPECT_EQ(board->GameMode, GameModes::Play);
	Do("tap Hammer\ntap world 3 2");
	WaitFor([this] { return data.GetSingleBreaker() == 2; });
}

// Whatever the frame in which the process dies, the next start finds coins and hammers as before or after the purchase.
TEST_F(Shop, NoDeathOfTheProcessComesBetweenCoinsAndBooster)
{
	SetCoins(30);
	OpenShop();
	CallOperation(*Object::Find("ShopProp(Clone)"), "BuyOne");
	std::vector<std::pair<int, int>> found;
	for (int frame = 0; frame < 4; frame++) {
		const Preferences nextStart(folder / "preferences.db");
		found.emplace_back(nextStart.GetInt(Keys::player_coin), nextStart.GetInt(Keys::single_breaker));
		world.Frame();
	}
	const std::pair before{30, 0}, after{0, 1};
	EXPECT_EQ(found, (std::vector{before, after, after, after}));
}

TEST_F(Shop, WhoHasTooFewCoinsIsShownWhereTheyComeFrom)
{
	SetCoins(25);
	BaseConfig::Instance()->AdsTimesShopcoin = 3;
	OpenShop();
	Do("tap One");
	WaitForWindow("ShopWin(Clone)");
	EXPECT_EQ(data.playerCoin, 25);
	EXPECT_EQ(data.GetSingleBreaker(), 0);
	EXPECT_EQ(Object::Find("VideoBtn"), nullptr) << "there are no advertisements yet";

	Template("AdRotator/AdsFactory").Make();
	AdsFactory::current->RequestVideo();
	for (const char* left : {"2", "1"}) {
		WaitForWindow("VideoBtn");
		EXPECT_EQ(Words("VideoBtn/Times/Number"), left);
		Do("tap VideoBtn");
		WaitFor([] { return Audio::IsPaused(); });
		WaitFor([] { return !Audio::IsPaused(); });
	}
	WaitFor([this] { return data.playerCoin == 45; });
	WaitForWindow("VideoBtn", false);
	EXPECT_EQ(Words("ShopWin(Clone)/Coins/Count"), "45");
	EXPECT_EQ(device->preferences.GetInt(Keys::ads_times_shopcoin), 5) << "that was the last one for today";

	// The back key closes one window after the other, and the game goes on.
	Do("key back");
	WaitForWindow("ShopWin(Clone)", false);
	EXPECT_EQ(board->GameMode, GameModes::Paused);
	EXPECT_EQ(Words("ShopProp(Clone)/Coins/Count"), "45");
	Do("key back");
	WaitForWindow("ShopProp(Clone)", false);
	EXPECT_EQ(board->GameMode, GameModes::Play);
}

TEST_F(Shop, TheCounterOfTheMapOpensTheCoinShopAndFollows)
{
	SetCoins(100);
	world.LoadScene("LevelMap");
	WaitForWindow("MapScene");
	Do("tap Top/Coins");
	WaitForWindow("ShopWin(Clone)");
	data.ItemsUpdate(ItemId::Gold, 500);
	WaitFor([] { return Words("ShopWin(Clone)/Coins/Count") == "150"; });
	for (int i = 0; i < 60; i++)
		world.Frame();
	EXPECT_EQ(Words("ShopWin(Clone)/Coins/Count"), "600");
	EXPECT_EQ(Words("Top/Coins/Count"), "600");
	Do("key back");
	WaitForWindow("ShopWin(Clone)", false);
	EXPECT_EQ(Object::Find("QuiteGame(Clone)"), nullptr);
}

} // namespace
