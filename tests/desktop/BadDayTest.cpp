// The real program on a bad day: its store is locked, damaged or unreadable, it runs twice, it is killed, it lacks
// files.

#include "app/start/StoreWatch.h"
#include "data/text/Localization.h"
#include "Errors.h"
#include "Phone.h"
#include "platform/FolderLock.h"
#include "platform/Preferences.h"

#include <fstream>
#include <gmock/gmock.h>
#include <sqlite3.h>

namespace {

namespace fs = std::filesystem;
using testing::HasSubstr;

// The game's program is expected beside this test's own, wherever the tests are started from.
const fs::path build = fs::read_symlink("/proc/self/exe").parent_path();
const std::string ToTheStartPanel = "until Canvas/Start/PlayBtn\nquit";
// Ends with a line break so that more steps can be added behind it. Its last step leaves "told" in
// the log, the proof that the window came and went.
const std::string IsTold = "until ErrorWin(Clone)\nwait 30\ntap OkBtn\ngone ErrorWin(Clone)\nlog told\n";

class BadDay : public testing::Test
{
protected:
	BadDay()
	{
		fs::create_directories(home);
		// Closed again when the constructor ends, before a test opens, locks or damages the store.
		// Level 14 is the value by which the tests recognise it.
		Preferences player(store);
		player.SetInt("first_loading", 1);
		player.SetInt("privacy_policy", 1);
		player.SetInt("opened_level", 14);
	}
	~BadDay() override { fs::remove_all(folder); }

	// Gives the program's exit code.
	int Play(const std::string& steps, const std::string& options = "")
	{
		// The stream is a temporary, so the script is complete on disk before the program starts.
		std::ofstream(folder / "script") << steps;
		// The settings stand before the program's name, where the shell takes them for its
		// environment. The options come after the usual ones, so a test can give --frames or
		// --script a second time.
		const std::string command = settings + " '" + (build / "glimmerway").string() +
		    "' --headless --seed 1 --frames 3000" + " --home " + home.string() + " --script " +
		    (folder / "script").string() + " " + options + " 2>" + (folder / "log").string();
		const int status = std::system(command.c_str());
		std::ifstream file(folder / "log");
		log.assign(std::istreambuf_iterator<char>(file), {});
		// -1 stands for an end without an exit code, so it equals neither of the codes 0 and 1
		// that the tests expect.
		return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
	}
	// A text of the game, up to what its brackets would hold.
	static auto HasText(const char* key, const char* language = "English")
	{
		// Switches the language of this process, not of the program played. If the text has no
		// bracket, find gives npos and the whole text is looked for.
		Localization::SwitchLanguage(language);
		const std::string text = Localization::Get(key);
		return HasSubstr(text.substr(0, text.find(" (")));
	}
	// Opens the store anew, so the answer comes from the disk.
	int Stored(const char* key) const { return Preferences(store).GetInt(key); }

	const fs::path folder = fs::temp_directory_path() / ("bad-day-" + std::to_string(getpid()));
	const fs::path home = folder / "home";
	const fs::path store = home / "preferences.db";
	std::string settings; // for the program's environment
	std::string log;
};

TEST_F(BadDay, ALockedStoreIsReadAndThePlayerIsToldThatNothingIsKept)
{
	sqlite3* other = nullptr;
	sqlite3_open(store.c_str(), &other);
	// An exclusive transaction keeps other connections from reading as well as writing. It lasts
	// until the connection is closed below.
	sqlite3_exec(other, "PRAGMA locking_mode = EXCLUSIVE; BEGIN EXCLUSIVE", nullptr, nullptr, nullptr);
	// The start panel is still reached after the window, but the exit code is 1.
	EXPECT_EQ(Play(IsTold + "until Canvas/Start/PlayBtn\nlog known\nquit"), 1);
	EXPECT_THAT(log, testing::AllOf(HasSubstr("I told"), HasSubstr("I known"), HasText("IDS_COMMON_STOP_UNSAVED")));
	sqlite3_close(other);
	EXPECT_EQ(Stored("opened_level"), 14);
}

TEST_F(BadDay, WheneverTheDiskBeginsToRefuseThePlayerIsTold)
{
	Phone phone(home);
	phone.Start();
	StoreWatch::Begin();
	sqlite3* other = nullptr;
	sqlite3_open(store.c_str(), &other);
	// The second turn shows that the warning comes again after the store had recovered.
	for (int time = 1; time <= 2; time++) {
		SCOPED_TRACE(time);
		// Takes the right to write and leaves reading possible, so only saving fails.
		sqlite3_exec(other, "BEGIN IMMEDIATE", nullptr, nullptr, nullptr);
		Phone::Data().SavePlayerCoin(1);
		phone.WaitForWindow("ErrorWin(Clone)");
		phone.Tap("ErrorWin(Clone)/OkBtn");
		phone.Do("key back\nwait 30");
		EXPECT_EQ(Phone::Words("QuiteGame(Clone)/Textual"), Localization::Get("IDS_COMMON_QUIT_UNSAVED"));
		sqlite3_exec(other, "ROLLBACK", nullptr, nullptr, nullptr);
		// The window to quit stays open meanwhile: its text has to change by itself once writing
		// works again.
		phone.Seconds(2);
		EXPECT_EQ(Phone::Words("QuiteGame(Clone)/Textual"), Localization::Get("IDS_COMMON_QUIT_TEXT"));
		phone.SendWindowsAway();
		EXPECT_EQ(TakeErrors().size(), 1u);
	}
	sqlite3_close(other);
}

TEST_F(BadDay, ADamagedStoreGivesWayToItsLastGoodCopy)
{
	// SQLite takes an empty file for a new, empty database, so opening it gives no error. Level 14
	// can only come from the copy.
	fs::resize_file(store, 0);
	EXPECT_EQ(Play(IsTold + ToTheStartPanel), 0) << log;
	EXPECT_EQ(Stored("opened_level"), 14);
}

TEST_F(BadDay, ALostStoreComesBackFromTheAccountAtTheNextStartAsIsSaid)
{
	{
		// Signing in gives the account level 14 while the store is still sound. The phone is gone
		// at the end of the block, before its files are overwritten.
		Phone phone(home);
		phone.Start();
		phone.SignIn("Ann");
	}
	for (const char* file : {"preferences.db", "preferences.db.good"})
		std::ofstream(home / file) << "rubbish";
	{
		Phone phone(home);
		EXPECT_EQ(TakeErrors().size(), 1u);
		StoreWatch::Begin();
		phone.Start();
		phone.WaitForWindow("ErrorWin(Clone)");
		EXPECT_EQ(Phone::Words("ErrorWin(Clone)/Text"), Localization::Get("IDS_COMMON_ERROR_LOST_COPY"));
		phone.Tap("ErrorWin(Clone)/OkBtn");
		// The consent was lost with the store, so it is asked for again.
		phone.Tap("AgreeBtn");
		phone.WaitFor([] { return Phone::Shows("Header"); });
		// This session begins at level 1. Only the next start, below, brings back level 14.
		EXPECT_EQ(Phone::Data().openedLevel, 1);
	}
	Phone phone(home);
	phone.Start();
	phone.Seconds(3);
	EXPECT_EQ(Phone::Data().openedLevel, 14);
}

TEST_F(BadDay, ADamagedCloudHealsAndARefusedCopyIsShown)
{
	const fs::path cloud = folder / "home-cloud";
	EXPECT_EQ(
	    Play("until SignInBtn\nwait 30\ntap SignInBtn\nuntil AccountChooser(Clone)\nwait 30\ntype Ann\nkey enter\n"
	         "until FbLogin(Clone)\nwait 30\nquit"),
	    0)
	    << log;
	// Cuts each file to 30 bytes, so one above 300 later must have been written anew.
	for (const auto& file : fs::directory_iterator(cloud))
		fs::resize_file(file, 30);
	EXPECT_EQ(Play("until SignedInBtn\nwait 60\nquit"), 0) << log;
	std::uintmax_t size = 0;
	for (const auto& file : fs::directory_iterator(cloud))
		size = std::max(size, file.file_size());
	EXPECT_GT(size, 300u);

	fs::remove_all(cloud);
	// A plain file under the folder's name keeps the program from making the folder again.
	std::ofstream(cloud) << "no folder";
	EXPECT_EQ(Play("until SignedInBtn/Copy/Words\nquit"), 0) << log;
	EXPECT_THAT(log, HasSubstr("The cloud refuses"));
}

TEST_F(BadDay, NobodyPlaysOverAStoreThatCannotBeRead)
{
	fs::remove(store);
	// A link to itself exists but cannot be opened, neither to read nor to create. The link must
	// still be there at the end, not replaced by a new store.
	fs::create_symlink(store, store);
	EXPECT_EQ(Play(ToTheStartPanel), 1);
	EXPECT_THAT(log, HasText("IDS_COMMON_STOP_UNREAD"));
	EXPECT_TRUE(fs::is_symlink(store));
}

TEST_F(BadDay, AWrongOptionIsNamedAndRightOnesAreObeyed)
{
	for (const auto& [options, complaint] : {std::pair("--lvl 3", "no option --lvl"), {"--level x3", "not a number"},
	         {"--level 9999", "The levels are 1 to"}, {"--size 540x0", "cannot be seen"}, {"--date soon", "not a date"},
	         {"--set coins", "key=value"}, {"--script '' --frames -1", "Nobody would see"},
	         {"--shots", "wants something"}}) {
		EXPECT_EQ(Play("quit", options), 1) << options;
		EXPECT_THAT(log, HasSubstr(complaint));
	}
	EXPECT_EQ(Play("wait 10", "--frames -1"), 0) << "ends with its script";
	EXPECT_EQ(Play("", "--help >" + (folder / "help").string()), 0);
	EXPECT_GT(fs::file_size(folder / "help"), 500u);
	// The shell removes the single quotes and the program sees digits="525", which is stored as
	// text and not as a number.
	const std::string values = R"(--set opened_level=21 --set word=x1 --set 'digits="525"')";
	EXPECT_EQ(Play("until Header\nquit", "--level 9 --size 270x480 --date 2024-12-24 " + values), 0) << log;
	const Preferences stored(store);
	// The value of --set holds, though --level 9 was given as well.
	EXPECT_EQ(stored.GetInt("opened_level"), 21);
	EXPECT_EQ(stored.GetText("word") + stored.GetText("digits"), "x1525");
}

TEST_F(BadDay, ASecondCopyStaysOutAndSaysSoInThePlayersLanguage)
{
	Preferences running(store);
	running.SetText("Language", "German");
	// Written out now, as the other process reads the language from the disk.
	running.Flush();
	// Held until the test ends, so the program finds the folder taken.
	const FolderLock first(home);
	EXPECT_EQ(Play(ToTheStartPanel), 1);
	EXPECT_THAT(log, HasText("IDS_COMMON_STOP_RUNNING", "German"));
}

TEST_F(BadDay, AMissingFileIsNamedAndTheStoreLeftAlone)
{
	const fs::path assets = folder / "assets";
	// Copies the folders but only links the files, so moving one away leaves the real assets
	// untouched.
	ASSERT_EQ(
	    std::system(("cp -rsL '" + (build.parent_path() / "assets").string() + "' " + assets.string()).c_str()), 0);
	settings = "GLIMMERWAY_ASSETS=" + assets.string();
	// Level 640 makes the program need levels/0601-0700.txt, one of the files taken away below.
	Preferences(store).SetInt("opened_level", 640);
	const auto without = [&](const std::string& name, bool garbled) {
		fs::rename(assets / name, folder / "away");
		// The link has been moved, so this makes a new file and does not write through to the real
		// one. The rename at the end puts the link back over it.
		if (garbled)
			std::ofstream(assets / name) << "{ rubbish";
		EXPECT_EQ(Play("until Canvas/Start/PlayBtn\ntap Canvas/Start/PlayBtn\nuntil MapScene\nquit"), 1) << name;
		EXPECT_THAT(log, HasSubstr((assets / name).string() + " is missing or damaged"));
		fs::rename(folder / "away", assets / name);
	};
	for (const char* name :
	    {"tables/map-pages.json", "levels/0601-0700.txt", "fonts/Bold.ttf", "art/interface/coin.png"})
		without(name, false);
	for (const char* name : {"templates/Logic/Base/BaseConfig.json", "tables/award.json", "tables/map-pages.json",
	         "languages/English.json"})
		without(name, true);
	EXPECT_EQ(Stored("opened_level"), 640);
}

} // namespace
