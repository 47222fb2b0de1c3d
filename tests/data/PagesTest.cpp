// One account's game on several computers. Whatever is killed, late, copied, brought back from a backup or lent to
// somebody else: once all files have come, every computer shows what was won on all of them, less what was spent.

#include "app/account/Account.h"
#include "catalogue/LevelFactory.h"
#include "data/player/Player.h"
#include "data/settings/Keys.h"
#include "data/settings/Settings.h"
#include "platform/Device.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <random>

namespace {

constexpr int First = 1; // what every new player has of the booster that these lives are about
constexpr int Gift = 7;  // and how much of it is in a gift
const std::string People[] = {"ann", "bob", "cid"};

// What a folder in the cloud holds, by name.
struct File
{
	int written; // a later one counts more
	std::ptrdiff_t writer;
	std::string text;
};
using Folder = std::map<std::string, File>;

// A home, and the game that runs there.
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
		settings->maxLevel = LevelFactory::LastLevel();
		settings->InitPlayerPrefs();
		player = std::make_unique<Player>(*settings);
		player->LoadGameDataNew();
	}
	void Win(int hammers)
	{
		Play([=](Player& player) {
			player.SaveStock(ItemId::Item1, player.Stock(ItemId::Item1) + hammers);
			if (hammers > 0)
				player.SaveOpendedLevel(player.openedLevel + 1);
		});
	}
	int Stock()
	{
		return Play([](Player& player) { return player.Stock(ItemId::Item1); });
	}
	int Level() const { return player->openedLevel; }

	// `isTheirs` answers the question, if there is one.
	void SignIn(const std::string& name, const Folder& cloud, bool isTheirs = true)
	{
		Cloud::Node copies;
		for (auto file = cloud.lower_bound(name); file != cloud.end() && file->first.starts_with(name); ++file)
			copies.texts.push_back(file->second.text);
		account = name;
		isSignedIn = true;
		Play([&](Player& player) {
			std::optional<bool> answer;
			if (Account::LevelToAskFor({name, name}, copies))
				answer = isTheirs;
			Account::Join(player, {name, name}, copies, answer);
		});
	}
	void Write(Folder& cloud, std::ptrdiff_t writer = 0)
	{
		static int written = 0;
		Play([&](const Player& player) {
			const std::string name = account + "." + Device::Get().preferences.GetText(Keys::page_file);
			cloud[name] = {++written, writer, player.PageAndCopy()()};
		});
	}

	// The same files once more.
	Computer Copied() const
	{
		Computer copy;
		for (const std::string of : {"", "ann/", "bob/"})
			for (const char* key : {Keys::user_id, Keys::page_run, Keys::page_file, Keys::page_run_changes, Keys::pages,
			         Keys::page_run_began, Keys::single_breaker, Keys::opened_level})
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

// Three computers, each with a folder of its own that another program keeps like the others, sooner or later.
class Life
{
public:
	explicit Life(unsigned seed) : chance(seed), places(3) {}

	void Live()
	{
		for (int steps = Whole(5, 150); steps > 0; steps--)
			Step(Whole(0, int(places.size()) - 1));
	}
	// Everybody comes online again but the first one, which nobody ever starts again after a last evening.
	void Expect()
	{
		for (const char* name : {"ann", "bob"})
			SignIn(0, name);
		Play(0);
		for (std::size_t place = 0; place < places.size(); place++)
			Synchronise(0, place, false);
		std::map<std::string, std::set<std::pair<int, int>>> seen;
		for (int round = 0; round < 3; round++)
			for (std::size_t place = 1; place < places.size(); place++)
				for (const char* name : {"ann", "bob"}) {
					SignIn(place, name);
					if (round == 2)
						seen[name].emplace(places[place].computer.Stock(), places[place].computer.Level());
					for (std::size_t other = 1; other < places.size(); other++)
						Synchronise(place, other, false);
				}
		for (const auto& [name, games] : seen) {
			ASSERT_EQ(games.size(), 1u) << name << "'s computers differ";
			const int stock = games.begin()->first;
			int expected = First + Gift * int(gifts[name].size());
			for (const auto& [play, won] : truth[name])
				expected += won;
			ASSERT_TRUE(wasEmpty ? stock >= expected : stock == expected) << stock << " in place of " << expected;
		}
	}
	// Then two computers may have spent the same, which is forgiven.
	bool wasEmpty = false;

private:
	using Plays = std::map<int, int>; // what each has won, or spent
	struct Place
	{
		Computer computer;
		Folder folder;
		std::optional<Computer> backup;
		// While nobody has signed in there.
		Plays plays;
		std::set<std::string> gifts;
	};

	int Whole(int from, int to) { return std::uniform_int_distribution(from, to)(chance); }
	bool Happens(int percent) { return Whole(1, 100) <= percent; }

	void Step(std::size_t place)
	{
		Computer& computer = places[place].computer;
		const int what = Whole(1, 100);
		if (what <= 5) {
			TakeAGift(place);
		} else if (what <= 45) {
			Play(place);
		} else if (what <= 60) {
			Synchronise(place, std::size_t(Whole(0, int(places.size()) - 1)), Happens(20));
		} else if (what <= 75 && computer.isSignedIn) {
			computer.Restart();
			SignIn(place, computer.account);
		} else if (what <= 87) {
			SignIn(place, Happens(50) ? "ann" : "bob");
		} else if (what <= 91) {
			computer.isSignedIn = false;
		} else if (what <= 95 && !computer.account.empty()) {
			LoseTheDisk(place);
		} else if (what > 95 && !computer.account.empty() && places.size() < 5) {
			places.push_back({computer.Copied(), places[place].folder, {}, {}, {}});
		}
	}

	// What is newer there comes, whole or in part. Where two have written one file, both stay.
	void Synchronise(std::size_t from, std::size_t to, bool isCut)
	{
		for (const auto& [name, file] : Folder(places[from].folder)) {
			auto [ours, isNew] = places[to].folder.emplace(name, File{0, file.writer, ""});
			if (file.written <= ours->second.written)
				continue;
			if (ours->second.writer != file.writer)
				places[to].folder[name + ".conflict" + std::to_string(ours->second.written)] = ours->second;
			ours->second = isCut ? File{0, file.writer, file.text.substr(0, file.text.size() / 2)} : file;
		}
	}

	// The home comes back from an old backup. What it had written is in the folder.
	void LoseTheDisk(std::size_t place)
	{
		Place& here = places[place];
		for (const char* name : {"ann", "bob"})
			SignIn(place, name);
		if (here.backup)
			here.computer = here.backup->Copied();
		here.backup = here.computer.Copied();
		SignIn(place, here.computer.account);
	}

	void Play(std::size_t place)
	{
		Computer& computer = places[place].computer;
		const int won = std::max(Whole(-20, 40), -computer.Stock());
		(computer.account.empty() ? places[place].plays : truth[computer.account]).emplace(++plays, won);
		computer.Win(won);
		if (computer.isSignedIn)
			computer.Write(places[place].folder, std::ptrdiff_t(place));
	}

	// An account has each gift once, whichever of its computers have given it.
	void TakeAGift(std::size_t place)
	{
		Computer& computer = places[place].computer;
		const std::string gift = "basket" + std::to_string(Whole(1, 3));
		(computer.account.empty() ? places[place].gifts : gifts[computer.account]).insert(gift);
		computer.Play([&](Player& player) {
			player.GiveOnce(gift, [&] { player.SaveStock(ItemId::Item1, player.Stock(ItemId::Item1) + Gift); });
		});
		if (computer.isSignedIn)
			computer.Write(places[place].folder, std::ptrdiff_t(place));
	}

	void SignIn(std::size_t place, const std::string& name)
	{
		Place& here = places[place];
		if (here.computer.account.empty()) {
			truth[name].merge(here.plays);
			gifts[name].merge(here.gifts);
		}
		here.computer.SignIn(name, here.folder);
		wasEmpty |= here.computer.Stock() == 0;
		here.computer.Write(here.folder, std::ptrdiff_t(place));
	}

	std::mt19937 chance;
	std::vector<Place> places;
	int plays = 0;
	std::map<std::string, Plays> truth; // by account
	std::map<std::string, std::set<std::string>> gifts;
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

// Cid has played at home without an account. Then each comes once to the computer and once to the laptop, in every
// order.
TEST(Pages, ThreePeopleOnTwoComputersHaveExactlyWhatTheyWon)
{
	constexpr int Unsigned = 1000;
	Folder earlier;
	for (const char* name : {"ann", "bob"}) {
		Computer tablet;
		tablet.SignIn(name, earlier);
		tablet.Write(earlier);
	}
	std::string visits = "012345";
	do {
		SCOPED_TRACE(visits);
		Folder cloud = earlier;
		Computer computers[2];
		for (int level = 0; level < 10; level++)
			computers[0].Win(Unsigned / 10);
		std::map<std::string, int> won;
		bool hasFoundHisGame = false;
		for (const char visit : visits) {
			const std::string& who = People[(visit - '0') / 2];
			Computer& computer = computers[visit % 2];
			computer.Restart();
			computer.SignIn(who, cloud, who == "cid");
			hasFoundHisGame |= who == "cid" && visit % 2 == 0;
			ASSERT_EQ(computer.Stock(), First + won[who] + (who == "cid" && hasFoundHisGame ? Unsigned : 0)) << who;
			computer.Win(won[who] + 1);
			won[who] += won[who] + 1;
			computer.Write(cloud);
		}
	} while (std::ranges::next_permutation(visits).found);
}

TEST(Pages, WhatOneHasWonAndTheOtherNotIsThereOnBothAndStays)
{
	Computer home, office;
	Folder cloud;
	const auto start = [&](Computer& computer) {
		computer.SignIn("ann", cloud);
		computer.Write(cloud);
		return computer.Play([&](const Player& player) {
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

} // namespace
