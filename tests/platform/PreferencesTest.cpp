// The store must survive the death of the process at any instruction, a full disk and a file that is no store any more.

#include "platform/Preferences.h"
#include "Errors.h"

#include <csignal>
#include <fstream>
#include <gtest/gtest.h>
#include <random>
#include <sqlite3.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

struct PreferencesTest : testing::Test
{
	std::filesystem::path folder = std::filesystem::temp_directory_path() / ("preferences-" + std::to_string(getpid()));
	std::filesystem::path file = folder / "preferences.db";
	void SetUp() override { std::filesystem::create_directories(folder); }
	void TearDown() override { std::filesystem::remove_all(folder); }
};

TEST_F(PreferencesTest, KeepsValuesAndTheirTypesAcrossStarts)
{
	{
		Preferences first(file);
		first.SetInt("coins", -2'000'000'000);
		first.SetFloat("volume", 0.3f);
		first.SetText("name", "Zoë '\n星");
		first.SetText("gone", "x");
		first.Flush();
		first.Delete("gone");
	}
	Preferences second(file);
	EXPECT_EQ(second.GetInt("coins"), -2'000'000'000);
	EXPECT_EQ(second.GetFloat("volume"), 0.3f);
	EXPECT_EQ(second.GetText("name"), "Zoë '\n星");
	EXPECT_FALSE(second.Has("gone"));
	EXPECT_EQ(second.GetInt("name", 7), 7) << "a text is not a number";
	EXPECT_EQ(second.GetText("coins", "none"), "none");
}

// Each frame the child moves one coin between fifty purses; now and then it wipes the store and fills it anew in the
// same frame. Whenever it is killed, all coins are there, and no frame is missing that had been finished.
TEST_F(PreferencesTest, IsWholeWheneverTheProcessIsKilled)
{
	constexpr int Purses = 50, Coins = 1000, Kills = 200;
	auto* finished = static_cast<std::atomic<int>*>(
	    mmap(nullptr, sizeof(int), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
	std::mt19937 chance(7);
	auto purse = [](int i) { return "purse" + std::to_string(i); };
	for (int kill = 0; kill < Kills; ++kill) {
		const int before = *finished;
		pid_t child = fork();
		if (child == 0) {
			Preferences store(file);
			if (!store.Has("frame"))
				store.SetInt(purse(0), Coins);
			for (int frame = store.GetInt("frame") + 1;; ++frame) {
				int from = frame % Purses, to = (frame * 7 + 3) % Purses;
				if (frame % 20 == 0) {
					int purses[Purses];
					for (int i = 0; i < Purses; ++i)
						purses[i] = store.GetInt(purse(i));
					store.DeleteAll();
					for (int i = 0; i < Purses; ++i)
						store.SetInt(purse(i), purses[i]);
				}
				store.SetInt(purse(from), store.GetInt(purse(from)) - 1);
				store.SetInt(purse(to), store.GetInt(purse(to)) + 1);
				store.SetInt("frame", frame);
				if (store.Flush())
					*finished = frame;
			}
		}
		// Half of them die wherever they are, the others only after they have got to work, however slow the machine is.
		if (kill % 2 == 1)
			while (*finished == before && waitpid(child, nullptr, WNOHANG) == 0)
				usleep(200);
		usleep(std::uniform_int_distribution<useconds_t>(500, 12'000)(chance));
		::kill(child, SIGKILL);
		waitpid(child, nullptr, 0);

		Preferences store(file);
		if (!store.Has("frame"))
			continue;
		int total = 0;
		for (int i = 0; i < Purses; ++i)
			total += store.GetInt(purse(i));
		ASSERT_EQ(total, Coins) << "after kill " << kill;
		ASSERT_GE(store.GetInt("frame"), *finished) << "after kill " << kill;
		ASSERT_LE(store.GetInt("frame"), *finished + 1) << "after kill " << kill;
		*finished = store.GetInt("frame");
	}
	EXPECT_GE(*finished, Kills / 2) << "the child hardly ever got to work";
	munmap(finished, sizeof(int));
}

TEST_F(PreferencesTest, TriesAgainWhenTheDiskRefuses)
{
	Preferences store(file);
	store.SetInt("coins", 1);
	ASSERT_TRUE(store.Flush());

	sqlite3* other = nullptr;
	sqlite3_open(file.c_str(), &other);
	sqlite3_exec(other, "BEGIN IMMEDIATE", nullptr, nullptr, nullptr);
	store.SetInt("coins", 2);
	EXPECT_FALSE(store.Flush());
	EXPECT_FALSE(store.Flush());
	EXPECT_EQ(TakeErrors().size(), 1u);
	EXPECT_EQ(store.GetInt("coins"), 2);
	sqlite3_exec(other, "ROLLBACK", nullptr, nullptr, nullptr);
	sqlite3_close(other);

	EXPECT_TRUE(store.Flush());
	EXPECT_EQ(Preferences(file).GetInt("coins"), 2);
}

TEST_F(PreferencesTest, ADamagedStoreIsPutAsideAndItsLastGoodCopyStandsIn)
{
	namespace fs = std::filesystem;
	const std::function<void()> damages[] = {
	    [&] { std::ofstream(file) << std::string(8192, '#'); },
	    [&] { fs::resize_file(file, fs::file_size(file) - 10); },
	    [&] { fs::resize_file(file, 4096); },
	    [&] { fs::resize_file(file, 0); },
	    [&] { std::fstream(file).seekp(4096) << std::string(200, '#'); },
	};
	int coins = 0;
	for (const auto& damage : damages) {
		Preferences(file).SetInt("coins", ++coins);
		damage();
		const Preferences store(file);
		EXPECT_EQ(store.Found(), StoreFile::Found::Restored) << coins;
		EXPECT_EQ(store.GetInt("coins"), coins);
		EXPECT_TRUE(fs::exists(file.string() + ".broken" + (coins > 1 ? std::to_string(coins) : "")));
		EXPECT_EQ(TakeErrors().size(), 1u);
	}
	fs::remove(file.string() + ".good");
	damages[0]();
	EXPECT_EQ(Preferences(file).Found(), StoreFile::Found::Lost);
	EXPECT_EQ(TakeErrors().size(), 1u);
	EXPECT_EQ(Preferences(file).Found(), StoreFile::Found::Sound);
}

// As with people who keep their settings elsewhere.
TEST_F(PreferencesTest, BehindALinkAKilledRunLosesNothing)
{
	const std::filesystem::path elsewhere = folder / "elsewhere";
	std::filesystem::create_directory(elsewhere);
	std::filesystem::create_symlink(elsewhere / "kept.db", file);
	Preferences(file).SetInt("level", 14);
	const pid_t child = fork();
	if (child == 0) {
		Preferences store(file);
		store.SetInt("level", 15);
		_exit(!store.Flush());
	}
	waitpid(child, nullptr, 0);
	EXPECT_EQ(Preferences(file).GetInt("level"), 15);
	EXPECT_TRUE(std::filesystem::is_symlink(file));
}

// Each time a killed run has left its last writes in the journal. Then the disk refuses for a while.
TEST_F(PreferencesTest, ReadsWhereItMayNotWriteAndCatchesUp)
{
	// The work ends the child, with 0 if all is well.
	const auto inChild = [](const std::function<void()>& work) {
		const pid_t child = fork();
		if (child == 0) {
			constexpr uid_t nobody = 65534; // no permission holds for root
			if (geteuid() != 0 || setuid(nobody) == 0)
				work();
			_exit(1);
		}
		int status = 1;
		waitpid(child, &status, 0);
		return status == 0;
	};
	const auto writeProtect = [this](bool on) {
		for (const auto& entry : std::filesystem::directory_iterator(file.parent_path()))
			if (on || entry.path() == file) // the journals stay as they were left
				chmod(entry.path().c_str(), on ? 0444 : 0644);
		chmod(file.parent_path().c_str(), on ? 0555 : 0755);
	};
	const auto fillDisk = [](bool on) {
		signal(SIGXFSZ, SIG_IGN);
		const rlimit limit{on ? 0 : RLIM_INFINITY, RLIM_INFINITY};
		setrlimit(RLIMIT_FSIZE, &limit);
	};
	chmod(folder.c_str(), 0777);
	int home = 0;
	for (const auto& refuse : std::initializer_list<std::function<void(bool)>>{writeProtect, fillDisk}) {
		file = folder / std::to_string(++home) / "preferences.db";
		ASSERT_TRUE(inChild([&] {
			Preferences store(file);
			store.SetInt("level", 14);
			_exit(!store.Flush());
		}));
		EXPECT_TRUE(inChild([&] {
			refuse(true);
			Preferences store(file);
			store.SetInt("level", store.GetInt("level") + 1);
			for (int frame = 0; frame < 200; frame++)
				store.Frame();
			const bool failed = store.KeepsFailing() && !store.Flush();
			refuse(false);
			for (int frame = 0; frame < 60; frame++)
				store.Frame();
			_exit(!failed || store.KeepsFailing());
		})) << home;
		EXPECT_EQ(Preferences(file).GetInt("level"), 15) << home;
	}
}

} // namespace
