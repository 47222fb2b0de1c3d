// A player lives through ten weeks and takes whatever the map offers. Every evening is a new start of the game from
// what the last one has stored. What each feature should do is kept in a few plain counts beside it.

#include "app/windows/WindowController.h"
#include "data/player/Counters.h"
#include "economy/daily/SevenDays.h"
#include "economy/events/BuffWiningManager.h"
#include "economy/events/season/Season.h"
#include "economy/events/weekly/EndlessTiers.h"
#include "economy/events/weekly/WeeklyCollection.h"
#include "economy/OwnTables.h"
#include "engine/ui/ScrollList.h"
#include "map/end/LevelResult.h"
#include "Phone.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <unistd.h>

namespace {

DateTime Evening(int month, int day)
{
	return DateTime::Of(month == 1 ? 2024 : 2023, month, day, 18);
}

// From a Monday to New Year's Day.
std::vector<DateTime> Visits()
{
	const std::pair<DateTime, DateTime> away[] = {{Evening(11, 4), Evening(11, 8)}, {Evening(11, 24), Evening(11, 24)},
	    {Evening(12, 2), Evening(12, 6)}, {Evening(12, 24), Evening(12, 26)}};
	std::vector<DateTime> visits;
	for (DateTime day = Evening(10, 23); day <= Evening(1, 1); day = day.PlusDays(1)) {
		if (std::ranges::none_of(away, [day](const auto& days) { return days.first <= day && day <= days.second; }))
			visits.push_back(day);
		// The clock is set back.
		if (day == Evening(12, 14))
			visits.push_back(Evening(12, 12));
	}
	return visits;
}

// What runs out by itself or is held to a limit. Of these the grants are counted, and not the stock.
constexpr int Passing[] = {ItemId::Life, ItemId::LifeInfinite3, ItemId::DoubleBuff};

Stock Lasting(Stock stock)
{
	for (const int item : Passing)
		stock.erase(item);
	return stock;
}

// What the player should have, from one visit to the next.
struct Diary
{
	Stock stock;
	int visits = 0;
	std::int64_t halfOfWeek = 0;
	int pieces = 0;
	int tiers = 0;
	int shells = 0;
	int piggy = 0;
	int streak = 0;
	// How often each feature has paid.
	std::map<std::string, int> paid;
};

class Visit : UsedPhone, OwnTables
{
public:
	Visit(const std::filesystem::path& folder, DateTime today, Diary& diary)
	    : UsedPhone(folder), today(today), diary(diary)
	{
		device->calendar.Set(today);
		world.At(World::Phase::Input, [] { Time::SetScale(Hurry); });
		SetSeason({0, 2, 5, 10, 20, 40, 66, 500});
		if (diary.visits++ == 0) {
			data.SaveOpendedLevel(18);
			device->preferences.Delete(Keys::open_season_date_time);
			data.scores.CompletePassedLevels(18);
			diary.stock = Lasting(Owned());
		}
	}

	void Live()
	{
		EXPECT_EQ(Lasting(Owned()), diary.stock) << "at the start";
		ItemChanged.Listen(&data, [this](int item, int count) { granted.push_back({item, count}); });
		StartAds();
		world.LoadScene("LevelMap");
		TakeDailyGift();
		SpinWheel();
		WatchVideos();
		TakeSeasonGifts();
		BeginCollection();
		for (const int score : {3000, 1500})
			Win(score);
		TakeRiver();
		TakeWhatWaits();
		diary.stock = Lasting(diary.stock + shown);
		EXPECT_EQ(Lasting(Owned()), diary.stock) << "at the end";
		for (const int item : Passing)
			EXPECT_EQ((Stock() + granted)[item], (Stock() + shown)[item]) << "item " << item;
		EXPECT_EQ(Words("Top/Coins/Count"), std::to_string(data.playerCoin));
	}

private:
	// The game runs so much faster, and the player waits less.
	static constexpr float Hurry = 5;
	void Seconds(float seconds) { UsedPhone::Seconds(seconds / Hurry); }
	void Tap(const std::string& name)
	{
		Do("tap \"" + name + "\"");
		Seconds(0.5f);
	}
	void Collect()
	{
		while (Shows("Gift(Clone)"))
			Tap("Gift(Clone)/CollectBtn");
		WaitFor(CounterHold::None);
	}

	// Taps, waits, and collects what comes of it, which must be something.
	void Claim(const std::string& feature, const std::string& button, float seconds = 0)
	{
		const std::size_t before = shown.size();
		Tap(button);
		Seconds(seconds);
		Collect();
		EXPECT_GT(shown.size(), before) << feature;
		diary.paid[feature]++;
	}

	void TakeDailyGift()
	{
		WaitFor([] { return Shows("DailyRewardsPopup(Clone)"); });
		Seconds(0.5f);
		Claim("daily gift", "ClaimBtn", 1);
		EXPECT_EQ(SevenDays::Load().SevenDayId, (diary.visits - 1) % SevenDays::Days + 1);
		SendWindowsAway();
	}

	void SpinWheel()
	{
		Tap("Wheel");
		Tap("FreeBtn");
		Seconds(4);
		Tap("TakeBtn");
		Collect();
		diary.paid["wheel"]++;
		SendWindowsAway();
	}

	void WatchVideos()
	{
		if (today.Weekday() != 5)
			return;
		Tap("FreeGift");
		Claim("free gift", "VideoBtn", 2);
		SendWindowsAway();
		Tap("Top/Coins");
		Claim("coins for a video", "VideoBtn", 2);
		if (const std::string basket = tables.PayGiftList.front().itemId + "/TakeBtn"; Shows(basket))
			Claim("basket", basket);
		SendWindowsAway();
	}

	// What yesterday's levels have reached.
	void TakeSeasonGifts()
	{
		EXPECT_EQ(Shows("Right/Season"), diary.visits > 1);
		if (!Shows("Right/Season/Dot"))
			return;
		Tap("Right/Season");
		for (const ActivityStep& step : Season::Steps()) {
			if (Season::StateOf(step, Season::Lane::Free) != Season::State::Claimable || !Shows("SeasonPopup(Clone)"))
				continue;
			The("SeasonPopup(Clone)/List").Get<ScrollList>()->RefillCells(step.idtype);
			Claim("season", "Cell " + std::to_string(step.idtype) + "/Free");
		}
		SendWindowsAway();
		// Its six weeks ended while the player was away, with a gift still waiting.
		const bool restarts = today == Evening(12, 7);
		EXPECT_EQ(Shows("Right/Season"), !restarts);
		if (restarts)
			diary.shells = 0;
	}

	void BeginCollection()
	{
		const std::int64_t half = today.ticks / DateTime::TicksPerDay / 7 * 2 + (today.Weekday() > 4);
		if (std::exchange(diary.halfOfWeek, half) != half)
			diary.pieces = diary.tiers = 0;
		EXPECT_EQ(data.CurCollectNum, diary.pieces);
	}

	// The board is left out: a level starts, gathers some pieces and is won.
	void Win(int score)
	{
		const bool hearts = today.Weekday() <= 4;
		const bool streakRuns = today >= Evening(11, 20) && today <= Evening(11, 30);
		if (Shows("Weekly/Progress"))
			diary.pieces += (hearts ? 140 : 11) * (config.GetItem18EndTimeInt() ? 2 : 1);
		diary.shells += Shows("Right/Season");
		diary.streak += streakRuns;

		BuffWiningManager::StartLevel(data.openedLevel);
		const LevelResult result = RecordWin({.level = data.openedLevel, .score = score});
		diary.stock[ItemId::Gold] += result.coins;
		for (const AwardItem gift : result.gifts)
			diary.stock[gift.id] += gift.count;
		if (data.openedLevel == 20)
			diary.stock[AwardItem::Companions + 2] = 1;
		diary.piggy += data.openedLevel >= config.zhu_open ? config.zhu_coin_num.front() * result.stars : 0;
		world.LoadScene("LevelMap");
		Frames(1);
		data.AddRedCandyNum(140);
		data.AddButterflyNum(11);
		WeeklyCollection::KeepPieces();

		// The map shows one thing after the other, and at last the next level.
		for (bool atHome = false; !atHome;) {
			WaitFor(WindowController::Topmost);
			Seconds(0.5f);
			atHome = Shows("LevelStartWin(Clone)");
			const bool gift = Shows("Gift(Clone)");
			if (gift) {
				// Over the start window, a new booster is only introduced.
				diary.paid["collection"] += !atHome;
				Collect();
			}
			if (atHome || !gift) {
				Do("key back");
				Seconds(0.3f);
			}
		}
		EXPECT_EQ(data.CurCollectNum, diary.pieces);
		int room = 0;
		for (const ActivityStep& floor : WeeklyCollection::Floors())
			room += floor.condition1;
		EXPECT_EQ(Shows("Weekly/Progress"), diary.pieces < room);
		EXPECT_EQ(data.collect02, diary.shells);
		EXPECT_EQ(data.zhuCoin, diary.piggy);
		EXPECT_EQ(data.BuffWining, diary.streak);
		EXPECT_EQ(Shows("Right/Streak/Cup"), streakRuns);
	}

	// Four tiers a day, so that some cycles end before their river does.
	void TakeRiver()
	{
		ASSERT_EQ(Shows("Right/River"), data.openedLevel > 30);
		if (!Shows("Right/River"))
			return;
		Tap("Right/River");
		for (const int last = std::min(diary.tiers + 4, EndlessTiers::Count()); diary.tiers < last; diary.tiers++) {
			Object* raft = The("EndlessTreasure(Clone)/List").Get<ScrollList>()->CellOf(diary.tiers);
			ASSERT_TRUE(raft);
			raft->SetName("Next raft");
			Claim("river", "Next raft/Raft/Bob/Place/GetBtn", 0.5f);
			raft->SetName("Raft");
		}
		EXPECT_EQ(Shows("GetBtn"), diary.tiers < EndlessTiers::Count());
		SendWindowsAway();
	}

	void TakeWhatWaits()
	{
		if (diary.piggy >= config.zhu_enough) {
			Tap("Right/Piggy");
			Claim("piggy bank", "BreakBtn", 2);
			EXPECT_EQ(shown.back(), (AwardItem{ItemId::Gold, std::exchange(diary.piggy, 0)}));
		}
		if (Shows("Top/Stars/Red")) {
			Tap("Top/Stars");
			Claim("star chest", "OpenBtn", 1.5f);
			SendWindowsAway();
		}
		if (Shows("DailyRewards/Gift"))
			Claim("gift", "DailyRewards/Gift");
		ASSERT_EQ(Shows("Right/Autumn"), today <= Evening(11, 9));
		if (Shows("Right/Autumn")) {
			Tap("Right/Autumn");
			for (const char* pack : {"1/TakeBtn", "2/TakeBtn", "3/TakeBtn"})
				if (Shows(pack))
					Claim("autumn", pack);
			SendWindowsAway();
		}
		// The counters go up a step a frame.
		Frames(30);
	}

	const DateTime today;
	Diary& diary;
	Award granted;
};

TEST(TenWeeks, EveryFeatureOpensPaysAndStartsAgainAndTheStockIsWhatWasShown)
{
	const auto folder = std::filesystem::temp_directory_path() / ("ten-weeks-" + std::to_string(getpid()));
	Diary diary;
	for (const DateTime day : Visits()) {
		SCOPED_TRACE(day.Text());
		Visit(folder, day, diary).Live();
		if (HasFailure())
			break;
	}
	std::filesystem::remove_all(folder);

	// 58 visits, nine of them on a Friday; from level 18 to 134; 7 steps of the first season and 6 of the second.
	const std::pair<const char*, int> exactly[] = {{"daily gift", 58}, {"wheel", 58}, {"free gift", 9},
	    {"coins for a video", 9}, {"basket", 1}, {"autumn", 3}, {"season", 13}};
	for (const auto& [feature, times] : exactly)
		EXPECT_EQ(diary.paid[feature], times) << feature;
	for (const char* feature : {"collection", "river", "star chest", "gift", "piggy bank"})
		EXPECT_GT(diary.paid[feature], 1) << feature;
}

} // namespace
