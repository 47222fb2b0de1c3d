// The shops as a player uses them: from the empty booster in a level, and from the counter on the map.

#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "catalogue/LevelText.h"
#include "data/BaseConfig.h"
#include "data/DataBase.h"
#include "data/Keys.h"
#include "economy/AdsFactory.h"
#include "engine/Audio.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Screen.h"
#include "engine/Script.h"
#include "engine/Template.h"
#include "engine/Text.h"
#include "engine/World.h"
#include "level/Level.h"
#include "pieces/PlayPoolFactory.h"
#include "platform/Device.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace {

const std::string plain = R"(
moves 9
colours 6
goals red 9
map
	b y g w p b w
	r g b w y p g
	b y g r p b r
	r w b r y g w
	g w y p b r y
)";

class Shop : public testing::Test
{
protected:
	Shop()
	{
		Screen::SetSize(540, 960);
		Random::Seed(3);
		LevelFactory::CurrentLevel = 30;
		data.openedLevel = 30;
		BaseConfig::Instance()->PrivacyPolicyOK = 1;
		data.SaveSingleBreaker(0);
		world.At(World::Phase::Input, [] { Device::Get().Frame(); });
	}
	~Shop() override
	{
		EXPECT_EQ(Log::ErrorCount(), errors);
		std::filesystem::remove_all(folder);
	}

	template <class Test>
	void WaitFor(Test&& test)
	{
		for (int frame = 0; frame < 1200 && !test(); frame++)
			world.Frame();
		if (!test())
			throw std::runtime_error("what the test waits for does not come");
	}
	// Until it stands there, or until it is gone.
	void WaitForWindow(const std::string& name, bool open = true)
	{
		WaitFor([&] { return (Object::Find(name) != nullptr) == open; });
		for (int i = 0; i < 30; i++)
			world.Frame();
	}
	void Do(const std::string& steps)
	{
		finger = Script();
		finger.Add(steps).Play();
		WaitFor([this] { return finger.IsOver(); });
		world.Frame();
		EXPECT_FALSE(finger.HasFailed()) << steps;
	}
	void SetCoins(int coins) const { data.SavePlayerCoin(coins - data.playerCoin); }
	static std::string Words(const std::string& label) { return Object::Find(label)->Get<Text>()->text; }

	// In a level, before the hammers that the player does not have.
	void OpenShop()
	{
		Template("Scenes/PlayNew").Make();
		board = MainGamePlay::current;
		board->StartGame(std::make_unique<Level>(ReadLevel(plain)), {});
		world.Frame();
		WaitFor([this] { return board->GameMode == GameModes::Play && !board->WhyNotAtRest(); });
		Do("tap Hammer");
		WaitForWindow("ShopProp(Clone)");
	}

	std::filesystem::path folder = std::filesystem::temp_directory_path() / ("shop-" + std::to_string(getpid()));
	TestDevice device{folder};
	World world;
	DataBase& data = *DataBase::Instance();
	MainGamePlay* board = nullptr;
	Script finger;
	int errors = Log::ErrorCount();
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
