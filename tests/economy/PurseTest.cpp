// What ten weeks bring to two players, and what that buys; and how long an event and a season last. The figures are
// printed for resources/tables/README.md.

#include "data/tables/JsonLoader.h"
#include "economy/ads/AdmobGiftController.h"
#include "economy/ads/ShopItemAdController.h"
#include "economy/daily/Cooldown.h"
#include "economy/daily/LuckyTurntableController.h"
#include "economy/daily/SevenDayController.h"
#include "economy/events/EventCalendar.h"
#include "economy/events/PiggyBank.h"
#include "economy/events/season/Season.h"
#include "economy/events/weekly/EndlessTiers.h"
#include "economy/events/weekly/WeeklyCollection.h"
#include "economy/rewards/PageGifts.h"
#include "economy/rewards/StarChests.h"
#include "economy/shop/Packs.h"
#include "map/end/AddFootController.h"
#include "map/end/LevelResult.h"
#include "Phone.h"

namespace {

// Ten whole weeks from a Monday, so each weekday comes up equally often in the averages.
constexpr int Days = 70;
constexpr int LevelsADay = 20;
constexpr int FilmsADay = 5;
// What a won level gathers, on average over the whole road, and how long it takes.
constexpr int HeartsALevel = 79;
constexpr int ButterfliesALevel = 9;
constexpr int SecondsALevel = 100;

// Plays one level without a board: the clock moves on 100 seconds and both kinds of pieces are
// added, whichever the week is collecting. KeepPieces comes last because it has to find the new
// counts.
void Gather(UsedPhone& phone)
{
	phone.device->calendar.Advance(SecondsALevel);
	phone.data.AddRedCandyNum(HeartsALevel);
	phone.data.AddButterflyNum(ButterfliesALevel);
	WeeklyCollection::KeepPieces();
}

// CountIn only returns the award, so it is granted here; Earn could not see it in the stock
// otherwise.
void CountIn()
{
	GrantAward(WeeklyCollection::CountIn().award);
}

// The constructor plays all seventy days, and each reward goes through Earn, which books it under
// the name of its source. Once built, a ledger is only read.
class Ledger : UsedPhone
{
public:
	explicit Ledger(bool opensEverything)
	{
		data.SaveOpendedLevel(1);
		device->preferences.Delete(Keys::open_season_date_time);
		const DateTime monday = DateTime::Of(2026, 3, 2, 18);
		for (int day = 0; day < Days; day++) {
			// Each day starts at 18:00 again. Twenty levels of 100 seconds add about 33 minutes,
			// so they stay within the same day.
			device->calendar.Set(monday.PlusDays(day));
			WinLevels();
			// Opened after the day's levels, so that what they have just reached is taken the same
			// evening.
			if (opensEverything)
				OpenEverything();
		}
	}

	double CoinsADay() const
	{
		double coins = 0;
		for (const auto& [source, earned] : income)
			coins += earned.coins;
		return coins / Days;
	}
	void Print(const char* player) const
	{
		std::printf("%s\n", player);
		for (const auto& [source, earned] : income)
			std::printf(
			    "  %-14s %6.1f coins %5.2f boosters\n", source.c_str(), earned.coins / Days, earned.boosters / Days);
	}

private:
	struct Earned
	{
		double coins = 0;
		double boosters = 0;
	};

	// Books the difference between the stock before and after `take`. An item that was not there
	// before counts from zero, and coins that were spent would count below zero. Of other items,
	// only those up to Item9 are booked, as boosters.
	void Earn(const std::string& source, const std::function<void()>& take)
	{
		const Stock before = Owned();
		take();
		for (const auto& [item, count] : Owned()) {
			const int more = count - (before.contains(item) ? before.at(item) : 0);
			if (item == ItemId::Gold)
				income[source].coins += more;
			else if (item <= ItemId::Item9)
				income[source].boosters += more;
		}
	}

	template <class Window>
	void Earn(const std::string& source, const char* path, void (Window::*take)())
	{
		// The window is made before the stock is measured, so only the call itself is booked. It
		// is then destroyed and a frame passes before the next one is made.
		auto* window = Template(path).Make<Window>();
		Earn(source, [&] { (window->*take)(); });
		window->object->Destroy();
		Frames(1);
	}

	// Three in four with three stars.
	void WinLevels()
	{
		WeeklyCollection::GetOtherData();
		for (int win = 0; win < LevelsADay; win++) {
			Gather(*this);
			// Wins 3, 7, 11, 15 and 19 of a day score 1500, the other fifteen 3000. The opened
			// level is read anew for each win, so the player moves up the road.
			Earn("levels", [&] { RecordWin({.level = data.openedLevel, .score = win % 4 == 3 ? 1500 : 3000}); });
			Earn("weekly event", CountIn);
		}
	}

	void OpenEverything()
	{
		Earn("daily gifts", "UI/LevelMap/AwardDaily/DailyRewardsPopup", &SevenDayController::GetAwardBtn);
		// The first turn is taken without asking; more follow while a map gift or the clock allows
		// one. The loop ends only because a turn uses up what allowed it.
		do
			Earn("wheel", "UI/LevelMap/AwardDaily/LuckySpinPopup", &LuckyTurntableController::TurnWheelButtonClick);
		while (PageGifts::HasTurn() || FreeSpinClock.IsOver());
		// Each pass takes the gift of the map and the coins of the shop, both booked as films.
		for (int film = 0; film < FilmsADay; film++) {
			Earn("films", "UI/LevelMap/AwardAd/AdsGift2", &AdmobGiftController::GetGift);
			Earn("films", "UI/Shop/CoinOffer", &ShopItemAdController::PlayGameAdsReturn);
		}
		Earn("piggy bank", [] { PiggyBank::Break(); });
		// Nothing is granted here, so what is booked is what Open itself puts into the stock. It
		// returns an empty award once no further chest is due, and that ends the loop.
		Earn("star chests", [] {
			while (!StarChests::Load().Open().empty())
				continue;
		});
		Earn("map gifts", [this] {
			for (const int level : PageGifts::Waiting())
				PageGifts::Take(level);
			for (const int id : EventCalendar::OpenGifts())
				TakeActivityGift(id, ReadAward(EventCalendar::GetActivityInfo(id)->award));
		});
		// The award is granted only if Claim says yes, so a step that is not reached or already
		// taken brings nothing.
		Earn("season", [] {
			for (const ActivityStep& step : Season::Steps())
				if (Season::Claim(step, Season::Lane::Free))
					GrantAward(ReadAward(Season::AwardOf(step, Season::Lane::Free)));
		});
		Earn("river", [this] {
			// The level is asked first, so Claim is not called for a player who is too low. The
			// list is read only after a successful claim, and the loop stops at the first tier
			// that is refused.
			for (int tier = EndlessTiers::Next();
			     data.openedLevel >= EndlessTiers::FromLevel && EndlessTiers::Claim(tier); tier++)
				GrantAward(EndlessTiers::AwardOf(EndlessTiers::GetEndlessShopList().at(std::size_t(tier))));
		});
		Earn("baskets", [] {
			for (const PaymentItem* basket : Packs::Baskets())
				Packs::Take(*basket);
		});
	}

	std::map<std::string, Earned> income;
};

// Of one booster or of going on with a lost level, on average.
double PriceOfHelp()
{
	UsedPhone phone;
	auto* moves = Template("UI/Play/LevelEndWindow/LevelFail1").Make<AddFootController>();
	// The first price of going on counts as one more kind of help, hence the size plus one in the
	// divisor: nine boosters would make it ten.
	double sum = moves->CostMoney.front();
	moves->object->Destroy();
	const auto& boosters = JsonLoader::Instance().BuyItemList;
	// The first offer, which is the price of a single piece.
	for (const BuyItem& booster : boosters)
		sum += booster.offers[0].money;
	return sum / double(boosters.size() + 1);
}

TEST(Purse, IsNeverFullAndNeverEmpty)
{
	const double price = PriceOfHelp();
	std::printf("a help costs %.0f coins\n", price);
	// Every call builds a Ledger and so plays the ten weeks anew on a phone of its own.
	const auto helpsADay = [price](const char* player, bool opensEverything) {
		const Ledger ledger(opensEverything);
		ledger.Print(player);
		const double helps = ledger.CoinsADay() / price;
		std::printf("  buys %.2f helps a day with %.0f coins\n", helps, ledger.CoinsADay());
		return helps;
	};
	const double eager = helpsADay("who opens everything", true);
	// At 100 coins a help, for example, 150 coins a day would be 1.5 helps and pass.
	EXPECT_TRUE(eager >= 1 && eager <= 2) << eager << ", see resources/tables/README.md";
	const double lazy = helpsADay("who only plays", false);
	// A third to a half a day means one help every two or three days.
	EXPECT_TRUE(lazy >= 1 / 3.0 && lazy <= 1 / 2.0) << lazy << ", see resources/tables/README.md";
}

// Days until the last gift of each is reached; those that do not come so far have no entry.
std::map<std::string, double> DaysUntilDone(int levelsADay)
{
	UsedPhone phone;
	std::map<std::string, double> done;
	std::map<std::string, std::size_t> reached;
	const DateTime monday = DateTime::Of(2026, 3, 2, 9);
	phone.device->calendar.Set(monday);
	// The season starts on the first simulated day, so its days and the loop's count are the same.
	phone.device->preferences.SetText(Keys::open_season_date_time, monday.Text());
	// The condition sees the clock as the previous day has left it, since the calendar is moved on
	// inside the loop.
	for (int day = 0; EventCalendar::SecondsLeft(*Season::Row()) > 0; day++) {
		phone.device->calendar.Set(monday.PlusDays(day));
		WeeklyCollection::GetOtherData();
		const bool hearts = WeeklyCollection::Today() == EventProgress::RedCandyEvent;
		const std::string event = hearts ? "hearts" : "butterflies";
		for (int win = 1; win <= levelsADay; win++) {
			// Days with a fraction: win 25 of 50 on day 3 gives 3.5.
			const double now = day + double(win) / levelsADay;
			Gather(phone);
			RecordWin({.level = phone.data.openedLevel});
			CountIn();
			// Butterflies start on Friday, day 4, so 6.5 becomes 2.5. Only the first time is kept;
			// one reached in a later week would include the weeks before it.
			if (phone.data.IsCollectFinish)
				done.try_emplace(event, now - (hearts ? 0 : 4));
			if (std::ranges::all_of(Season::Steps(), Season::IsReached))
				done.try_emplace("season", now);
			// Every event starts again from nothing, so the best floor of all weeks is kept.
			reached[event] = std::max(reached[event],
			    std::size_t(WeeklyCollection::FloorAt(WeeklyCollection::Floors(), phone.data.CurCollectNum).number));
		}
	}
	reached["season"] = std::size_t(std::ranges::count_if(Season::Steps(), Season::IsReached));
	std::printf("%d levels a day\n", levelsADay);
	for (const auto& [event, gifts] : reached)
		std::printf("  %-12s %2zu gifts, done after %.1f days\n", event.c_str(), gifts, done[event]);
	// Printing has added a zero for each event that was never done, and the callers ask whether
	// the map is empty. A real time is above zero, since it is taken after a win.
	std::erase_if(done, [](const auto& event) { return event.second == 0; });
	return done;
}

TEST(Pace, AnEventLastsForWhoeverPlays)
{
	EXPECT_TRUE(DaysUntilDone(5).empty());
	EXPECT_TRUE(DaysUntilDone(20).empty());
	// A missing entry reads as zero and fails the lower bounds. The upper bounds are the ends of
	// the events: four days of hearts, three of butterflies, six weeks of season.
	std::map<std::string, double> done = DaysUntilDone(50);
	EXPECT_TRUE(done["hearts"] > 3 && done["hearts"] < 4) << done["hearts"];
	EXPECT_TRUE(done["butterflies"] > 2 && done["butterflies"] < 3) << done["butterflies"];
	EXPECT_TRUE(done["season"] > 35 && done["season"] < 42) << done["season"];
}

} // namespace
