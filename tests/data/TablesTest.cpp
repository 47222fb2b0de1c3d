// The game's tables and texts, as they lie in the repository and as a release packs them.

#include "data/save/ZipHelper.h"
#include "data/settings/Keys.h"
#include "data/tables/JsonLoader.h"
#include "data/text/Localization.h"
#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "Errors.h"
#include "platform/Device.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

namespace {

// Each test gets an empty folder as the place of the assets and fills it with what it needs. Texts
// that are already loaded are forgotten before and after, because they would otherwise outlast the
// folder they came from.
struct TablesTest : testing::Test
{
	const std::filesystem::path repository = std::filesystem::path(SOURCE_DIR) / "resources";
	const std::filesystem::path folder =
	    std::filesystem::temp_directory_path() / ("tables-" + std::to_string(getpid()));
	TestDevice device;
	void SetUp() override
	{
		std::filesystem::create_directories(folder);
		Assets::SetFolder(folder);
		Localization::Forget();
	}
	void TearDown() override
	{
		Localization::Forget();
		// Later tests in the same process read the built assets again.
		Assets::SetFolder(SOURCE_DIR "/build/assets");
		std::filesystem::remove_all(folder);
	}
	void Write(const std::string& name, const std::string& text)
	{
		std::filesystem::create_directories((folder / name).parent_path());
		// The stream is a temporary, so the file is written and closed when the statement ends and
		// can be read at once.
		std::ofstream(folder / name) << text;
	}
};

// Loads everything from the sources, packs it, removes the sources and loads it again. What
// differs then was lost in packing.
TEST_F(TablesTest, ReadThePackedFormLikeItsSource)
{
	std::filesystem::copy(repository / "tables", folder / "tables");
	std::filesystem::copy(repository / "languages", folder / "languages");
	JsonLoader source;
	source.Init();
	source.LoadHardLevel();
	std::map<std::string, std::string> lines;
	for (const std::string& language : Localization::Languages())
		lines[language] = Localization::Lines(language);
	JsonLoader::LoadText();
	JsonLoader::LoadText2();
	// Has to be asked right after the packing, since further log lines would push these two out.
	EXPECT_EQ(Log::Latest(2), (std::vector<std::string>{"=====hardleveldb===", Assets::Read("DB/hardleveldb.txt")}));
	// Without this the second loader could still read the sources, and the comparison would prove
	// nothing.
	std::filesystem::remove_all(folder / "tables");
	std::filesystem::remove_all(folder / "languages");

	JsonLoader packed;
	packed.Init();
	packed.LoadHardLevel();
	// Two empty lists would be equal as well, hence a least size here and for the texts below.
	EXPECT_GT(source.StarAwardList.size(), 20u);
	ASSERT_EQ(packed.StarAwardList.size(), source.StarAwardList.size());
	EXPECT_EQ(packed.StarAwardList.back().itemList, source.StarAwardList.back().itemList);
	EXPECT_EQ(packed.PayGiftList.at(1).getGold, source.PayGiftList.at(1).getGold);
	EXPECT_EQ(packed.GuideList.at(0).Id, "01");
	EXPECT_EQ(packed.BuyItemList.at(4).offers[2].money, source.BuyItemList.at(4).offers[2].money);
	EXPECT_EQ(packed.ActivityInfoList.size(), source.ActivityInfoList.size());
	EXPECT_EQ(packed.HardLevelDict.size(), source.HardLevelDict.size());
	for (const auto& [language, expected] : lines) {
		EXPECT_GT(expected.size(), 10'000u) << language;
		EXPECT_EQ(Localization::Lines(language), expected) << language;
	}
}

TEST_F(TablesTest, ThatAreMissingAreNotPackedEmpty)
{
	// The folder is empty, so there is nothing to pack. Both must complain and leave no file
	// behind that a game would take for a table.
	JsonLoader::LoadText();
	JsonLoader::LoadText2();
	EXPECT_FALSE(TakeErrors().empty());
	EXPECT_TRUE(std::filesystem::is_empty(folder));
}

TEST_F(TablesTest, RefuseAWrongTableWithItsNameAndRow)
{
	// stars goes in as raw JSON, so a case can pass a number or, with its own quotes, a text.
	auto row = [](const std::string& id, const char* stars) {
		return R"({"Id": ")" + id + R"(", "StarNum": )" + stars + R"(, "itemList": "9#50"})";
	};
	// Most cases are about the award table. The others name their table and the method that loads
	// it.
	struct Case
	{
		std::string text;
		const char* complaint;
		const char* table = "award";
		void (JsonLoader::*load)() = &JsonLoader::LoadStarAward;
	};
	for (const Case& the : {
	         // The first row is right, yet the list must stay empty: one wrong row refuses the
	         // whole table.
	         Case{"{\"StarAward\": [" + row("1", "20") + "," + row("2", "\"many\"") + "]}",
	             "Table award is refused: StarAward, row 2: StarNum is no whole number but \"many\""},
	         Case{R"({"StarAward": [{"Id": 1, "StarNum": 5}]})", "StarAward, row 1: itemList is missing"},
	         Case{R"({"StarAward": [{"Id": 2, "StarNum": 5, "itemList": ""}]})", "row 1: Id 2 cannot follow 0"},
	         Case{R"({"Stars": []})", "has no list \"StarAward\""},
	         Case{R"({"StarAward": [)", "Table award is refused: "},
	         Case{"", "!!!!!!!!!!!!Can not load award data"},
	         Case{R"({"Award": [{"Id": 1, "LevelNum": 40, "itemList": ""},
	                            {"Id": 2, "LevelNum": 20, "itemList": ""}]})",
	             "Award, row 2: LevelNum 20 cannot follow 40", "awardlev", &JsonLoader::LoadChallengeLevel},
	         Case{R"({"BuyItem": []})", "BuyItem has no row for item 0", "shop1", &JsonLoader::LoadBuyItem},
	         Case{R"({"Activity": [{"id": 1, "timetype": 1, "name": "", "describe": "", "award": "", "idname": "",
	                  "timestart": "2024/13/01", "timeend": "", "timepass": "", "leveltype": 1, "levelend": 0}]})",
	             "timestart is no date but \"2024/13/01\"", "updatetxt", &JsonLoader::LoadActivity},
	     }) {
		// Overwrites the table of the case before, if it has the same name.
		Write(std::string("tables/") + the.table + ".json", the.text);
		JsonLoader loader;
		(loader.*the.load)();
		EXPECT_TRUE(
		    loader.StarAwardList.empty() && loader.ChallengeLevelAwardList.empty() && loader.ActivityList.empty())
		    << the.text;
		const auto errors = TakeErrors();
		ASSERT_EQ(errors.size(), 1u) << the.text;
		// A complaint is a part of the message, so a case need not repeat what the parser says
		// about broken JSON.
		EXPECT_NE(errors[0].find(the.complaint), std::string::npos) << errors[0];
	}
	Write("tables/award.json", "{\"StarAward\": [" + row("1", "20") + "]}");
	JsonLoader loader;
	loader.LoadStarAward();
	EXPECT_EQ(loader.StarAwardList.at(0).Id, 1) << "a number may be written as a text";
}

TEST_F(TablesTest, SpeakTheDevicesLanguageUntilThePlayerChooses)
{
	Write("languages/English.json", R"({"IDS_X": "Hello {0}, {1}", "IDS_ONLY": "English"})");
	Write("languages/Polish.json", R"({"IDS_X": "Cześć {0}"})");
	// As packed for a release: comments, blanks, a line break inside a text, and one for small screens.
	Write("LanguageConf/ChineseTraditional.txt",
	    ZipHelper::GZipCompressString(
	        "// IDS_X = no\r\n\t IDS_X = 你好\\n{0}=! \n\nIDS_Y =\n = z\nIDS_Z = long\nIDS_Z Mobile = short\n"));
	// A language that the game does not have becomes English, and plain Chinese becomes the
	// simplified one.
	for (auto [system, language] :
	    {std::pair{"Polish", "Polish"}, {"Arabic", "English"}, {"Chinese", "ChineseSimplified"}}) {
		// Removes the language that the round before has kept, which would win over the device's.
		device->preferences.DeleteAll();
		device->language = system;
		EXPECT_EQ(Localization::CurrentLanguage(), language);
		Localization::KeepLanguage();
		// After KeepLanguage a change of the device's language has no effect any more.
		device->language = "German";
		EXPECT_EQ(Localization::CurrentLanguage(), language);
	}
	device->preferences.SetText(Keys::Language, "Polish");
	EXPECT_EQ(Localization::Get("IDS_X", {"Zoe"}), "Cześć Zoe");
	// The Polish file lacks this text. The key itself comes back, not the English text, and upper
	// and lower case count in keys.
	EXPECT_EQ(Localization::Get("IDS_ONLY"), "IDS_ONLY");
	EXPECT_EQ(Localization::Get("ids_x"), "ids_x");

	Localization::SwitchLanguage("Tzh-Hans");
	// The comment line is skipped, blanks around key and value are cut off, and the written \n
	// becomes a line break. The value begins after the first equals sign, so the second one
	// belongs to it.
	EXPECT_EQ(Localization::Get("IDS_X", {"Zoe"}), "你好\nZoe=!");
	EXPECT_EQ(device->preferences.GetText(Keys::Language), "Tzh-Hans");
	EXPECT_EQ(Localization::IndexOf(Localization::CurrentLanguage()), 3);
	// The line marked Mobile wins over the plain one.
	EXPECT_EQ(Localization::Get("IDS_Z"), "short");
	// An empty value counts as missing.
	EXPECT_EQ(Localization::Get("IDS_Y"), "IDS_Y");

	Localization::SwitchLanguage("French");
	// Where the whole file is missing, unlike a single text, English steps in, with one error.
	EXPECT_EQ(Localization::Get("IDS_ONLY"), "English") << "there is no French here";
	EXPECT_EQ(TakeErrors().size(), 1u);
}

} // namespace
