// The window at the end of a level, by touch: medal, shop, and the ways out.

#include "catalogue/LevelFactory.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Image.h"
#include "engine/sound/Audio.h"
#include "level/Level.h"
#include "map/end/LevelEndController.h"
#include "map/Winning.h"

#include <gmock/gmock.h>

namespace {

struct EndWindowTest : testing::Test, MapGame
{
	void Play(int level, bool won, int score = 0)
	{
		data.SaveOpendedLevel(level);
		LevelFactory::CurrentLevel = level;
		LevelFactory::MaxRandomLevel = 0;
		world.LoadScene("PlayNew");
		Frames(1);
		EndLevel(*this, won, score);
	}
	std::vector<EventParameter> Reported(const std::string& name)
	{
		const auto& events = dynamic_cast<LocalAnalytics&>(*device->analytics).events;
		const auto found = std::ranges::find(events, name, &LocalAnalytics::Event::name);
		return found == events.end() ? std::vector<EventParameter>() : found->parameters;
	}
};

TEST_F(EndWindowTest, AWinHasItsOwnNumberAndTheMedalOfItsStars)
{
	for (const auto& [level, score, medal] : {std::tuple(1200, 0, "bronze"), std::tuple(33, 900000, "gold")}) {
		Play(level, true, score);
		Shot(std::string("won-") + medal);
		EXPECT_THAT(Words("LevelEndWindow(Clone)/Title/Label"), testing::HasSubstr(std::to_string(level)));
		EXPECT_EQ(Object::Find("Won/Medal")->Get<Image>()->sprite, Sprite(std::string("interface/medal-") + medal));
	}
	EXPECT_THAT(Reported("level_up"), testing::Contains(EventParameter{"level", std::int64_t(101200)}));

	Tap("LevelEndWindow(Clone)/Coins");
	ASSERT_TRUE(Shows("ShopWin(Clone)"));
	SetCoins(777);
	Tap("LeaveBtn");
	EXPECT_EQ(Words("LevelEndWindow(Clone)/Coins/Count"), "777");

	auto* window = Object::Find("LevelEndWindow(Clone)")->Get<LevelEndController>();
	const Stock before = Owned();
	for (const int level : {41, 40, 40, 20})
		window->ChallengeLevelAward(level);
	EXPECT_EQ(Owned(), before + ReadAward("9#50:2#1:8#1"));
}

TEST_F(EndWindowTest, EachStarSoundsHigherAndShakesTheBoard)
{
	Play(33, true);
	const Vec3 rest = Camera::Main()->object->position;
	std::vector<std::string> heard;
	Audio::Listen([&](const std::string& name, float) { heard.push_back(name); });
	Object::Find("LevelEndWindow(Clone)")->Get<LevelEndController>()->Stars[1]->SetActive(true);
	float farthest = 0;
	for (int frame = 0; frame < 90; frame++) {
		Frames(1);
		farthest = std::max(farthest, (Camera::Main()->object->position - rest).Flat().Length());
	}
	Audio::Listen(nullptr);
	EXPECT_THAT(heard, testing::Contains("Star1"));
	EXPECT_GT(farthest, 0.05f);
	EXPECT_EQ(Camera::Main()->object->position, rest);
}

TEST_F(EndWindowTest, ALossOffersTheFirstPackAndThenTheShop)
{
	Play(33, false);
	Shot("lost");
	Tap("Offers/First");
	ASSERT_TRUE(Shows("ShopWin(Clone)"));
	data.SaveFirstPay();
	Tap("LeaveBtn");
	Shot("lost-again");
	EXPECT_FALSE(Shows("Offers/First"));
	Tap("Offers/More");
	EXPECT_TRUE(Shows("ShopWin(Clone)"));
}

// The other buttons lead from there into the next level.
TEST_F(EndWindowTest, TheCrossLeadsToTheMapEvenFromTheFirstLevels)
{
	for (const bool won : {true, false}) {
		Play(2, won);
		EXPECT_TRUE(Reported("GameQuit").empty());
		Tap(won ? "Won/CloseBtn" : "Lost/CloseBtn");
		WaitFor([] { return Shows("MapScene") && !DataBase::WaitLoading(); });
	}
	EXPECT_FALSE(Reported("GameQuit").empty());
}

} // namespace
