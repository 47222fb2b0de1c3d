// The store must survive the death of the process at any instruction, a full disk and a file that is no store any more.

#include "platform/Preferences.h"
#include "Errors.h"

#include <csignal>
#include <fstream>
#include <gtest/gtest.h>
#include <random>
#include <sqlite3.h>
#include <sys/mman.h>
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

TEST_F(PreferencesTest, PutsABrokenStoreAsideAndSaysSo)
{
	std::ofstream(file) << std::string(5000, '#');
	{
		Preferences store(file);
		EXPECT_NE(TakeErrors().at(0).find("cannot be read"), std::string::npos);
		store.SetInt("coins", 3);
	}
	EXPECT_EQ(Preferences(file).GetInt("coins"), 3);
	EXPECT_TRUE(std::filesystem::exists(file.string() + ".broken"));
}

} // namespace
