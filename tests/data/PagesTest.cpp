// One account's game on several computers. Whatever is killed, away, copied, brought back from a backup or lent to
// somebody else: once everybody has been online again, each shows what was won on all of them, less what was spent.

#include "app/account/Account.h"
#include "data/player/Player.h"
#include "data/settings/Keys.h"
#include "data/settings/Settings.h"
#include "platform/Device.h"

#include <gtest/gtest.h>
#include <random>

namespace {

constexpr int First = 1; // what every new player has of the booster that these lives are about
constexpr int Gift = 7;  // and how much of it is in a gift

// A home folder, and the game that runs there.
class Computer
{
public:
	Computer() { Restart(); }
	~Computer() = default;
	Computer(Computer&&) = default;
	Computer& operator=(Computer&&) = default;

	template <class Do>
	auto Play(const Do& what)
	{
		const Turn turn(*this);
		return what(*player);
	}
	void Restart()
	{
		const Turn turn(*this);
		settings = std::make_unique<Settings>();
		settings->InitPlayerPrefs();
		player = std::make_unique<Player>(*settings);
		player->LoadGameDataNew();
	}
	int Stock()
	{
		return Play([](Player& player) { return player.Stock(ItemId::Item1); });
	}
	int Level() const { return player->openedLevel; }

	// The same files once more.
	Computer Copied() const
	{
		Computer copy;
		for (const std::string of : {"", "ann/", "bob/"})
			for (const char* key : {Keys::user_id, Keys::page, Keys::page_changes, Keys::page_others,
			         Keys::page_elsewhere, Keys::single_breaker, Keys::opened_level})
				if (const std::string row = of + key; !device->preferences.GetText(row).empty())
					copy.device->preferences.SetText(row, device->preferences.GetText(row));
				else if (device->preferences.Has(row))
					copy.device->preferences.SetInt(row, device->preferences.GetInt(row));
		copy.account = account;
		copy.isSignedIn = isSignedIn;
		copy.Restart();
		return copy;
	}

	std::string account;
	bool isSignedIn = false;

private:
	// What the game asks of the device, it asks of this one.
	struct Turn
	{
		explicit Turn(Computer& whose) : whose(whose), before(Device::Use(std::move(whose.device))) {}
		~Turn() { whose.device = Device::Use(std::move(before)); }
		Computer& whose;
		std::unique_ptr<Device> before;
	};
	std::unique_ptr<Device> device = std::make_unique<Device>();
	std::unique_ptr<Settings> settings;
	std::unique_ptr<Player> player;
};

class Life
{
public:
	explicit Life(unsigned seed) : chance(seed), computers(std::size_t(Whole(1, 4))) {}

	void Live()
	{
		for (int steps = Whole(5, 150); steps > 0; steps--)
			Step(computers[std::size_t(Whole(0, int(computers.size()) - 1))]);
	}
	// Everybody comes online again, in whichever place.
	void Expect()
	{
		std::map<std::string, std::set<std::pair<int, int>>> seen;
		for (int round = 0; round < 3; round++)
			for (Computer& computer : computers)
				for (const char* account : {"ann", "bob"})
					if (!computer.account.empty()) {
						SignIn(computer, account);
						if (round == 2)
							seen[account].emplace(computer.Stock(), computer.Level());
					}
		for (const auto& [account, games] : seen) {
			ASSERT_EQ(games.size(), 1u) << account << "'s computers differ";
			const int stock = games.begin()->first;
			int expected = First + Gift * int(gifts[account].size());
			for (const auto& [play, won] : truth[account])
				expected += won;
			ASSERT_TRUE(wasEmpty ? stock >= expected : stock == expected) << stock << " in place of " << expected;
		}
	}
	// Then two computers may have spent the same, which is forgiven.
	bool wasEmpty = false;

private:
	int Whole(int from, int to) { return std::uniform_int_distribution(from, to)(chance); }
	bool Happens(int percent) { return Whole(1, 100) <= percent; }

	void Step(Computer& computer)
	{
		const bool isOnline = Happens(70);
		const int what = Whole(1, 100);
		if (what <= 5) {
			TakeAGift(computer, isOnline);
		} else if (what <= 50) {
			Play(computer, isOnline);
		} else if (what <= 75 && computer.isSignedIn && isOnline) {
			computer.Restart();
			SignIn(computer, computer.account, Happens(30));
		} else if (what <= 88 && isOnline) {
			SignIn(computer, Happens(50) ? "ann" : "bob");
		} else if (what <= 92) {
			computer.isSignedIn = false;
		} else if (what <= 96) {
			if (!computer.account.empty())
				LoseADisk(computer);
		} else if (computers.size() < 6) {
			const auto from = &computer - computers.data(), to = std::ssize(computers);
			unsigned_[to] = unsigned_[from];
			unsignedGifts[to] = unsignedGifts[from];
			computers.push_back(computer.Copied());
		}
	}

	// The home, the cloud or both come back from an old backup. Some other computer has seen what was there.
	void LoseADisk(Computer& computer)
	{
		const int what = Whole(1, 3);
		Computer& other = computers[std::size_t(Whole(0, int(computers.size()) - 1))];
		for (Computer* visitor : {&computer, &other})
			for (const char* account : {"ann", "bob"})
				SignIn(*visitor, account);
		const auto backup = backups.find(&computer - computers.data());
		if (what != 2 && backup != backups.end())
			computer = backup->second.Copied();
		if (what != 1 && (what == 2 || &computer != &other))
			cloud.Write("messages", earlier.empty() ? "null" : earlier);
		for (Computer& each : computers)
			if (!each.account.empty())
				backups.insert_or_assign(&each - computers.data(), each.Copied());
		earlier = cloud.At("messages");
	}

	void Play(Computer& computer, bool isOnline)
	{
		const int won = std::max(Whole(-20, 40), -computer.Stock());
		Plays& all = computer.account.empty() ? unsigned_[&computer - computers.data()] : truth[computer.account];
		all.emplace(++plays, won);
		const bool isKilled = computer.isSignedIn && isOnline && Happens(10);
		computer.Play([&](Player& player) {
			Preferences& store = Device::Get().preferences;
			const int changes = store.GetInt(Keys::page_changes), stock = player.Stock(ItemId::Item1);
			player.SaveStock(ItemId::Item1, stock + won);
			if (won > 0)
				player.SaveOpendedLevel(player.openedLevel + 1);
			if (computer.isSignedIn && isOnline)
				Write(player, computer.account);
			if (isKilled) {
				// It is in the cloud, but not on the disk.
				store.SetInt(Keys::page_changes, changes);
				store.SetInt(Keys::single_breaker, stock);
			}
		});
		if (isKilled) {
			computer.Restart();
			SignIn(computer, computer.account);
		}
	}

	// Of each an account has one, whichever computers have given it.
	void TakeAGift(Computer& computer, bool isOnline)
	{
		const std::string gift = "basket" + std::to_string(Whole(1, 3));
		(computer.account.empty() ? unsignedGifts[&computer - computers.data()] : gifts[computer.account]).insert(gift);
		computer.Play([&](Player& player) {
			player.GiveOnce(gift, [&] { player.SaveStock(ItemId::Item1, player.Stock(ItemId::Item1) + Gift); });
			if (computer.isSignedIn && isOnline)
				Write(player, computer.account);
		});
	}

	void SignIn(Computer& computer, const std::string& account, bool isKilledBeforeTheCloud = false)
	{
		if (computer.account.empty()) {
			truth[account].merge(unsigned_[&computer - computers.data()]);
			gifts[account].merge(unsignedGifts[&computer - computers.data()]);
		}
		computer.account = account;
		computer.isSignedIn = true;
		computer.Play([&](Player& player) {
			ASSERT_TRUE(Account::Join(player, {account, account}, cloud.At("messages/" + account)));
			wasEmpty |= player.Stock(ItemId::Item1) == 0;
			if (!isKilledBeforeTheCloud)
				Write(player, account);
		});
		if (isKilledBeforeTheCloud)
			computer.Restart();
	}
	void Write(Player& player, const std::string& account)
	{
		cloud.Update("messages/" + account, player.PageAndCopy());
		player.lostPages.clear();
		answers.Run();
	}

	std::mt19937 chance;
	std::vector<Computer> computers;
	using Plays = std::map<int, int>; // what each has won, or spent
	int plays = 0;
	std::map<std::string, Plays> truth;        // by account
	std::map<std::ptrdiff_t, Plays> unsigned_; // by computer, while nobody has signed in there
	std::map<std::string, std::set<std::string>> gifts;
	std::map<std::ptrdiff_t, std::set<std::string>> unsignedGifts;
	std::map<std::ptrdiff_t, Computer> backups; // by computer
	std::string earlier;                        // what the cloud's backup says
	Answers answers;
	LocalCloud cloud{answers};
};

TEST(Pages, EveryComputerShowsWhatWasWonOnAll)
{
	constexpr unsigned lives = 50;
	unsigned exact = 0;
	for (unsigned seed = 0; seed < lives && !testing::Test::HasFatalFailure(); seed++) {
		SCOPED_TRACE(seed);
		Life life(seed);
		life.Live();
		life.Expect();
		exact += !life.wasEmpty;
	}
	EXPECT_GT(exact, lives / 4);
}

TEST(Pages, WhatOneHasWonAndTheOtherNotIsThereOnBothAndStays)
{
	Computer home, office;
	Answers answers;
	LocalCloud cloud{answers};
	const auto start = [&](Computer& computer) {
		return computer.Play([&](Player& player) {
			EXPECT_TRUE(Account::Join(player, {"ann", "Ann"}, cloud.At("messages/ann")));
			cloud.Update("messages/ann", player.PageAndCopy());
			return player.seasonIds + " " + player.activityIds + " " + player.wonLevelGifts;
		});
	};
	start(office);
	home.Play([](Player& player) {
		player.SaveSeasonIds("1001-2001");
		player.SaveActivityIds("5");
		player.SaveWonLevelGifts("20:23");
	});
	for (Computer* computer : {&home, &office, &home, &office})
		EXPECT_EQ(start(*computer), "1001-2001 5 20:23");
}

// It has added up the marks of a gift, one from each page, and shows nothing of it.
TEST(Pages, AGiftIsNoLargerForWhoeverComesFromAnEarlierVersion)
{
	Computer home, office;
	Answers answers;
	LocalCloud cloud{answers};
	const auto start = [&](Computer& computer) {
		computer.Restart();
		return computer.Play([&](Player& player) {
			EXPECT_TRUE(Account::Join(player, {"ann", "Ann"}, cloud.At("messages/ann")));
			cloud.Update("messages/ann", player.PageAndCopy());
			return player.Stock(ItemId::Item1);
		});
	};
	start(office);
	start(home);
	home.Play(
	    [](Player& player) { player.GiveOnce("basket", [&] { player.SaveStock(ItemId::Item1, First + Gift); }); });
	for (int run = 0; run < 3; run++)
		EXPECT_EQ(start(home), First + Gift);
	office.Play([](Player&) {
		Device::Get().preferences.SetText(Keys::page_elsewhere, R"({"basket|single_breaker":21,"single_breaker":1})");
	});
	for (Computer* computer : {&office, &home, &office})
		EXPECT_EQ(start(*computer), First + Gift);
}

} // namespace
