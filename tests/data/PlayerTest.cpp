// What a player has won must stay: through a killed process, old saves, broken ones, and whatever comes from the cloud.

#include "data/player/Player.h"
#include "data/save/GameUtil.h"
#include "data/save/SavedGame.h"
#include "data/settings/Keys.h"
#include "data/settings/Settings.h"
#include "Errors.h"
#include "platform/Device.h"

#include <csignal>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <random>
#include <sys/wait.h>
#include <unistd.h>

namespace {

using Json = nlohmann::ordered_json;

// A run of the game on the device in use, without a window.
struct Game
{
	// Must stand before the player, which is built from it: members are made in the order of their
	// declaration.
	Settings settings;
	Player player{settings};
	Game()
	{
		settings.maxLevel = 1000;
		settings.maxLife = 5;
		settings.lifeRecoveryMinute = 30;
		settings.InitPlayerPrefs();
		player.LoadGameDataNew();
	}
	// Everything that is kept, as one text to compare.
	std::string State() const
	{
		// PrepareDataBase leaves out lives, waits, friends and seasons, so they are added here.
		// game_info is unpacked so that a difference can be read when a test fails. Keys keep the
		// order of insertion, which lets two states be compared as texts.
		Json state = Json::parse(player.PrepareDataBase(true));
		state[Keys::game_info] = SavedGame::Unpack(state[Keys::game_info].get<std::string>());
		state["lives"] = settings.LivesLeft();
		state["timer"] = settings.NextLifeIn();
		state["infinite"] = settings.InfiniteLeft();
		state["buff"] = settings.GetItem18EndTimeInt();
		state["friends"] = player.FriendListOpen;
		state["season"] = {player.seasonIds, player.CurOpenSeasonId, player.hardLevelData};
		return state.dump();
	}
};

const DateTime Morning = DateTime::Of(2026, 5, 4, 8);

// What a player does in one frame; the same for the same number.
void Play(Game& game, int frame)
{
	Player& player = game.player;
	// The time follows from the frame's number as well, so a replay on another device ends with
	// the same timers.
	Device::Get().calendar.Set(Morning.PlusSeconds(frame * 97));
	switch (frame % 8) {
	case 0: { // a level is won for the first time
		int level = player.openedLevel;
		// The break leaves the switch alone: the frame still writes its number at the end.
		if (level == game.settings.maxLevel)
			break;
		player.SaveOpendedLevel(level + 1);
		// Frame 16, for example, gives 1000 + 112 points and 1 + 2 % 3 = 3 stars.
		player.SaveLevelStatistics(level, 1000 + frame * 7 % 5000, 1 + frame / 8 % 3);
		player.SavePlayerCoin(5);
		break;
	}
	case 1: // an older one is won again
		// The level lies between 1 and openedLevel, so it can also be the one that is open but not
		// passed: with two open levels, frame 9 picks 1 + 279 % 2 = 2.
		player.SaveLevelStatistics(1 + frame * 31 % player.openedLevel, frame * 13 % 9000, 1 + frame % 3);
		break;
	case 2: // a purchase
		if (player.playerCoin >= 30) {
			player.SavePlayerCoin(-30);
			// The items 0 to 8 take turns, one in eight frames. The frame after this has the same
			// frame / 8, so it uses one of what was just bought.
			player.ItemsUpdate(frame / 8 % 9, 3);
		}
		break;
	case 3:
		player.ItemsUpdate(frame / 8 % 9, -1);
		break;
	case 4:
		// Frame 4 takes a life, frame 12 gives one, and so on in turn.
		player.ItemsUpdate(ItemId::Life, frame % 16 == 4 ? -1 : 1);
		break;
	case 5: // a chest
		player.SaveStartAwardId(player.startAwardId + 1);
		player.ItemsUpdate(ItemId::Gold, 50);
		player.ItemsUpdate(ItemId::DoubleBuff, 10);
		break;
	case 6:
		player.SaveFriendsOpenedId(Player::FriendListAll[4 + frame / 8 % 7]);
		player.SaveSeasonIds(player.seasonIds + "#" + std::to_string(frame));
		break;
	case 7:
		player.SaveLevelAwardStatistics(frame / 8);
		// True in frames 7, 407, 807 and so on, which is once in fifty rounds of eight.
		if (frame % 400 == 7)
			player.ItemsUpdate(ItemId::LifeInfinite3, 10);
		break;
	}
	// Tells the next start how far the saved game has come. It has to reach the disk together with
	// what the frame has changed, or the replay in the test below would stop at another state.
	Device::Get().preferences.SetInt("frame", frame);
}

struct PlayerTest : testing::Test
{
	// The process number keeps test runs at the same time apart. It is read before the fork, so
	// the child gets the parent's folder and not one of its own.
	std::filesystem::path folder = std::filesystem::temp_directory_path() / ("player-" + std::to_string(getpid()));
	void TearDown() override { std::filesystem::remove_all(folder); }
};

// A child process plays on the disk until it is killed. The parent then reads how many frames were
// saved, plays the same ones in memory and expects the same state. This works because Play depends
// on nothing but the frame's number and the game before it.
TEST_F(PlayerTest, LosesNothingWhenTheProcessIsKilled)
{
	constexpr int Kills = 40;
	TestDevice memory;
	Game expected;
	int frame = 0;
	std::mt19937 chance(3);
	for (int kill = 0; kill < Kills; ++kill) {
		int started[2];
		ASSERT_EQ(pipe(started), 0);
		pid_t child = fork();
		if (child == 0) {
			// Replaces the device in memory that the child has inherited from its parent.
			Device::Use(std::make_unique<Device>(folder));
			const int last = Device::Get().preferences.GetInt("frame");
			// The game must start at the time of the last saved frame, or waits would be counted
			// from a different moment than in the replay.
			Device::Get().calendar.Set(Morning.PlusSeconds(last * 97));
			Game game;
			for (int next = last + 1;; ++next) {
				Play(game, next);
				Device::Get().Frame();
				// One byte, the zero that ends the empty text, tells the parent that the first
				// frame is finished. _exit leaves without running the test program's own clean-up
				// in the child.
				if (next == last + 1 && write(started[1], "", 1) != 1)
					_exit(1);
			}
		}
		// With its own writing end closed, the parent's read returns 0 if the child dies early,
		// and does not wait for ever.
		close(started[1]);
		// Every fourth one may die while it starts. The others have finished a frame.
		const bool hasPlayed = kill % 4 != 0;
		char sign;
		ASSERT_TRUE(!hasPlayed || read(started[0], &sign, 1) == 1);
		// Between 0.5 and 30 milliseconds more, so that the kill can come at various points of a
		// frame.
		usleep(std::uniform_int_distribution<useconds_t>(500, 30'000)(chance));
		::kill(child, SIGKILL);
		// The child must be gone before its folder is opened here.
		waitpid(child, nullptr, 0);
		close(started[0]);

		std::string found;
		int reached = 0;
		{
			// The block ends the use of the disk before the replay, whose frames belong to the
			// device in memory.
			TestDevice disk(folder);
			reached = disk->preferences.GetInt("frame");
			disk->calendar.Set(Morning.PlusSeconds(reached * 97));
			found = Game().State();
		}
		// hasPlayed counts as 1: nothing from before may be missing, and a child that gave its
		// sign has saved at least one more frame.
		ASSERT_GE(reached, frame + hasPlayed);
		while (frame < reached)
			Play(expected, ++frame);
		ASSERT_EQ(found, expected.State()) << "after kill " << kill << ", frame " << frame;
	}
}

// The JSON of an early save, wrapped as the first version wrote it.
std::string Wrapped(const std::string& json)
{
	// The length is given because the text contains zero bytes, at the first of which it would
	// otherwise end.
	std::string file("\0\1\0\0\0\xFF\xFF\xFF\xFF\1\0\0\0\0\0\0\0\6\1\0\0\0", 22);
	std::size_t length = json.size();
	// The length goes out in groups of seven bits, the lowest first, and a set high bit says that
	// another byte follows. 300 becomes AC 02: the cast keeps the low byte of 300 | 128, then 300
	// >> 7 leaves 2.
	for (; length > 127; length >>= 7)
		file += char(length | 128);
	file += char(length);
	return file + json + '\v';
}

const std::string Format1 = R"({"opened_level": "12", "player_coin": 340, "begin_bomb_breaker": 4, "begin_rainbow": "2",
	"single_breaker": 0, "friends_list": "[10,12]"})";
// Numbers come as numbers and as texts here. Level 3 is passed but has no record, which the test
// below relies on.
const std::string Format3 =
    Json{{"file_version", 3}, {"game_info", SavedGame::Pack(R"({"opened_level": "4", "player_coin": "77",
		"level_statistics": [{"level_number": 1, "level_score": 4200, "level_star": 2},
			{"level_number": "2", "level_score": "900", "level_star": "1"}]})")}}
        .dump();

TEST_F(PlayerTest, BringsOldSavesAlong)
{
	{
		TestDevice device;
		device->files.Write("cookie.dat", Wrapped(Format1));
		Game game;
		EXPECT_EQ(game.player.FileVersionType, "update_ok");
		EXPECT_EQ(game.player.openedLevel, 12);
		EXPECT_EQ(game.player.playerCoin, 340);
		EXPECT_EQ(game.player.beginEffectTwo, 4);
		EXPECT_EQ(game.player.beginEffectThree, 2);
		EXPECT_EQ(game.player.GetSingleBreaker(), 0);
		EXPECT_EQ(game.player.GetRowBreaker(), 1) << "what the save does not say is as for a new player";
		EXPECT_TRUE(game.player.IsFriendOpen(12));
		// A save without records gives the levels below the open one 1000 points and three stars.
		EXPECT_EQ(game.player.GetLevelScore(11), 1000);
		EXPECT_EQ(game.player.GetLevelStar(11), 3);
		EXPECT_EQ(game.player.GetLevelStar(12), 0);
		EXPECT_FALSE(device->files.Exists("cookie.dat"));
		EXPECT_EQ(Game().State(), game.State()) << "the next start finds the same";
	}
	TestDevice device;
	device->files.Write("gameinfo.dat", Format3);
	Game game;
	EXPECT_EQ(game.player.playerCoin, 77);
	EXPECT_EQ(game.player.GetLevelScore(1), 4200);
	EXPECT_EQ(game.player.GetLevelStar(2), 1);
	EXPECT_EQ(game.player.GetLevelStar(3), 3) << "passed before there were records";
	EXPECT_TRUE(device->files.Exists("gameinfo.dat"));

	// That file is history now: neither a later start nor another player brings it back.
	game.player.SavePlayerCoin(-77);
	// Were the file read again, the 77 coins would be back. Likewise, bob would get level 4 from
	// it and not start at 1.
	EXPECT_EQ(Game().player.playerCoin, 0);
	game.player.TakeTurns("ann", "bob");
	EXPECT_EQ(Game().player.openedLevel, 1);
}

TEST_F(PlayerTest, KeepsABrokenSaveAndTriesItAgain)
{
	TestDevice device;
	// Cut off after 60 characters, so the JSON has no end.
	device->files.Write("cookie.dat", Format1.substr(0, 60));
	{
		Game game;
		EXPECT_EQ(TakeErrors().size(), 1u);
		EXPECT_EQ(game.player.openedLevel, 1);
		game.player.SaveSingleBreaker(8);
		EXPECT_TRUE(device->files.Exists("cookie.dat"));
	}
	// Perhaps a later version of the game can read it. What was won in the meantime counts, too.
	device->files.Write("cookie.dat", Format1);
	Game game;
	EXPECT_EQ(game.player.openedLevel, 12);
	EXPECT_EQ(game.player.playerCoin, 340);
	// The old save says 0 here, yet the 8 from the meantime stays.
	EXPECT_EQ(game.player.GetSingleBreaker(), 8);
	EXPECT_FALSE(device->files.Exists("cookie.dat"));
}

TEST_F(PlayerTest, ReadsWhatANewerVersionWroteAndKeepsItsNumber)
{
	TestDevice device;
	device->preferences.SetInt("file_version", 5);
	device->preferences.SetInt("player_coin", 12);
	// A level below 1 is read as 1, while the number of the newer format stays as it was.
	device->preferences.SetInt("opened_level", -3);
	Game game;
	EXPECT_EQ(game.player.FileVersionType, "update_version");
	EXPECT_EQ(game.player.playerCoin, 12);
	EXPECT_EQ(game.player.openedLevel, 1);
	EXPECT_EQ(device->preferences.GetInt("file_version"), 5);
}

TEST_F(PlayerTest, TravelsThroughTheCloud)
{
	std::string node, state;
	{
		TestDevice device;
		Game game;
		for (int frame = 1; frame < 300; ++frame)
			Play(game, frame);
		// Joining without a copy comes before the state is taken, so that node and state describe
		// the same moment.
		game.player.Join({});
		node = game.player.PageAndCopy()();
		state = game.State();

		Json save = Json::parse(game.player.PrepareDataBase(true));
		std::string names;
		for (const auto& [name, value] : save.items()) {
			names += name + " ";
			EXPECT_EQ(value.is_string(), name != "file_version") << name;
		}
		EXPECT_EQ(names,
		    "file_version game_info first_pay first_loading player_coin zhu_coin buff_wining opened_level "
		    "single_breaker row_breaker column_breaker rainbow_breaker oven_breaker five_moves "
		    "begin_five_moves begin_rainbow begin_bomb_breaker start_award_id activity_ids ");
		// With false, two entries remain of the nineteen.
		EXPECT_EQ(Json::parse(game.player.PrepareDataBase(false)).size(), 2u);
	}
	// The oldest copies have no pages.
	Json copy = Json::parse(node);
	// The second round has to get the same game from the single values alone.
	copy.erase("pages");
	for (const std::string& place : {node, copy.dump()}) {
		// Another device, on which somebody else has played.
		TestDevice device;
		device->preferences.SetText("Language", "Polish");
		Game game;
		game.player.SaveOpendedLevel(900);
		game.player.SaveLevelStatistics(899, 5, 1);
		game.player.SaveFriendsOpenedId(23);
		const std::string others = game.State();
		// Puts ann's game aside and begins one for zoe, so nothing of ann's may show up in what is
		// joined next.
		game.player.TakeTurns("ann", "zoe");
		game.player.Join({CloudCopy::Read(place)});
		Json found = Json::parse(game.State()), expected = Json::parse(state);
		// Lives and running waits do not travel in the copy, so they are made equal on both sides
		// before comparing.
		for (const char* device : {"lives", "timer", "infinite", "buff"})
			found[device] = expected[device] = 0;
		EXPECT_EQ(found.dump(), expected.dump());
		EXPECT_EQ(Game().State(), game.State());
		EXPECT_EQ(device->preferences.GetText("Language"), "Polish");
		game.player.TakeTurns("zoe", "ann");
		EXPECT_EQ(game.State(), others);
	}
}

TEST_F(PlayerTest, RefusesABrokenNodeWhole)
{
	// 65 MiB of blanks pack into very little, so the size shows only while unpacking.
	std::string bomb = SavedGame::Pack("{\"x\": \"" + std::string(65u << 20, ' ') + "\"}");
	for (const std::string& node : std::vector<std::string>{
	         "not JSON",
	         "[1, 2]",
	         "{}",
	         R"({"error": "Permission denied"})",
	         R"({"player_coin": 1})",
	         R"({"player_coin": 1, "opened_level": "many"})",
	         R"({"player_coin": 1, "opened_level": 4.5})",
	         R"({"file_version": 4, "player_coin": 1, "game_info": "!!!"})",
	         R"({"file_version": 3, "player_coin": 1, "game_info": "aGVsbG8="})",
	         R"({"file_version": 4, "player_coin": 1, "friends_list": "[10,"})",
	         R"({"file_version": 4, "player_coin": 1, "game_info": ")" + bomb + "\"}",
	         R"({"file_version": 4, "season_ids": ")" + std::string(25'000, '-') + "\"}",
	     }) {
		// Read knows no player, so a copy that makes it throw has changed nothing in a game.
		EXPECT_ANY_THROW(CloudCopy::Read(node)) << node.substr(0, 80);
	}
}

TEST_F(PlayerTest, NothingIsLostToANumberThatNobodyCanReach)
{
	TestDevice device;
	Game game;
	// This is the largest int, to which nothing can be added without overflow. The stock has to
	// stay large after one more is won.
	game.player.Join({CloudCopy::Read(R"({"file_version": 4, "single_breaker": 2147483647})")});
	game.player.ItemsUpdate(ItemId::Item1, 1);
	EXPECT_GT(game.player.GetSingleBreaker(), 1000);
	EXPECT_EQ(GameUtil::StampToDateTime("16999999959999999").Year(), 9892);
}

TEST_F(PlayerTest, RecordsAWonLevel)
{
	TestDevice device;
	Game game;
	Player& player = game.player;
	player.SaveOpendedLevel(9);
	struct Case
	{
		int score, stars;
		int keptScore, keptStars;
	};
	// The cases build upon each other. Points and stars are kept apart, each at its best: 5000
	// points with two stars after 6000 with one leave 6000 and two.
	for (const Case& the : {
	         Case{6000, 1, 6000, 1},
	         Case{5000, 2, 6000, 2},
	         Case{7000, 1, 7000, 2},
	         Case{100, 3, 7000, 3},
	         Case{8000, 3, 8000, 3},
	     }) {
		player.SaveLevelStatistics(7, the.score, the.stars);
		// A new game reads the points from the device, while the stars are asked of the running
		// one.
		EXPECT_EQ(Game().player.GetLevelScore(7), the.keptScore) << the.score;
		EXPECT_EQ(player.GetLevelStar(7), the.keptStars) << the.score;
	}
	EXPECT_EQ(player.GetLevelStar(3), 0);
	// Missing records are filled in at a start, so the running game still says 0.
	EXPECT_EQ(Game().player.GetLevelStar(3), 3) << "passed, but nobody wrote it down";
	EXPECT_EQ(player.GetLevelStar(9), 0);

	auto record = [](int level, int stars, int points) {
		return GameUtil::EncryptInt(level) + "," + GameUtil::EncryptInt(stars) + "," + GameUtil::EncryptInt(points);
	};
	// Better values stay, so level 7 keeps its 8000 points. Level 800 is new and is taken. The
	// rubbish is passed over without harm to its neighbours, and so are four stars and a level
	// above the 1000 there are.
	player.scores.RestoreProgress(
	    record(7, 2, 99999) + "-" + record(800, 3, 50) + "-rubbish-" + record(8, 4, 50) + "-" + record(1001, 3, 50),
	    game.settings.maxLevel);
	EXPECT_EQ(player.GetLevelScore(7), 8000);
	EXPECT_EQ(player.GetLevelStar(800), 3);
	EXPECT_EQ(player.scores.GetLevelStars(8), 0);
	EXPECT_EQ(player.scores.GetLevelStars(1001), 0);
}

TEST_F(PlayerTest, GivesAndTakesItems)
{
	TestDevice device;
	Game game;
	Player& player = game.player;
	auto uses = [&](const std::string& item) {
		return std::ranges::count(device.analytics.events, "Use_" + item, &LocalAnalytics::Event::name);
	};
	EXPECT_TRUE(player.ItemsUpdate(ItemId::Item1, -1));
	EXPECT_FALSE(player.ItemsUpdate(ItemId::Item1, -1)) << "the stock is empty";
	EXPECT_EQ(uses("Item1"), 1);
	// Taking more than there is empties the stock and does not go below zero.
	player.ItemsUpdate(ItemId::Item2, -3);
	EXPECT_EQ(player.GetRowBreaker(), 0);
	player.ItemsUpdate(ItemId::Item8, -1);
	EXPECT_EQ(uses("Item8"), 2);
	EXPECT_FALSE(player.ItemsUpdate(ItemId::Item8, -1));
	player.SavePlayerCoin(1'000'000);
	EXPECT_EQ(player.playerCoin, 1'000'000);
	player.SavePlayerCoin(1);
	EXPECT_EQ(player.playerCoin, 999'999);
	EXPECT_FALSE(player.ItemsUpdate(ItemId::BuyMove, 5));
	EXPECT_FALSE(player.ItemsUpdate(77, 5));

	// Double joy is built upon for an hour at most.
	for (auto [minutes, left] : {std::pair{30, 30}, {30, 60}, {30, 90}, {30, 30}}) {
		player.ItemsUpdate(ItemId::DoubleBuff, minutes);
		EXPECT_EQ(game.settings.GetItem18EndTimeInt(), left * 60);
	}
	// 1800 - 1795 seconds are left, and a new game finds them on the device.
	device->calendar.Advance(1795);
	EXPECT_EQ(Game().settings.GetItem18EndTimeInt(), 5);
}

} // namespace
