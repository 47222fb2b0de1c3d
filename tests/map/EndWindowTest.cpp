// The window at the end of a level, by touch: medal, shop, and the ways out.

#include "app/sound/MusicFactory.h"
#include "catalogue/LevelFactory.h"
#include "data/tables/JsonLoader.h"
#include "data/text/Localization.h"
#include "economy/rewards/PageGifts.h"
#include "economy/shop/Packs.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Image.h"
#include "engine/draw/Layout.h"
#include "engine/sound/Audio.h"
#include "engine/sound/AudioSource.h"
#include "hud/Header.h"
#include "level/Level.h"
#include "map/end/LevelEndController.h"
#include "map/end/TestRun.h"
#include "Phone.h"

#include <gmock/gmock.h>

namespace {

// Ends levels on a simulated phone and checks the window that follows by what is shown, heard,
// stored and reported. Play enters a level and ends it in one go; a test that has to change data
// between the two steps, or stop partway through the window's entrance, calls Enter and EndLevel
// itself. Stock, coins and settings last for the whole test, so later rounds of a loop start from
// what the earlier ones left.
struct EndWindowTest : testing::Test, UsedPhone
{
	void Play(int level, bool won, int score = 0)
	{
		Enter(level);
		EndLevel(won, score);
	}
	// Gives the parameters of the first event of that name, so a later one of the same name stays
	// unseen. The result is also empty for an event without parameters.
	std::vector<EventParameter> Reported(const std::string& name)
	{
		const auto& events = dynamic_cast<LocalAnalytics&>(*device->analytics).events;
		const auto found = std::ranges::find(events, name, &LocalAnalytics::Event::name);
		return found == events.end() ? std::vector<EventParameter>() : found->parameters;
	}
};

TEST_F(EndWindowTest, AWinHasItsOwnNumberAndTheMedalOfItsStars)
{
	for (const auto& [level, score, medal] : {std::tuple(1200, 0, "bronze"), std::tuple(687, 1'000'000, "gold")}) {
		Play(level, true, score);
		Look(std::string("won-") + medal);
		EXPECT_THAT(Words("LevelEndWindow(Clone)/Title/Label"), testing::HasSubstr(std::to_string(level)));
		EXPECT_EQ(The("Won/Medal").Get<Image>()->sprite, Sprite(std::string("interface/medal-") + medal));
	}
	// Level 1200 is reported as 100000 + 1200. Reported finds the first win, so level 687, played
	// after it, does not get in the way.
	EXPECT_THAT(Reported("level_up"), testing::Contains(EventParameter{"level", std::int64_t(101200)}));

	Tap("LevelEndWindow(Clone)/Coins");
	ASSERT_TRUE(Shows("ShopWin(Clone)"));
	SetCoins(777);
	Tap("LeaveBtn");
	EXPECT_EQ(Words("LevelEndWindow(Clone)/Coins/Count"), "777");

	auto* window = The("LevelEndWindow(Clone)").Get<LevelEndController>();
	const Stock before = Owned();
	PageGifts::Win(40);
	// Level 40 pays once: 41 and 20 were not given to Win, and the second 40 finds the gift
	// already taken. The stock was read before Win, so anything handed out there would show as
	// well.
	for (const int level : {41, 40, 40, 20})
		window->ChallengeLevelAward(level);
	EXPECT_EQ(Owned(), before + ReadAward(data.GetChallengeLevelAward(40)->itemList));
}

TEST_F(EndWindowTest, TheButtonSaysWhereItLeadsAndTheLastLevelHasWordsOfItsOwn)
{
	const auto text = [](const std::string& key) { return Localization::Get("IDS_COMMON_" + key); };
	for (const auto& [level, opened, button, praise] : {std::tuple(33, 33, "BUTTON_NEXT", "WIN_TITLE"),
	         {12, 33, "BUTTON_MAP", "WIN_TITLE"}, {config.maxLevel, config.maxLevel, "BUTTON_MAP", "WIN_LAST"}}) {
		SCOPED_TRACE(level);
		Enter(level);
		// Set between Enter and EndLevel so that the win is judged against it: 33 of 33 is the
		// newest level and leads on, 12 of 33 is a replay and leads to the map.
		data.SaveOpendedLevel(opened);
		EndLevel(true, 900000);
		Look("won-" + std::to_string(level));
		EXPECT_EQ(Words("Won/NextBtn/Label"), text(button));
		EXPECT_EQ(The("BgMusic").Get<AudioSource>()->volume, 0) << "two tunes at once";
		EXPECT_EQ(Words("Won/Words"), text(praise));
		EXPECT_EQ(Shows("LevelEndWindow(Clone)/MapBtn"), button == std::string("BUTTON_NEXT"));
	}
}

TEST_F(EndWindowTest, TheMusicFadesOnlyForATuneAndComesBack)
{
	for (const bool sounds : {true, false}) {
		device->preferences.SetInt(Keys::sound_on, sounds);
		MusicFactory::Current()->UpdateSoundOn();
		Enter(33);
		Seconds(2);
		EndLevel(true, 0, 1);
		const auto& music = *The("BgMusic").Get<AudioSource>();
		// With sound on, the tune has pushed the music down to 0 by now; with sound off no tune
		// plays, so it stays at 0.9.
		EXPECT_NEAR(music.volume, sounds ? 0 : 0.9f, 0.01f);
		WaitFor([] { return !MusicFactory::Current()->TuneSound->IsPlaying(); });
		Seconds(2.1f);
		EXPECT_NEAR(music.volume, 0.9f, 0.01f);
		Seconds(100);
		EXPECT_TRUE(music.IsPlaying()) << "again and again";
	}
}

TEST_F(EndWindowTest, ALostLevelCountsWhatThePlayerHasDone)
{
	// The qualified name is needed, as the fixture's own Play hides the one that takes a level's
	// text. The goal is 12 and two cells are seeded from the start, so ten remain and the label
	// reads 0/10.
	Phone::Play(
	    "moves 9\ncolours 6\nseeds 0,0 1,0\ngoals LeavesSpread 12\nmap\n\tb y g w p\n\tr w b r y\n\tg y p b w\n");
	EndLevel(false);
	EXPECT_EQ(Words("Lost/Goals/Blocks/Number"), "0/10");
}

TEST_F(EndWindowTest, TheWaysOutComeAfterTheStars)
{
	data.scores.SetLevelStars(33, 1);
	Enter(33);
	EndLevel(true, 900000, 0.7f);
	const auto* window = The("LevelEndWindow(Clone)").Get<LevelEndController>();
	// Counts afresh at each call: no star at first, one a quarter of a second later, three after
	// 0.7 more. The medal and the buttons need another 0.3.
	const auto stars = [window] { return std::ranges::count_if(window->Stars, &Object::IsShown); };
	EXPECT_EQ(stars(), 0);
	Seconds(0.25f);
	EXPECT_EQ(stars(), 1);
	Seconds(0.7f);
	EXPECT_EQ(stars(), 3);
	EXPECT_FALSE(Shows("Won/Medal") || Shows("Won/NextBtn") || Shows("MapBtn"));
	Do("key back");
	EXPECT_FALSE(DataBase::WaitLoading());
	Seconds(0.3f);
	EXPECT_TRUE(Shows("Won/Medal") && Shows("Won/NextBtn") && Shows("MapBtn"));
	EXPECT_EQ(Words("LevelEndWindow(Clone)/Coins/Count"), "0") << "the prize is still on its way";
	Seconds(2);
	EXPECT_EQ(Words("LevelEndWindow(Clone)/Coins/Count"), "5");

	// Whoever taps "Skip" once too often touches none of them.
	const auto edge = [](const Object& thing, bool upper) {
		// The box is in the thing's own coordinates; edges of things with different parents can be
		// compared once they are in the world's.
		const Box box = Layout::BoxOf(thing);
		return thing.ToWorld(upper ? box.to : box.from).y;
	};
	window->object->Child("VideoBtn")->SetActive(true);
	Header::current->ShowQuickEnd(true);
	Frames(1);
	const float skip = edge(*Header::current->object->Child("QuickEnd"), true);
	for (const char* way : {"Won/NextBtn", "MapBtn", "VideoBtn"})
		EXPECT_GT(edge(*window->object->Child(way), false), skip) << way;
}

TEST_F(EndWindowTest, EachStarSoundsHigherAndShakesTheBoard)
{
	Play(33, true);
	const Vec3 rest = Camera::Main()->object->position;
	for (std::size_t star = 0; star < 3; star++) {
		std::vector<std::string> heard;
		// The listener holds a reference to heard, which ends with this round, so it is removed
		// below before that.
		Audio::Listen([&](const std::string& name, float) { heard.push_back(name); });
		// After Play the stars are shown already; hiding and showing one starts its sound and
		// shake again.
		for (const bool isShown : {false, true})
			The("LevelEndWindow(Clone)").Get<LevelEndController>()->Stars[star]->SetActive(isShown);
		float farthest = 0;
		for (int frame = 0; frame < 90; frame++) {
			Frames(1);
			farthest = std::max(farthest, (Camera::Main()->object->position - rest).Flat().Length());
		}
		Audio::Listen(nullptr);
		EXPECT_THAT(heard, testing::Contains("Star" + std::to_string(star)));
		EXPECT_GT(farthest, 0.05f);
		EXPECT_EQ(Camera::Main()->object->position, rest);
	}
}

TEST_F(EndWindowTest, CoinsAreHeardAgainWhenTheyArrive)
{
	Enter(33);
	int heard = 0;
	Audio::Listen([&](const std::string& name, float) { heard += name == "CoinAdd"; });
	EndLevel(true, 900000, 6);
	Audio::Listen(nullptr);
	EXPECT_EQ(heard, 1 + 3) << "the prize, and the coins of three stars, some of them together";
}

TEST_F(EndWindowTest, ALossOffersTheFirstPackAndThenTheShop)
{
	Play(33, false);
	Look("lost");
	Tap("Offers/First");
	ASSERT_TRUE(Shows("ShopWin(Clone)"));
	data.SaveFirstPay();
	Tap("LeaveBtn");
	Look("lost-again");
	EXPECT_FALSE(Shows("Offers/First"));
	Tap("Offers/More");
	EXPECT_TRUE(Shows("ShopWin(Clone)"));
	for (const PaymentItem* basket : Packs::Baskets())
		Packs::Take(*basket);
	Tap("LeaveBtn");
	Look("lost-without-baskets");
	EXPECT_FALSE(Shows("Offers")) << "the shop has nothing for the next try";
}

TEST_F(EndWindowTest, ThePiggyBankTellsWhatIsInItAfterALossOnTheWayHome)
{
	// The tag at the end reads 305: the 290 saved below plus 5 and 10.
	config.zhu_coin_num = {5, 10};
	data.SaveZhuCoin(290);
	Play(62, true, 900000);
	Tap("Won/NextBtn");
	Tap("StartBtn");
	EndLevel(false);
	Tap("MapBtn");
	WaitForWindow("MapScene");
	Seconds(1);
	EXPECT_EQ(Words("Right/Piggy/Tag/Time"), "305");
}

TEST_F(EndWindowTest, AnotherTryWithoutALifeLeadsToTheMapsStartWindow)
{
	Play(33, false);
	config.ChangeLife(-config.LivesLeft());
	data.SevenDayIsOpened = true;
	Tap("Lost/AgainBtn");
	WaitFor([] { return Shows("MapScene") && Shows("LevelStartWin(Clone)"); });
	EXPECT_EQ(LevelFactory::CurrentLevel, 33);
}

TEST_F(EndWindowTest, ATestRunBuysMovesFourTimesAndGivesALevelItsTries)
{
	Enter(33);
	SetCoins(100);
	TestRun::Begin(33, 33, 1, 2);
	for (int attempt = 0; attempt < 2; attempt++) {
		// Each attempt is lost five times: at 0 to 3 purchases the run buys moves and play goes
		// on, at 4 it buys none and the end window follows.
		for (int bought = 0; bought <= 4; bought++) {
			// There may be no board while scenes change, so current is tested before it is used.
			WaitFor([&] {
				return MainGamePlay::current && MainGamePlay::current->GameMode == GameModes::Play &&
				    !Shows("LevelFail1(Clone)") && data.BuyMoveTimesCur == bought;
			});
			MainGamePlay::current->LevelLose();
			WaitFor([] { return Shows("LevelFail1(Clone)"); });
		}
		WaitFor([] { return Shows("LevelEndWindow(Clone)"); });
	}
	WaitFor([] { return Shows("MapScene"); });
	EXPECT_FALSE(DataBase::Instance()->IsTestRun());
	EXPECT_EQ(data.playerCoin, 0) << "it pays what it has";
	EXPECT_THAT(device->files.Read(TestRun::LogFile).value_or(""), testing::HasSubstr("\t-1\t-1\t-1\t-1\t1:"));
}

// In the first levels the large button leads into the next one, so only these two lead to the map.
TEST_F(EndWindowTest, TheCrossAndTheMapButtonLeadToTheMapEvenFromTheFirstLevels)
{
	for (const auto& [won, button] : {std::pair(true, "Won/CloseBtn"), {true, "MapBtn"}, {false, "Lost/CloseBtn"}}) {
		Play(2, won);
		// In the second and third rounds this shows that leaving after a win reported nothing;
		// GameQuit comes with the last way, out of a lost level.
		EXPECT_TRUE(Reported("GameQuit").empty());
		Tap(button);
		WaitFor([] { return Shows("MapScene") && !DataBase::WaitLoading(); });
	}
	EXPECT_FALSE(Reported("GameQuit").empty());
}

} // namespace
