// The map as fixed pages: the road from level to level, what it brings on the way, and the popup that takes a life.

#include "app/windows/WindowController.h"
#include "catalogue/LevelFactory.h"
#include "data/tables/JsonLoader.h"
#include "economy/rewards/GiftController.h"
#include "economy/rewards/PageGifts.h"
#include "economy/rewards/StarRewardItemController.h"
#include "map/pages/FixedPage.h"
#include "map/pages/UILevel.h"
#include "map/world/MapController.h"
#include "Phone.h"

#include <gmock/gmock.h>

namespace {

using testing::HasSubstr;

// Plays along the road on the paged map: tests set which level is open, load the map, then tap and
// wait for the windows in the order in which a player meets them. OpenAt prepares the data before
// the map opens, Win goes from a level's popup through a won level back to the map, and Await
// keeps the steps apart. Levels are tapped by their place on the page, so on the page that starts
// with 21, button 12 is level 32.
struct FixedPagesTest : testing::Test, UsedPhone
{
	// Runs before each test, on a fresh fixture. The rating question is marked as settled so that
	// it does not come between the windows; the test that wants it sets the key back to 0.
	FixedPagesTest()
	{
		config.FixedPages = true;
		config.AppraiseOpenLevel = 20;
		data.SevenDayIsOpened = true;
		device->preferences.SetInt(Keys::is_pingfen_ok, 1);
	}
	void OpenAt(int level)
	{
		data.SaveOpendedLevel(level);
		data.ChooseMap = data.MapOfLevel(level);
		OpenMap();
	}
	// Being shown is not enough: a scene may still be loading, and the 0.6 seconds after that give
	// a window time to finish opening.
	void Await(const std::string& name)
	{
		WaitFor([&] { return Shows(name) && !DataBase::WaitLoading(); });
		Seconds(0.6f);
	}
	// From its popup until the map comes back.
	void Win(const std::string& level)
	{
		Tap("Levels/" + level);
		Tap("LevelPopup(Clone)/PlayBtn");
		EndLevel(true, 900000);
		Tap("Won/NextBtn");
		Await("MapScene");
	}
	// Relies on ForEach visiting the buttons in the order of the road, since callers take front
	// and back as the page's first and last level.
	static std::vector<int> Levels()
	{
		std::vector<int> levels;
		The("Land/Levels").ForEach<UILevel>([&](const UILevel* node) { levels.push_back(node->level); });
		return levels;
	}
	static int MarkerLevel() { return MapController::instance->HeaderIcon->GetInParents<UILevel>()->level; }
	static std::string Title() { return Words("LevelPopup(Clone)/Title/Label"); }
};

TEST_F(FixedPagesTest, EveryLevelHasItsPageAndIsInSightThere)
{
	const int end = config.maxLevel;
	// Pages hold 20 levels, and the integer division finds the start of the last one: an end of
	// 280 gives 279 / 20 * 20 + 1 = 261.
	for (const auto& [level, first, last] :
	    {std::tuple(2, 1, 20), {20, 1, 20}, {261, 261, 280}, {end, (end - 1) / 20 * 20 + 1, end}}) {
		SCOPED_TRACE(level);
		data.OldPos = {};
		OpenAt(level);
		Look("page-" + std::to_string(level));
		EXPECT_FALSE(Shows("Canvas/Map"));
		EXPECT_EQ(Levels().front(), first);
		EXPECT_EQ(Levels().back(), last);
		EXPECT_EQ(MarkerLevel(), level);
		EXPECT_LT(std::abs(MapController::instance->HeaderIcon->Parent()->WorldPosition().y), 3);
		const Vec3 toPin = The("Levels/location").position - MapController::instance->HeaderIcon->Parent()->position;
		EXPECT_LT(toPin.Flat().Length(), 10);
		EXPECT_EQ(Shows("Levels/BackBtn"), first > 1);
		EXPECT_EQ(Shows("Levels/NextBtn"), last < end);
	}
}

TEST_F(FixedPagesTest, TheRoadLeadsThroughTheLessonAndThePagesGiftToTheNextPage)
{
	// The season begins on the way.
	device->preferences.Delete(Keys::open_season_date_time);
	OpenAt(19);
	// Level 20 has not been passed yet, so the next page is refused with a message.
	Tap("Levels/NextBtn");
	EXPECT_TRUE(Shows("ErrorShow(Clone)"));
	Do("key back");
	Seconds(0.5f);

	const int stars = data.GetAllStars();
	Win("19");
	// The life taken by the popup is not given back by the win.
	EXPECT_EQ(config.LivesLeft(), config.maxLife - 1);
	Await("LevelStarsEffect(Clone)/3");
	Look("page-stars");
	Await("ChallengeLevelAwardShow");
	EXPECT_EQ(data.GetAllStars(), stars + 3);
	EXPECT_EQ(data.PassLevelAddStarNum, 0);
	Seconds(1.5f);
	Look("page-lesson");
	EXPECT_TRUE(Shows("GiftLesson(Clone)/Message"));
	EXPECT_EQ(MarkerLevel(), 20);
	Do("tap 270 200");
	Await("Gift(Clone)");
	Look("page-new-booster");
	Collect();
	Await("LevelPopup(Clone)");
	Look("page-popup");
	EXPECT_FALSE(Shows("GiftLesson(Clone)"));
	EXPECT_THAT(Title(), HasSubstr("20"));
	EXPECT_TRUE(Shows("LevelPopup(Clone)/Gift"));

	Tap("PlayBtn/LifeBtn");
	EndLevel(true);
	Tap("Won/NextBtn");
	// Read after the win and before the gift is collected, so the difference is the gift alone.
	const Stock before = Owned();
	Await("Gift(Clone)");
	Collect();
	Look("page-passed");
	EXPECT_EQ(Owned(), before + ReadAward(data.GetChallengeLevelAward(20)->itemList));
	EXPECT_TRUE(Shows("20/Taken"));

	Tap("Levels/NextBtn");
	WaitFor([] { return Shows("Opening(Clone)"); });
	Seconds(0.3f);
	Look("page-walk");
	Await("LevelPopup(Clone)");
	EXPECT_THAT(Title(), HasSubstr("21"));
	EXPECT_EQ(MarkerLevel(), 21);
	Tap("LevelPopup(Clone)/CloseBtn");
	Tap("Levels/BackBtn");
	Await("Levels/NextBtn");
	Seconds(2);
	EXPECT_EQ(Levels().back(), 20);
	EXPECT_FALSE(Shows("Gift(Clone)"));
}

TEST_F(FixedPagesTest, AGiftThatTheLastRunDidNotGetToIsStillGiven)
{
	data.SaveOpendedLevel(41);
	// The gift is noted but not handed over, as if the program had ended in between. Both visits
	// are compared with the same stock: the first adds the gift, the second must add nothing.
	PageGifts::Win(40);
	const Stock before = Owned();
	for (int visit = 0; visit < 2; visit++) {
		world.LoadScene("LevelMap");
		Seconds(3);
		Collect();
		EXPECT_EQ(Owned(), before + ReadAward(data.GetChallengeLevelAward(40)->itemList));
	}
}

TEST_F(FixedPagesTest, ANewLevelShowsWhatItBringsBeforeItsPopup)
{
	const std::pair<int, std::string> cases[] = {
	    {14, "Gift"}, {15, "LuckySpinPopup"}, {16, "StarAward"}, {20, "Appraise"}};
	device->preferences.SetInt(Keys::is_pingfen_ok, 0);
	GiftController::IntroduceLater({{ItemId::Item2, 3}});
	Publish();
	for (const auto& [level, window] : cases) {
		SCOPED_TRACE(level);
		data.SaveOpendedLevel(level);
		data.scores.CompletePassedLevels(level);
		PageGifts::Win(level - 1);
		data.OldPos = {-1, -1, 0};
		world.LoadScene("LevelMap");
		Seconds(0.3f);
		Tap("Levels/" + std::to_string(level - 1));
		EXPECT_FALSE(WindowController::Topmost()) << "a tap during the walk is not meant";
		Await(window + "(Clone)");
		Seconds(2);
		EXPECT_FALSE(Shows("LevelPopup(Clone)"));
		Do("key back");
		Await(level == 20 ? "ChallengeLevelAwardShow" : "LevelPopup(Clone)");
		EXPECT_FALSE(Shows("LevelPopup(Clone)/Gift")) << "a turn at the wheel is no gift of the level";
	}

	// Who has closed the question for a rating without an answer is not asked again after the next win.
	data.SaveOpendedLevel(21);
	data.PassLevelAddStarNum = 3;
	world.LoadScene("LevelMap");
	Await("LevelStarsEffect(Clone)/3");
	// Nobody closes a window here, so the wait itself is the check: the map has to come to rest on
	// its own.
	WaitFor([] { return MapController::instance->IsAtRest(); });
}

TEST_F(FixedPagesTest, EveryTryCostsALifeAndWithoutOneLivesAreOffered)
{
	OpenAt(33);
	// Brings the lives to exactly 2, whatever they were: with 5 left this adds -3. The two clicks
	// below then take one life between them, not two.
	config.ChangeLife(2 - config.LivesLeft());
	Tap("Levels/12");
	for (int tap = 0; tap < 2; tap++)
		CallOperation(The("LevelPopup(Clone)"), "PlayButtonClick");
	EXPECT_EQ(config.LivesLeft(), 1);
	EndLevel(false);
	Tap("AgainBtn");
	Await("LevelPopup(Clone)");
	EXPECT_THAT(Title(), HasSubstr("32"));
	Tap("LevelPopup(Clone)/CloseBtn");

	config.ChangeLife(-1);
	Tap("Levels/11");
	EXPECT_THAT(Title(), HasSubstr("31"));
	Tap("LevelPopup(Clone)/PlayBtn");
	EXPECT_TRUE(Shows("ShopLife(Clone)"));
	Do("key back");
	Seconds(0.5f);

	// With this item a try is free: the lives are read after it was added and must not change.
	data.ItemsUpdate(ItemId::LifeInfinite1, 1);
	const int lives = config.LivesLeft();
	Tap("LevelPopup(Clone)/PlayBtn");
	WaitFor([this] { return world.Scene() == "PlayNew"; });
	EXPECT_EQ(LevelFactory::CurrentLevel, 31);
	EXPECT_EQ(config.LivesLeft(), lives);
}

TEST_F(FixedPagesTest, BoostersAreMarkedOfferedOrLocked)
{
	// Slot1 has stock and gets its mark, Slot3 is still locked and gets none, and Slot2 is empty,
	// so its tap opens the shop; three bought on top of 0 make 3.
	data.SaveStock(ItemId::Item7, 2);
	data.SaveStock(ItemId::Item8, 0);
	SetCoins(5000);
	OpenAt(19);
	Tap("Bottom/PlayBtn");
	Tap("Slot1");
	Tap("Slot3");
	Look("page-boosters");
	EXPECT_TRUE(Shows("Slot1/Ok"));
	EXPECT_FALSE(Shows("Slot3/Ok"));
	EXPECT_THAT(Words("Slot3/Lock/Words"), HasSubstr("24"));
	Tap("Slot2");
	Tap("ShopProp(Clone)/Three");
	Seconds(1);
	Collect();
	EXPECT_EQ(Words("Slot2/Amount"), "3");
}

TEST_F(FixedPagesTest, ALevelsMarkOpensTheWheelWhosePrizeCanBeShownAgain)
{
	PageGifts::Win(14);
	OpenAt(16);
	Tap("15/Gift");
	const Stock before = Owned();
	CallOperation(The("LuckySpinPopup(Clone)"), "TurnWheelButtonClick");
	Seconds(1);
	// The extra parentheses keep the comma inside the braces from splitting the macro's arguments.
	// The prize is in the stock a second after the turn, before anything is collected.
	EXPECT_EQ(Owned(), (before + Award{{data.AwardItemId, data.AwardItemNum}}));

	Object* popup = Template("UI/LevelMap/Pages/LevelPopup").Make(Object::Find("Canvas"));
	popup->Child("Gift")->SetActive(true);
	// With -1 the gift shows what the wheel brought last, as the next line expects.
	CallOperation(*popup->Child("Gift"), "init", -1);
	EXPECT_EQ(popup->Child("Gift")->GetInChildren<StarRewardItemController>()->itemId, data.AwardItemId);
}

TEST_F(FixedPagesTest, AHandLeadsANewPlayerIntoTheFirstLevel)
{
	for (const bool byTheHand : {true, false}) {
		OpenAt(1);
		Look("page-hand");
		// The second round hides the hand, so that the level's own button is what starts the
		// level.
		The("GuideHand").SetActive(byTheHand);
		Tap(byTheHand ? "GuideHand" : "Levels/1");
		WaitFor([this] { return world.Scene() == "PlayNew" && !DataBase::WaitLoading(); });
		EXPECT_EQ(LevelFactory::CurrentLevel, 1);
		EXPECT_EQ(config.LivesLeft(), config.maxLife);
	}
	OpenAt(30);
	// The hand follows CurrentLevel, 17, and not the newest open level, 30.
	LevelFactory::CurrentLevel = 17;
	Object::Make("Hand")->Add<GuideFingerController>()->HandObjMapClick();
	Await("LevelPopup(Clone)");
	EXPECT_THAT(Title(), HasSubstr("17"));
}

} // namespace
