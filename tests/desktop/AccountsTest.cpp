// One player on several computers, and somebody else on one of them. Each visit is a process of its own, on real files,
// and may die at any of its writes. Whatever happens, what was won is there, and what was spent is not.

#include "economy/events/EventCalendar.h"
#include "economy/events/PiggyBank.h"
#include "economy/rewards/PageGifts.h"
#include "economy/rewards/StarChests.h"
#include "economy/shop/Packs.h"
#include "Errors.h"
#include "Phone.h"

#include <csignal>
#include <fcntl.h>
#include <fstream>
#include <future>
#include <sys/syscall.h>
#include <sys/wait.h>

// In a visit that is to die: how many writes are still to come.
static int writesLeft = -1;

static void BeforeAWrite()
{
	// Counts down and dies before the write that finds none left: with 2, two writes go through
	// and the third never happens. SIGKILL cannot be caught, so no destructor or flush tidies up.
	// At -1 nothing is counted.
	if (writesLeft >= 0 && writesLeft-- == 0)
		raise(SIGKILL);
}

// Of the files beside the store, the cloud's among them.
static bool isDiskFull = false;

// Every library of this program writes through these.
extern "C" ssize_t write(int file, const void* bytes, size_t count)
{
	BeforeAWrite();
	// Only write() refuses. pwrite64 below does not look at the flag, so what is written by
	// position still arrives.
	if (isDiskFull) {
		errno = ENOSPC;
		return -1;
	}
	// Goes straight to the kernel, as calling write() here would come back to this function.
	return syscall(SYS_write, file, bytes, count);
}
extern "C" ssize_t pwrite64(int file, const void* bytes, size_t count, off64_t place)
{
	BeforeAWrite();
	return syscall(SYS_pwrite64, file, bytes, count, place);
}
extern "C" int rename(const char* from, const char* to) noexcept
{
	// A rename counts as a write: a death just before it leaves the new file complete but not yet
	// in its place.
	BeforeAWrite();
	return static_cast<int>(syscall(SYS_renameat, AT_FDCWD, from, AT_FDCWD, to));
}

namespace {

namespace fs = std::filesystem;

struct Game
{
	int level, coins, hammers;
	bool operator==(const Game&) const = default;
};

void PrintTo(const Game& game, std::ostream* out)
{
	*out << "level " << game.level << ", " << game.coins << " coins, " << game.hammers << " hammers";
}

Game Present()
{
	const DataBase& data = Phone::Data();
	return {data.openedLevel, data.playerCoin, data.singleBreaker};
}

void Win(int levels, int coins, int hammers)
{
	DataBase& data = Phone::Data();
	// Level and hammers are handed over as new totals, the coins as a change that may be negative.
	// The level comes first because the next line reads it back.
	data.SaveOpendedLevel(data.openedLevel + levels);
	data.scores.CompletePassedLevels(data.openedLevel);
	data.SavePlayerCoin(coins);
	data.SaveStock(ItemId::Item1, data.singleBreaker + hammers);
}

// Whoever else is still there signs out first.
void SignIn(Phone& phone, const std::string& name)
{
	// Copes with what a killed visit left behind: if the name is signed in already, nobody is
	// signed out or in, and a question still open is answered without signing in again.
	if (Phone::Shows("SignedInBtn") && Phone::Words("SignedInBtn/Label") != name) {
		phone.Tap("SignedInBtn");
		phone.Tap("OutBtn");
	}
	if (Phone::Shows("SignInBtn") && !Phone::Shows("GameQuestion(Clone)"))
		phone.SignIn(name);
	if (Phone::Shows("GameQuestion(Clone)"))
		phone.Tap("YesBtn");
	while (Phone::Shows("FbLogin(Clone)"))
		phone.Tap("FbLogin(Clone)/OkBtn");
	EXPECT_EQ(Phone::Data().UserName, name);
}

class Accounts : public testing::Test
{
protected:
	// Runs in the parent alone. A visit ends by _exit or SIGKILL, so it cannot take the folder
	// away from the visits after it.
	~Accounts() override { fs::remove_all(folder); }

	using Visit = std::function<void(Phone&)>;
	// From the start screen on. False if it was killed.
	bool At(const char* computer, const Visit& play, int dieAtWrite = -1) const
	{
		// The child works on a copy of all memory, so what play changes in variables is lost with
		// it. Only files and the exit code come back, which is why expectations are checked inside
		// the visit.
		const pid_t child = fork();
		if (child == 0) {
			setenv("GLIMMERWAY_CLOUD", cloud.c_str(), 1);
			try {
				Phone phone(now / computer);
				phone.device->preferences.SetInt("privacy_policy", 1);
				Phone::Data().SaveFirstLoading(1);
				phone.Start();
				// Armed after the start, so 0 means the first write of play itself. The five
				// frames after it are counted as well, closing the game is not.
				writesLeft = dieAtWrite;
				play(phone);
				phone.Frames(5);
				writesLeft = -1;
				phone.world.Quit();
			} catch (const std::exception& error) {
				ADD_FAILURE() << error.what();
			}
			EXPECT_EQ(TakeErrors(), std::vector<std::string>());
			// Leaves at once, or the child would go on with the rest of the test run it inherited.
			// Its failures are known to it alone, so they are passed on as exit code 1.
			_exit(HasFailure() ? 1 : 0);
		}
		int status = 0;
		waitpid(child, &status, 0);
		const bool isKilled = WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL && dieAtWrite >= 0;
		EXPECT_TRUE(isKilled || status == 0) << "the visit at " << computer << " went wrong";
		return !isKilled;
	}
	// Ann's game, and then somebody else's if there is one to sign in.
	void Expect(const char* computer, const Game& game, const char* name = "Ann") const
	{
		// This is a full visit that signs in and may write, so the order of these calls is part of
		// a test.
		At(computer, [&](Phone& phone) {
			SignIn(phone, name);
			EXPECT_EQ(Present(), game) << name << " at " << computer;
		});
	}
	// Everything is prepared. The visit then dies at its first write, at its second, and so on until it lives.
	void DieAtEveryWrite(const char* computer, const Visit& play, const Game& game) const
	{
		// Copying here does not overwrite, so a test can call this once.
		fs::copy(now, folder / "prepared", fs::copy_options::recursive);
		int writes = 0;
		// Each turn starts from the prepared files, and the game is checked after a death and
		// after survival alike. The files of the last turn stay, for the test to look at from
		// other computers.
		for (bool hasLived = false; !hasLived && !HasFailure(); writes++) {
			SCOPED_TRACE(writes);
			fs::remove_all(now);
			fs::copy(folder / "prepared", now, fs::copy_options::recursive);
			hasLived = At(computer, play, writes);
			Expect(computer, game);
		}
		// Counts the visits with the surviving one, so at least five have died. If the writes were
		// not caught above, the first visit would live and this would be 1.
		EXPECT_GT(writes, 5);
	}

	// The next two paths are made from this one, so it has to be declared before them.
	const fs::path folder = fs::temp_directory_path() / ("accounts-" + std::to_string(getpid()));
	const fs::path now = folder / "now", cloud = now / "cloud";
};

TEST_F(Accounts, SheWentOnElsewhereWhileSomebodyElsePlayedHere)
{
	At("home", [](Phone& phone) {
		SignIn(phone, "Ann");
		// From {1, 0, 1} to {14, 400, 5}. The office goes on to {15, 50, 24}, and home must show
		// that instead of its older copy, whose 400 coins are mostly spent.
		Win(13, 400, 4);
		phone.Frames(5);
		SignIn(phone, "Bob");
		EXPECT_EQ(Present(), (Game{1, 0, 1}));
		Win(2, 33, 0);
	});
	At("office", [](Phone& phone) {
		SignIn(phone, "Ann");
		Win(1, -350, 19);
	});
	DieAtEveryWrite("home", [](Phone& phone) { SignIn(phone, "Ann"); }, {15, 50, 24});
	Expect("office", {15, 50, 24});
	Expect("home", {3, 33, 1}, "Bob");
}

TEST_F(Accounts, AGameThatWasNeverSignedInBecomesPartOfHers)
{
	At("office", [](Phone& phone) {
		SignIn(phone, "Ann");
		Win(30, 200, 0);
	});
	At("home", [](Phone&) { Win(29, 70, 5); });
	// The higher level counts, 31 against 30. Coins add up, 200 + 70, and so do hammers, 1 + 5,
	// with the one everybody begins with counted once. A death halfway must not add them twice.
	DieAtEveryWrite("home", [](Phone& phone) { SignIn(phone, "Ann"); }, {31, 270, 6});
	Expect("office", {31, 270, 6});
}

TEST_F(Accounts, AnEveningOnEachComputerCounts)
{
	// Signs both computers in before anything is won, so later gains come on top of each other:
	// level 1 + 3 + 5, coins 50 + 20, hammers 1 + 2 + 1.
	Expect("home", {1, 0, 1});
	Expect("office", {1, 0, 1});
	At("home", [](Phone&) { Win(3, 50, 2); });
	At("office", [](Phone&) { Win(5, 20, 1); });
	Expect("home", {9, 70, 4});
	Expect("office", {9, 70, 4});

	// Both spend the same coins.
	fs::rename(cloud, folder / "away");
	At("office", [](Phone&) { Win(0, -70, 0); });
	// The office may have made a folder of its own here, and a folder cannot be renamed onto one
	// that holds files.
	fs::remove_all(cloud);
	fs::rename(folder / "away", cloud);
	At("home", [](Phone&) { Win(0, -60, 0); });
	// 70 coins less 70 and less 60 would be -60; the account stops at 0.
	Expect("office", {9, 0, 4});
	Expect("home", {9, 0, 4});
}

TEST_F(Accounts, GetBasketsChestsGiftsAndThePiggyBankOnce)
{
	At("home", [](Phone& phone) {
		SignIn(phone, "Ann");
		Win(59, 0, 0);
		Phone::Data().SaveZhuCoin(400);
		for (int level = 1; level < 60; level++)
			PageGifts::Win(level);
		EXPECT_FALSE(PageGifts::Waiting().empty());
	});
	// Brings the gifts to the office while nobody has taken them, so that both computers can.
	Expect("office", {60, 0, 1});
	const auto takeAll = [](Phone&) {
		for (const PaymentItem* basket : Packs::Baskets())
			Packs::Take(*basket);
		while (StarChests::Load().CanOpen())
			StarChests::Load().Open();
		for (const int level : PageGifts::Waiting())
			PageGifts::Take(level);
		for (const int event : EventCalendar::OpenGifts())
			TakeActivityGift(event, ReadAward(EventCalendar::GetActivityInfo(event)->award));
		EXPECT_EQ(PiggyBank::Break(), 400);
	};
	// Neither sees the other's folder.
	At("home", takeAll);
	fs::rename(cloud, folder / "away");
	At("office", [&](Phone& phone) {
		takeAll(phone);
		Win(1, 7, 2);
	});
	// Makes one folder of the two. Where both have a file of the same name, the office's stays.
	for (const auto& file : fs::directory_iterator(folder / "away"))
		fs::copy(file, cloud, fs::copy_options::skip_existing);
	StoreFile::Rows rows;
	StoreFile(now / "home/preferences.db").Read(rows);
	const auto had = [&](const char* key) { return std::get<int>(*rows.at(key)); };
	// Home's own store tells what the gifts were worth. The office took the same ones, so only its
	// win of 7 coins and 2 hammers comes on top.
	const Game game = {61, had("player_coin") + 7, had("single_breaker") + 2};
	EXPECT_GT(game.coins, 700);
	for (const char* computer : {"office", "home", "third"})
		At(computer, [&](Phone& phone) {
			SignIn(phone, "Ann");
			EXPECT_EQ(Present(), game) << computer;
			EXPECT_EQ(Phone::Data().zhuCoin, 0);
			EXPECT_TRUE(Packs::Baskets().empty());
			EXPECT_FALSE(StarChests::Load().CanOpen());
			EXPECT_TRUE(EventCalendar::OpenGifts().empty());
		});
}

TEST_F(Accounts, CapitalsCountInNoAlphabet)
{
	At("home", [](Phone& phone) {
		SignIn(phone, "Анна");
		Win(4, 30, 2);
		phone.Frames(5);
		SignIn(phone, "Bob");
	});
	Expect("office", {5, 30, 3}, "анна");
	At("office", [](Phone&) { Win(1, 1, 1); });
	Expect("home", {6, 31, 4}, "АННА");
	Expect("office", {6, 31, 4}, "Анна");
	// Σ has two small forms and İ carries a dot of its own, so lowering letter by letter would not
	// make these two equal.
	EXPECT_EQ(LocalSocial::IdOf("Jürgen ΝΊΚΟΣ İ"), LocalSocial::IdOf("JÜRGEN νίκος i"));
}

// What a cloud can be like while she plays at home.
struct Trouble
{
	const char* what;
	// Called inside the visit, after the start; the parent calls end once the visit is over.
	std::function<void(const fs::path& cloud)> begin;
	std::function<void(const fs::path& cloud)> end = [](const fs::path&) {};
};

TEST_F(Accounts, ACloudInTroubleTakesNothingAway)
{
	const auto putAway = [](const fs::path& cloud) { fs::rename(cloud, cloud.string() + "-away"); };
	// The full disk needs no end, as the flag is set in the visit's own memory and goes with it.
	// The vanished cloud is not given back either: the computers have to fill it again.
	const Trouble troubles[] = {
	    {"away",
	        [&](const fs::path& cloud) {
		        putAway(cloud);
		        std::ofstream(cloud) << "no folder";
	        },
	        [](const fs::path& cloud) {
		        fs::remove(cloud);
		        fs::rename(cloud.string() + "-away", cloud);
	        }},
	    {"vanished", [](const fs::path& cloud) { fs::remove_all(cloud); }},
	    {"half written",
	        [](const fs::path& cloud) {
		        for (const auto& file : fs::directory_iterator(cloud))
			        fs::resize_file(file, 30);
	        }},
	    {"full", [](const fs::path&) { isDiskFull = true; }},
	};
	Game game = {1, 0, 1};
	Expect("home", game);
	Expect("office", game);
	for (const Trouble& trouble : troubles) {
		SCOPED_TRACE(trouble.what);
		At("office", [](Phone&) { Win(1, 5, 1); });
		At("home", [&](Phone& phone) {
			trouble.begin(cloud);
			Win(1, 0, 9);
			phone.Frames(5);
			Win(0, 10, 0);
		});
		trouble.end(cloud);
		// One level from each computer, 5 + 10 coins, 1 + 9 hammers. Four rounds lead from {1, 0,
		// 1} to {9, 60, 41}.
		game = {game.level + 2, game.coins + 15, game.hammers + 10};
		Expect("home", game);
		Expect("office", game);
	}
}

TEST_F(Accounts, WhoComesBackFindsEverythingAsItWas)
{
	const auto rows = [this] {
		StoreFile::Rows all;
		StoreFile(now / "home/preferences.db").Read(all);
		std::erase_if(all, [](const auto& row) {
			return row.first.starts_with("page") || row.first.starts_with("bob/") || !row.second;
		});
		return all;
	};
	At("home", [](Phone& phone) {
		SignIn(phone, "Ann");
		Win(29, 100, 3);
		DataBase& data = Phone::Data();
		data.addCollectItenNum(2, 119);
		data.AddCurCollectNum(12);
		data.SaveBuffWining(3);
		data.SaveLevelStatistics(7, 4321, 2);
		data.ItemsUpdate(ItemId::Life, -2);
		phone.GoToMap();
	});
	const StoreFile::Rows before = rows();
	// Keeps the comparison below from passing on an empty store.
	EXPECT_GT(before.size(), 40u);
	At("home", [](Phone& phone) {
		SignIn(phone, "Bob");
		EXPECT_EQ(Phone::Data().collect02, 0);
		Win(4, 4, 4);
		Phone::Data().ItemsUpdate(ItemId::Life, -1);
	});
	// The store does change while Bob plays, so equal rows later mean that Ann's were put back.
	EXPECT_NE(rows(), before);
	Expect("home", {30, 200, 4});
	const StoreFile::Rows after = rows();
	for (const auto& [key, value] : before)
		EXPECT_TRUE(after.contains(key) && after.at(key) == value) << key;
}

TEST_F(Accounts, NoFrameWaitsForTheCloud)
{
	At("home", [](Phone& phone) {
		SignIn(phone, "Ann");
		phone.device.cloud.worksAside = true;
		// A frame that waited would never end.
		std::promise<std::string> late;
		// Keeps the cloud busy until the promise is kept below. A win and two seconds of frames
		// have to pass meanwhile.
		phone.device.cloud.Write("late", [&] { return late.get_future().get(); });
		Win(1, 1, 1);
		phone.Seconds(2);
		late.set_value("");
		phone.device.cloud.At("");
		phone.Frames(2);
		Win(1, 1, 1);
		phone.Frames(5);
	});
	Expect("office", {3, 2, 3});

	// Nor does a folder that never answers keep the game from closing.
	At("home", [](Phone& phone) {
		phone.device.cloud.worksAside = true;
		// Nobody keeps this promise, and it lives until the expression ends, so get() waits for
		// ever.
		phone.device.cloud.Write("never", [] { return std::promise<std::string>().get_future().get(); });
		Win(1, 1, 1);
		phone.Seconds(1);
	});
}

} // namespace
