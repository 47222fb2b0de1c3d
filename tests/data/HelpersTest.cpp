// Small things that many screens lean on: conversions, clocks of a day and a week, look-ups, reports.

#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/player/VideoCounts.h"
#include "data/reports/Reports.h"
#include "data/reports/UserRecords.h"
#include "data/save/GameUtil.h"
#include "data/save/SavedGame.h"
#include "data/settings/BaseConfig.h"
#include "data/tables/JsonLoader.h"
#include "engine/core/Log.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Picture.h"
#include "platform/Device.h"

#include <cstring>
#include <fstream>
#include <gmock/gmock.h>
#include <regex>

namespace {

using namespace GameUtil;

struct Helpers : testing::Test
{
	TestDevice device;
	World world;
	DataBase& data = *DataBase::Instance();
	BaseConfig& config = *BaseConfig::Instance();
};

TEST_F(Helpers, ConvertTexts)
{
	EXPECT_EQ(DecryptInt(EncryptInt(-12)), -12);
	for (const std::string& wrong :
	    {Base64Encode("1 2"), Base64Encode("1 2 3 4"), Base64Encode("1 abc 3"), std::string("*"), std::string()})
		EXPECT_EQ(DecryptInt(wrong, 7), 7) << wrong;
	EXPECT_EQ(MD5(""), "d41d8cd98f00b204e9800998ecf8427e");
	EXPECT_EQ(UrlEncode("Aé😀"), "%41%0%e9%0%3d%d8%0%de");
	EXPECT_EQ(UTF8String("a\xff"), "a\uFFFD");
	EXPECT_THAT(GenerateUniqueId(200), testing::MatchesRegex("[0-9a-xA-Z]{200}"));
}

TEST_F(Helpers, CutAPictureRound)
{
	Picture square(9, 9);
	for (int y = 0; y < 9; y++)
		std::memset(square.Row(y), 255, 9 * sizeof *square.Row(y));
	const Picture round = CalculateTexture(9, 9, 4, 4, 4, square);
	const auto isKept = [&](int x, int y) { return std::memcmp(round.Row(y) + x, square.Row(y) + x, 4) == 0; };
	EXPECT_TRUE(isKept(4, 4) && isKept(0, 4) && isKept(4, 8));
	EXPECT_FALSE(isKept(1, 1) || isKept(8, 8));
}

TEST_F(Helpers, KnowTheTime)
{
	const DateTime friday = DateTime::Of(2023, 7, 7);
	device->calendar.Set(friday.PlusSeconds(-1));
	EXPECT_EQ(TimeNowToString(), "2023/07/06 23:59:59");
	EXPECT_EQ(std::pair(GetWeekDayTime1to4(), GetWeekDayTime5to7()), std::pair(1, 0));
	device->calendar.Set(friday);
	EXPECT_EQ(std::pair(GetWeekDayTime1to4(), GetWeekDayTime5to7()), std::pair(0, 3 * 86400));
	EXPECT_EQ(StampToDateTime(std::to_string(DateTimeToStamp(friday) + 2000)), friday.PlusSeconds(2));
	EXPECT_EQ(TryParse("damaged"), friday);
}

TEST_F(Helpers, VideosCountAnewEachDay)
{
	device->calendar.Set(DateTime::Of(2024, 3, 1, 23));
	VideoCounts::OtherDayCheck();
	VideoCounts::AdsTimesShopcoin = 4;
	for (const int watched : {4, 0}) {
		VideoCounts::OtherDayCheck();
		EXPECT_EQ(VideoCounts::AdsTimesShopcoin, watched);
		device->calendar.Advance(3600);
	}
}

TEST_F(Helpers, LookThingsUp)
{
	const std::vector<StarAward>& chests = JsonLoader::Instance().StarAwardList;
	EXPECT_EQ(data.GetStarAwardUp(), nullptr);
	data.SaveStartAwardId(1);
	EXPECT_EQ(std::pair(data.GetStarAwardUp(), data.GetStarAward()), std::pair(&chests[0], &chests[1]));
	EXPECT_EQ(data.GetStarAwardNum(chests[3].StarNum, chests[1].StarNum), 3);

	EXPECT_TRUE(DataBase::IsShowGiftEffect(14) && !DataBase::IsShowGiftEffect(15));
	EXPECT_EQ(DataBase::getLevelType(10000, 1), "elite");
	EXPECT_EQ(DataBase::getLevelType(91, 1), "difficulty");
	EXPECT_EQ(Settings::SkillInfoChange(23), 3);
	device->online = false;
	EXPECT_FALSE(DataBase::CheckInternet());
}

TEST_F(Helpers, RecordsCanBeginAnew)
{
	data.SaveLevelStatistics(3, 5000, 2);
	data.scores.ResetAll();
	data.scores.Load();
	EXPECT_EQ(data.GetLevelScore(3), 0);
}

TEST_F(Helpers, ChallengesKeepWhatThisVersionDoesNotKnow)
{
	device->preferences.SetText(Keys::hardlevel_data, "7#3:1:2#0&later&8#2:0:0#0");
	data.LoadGameDataNew();
	EXPECT_EQ(device->preferences.GetText(Keys::hardlevel_data), "7#3:1:2#1&8#2:0:0#0&later")
	    << "three wins take the box";
}

// The keys of the second and the third item for a level's start sound as if they were the other's.
TEST_F(Helpers, EachStockIsKeptUnderItsOwnKey)
{
	const std::tuple<std::function<void(Player&, int)>, std::function<int(Player&)>, const char*> stocks[] = {
	    {&Player::SaveSingleBreaker, &Player::GetSingleBreaker, "single_breaker"},
	    {&Player::SaveRowBreaker, &Player::GetRowBreaker, "row_breaker"},
	    {&Player::SaveColumnBreaker, &Player::GetColumnBreaker, "column_breaker"},
	    {&Player::SaveRainbowBreaker, &Player::GetRainbowBreaker, "rainbow_breaker"},
	    {&Player::SaveFiveMoves, &Player::GetFiveMoves, "five_moves"},
	    {&Player::SaveOvenBreaker, &Player::GetOvenBreaker, "oven_breaker"},
	    {&Player::SaveBeginOne, &Player::GetBeginChooseOne, "begin_five_moves"},
	    {&Player::SaveBeginTwo, &Player::GetBeginChooseTwo, "begin_bomb_breaker"},
	    {&Player::SaveBeginThree, &Player::GetBeginChooseThree, "begin_rainbow"},
	};
	int count = 10;
	for (const auto& [save, get, key] : stocks) {
		save(data, ++count);
		EXPECT_EQ(get(data), count) << key;
		EXPECT_EQ(device->preferences.GetInt(key), count) << key;
	}
}

TEST_F(Helpers, ReportsCarryTheLevelThatTheySpeakOf)
{
	LevelFactory::CurrentLevel = 7;
	data.SaveOpendedLevel(12);
	const std::pair<std::function<void()>, const char*> reports[] = {
	    {[] { LogEventCurrentLevel(GameEvents::LevelStart); }, "LevelStart Level=100007"},
	    {[] { SendUserOpinionCancelDataToWeb({}); }, "OpinionCancel LevelOpend=100012"},
	    {[] { LogEventJustTimes("PlayAgain"); }, "PlayAgain Level=100012"},
	    {[] { LogEvent(GameEvents::AdMob_Quest, EventParams::LevelUp, 3); }, "AdMob_Quest LevelUp=3"},
	    {[] { LogEventError("Load", "why"); }, "Load Load=Lv:12:why Level=12"},
	    {[] { LogEvent_LevelUp(EventParams::Level, 8); }, "level_up character=Level level=#100008"},
	    {[] { AnalyticsSendUse(ItemId::Gold); }, "Use_None Level=100007"},
	    {[] { AnalyticsSendBuy(ItemId::Life, 60); },
	        "spend_virtual_currency item_name=Life value=#60 virtual_currency_name=gold Level=100007"},
	};
	for (const auto& [send, expected] : reports) {
		device.analytics.events.clear();
		send();
		std::string sent;
		for (const auto& event : device.analytics.events) {
			sent += event.name;
			for (const auto& [name, value] : event.parameters)
				sent += " " + name + "=" +
				    (value.index() == 0 ? std::get<0>(value) : "#" + std::to_string(std::get<1>(value)));
		}
		EXPECT_EQ(sent, expected);
	}
}

TEST_F(Helpers, EveryPathLeadsToATemplate)
{
	std::vector<std::string> paths;
	std::ifstream header(SOURCE_DIR "/src/data/settings/Paths.h");
	const std::regex whole(R"re(= "(.*[^/_])";)re");
	std::smatch found;
	for (std::string line; std::getline(header, line);)
		if (std::regex_search(line, found, whole))
			paths.push_back(found[1]);
	EXPECT_GT(paths.size(), 25);
	for (const std::string& path : paths)
		EXPECT_TRUE(Template(path).Exists()) << path;
}

} // namespace
