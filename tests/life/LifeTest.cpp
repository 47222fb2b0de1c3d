// One player's life, from a clean home on, and all of it by touch.

#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/tables/JsonLoader.h"
#include "economy/events/EventCalendar.h"
#include "economy/events/season/Season.h"
#include "economy/events/weekly/EndlessTiers.h"
#include "economy/events/weekly/WeeklyCollection.h"
#include "economy/rewards/Award.h"
#include "engine/draw/SceneView.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteArt.h"
#include "level/Level.h"
#include "life/Person.h"

#include <malloc.h>
#include <thread>

namespace {

class Life : public testing::Test, protected Person
{
protected:
	// A Monday.
	Life() : Person(DateTime::Of(2026, 3, 2, 9)) { Start(); }

	static DataBase& Data() { return Phone::Data(); }

	void Start()
	{
		SwitchOn();
		AwardShown.Listen(
		    &Data(), [this](const Award& award) { shown.insert(shown.end(), award.begin(), award.end()); });
	}
	static std::map<std::string, std::string> Belongings()
	{
		std::map<std::string, std::string> all = {{"stars", std::to_string(Data().GetAllStars())},
		    {"companions", testing::PrintToString(Data().FriendListOpen)}};
		for (const Profile::Field& field : Profile::Fields())
			all[field.key] = field.number ? std::to_string(Data().*field.number) : Data().*field.text;
		return all;
	}
	// Nothing is lost by it, and nothing gained.
	void Restart(const char* after)
	{
		const auto before = Belongings();
		SwitchOff();
		Start();
		Until("the start screen", [] { return Phone::Shows("Start/PlayBtn"); });
		EXPECT_EQ(Belongings(), before) << "after " << after;
		GoToMap();
	}
	// The game goes on as that of somebody who has come to this level.
	void BeginAt(int level)
	{
		Phone::Reach(level);
		SwitchOff();
		Start();
		GoToMap();
	}
	void PlayUpTo(int level)
	{
		for (int next = Data().openedLevel; next < level; next++)
			WinLevel();
		ASSERT_GE(Data().openedLevel, level);
		GoToMap();
	}

	// The first level whose moves run out is given up.
	void LoseLevel()
	{
		isTired = true;
		do
			BeginLevel();
		while (PlayLevel(0));
		isTired = false;
	}

	// Taps these, one after the other, until a reward is shown: the player then has just that much more.
	void Claim(const std::vector<std::string>& way)
	{
		std::map<int, int> expected = Stock();
		shown.clear();
		for (const std::string& button : way)
			Tap(button);
		Until("the reward of " + way.back(), [this] { return !shown.empty(); });
		GoToMap();
		for (const auto [item, count] : shown)
			if (expected.contains(item))
				expected[item] += count;
		EXPECT_EQ(Stock(), expected) << way.back() << " has shown " << AwardText(shown);
	}
	static std::map<int, int> Stock()
	{
		std::map<int, int> stock = {{ItemId::Gold, Data().playerCoin}};
		for (int item = ItemId::Item1; item <= ItemId::Item9; item++)
			stock[item] = Data().Stock(item);
		return stock;
	}
	// The first of the season's free gifts that waits: the pass opens there.
	static std::string SeasonGift()
	{
		for (const ActivityStep& step : Season::Steps())
			if (Season::StateOf(step, Season::Lane::Free) == Season::State::Claimable)
				return "Cell " + std::to_string(step.idtype) + "/Free";
		return "";
	}
	// From the map. Whoever was signed in leaves first.
	void SignIn(const std::string& name = "Marina")
	{
		for (const char* button : {"Bottom/SystemBtn", "AccountBtn", "GoBtn"})
			Tap(button);
		Until("the accounts", [] { return !Window().empty(); });
		if (Window() != "AccountChooser") {
			Tap("OutBtn");
			Tap("SignInBtn");
		}
		Seconds(0.5f);
		phone->Write("AccountChooser(Clone)/NameEdit", name);
		Until("the welcome", [] { return Window() == "FbLogin"; });
	}

	void NextMorning()
	{
		GoToMap();
		now = now.Midnight().PlusDays(1).PlusSeconds(9 * 3600);
		Seconds(2);
		GoToMap();
	}
	void TakeWhatTheMapOffers()
	{
		Claim({"DailyRewards/Daily", "ClaimBtn"});
		Claim({"DailyRewards/Wheel", "FreeBtn", "LuckySpinPopup(Clone)/TakeBtn"});
		Claim({"DailyRewards/FreeGift", "AdsGift2(Clone)/VideoBtn"});
		for (int chest = 0; Phone::Shows("Top/Stars/Red"); chest++) {
			ASSERT_LT(chest, 100);
			Claim({"Top/Stars", "OpenBtn"});
		}
		for (int step = 0; Phone::Shows("Right/Season/Dot"); step++) {
			ASSERT_LT(step, 100);
			const std::string gift = SeasonGift();
			const Vec2 screen = Screen::Size();
			Tap("Right/Season");
			Until(
			    gift, [&] { return PlaceOf(Object::Find(gift)).has_value(); },
			    [&] {
				    Drag({screen.x / 2, screen.y * 0.4f}, {screen.x / 2, screen.y * 0.3f}, 20);
				    Seconds(2); // while it coasts, a touch only stops it
			    });
			Claim({gift});
		}
	}
	// What lies before the next level for somebody who plays so many a day.
	void LiveOn()
	{
		const int level = Data().openedLevel;
		if (level % LevelsADay == 0) {
			NextMorning();
			TakeWhatTheMapOffers();
			SceneView::Take();
		} else if (level % 3 == 1 && level > 1) {
			GoToMap();
		}
		if (level == LevelsADay)
			SignIn();
	}

	static constexpr int LevelsADay = 20;
	Award shown;
};

TEST_F(Life, HasItsStationsAndARestartBetweenEach)
{
	// The first lessons follow each other, and then the map comes.
	BeginLevel();
	EXPECT_EQ(MainGamePlay::current->GameMode, GameModes::Hint);
	PlayUpTo(4);
	EXPECT_THAT(Phone::Words("Bottom/PlayBtn/Label"), testing::EndsWith(" 4"));
	Restart("the first levels");

	PlayUpTo(5);
	Claim({"DailyRewards/Daily", "ClaimBtn"});
	Restart("the daily gift");
	Tap("DailyRewards/Daily");
	EXPECT_TRUE(Phone::Shows("DailyRewardsPopup(Clone)/Next") && !Phone::Shows("ClaimBtn"));

	PlayUpTo(8);
	Claim({"DailyRewards/Wheel", "FreeBtn", "LuckySpinPopup(Clone)/TakeBtn"});
	Restart("the wheel");
	Tap("DailyRewards/Wheel");
	EXPECT_TRUE(Phone::Shows("PaidBtn") && !Phone::Shows("FreeBtn"));

	PlayUpTo(12);
	Claim({"DailyRewards/FreeGift", "AdsGift2(Clone)/VideoBtn"});
	Restart("a video");

	// The week's event pays by itself, on the map.
	const auto floor = [] { return WeeklyCollection::FloorAt(WeeklyCollection::Floors(), Data().CurCollectNum); };
	const WeeklyCollection::Floor filling = floor();
	while (floor().number == filling.number) {
		ASSERT_LT(Data().openedLevel, 20) << "the floor does not fill";
		shown.clear();
		PlayUpTo(Data().openedLevel + 1);
	}
	EXPECT_THAT(AwardText(shown), testing::HasSubstr(filling.award));
	const int collected = Data().CurCollectNum;
	Restart("the week's event");
	EXPECT_EQ(Data().CurCollectNum, collected);

	while (!Phone::Shows("Top/Stars/Red")) {
		ASSERT_LT(Data().openedLevel, 20) << "no chest can be opened";
		PlayUpTo(Data().openedLevel + 1);
	}
	Claim({"Top/Stars", "OpenBtn"});
	EXPECT_EQ(Data().startAwardId, 1);
	Restart("a chest");

	Claim({"Top/Coins", "pack_welcome/TakeBtn"});
	EXPECT_TRUE(Data().IsFriendOpen(3));
	Restart("a pack");

	const int price = JsonLoader::Instance().BuyItemList[0].offers[0].money;
	Phone::SetCoins(price);
	auto stock = Stock();
	for (const char* button : {"Bottom/PlayBtn", "Stock0", "One"})
		Tap(button);
	stock[ItemId::Gold] = 0;
	stock[ItemId::Item1]++;
	EXPECT_EQ(Stock(), stock);
	Restart("a booster");

	PlayUpTo(21);
	LoseLevel();
	const int lost = LevelFactory::CurrentLevel;
	Restart("a loss");
	EXPECT_EQ(Data().openedLevel, lost);
	isTired = true;
	for (const int before = tally.purchases; tally.purchases == before;)
		WinLevel();
	isTired = false;
	Restart("a continue");

	PlayUpTo(std::stoi(Season::Row()->leveltype) + 1);
	const std::string gift = SeasonGift();
	Claim({"Right/Season", gift});
	Restart("a step of the season");
	EXPECT_NE(SeasonGift(), gift);

	for (const char* button : {"Bottom/SystemBtn", "ProfileBtn"})
		Tap(button);
	phone->Write("NameEdit", "Marina");
	for (const char* button : {"Icons/Cell2", "SystemHead(Clone)/OkBtn"})
		Tap(button);
	Restart("the profile");
	EXPECT_TRUE(Phone::Shows("Face/Icon/IconType2(Clone)"));
	Tap("Bottom/SystemBtn");
	EXPECT_EQ(Phone::Words("ProfileBtn/Name"), "Marina");
	GoToMap();

	SignIn();
	GoToMap();
	Restart("signing in");
	PlayUpTo(Data().openedLevel + 1);
	const auto left = Belongings();
	const int level = Data().openedLevel;
	SwitchOff();

	home = "second home";
	Start();
	GoToMap();
	ASSERT_EQ(Data().openedLevel, 1);
	SignIn();
	EXPECT_EQ(Belongings(), left);
	PlayUpTo(level + 1);
	Restart("going on in a second home");
}

TEST_F(Life, SkipsTheWeekendAndFindsANewWeek)
{
	BeginAt(42);
	now = now.PlusDays(3);
	for (const bool staysOpen : {true, false}) {
		SCOPED_TRACE(staysOpen);
		PlayUpTo(Data().openedLevel + 1);
		EXPECT_GT(Data().CurCollectNum, 0);
		Claim({"Right/River", "GetBtn"});
		if (!staysOpen)
			SwitchOff();
		now = now.PlusDays(4);
		if (!staysOpen)
			Start();
		GoToMap();
		Seconds(2);
		EXPECT_EQ(Data().CurCollectNum, 0);
		EXPECT_EQ(EndlessTiers::Next(), 0);
		now = now.PlusDays(3);
	}
}

// The game stands on the map, or is started, and time or the device's clock has gone on by a leap.
TEST_F(Life, HasAClockThatLeaps)
{
	constexpr double Hour = 3600;
	BeginAt(42);
	PlayUpTo(44);
	const int hearts = Data().CurCollectNum;
	const int shells = Data().collect02;
	ASSERT_TRUE(hearts > 0 && shells > 0);
	const auto expectAll = [&](const char* when) {
		EXPECT_EQ(Data().CurCollectNum, hearts) << when;
		EXPECT_EQ(Data().collect02, shells) << when;
	};

	// Summer time begins and ends, and somebody sets the clock.
	BaseConfig::Instance()->ChangeLife(-3);
	Data().ItemsUpdate(ItemId::DoubleBuff, 30);
	for (const double ahead : {Hour, 0.0, -Hour, -24 * Hour, 30.0 * Day, 0.0}) {
		clockIsAhead = ahead;
		Seconds(60);
	}
	EXPECT_NEAR(BaseConfig::Instance()->NextLifeIn(), (BaseConfig::Instance()->lifeRecoveryMinute - 6) * 60, 2);
	EXPECT_NEAR(BaseConfig::Instance()->GetItem18EndTimeInt(), 24 * 60, 2);
	expectAll("after the clock was set");

	now = now.PlusSeconds(3 * Hour);
	Seconds(2);
	EXPECT_EQ(Phone::Words("Top/LifeBar/Icon/Lives"), std::to_string(BaseConfig::Instance()->maxLife));
	expectAll("after three hours asleep");

	for (const int days : {-3650, -60, -3, 5, 60, 400}) {
		const DateTime today = now;
		BaseConfig::Instance()->ChangeLife(2 - BaseConfig::Instance()->LivesLeft());
		SwitchOff();
		now = now.PlusDays(days);
		Start();
		GoToMap();
		SwitchOff();
		now = today.PlusSeconds(Hour / 2);
		Start();
		GoToMap();
		SCOPED_TRACE(days);
		expectAll("after a start with a wrong clock");
		EXPECT_GT(BaseConfig::Instance()->LivesLeft(), 2);
	}

	now = now.PlusDays(3);
	Seconds(2);
	GoToMap();
	expectAll("after three days asleep");
	TakeWhatTheMapOffers();

	now = now.PlusDays(60);
	Seconds(2);
	GoToMap();
	TakeWhatTheMapOffers();
	EXPECT_FALSE(Phone::Shows("Right/Season"));
	PlayUpTo(45);
	EXPECT_TRUE(Phone::Shows("Right/Season"));
	EXPECT_EQ(Data().collect02, 0);
	PlayUpTo(46);
	EXPECT_EQ(Data().collect02, 1);
}

TEST_F(Life, GoesOnBehindTheLastLevel)
{
	BeginAt(LevelFactory::LastLevel());
	while (!Data().HasWonTheRoad())
		WinLevel();
	GoToMap();
	Data().SaveStartAwardId(JsonLoader::Instance().StarAwardList.back().Id - 1);
	Restart("the last level");
	Claim({"Top/Stars", "OpenBtn"});

	LoseLevel();
	const int lost = LevelFactory::LevelToPlay();
	Restart("a loss");
	const int shells = Data().collect02;
	BeginLevel();
	EXPECT_EQ(LevelFactory::LevelToPlay(), lost);
	WinLevel();
	EXPECT_EQ(Data().collect02, shells + 1);
}

TEST_F(Life, IsSharedWithSomebodyWhoUsesTheSameComputer)
{
	std::map<std::string, std::map<std::string, std::string>> left;
	PlayUpTo(8);
	SignIn();
	GoToMap(); // with the thanks for it
	left["Marina"] = Belongings();
	for (const int turn : {1, 2, 3, 4, 5, 6}) {
		const std::string name = turn % 2 ? "Боб" : "Marina";
		SCOPED_TRACE(name + ", turn " + std::to_string(turn));
		GoToMap();
		SignIn(name);
		if (left.contains(name)) {
			EXPECT_EQ(Belongings(), left[name]);
		}
		const int level = Data().openedLevel;
		EXPECT_EQ(level == 1, turn == 1);
		BeginLevel();
		EXPECT_EQ(MainGamePlay::current->level->LevelNumber, level);
		PlayUpTo(level + turn);
		left[name] = Belongings();
		// Now and then the game ends with a turn, in good order or not.
		if (turn % 3 == 0) {
			SwitchOff(turn == 3);
			Start();
		}
	}
}

// A short piece of the road below, with a shell of every level since the season has opened.
TEST_F(Life, GoesOnAfterAMorningFullOfGifts)
{
	BeginAt(3 * LevelsADay - 2);
	WinLevel();
	Data().addCollectItenNum(Season::Shell, 2 * LevelsADay);
	while (Data().openedLevel <= 3 * LevelsADay) {
		LiveOn();
		WinLevel();
	}
}

// In one run of the game, so that whatever it keeps adds up. tools/life asks for it.
TEST_F(Life, DISABLED_GoesTheWholeRoad)
{
	constexpr int DaysBeyond = 30;
	struct Memory
	{
		double megabytes;
		std::size_t objects;
	};
	const DateTime born = now;
	const auto measure = [&] {
		// The stand-ins keep their latest few hundred calls for tests to read.
		phone->device.analytics.events.clear();
		// Pictures come and go with the lands. After a second unseen, every one can be let go.
		for (int frame = 0; frame < 60; frame++)
			Sprite::Art::NextFrame();
		Sprite::ReleaseUnused();
		// Two that were being read go when they are complete.
		std::this_thread::sleep_for(std::chrono::seconds(1));
		const struct mallinfo2 heap = mallinfo2();
		const Memory memory = {double(heap.uordblks + heap.hblkhd) / 1e6, phone->world.ObjectCount()};
		std::printf("level %4d, day %3d: %.2f MB, %zu objects; %d moves, %d purchases, %d losses, %.1f hours\n",
		    Data().openedLevel, int(now.SecondsSince(born) / 86400) + 1, memory.megabytes, memory.objects, tally.moves,
		    tally.purchases, tally.losses, double(tally.frames) / 60 / 3600);
		std::fflush(stdout);
		return memory;
	};

	// A template is read when it is first needed and then kept, which would look like a leak.
	for (const std::string& path : Template::AllPaths())
		Template(path).Check();
	Screen::SetSize(270, 480); // which is painted fast
	Memory early{};
	// Now and then a level is won before the first move.
	for (int level = 1; !Data().HasWonTheRoad(); level = Data().openedLevel) {
		LiveOn();
		// By then the letters have been drawn in all of their sizes, which stay open.
		if (level == 600)
			early = measure();
		else if (level % 100 == 0)
			measure();
		BeginLevel();
		SceneView::Take();
		WinLevel();
	}
	for (int replay = 0; replay < DaysBeyond * LevelsADay; replay++) {
		ASSERT_EQ(LevelFactory::MaxTopLevel, replay + 1);
		if (replay % LevelsADay == 0) {
			NextMorning();
			TakeWhatTheMapOffers();
		}
		WinLevel();
	}
	EXPECT_TRUE(Data().FriendListLock.empty()) << "somebody is promised who cannot be won";
	NextMorning();
	const Memory late = measure();
	EXPECT_LT(late.objects, early.objects * 11 / 10);
	// The best score and stars of 1,385 more levels take 0.3 MB.
	EXPECT_LT(late.megabytes, early.megabytes + 1);
	Restart("the whole road");
	EXPECT_NEAR(late.megabytes, measure().megabytes, 0.5);
}

} // namespace
