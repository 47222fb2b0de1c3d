// The road that a player walks every day: the map, the start window, the level, its end, and the map again.

#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/draw/Text.h"
#include "engine/run/Script.h"
#include "engine/ui/Input.h"
#include "engine/ui/ScrollList.h"
#include "level/Level.h"
#include "map/end/TestRun.h"
#include "map/world/LevelBtnController.h"
#include "map/world/MapController.h"
#include "map/world/MapList.h"
#include "platform/Build.h"
#include "platform/Device.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <set>

namespace {

struct RoadTest : testing::Test
{
	TestDevice device;
	World world;

	RoadTest()
	{
		Random::Seed(1);
		LevelFactory::MaxRandomLevel = 0;
		DataBase::Instance()->SaveFirstLoading(1);
	}

	void Play(float seconds)
	{
		for (; seconds > 0; seconds -= 1.0f / 60)
			world.Frame();
	}
	void OpenMap(int openedLevel)
	{
		DataBase::Instance()->SevenDayIsOpened = true;
		DataBase::Instance()->SaveOpendedLevel(openedLevel);
		world.LoadScene("LevelMap");
		Play(0.1f);
	}
	void WaitFor(const std::string& name)
	{
		for (int frame = 0; frame < 3600 && !Object::Find(name); frame++)
			world.Frame();
		ASSERT_TRUE(Object::Find(name)) << name;
		Play(1);
	}
	static void Do(const std::string& object, std::string_view operation)
	{
		Object* found = Object::Find(object);
		ASSERT_TRUE(found) << object;
		EXPECT_TRUE(CallOperation(*found, operation)) << operation;
	}
	// From the start window to the window at the end.
	void PlayLevel(bool won)
	{
		WaitFor("LevelStartWin(Clone)");
		Do("LevelStartWin(Clone)", "PlayGameClick");
		WaitFor("Header");
		if (won) {
			MainGamePlay::current->LevelWin();
			MainGamePlay::current->QuickEnd();
		} else {
			MainGamePlay::current->LevelLose();
			WaitFor("LevelFail1(Clone)");
			Do("LevelFail1(Clone)", "CloseWin");
		}
		WaitFor("LevelEndWindow(Clone)");
		Play(2);
	}
	static LevelBtnController* ButtonOf(int level)
	{
		LevelBtnController* found = nullptr;
		Object::Find("Canvas")->ForEach<LevelBtnController>([&](LevelBtnController* button) {
			if (button->level == level)
				found = button;
		});
		return found;
	}
};

TEST_F(RoadTest, TheBackKeyClosesTheUpperWindowFirst)
{
	OpenMap(5);
	Do("SystemBtn", "Click");
	WaitFor("System(Clone)");
	Do("System(Clone)/Switches/Language", "Open");
	WaitFor("Language(Clone)");
	Input::Back();
	Play(1);
	EXPECT_FALSE(Object::Find("Language(Clone)"));
	EXPECT_TRUE(Object::Find("System(Clone)"));
	Input::Back();
	Play(1);
	EXPECT_FALSE(Object::Find("System(Clone)"));
}

TEST_F(RoadTest, TheMapOpensAtThePlayersLevelWithFewPages)
{
	for (const int level : {1, 7, 8, 900, 1985}) {
		SCOPED_TRACE(level);
		OpenMap(level);
		const LevelBtnController* button = ButtonOf(level);
		ASSERT_TRUE(button);
		EXPECT_EQ(button->status, LevelBtnController::Current);
		EXPECT_EQ(button->LevelText->text, std::to_string(level));
		// In sight, and not under the large button: the camera sees 8 cells up and down.
		EXPECT_LT(std::abs(button->object->WorldPosition().y), 5);
		EXPECT_TRUE(MapController::instance->HeaderIcon->IsShown());
		EXPECT_LE(Object::Find("Canvas/Map")->Get<ScrollList>()->ShownCount(), 4);
	}
}

TEST_F(RoadTest, AWonLevelComesHomeAndTheNextOneOpens)
{
	device->preferences.SetInt("is_pingfen_ok", 1);
	DataBase::Instance()->SaveStartAwardId(3); // the chest of 80 stars
	OpenMap(30);
	Do("PlayBtn", "PlayGameBtn");
	PlayLevel(true);
	EXPECT_EQ(DataBase::Instance()->openedLevel, 31);
	const int stars = DataBase::Instance()->GetLevelStar(30);
	Do("LevelEndWindow(Clone)", "LevelEndWindowClickMap");
	WaitFor("MapScene");
	// The stars are on their way.
	EXPECT_GE(stars, 1);
	WaitFor("LevelStartWin(Clone)");
	EXPECT_EQ(LevelFactory::CurrentLevel, 31);
	EXPECT_EQ(
	    MapController::instance->starText->text, std::to_string(DataBase::Instance()->GetAllStars() - 80) + "/40");
	EXPECT_EQ(MapController::instance->HeaderIcon->Parent(), ButtonOf(31)->object);
}

TEST_F(RoadTest, StarsComeHomeOneByOneAndThenThePiggysCoinsWhileTheMapTakesNoTouch)
{
	DataBase& data = *DataBase::Instance();
	device->preferences.SetInt(Keys::is_pingfen_ok, 1);
	data.PassLevelAddStarNum = 3;
	data.zhuCoin = 120;
	data.zhuCoinCurAdd = 20;
	data.IsPassMaxLevel = true;
	OpenMap(60);
	const MapController& map = *MapController::instance;
	std::vector<int> landings;
	std::set<int> piggy;
	int frame = 0;
	for (int flying = 3; frame < 600 && !Object::Find("LevelStartWin(Clone)"); frame++) {
		ASSERT_TRUE(map.MaskWait->IsShown()) << frame;
		world.Frame();
		if (std::exchange(flying, data.PassLevelAddStarNum) != data.PassLevelAddStarNum)
			landings.push_back(frame);
		piggy.insert(std::stoi(map.zhuCoinText->text));
	}
	ASSERT_EQ(landings.size(), 3u);
	EXPECT_NEAR(landings[0], 55, 8);
	EXPECT_NEAR(landings[2] - landings[0], 12, 2);
	EXPECT_EQ(std::pair(*piggy.begin(), *piggy.rbegin()), std::pair(100, 120));
	EXPECT_GT(piggy.size(), 5u);
	EXPECT_NEAR(frame, 3.7 * 60, 25);
}

TEST_F(RoadTest, TheMapClimbsToTheLevelBeforeTheLoadingScreenMayGo)
{
	DataBase& data = *DataBase::Instance();
	data.SaveOpendedLevel(MapList::LevelOf(20, MapList::LevelNum - 1));
	data.LoadingMapOk = false;
	world.LoadScene("LevelMap");
	world.Frame();
	std::vector<float> offsets;
	for (int frame = 0; frame < 120 && !data.LoadingMapOk; frame++) {
		world.Frame();
		offsets.push_back(Object::Find("Canvas/Map")->Get<ScrollList>()->Offset().y);
	}
	EXPECT_TRUE(data.LoadingMapOk);
	EXPECT_TRUE(std::ranges::is_sorted(offsets, std::greater()));
	EXPECT_GT(offsets.front() - offsets.back(), 200);
}

TEST_F(RoadTest, TheGhostOfAHardLevelOpensItsOwnStartWindow)
{
	OpenMap(46);
	EXPECT_FALSE(Object::Find("HardBtn"));
	OpenMap(47);
	LevelFactory::CurrentLevel = 5;
	Script("tap HardBtn").Play();
	WaitFor("ObjectivesDifficulty(Clone)");
	Script("tap StartBtn").Play();
	WaitFor("Pause");
	EXPECT_EQ(MainGamePlay::current->level->LevelNumber, 47);
}

TEST_F(RoadTest, TheFirstLevelsFollowEachOtherWithoutTheMap)
{
	LevelFactory::CurrentLevel = 1;
	world.LoadScene("PlayNew");
	for (const int next : {2, 3}) {
		WaitFor("Header");
		MainGamePlay::current->LevelWin();
		MainGamePlay::current->QuickEnd();
		WaitFor("LevelEndWindow(Clone)");
		Play(2);
		Do("LevelEndWindow(Clone)", "NextLevel");
		Play(2);
		EXPECT_EQ(world.Scene(), "PlayNew");
		EXPECT_EQ(LevelFactory::CurrentLevel, next);
	}
}

// Started, won, lost and tried again, left: afterwards there is as much as before.
TEST_F(RoadTest, NothingStaysBehind)
{
	std::size_t before = 0;
	for (int round = 0; round < 6; round++) {
		OpenMap(40);
		Play(1);
		// Some things come once and stay, such as the loading screen.
		if (round <= 1)
			before = world.ObjectCount();
		EXPECT_EQ(world.ObjectCount(), before);

		Do("PlayBtn", "PlayGameBtn");
		PlayLevel(round % 2 == 0);
		if (round % 2 == 1) {
			Do("LevelEndWindow(Clone)/Lost", "PlayAgain");
			PlayLevel(true);
		}
		Do("LevelEndWindow(Clone)", "LevelEndWindowClickMap");
		WaitFor("MapScene");
		DataBase::Instance()->PassLevelAddStarNum = 0;
	}
}

TEST_F(RoadTest, TheBackKeyLeadsFromAnotherTryToTheMap)
{
	OpenMap(40);
	Do("PlayBtn", "PlayGameBtn");
	PlayLevel(false);
	Do("LevelEndWindow(Clone)/Lost", "PlayAgain");
	WaitFor("LevelStartWin(Clone)");
	Script().Back().Play();
	WaitFor("MapScene");
}

TEST_F(RoadTest, LevelsThatLackStarsAreListedAndCanBePlayed)
{
	for (int level = 1; level < 9; level++)
		DataBase::Instance()->SaveLevelStatistics(level, 5000, level == 3 || level == 8 ? 2 : 3, false, true);
	for (const auto& [lives, opens] : {std::pair(1, 8), std::pair(0, 5)}) {
		OpenMap(9);
		LevelFactory::CurrentLevel = 5;
		Do("Top/Stars", "Click");
		Play(0.5f);
		Do("StarAward(Clone)", "StarMoreButtonClick");
		Play(0.5f);
		std::vector<int> listed;
		LevelBtnController* last = nullptr;
		Object::Find("StarMore(Clone)")->ForEach<LevelBtnController>([&](LevelBtnController* button) {
			listed.push_back(button->level);
			last = button;
		});
		EXPECT_EQ(listed, std::vector({3, 8}));
		BaseConfig::Instance()->life = lives;
		last->LevelClick();
		WaitFor("LevelStartWin(Clone)");
		EXPECT_EQ(LevelFactory::CurrentLevel, opens);
		EXPECT_EQ(Object::Find("StarMore(Clone)") != nullptr, lives > 0) << "the list waits beneath";
	}
}

TEST_F(RoadTest, ALevelTakesNoTapWhileItIsLockedOrTheWeeksPiecesAreCounted)
{
	OpenMap(30);
	LevelFactory::CurrentLevel = 5;
	ButtonOf(31)->LevelClick();
	DataBase::Instance()->CurRedCandyAddNum = 3;
	ButtonOf(29)->LevelClick();
	EXPECT_EQ(LevelFactory::CurrentLevel, 5);
	DataBase::Instance()->CurRedCandyAddNum = 0;
	ButtonOf(29)->LevelClick();
	EXPECT_EQ(LevelFactory::CurrentLevel, 29);
}

TEST_F(RoadTest, TheGiftButtonCanBeMadeToJump)
{
	OpenMap(30);
	Object& button = *MapController::instance->GiftBtn;
	button.SetActive(true);
	const Vec2 rest = button.scale;
	Do("MapScene", "PassLevelGift");
	Play(0.1f);
	EXPECT_NE(button.scale, rest);
}

TEST_F(RoadTest, ASecondMapGivesWayToTheFirst)
{
	OpenMap(30);
	const MapController* first = MapController::instance;
	const Ref<MapController> second = Object::Make("second")->Add<MapController>();
	Play(0.1f);
	EXPECT_FALSE(second);
	EXPECT_EQ(MapController::instance, first);
}

TEST_F(RoadTest, TheRatingIsAskedForOnceBeforeTheNextLevel)
{
	for (const auto& [opened, asked] : {std::pair(20, false), std::pair(21, true), std::pair(22, false)}) {
		DataBase::Instance()->PassLevelAddStarNum = 1;
		DataBase::Instance()->IsPassMaxLevel = true;
		OpenMap(opened);
		Play(5);
		EXPECT_EQ(Object::Find("Appraise(Clone)") != nullptr, asked) << opened;
		EXPECT_EQ(Object::Find("LevelStartWin(Clone)") == nullptr, asked) << opened;
		if (asked)
			Input::Back();
		WaitFor("LevelStartWin(Clone)");
	}
}

TEST_F(RoadTest, OnlyATesterCanTypeTheLevelToPlay)
{
	OpenMap(4);
	EXPECT_FALSE(Object::Find("Bottom/GoTo"));
	device->version = "1.0." + std::to_string(Build::DebugNumber());
	for (const auto& [typed, exists] : {std::pair("1986", false), std::pair("700", true)}) {
		OpenMap(4);
		Script(std::string("tap Bottom/GoTo\ntype ") + typed + "\nkey enter").Play();
		Play(1);
		EXPECT_EQ(Object::Find("LevelStartWin(Clone)") != nullptr, exists) << typed;
	}
	EXPECT_EQ(LevelFactory::CurrentLevel, 700);
}

TEST(MapListItem, ItsRainbowGoesFromRedToRed)
{
	const std::pair<float, Color> cases[] = {
	    {0, {1, 0, 0, 1}}, {0.25f, {0.5f, 1, 0, 1}}, {0.75f, {0.5f, 0, 1, 1}}, {3, {1, 0, 0, 1}}};
	for (const auto& [progress, colour] : cases)
		EXPECT_EQ(MapListItem::Rainbow(progress), colour) << progress;
}

TEST_F(RoadTest, ATestRunPlaysItsLevelsAndComesBack)
{
	device->preferences.SetText("level_start", "2");
	device->preferences.SetText("level_end", "3");
	OpenMap(30);
	TestRunWanted.Announce();
	Play(1);
	EXPECT_EQ(BaseConfig::Instance()->drop_gravity_y, -4000);
	WaitFor("MapScene");
	EXPECT_FALSE(TestRun::IsOn());
	const std::string log = device->files.Read(TestRun::LogFile).value_or("");
	// A heading, then a line for each level.
	EXPECT_EQ(std::count(log.begin(), log.end(), '\n'), 3) << log;
	EXPECT_NE(log.find("\n2"), std::string::npos);
	EXPECT_NE(log.find("\n3"), std::string::npos);
}

TEST_F(RoadTest, TestRunsWriteDownWhatTheyAreInterestedIn)
{
	DataBase& data = *DataBase::Instance();
	data.selfrunlevel = data.AutoRunLevelTestPass = true;
	data.LevelFail = 2;
	Level level = LevelFactory::GetLevel(7);
	level.MaxMoves = 20;
	level.MovesLeft = 4;
	level.ObstacleNum = 9;
	level.ObstacleNum2 = level.ObstacleNum3 = 0;
	TestRun::LogWin(level, 500, 1);
	EXPECT_FALSE(TestRun::LogLoss(level)) << "it has a second try";
	TestRun::LogWin(level, 900, 2);
	EXPECT_FALSE(TestRun::LogLoss(level));
	EXPECT_TRUE(TestRun::LogLoss(level));
	EXPECT_EQ(device->files.Read(TestRun::LogFile),
	    "7  :   20  :   4  :   900  :   2  :   0\n7\t20\t-1\t-1\t-1\t-1\t1:9\t2:0\t3:0\n");
	const std::string lost = "7\t-1\t-1\t-1\t-1\t-1\t1:9\t2:0\t3:0\n";
	EXPECT_EQ(device->files.Read(TestRun::WatchedLogFile),
	    "关卡序号\t关卡步数\t剩余步数\t获得分数\t获得星级\t重玩次数(0) (level, moves, moves left, score, stars, tries "
	    "lost)\n"
	    "7\t20\t4\t500\t1\t0\n" +
	        lost + "7\t20\t4\t900\t2\t1\n" + lost + lost);
}

// It plays levels 2 to 10 twice, and finds the player at level 30.
TEST_F(RoadTest, ARunBeyondItsLastLevelBeginsAnewOrEnds)
{
	struct Case
	{
		int round;
		int failures;
		int played; // 0 for none
	};
	for (const auto& [round, failures, played] : {Case{1, 0, 2}, Case{2, 1, 30}, Case{2, 0, 0}}) {
		OpenMap(30);
		DataBase& data = *DataBase::Instance();
		data.AutoRunLevel = true;
		data.LevelStart = data.LevelLoop = 2;
		data.LevelLoopCur = round;
		data.LevelFailCur = failures;
		Do("PlayBtn", "PlayGameBtn");
		Play(0.1f);
		EXPECT_EQ(DataBase::WaitLoading() ? LevelFactory::CurrentLevel : 0, played);
		EXPECT_EQ(std::exchange(data.AutoRunLevel, false), played > 0);
		Play(2);
	}
}

// Past the end of the map, the last level brings others; a tap on an old level still means that one.
TEST_F(RoadTest, WhoHasWonEverythingGetsEarlierLevelsAgain)
{
	OpenMap(1985);
	EXPECT_FALSE(Object::Find("PlayBtn/Crown"));
	DataBase::Instance()->SaveLevelStatistics(1985, 5000, 3, false, true);
	OpenMap(1985);
	EXPECT_TRUE(Object::Find("PlayBtn/Crown"));
	Random::DealBy([](std::string_view what, int from, int) -> std::optional<int> {
		return what == "level" ? std::optional(from + 400) : std::nullopt;
	});
	Do("PlayBtn", "PlayGameBtn");
	Do("PlayBtn", "PlayGameBtn");
	WaitFor("LevelStartWin(Clone)");
	EXPECT_EQ(LevelFactory::MaxRandomLevel, 501);
	Do("LevelStartWin(Clone)", "CloseWithFun");
	Play(1);
	EXPECT_FALSE(Object::Find("LevelStartWin(Clone)")) << "though it was asked for twice";
	LevelFactory::CurrentLevel = 12;
	MapController::instance->ObjectivesButtonClick();
	WaitFor("LevelStartWin(Clone)");
	EXPECT_EQ(LevelFactory::MaxRandomLevel, 0);
}

} // namespace
