// The settings and every window behind them, by touch.

#include "app/dialogs/CommonTextTips.h"
#include "app/dialogs/ItemCells.h"
#include "app/settings/Portrait.h"
#include "app/testers/samples/Move2D.h"
#include "app/testers/samples/ParticleExporter.h"
#include "app/windows/WindowController.h"
#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "data/settings/BaseConfig.h"
#include "data/text/Localization.h"
#include "data/text/LocalizedText.h"
#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Template.h"
#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "level/Level.h"
#include "Phone.h"

#include <SDL_keyboard.h>

namespace {

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;

struct SettingsTest : testing::Test, Phone
{
	SettingsTest() { Publish(); }
	void OpenSettings(int level = 12)
	{
		Reach(level);
		Start();
		GoToMap();
		Tap("SystemBtn");
	}
	void BeATester() { device->version = "1.0." + std::to_string(Build::DebugNumber()); }
	// From the start window.
	void PlayAndOpenSettings()
	{
		Do("until LevelStartWin(Clone)\nwait 30\ntap LevelStartWin(Clone)/StartBtn\ngone MapScene\nwait 400");
		Do("tap Pause\nuntil pause(Clone)\nwait 30");
		Look("pause");
		Tap("SystemBtn");
	}
	// Since the last call.
	std::vector<std::string> Events()
	{
		std::vector<std::string> names;
		for (const LocalAnalytics::Event& event : std::exchange(device.analytics.events, {}))
			names.push_back(event.name);
		return names;
	}
	static std::string Typed(const char* field) { return The(field).Get<InputField>()->text; }
};

TEST_F(SettingsTest, LeadToEveryWindowAndOutOfALevel)
{
	OpenSettings();
	Look("settings");
	EXPECT_EQ(Words("System(Clone)/Version"), "v" + device->version);
	EXPECT_FALSE(Shows("Panel(Clone)"));
	Tap("MailBtn");
	EXPECT_THAT(Opened(), ElementsAre("mailto:hello@example.com?subject=Feedback&body="));
	for (const auto& [button, window] :
	    {std::pair{"DailyInfoBtn", "Fuli_2"}, {"StarInfoBtn", "Fuli_3"}, {"Switches/Language", "Language"}}) {
		Tap(button);
		Look(window);
		Tap(window + std::string("(Clone)/CloseBtn"));
	}
	Tap("System(Clone)/CloseBtn");

	Tap("PlayBtn");
	PlayAndOpenSettings();
	Look("settings-in-level");
	Tap("Switches/Sound");
	EXPECT_TRUE(Shows("pause(Clone)/Sound/Off"));
	Tap("BagBtn");
	Look("bag");
	EXPECT_EQ(The("Package(Clone)/Items").Children().size(), 8u) << "one of each that a level can use";
	Tap("Package(Clone)/CloseBtn");
	Tap("RateBtn");
	EXPECT_THAT(Opened(), ElementsAre(EndsWith("/store")));
	Do("tap ReplayBtn\nuntil MapScene\nuntil LevelStartWin(Clone)");
	EXPECT_EQ(LevelFactory::CurrentLevel, 12);
}

TEST_F(SettingsTest, EachLanguageHasItsOwnLetters)
{
	OpenSettings();
	std::set<std::vector<Picture::Pixel>> drawings;
	for (const std::string language : {"Japanese", "ChineseSimplified", "ChineseTraditional"}) {
		Tap("Switches/Language");
		Tap(language);
		Tap("Language(Clone)/CloseBtn");
		Look("settings-" + language);
		TextBlock sign({.text = "骨", .font = The("MailBtn/Label").Get<Text>()->font}, {});
		const Picture& drawn = *sign.Draw(1).picture;
		drawings.emplace(drawn.Row(0), drawn.Row(drawn.Height()));
	}
	EXPECT_EQ(drawings.size(), 3u);
}

TEST_F(SettingsTest, TheProfileOffersWhatIsOwned)
{
	Data().SaveSeasonIds("1001-");
	OpenSettings();
	Tap("ProfileBtn");
	EXPECT_EQ(Typed("NameEdit"), "Jack");
	Write("NameEdit", "Екатерина Великая");
	EXPECT_FALSE(Shows("SystemHead(Clone)/Tip"));
	Write("NameEdit", std::string(20, 'a'));
	Write("NameEdit", std::string(21, 'b'));
	EXPECT_EQ(Words("Tip/Words"), Localization::Get("IDS_COMMON_NAME_TIPS_1"));
	// A name that is too long stays in its field, to be made shorter, but cannot be kept.
	EXPECT_EQ(Typed("NameEdit"), std::string(21, 'b'));
	Tap("SystemHead(Clone)/OkBtn");
	EXPECT_TRUE(Shows("SystemHead(Clone)/Tip"));
	for (const char* nothing : {"", "  "}) {
		Write("NameEdit", nothing);
		EXPECT_EQ(Typed("NameEdit"), std::string(20, 'a'));
	}
	Tap("SystemHead(Clone)/OkBtn");
	ASSERT_FALSE(Shows("SystemHead(Clone)"));
	Tap("ProfileBtn");
	Write("NameEdit", "Marina");
	Frames(150);
	Tap("Icons/Cell1001");
	Look("profile");
	EXPECT_FALSE(Shows("Icons/Cell1002"));
	Tap("SideTab");
	Look("profile-frames");
	EXPECT_FALSE(Shows("Sides/Cell2001"));
	Tap("SystemHead(Clone)/CloseBtn");
	EXPECT_EQ(Words("ProfileBtn/Name"), "Marina");
	Tap("System(Clone)/CloseBtn");
	EXPECT_TRUE(Shows("Face/Icon/IconType0(Clone)"));

	Tap("Bob/Face");
	Tap("Icons/Cell1001");
	Tap("SideTab");
	Tap("Sides/Cell3");
	Tap("SystemHead(Clone)/OkBtn");
	Look("marker");
	EXPECT_TRUE(Shows("Face/Icon/IconType1001(Clone)") && Shows("Face/Side/SideType3(Clone)"));
	EXPECT_EQ(Stored(Keys::string_head_id), 1001);
	EXPECT_EQ(Stored(Keys::string_head_side_id), 3);
	EXPECT_EQ(device->preferences.GetText(Keys::string_name_ingame), "Marina");

	EXPECT_TRUE(SeasonIconAndSideIsOpen("1005#1006-2001", PortraitPart::Side, 2001));
	EXPECT_FALSE(SeasonIconAndSideIsOpen("1005#1006-2001", PortraitPart::Side, 1005));
	EXPECT_FALSE(SeasonIconAndSideIsOpen("1005", PortraitPart::Icon, 1005));
}

TEST_F(SettingsTest, OnlyAHappyPlayerIsSentToTheStore)
{
	OpenSettings();
	Events();
	Tap("RateBtn");
	Tap("Appraise(Clone)/CloseBtn");
	EXPECT_THAT(Events(), ElementsAre("OpinionOpen", "OpinionCancel"));
	EXPECT_EQ(Stored(Keys::is_pingfen_ok), 0);

	Tap("RateBtn");
	Tap("Ask/Star5");
	Tap("Ask/Star3");
	Look("rating");
	Tap("Ask/RateBtn");
	Look("rating-thanks");
	EXPECT_THAT(Opened(), IsEmpty());
	EXPECT_EQ(Stored(Keys::is_pingfen_ok), 1);
	Tap("OpinionBtn");
	Tap("Choice1");
	Tap("Choice1");
	EXPECT_FALSE(Shows("SendBtn"));
	Tap("Choice2");
	Tap("Choice5");
	Look("feedback");
	Tap("SendBtn");
	Look("feedback-thanks");
	EXPECT_THAT(Events(), ElementsAre("OpinionOpen", "SubmissionClick2", "SubmissionClick5", "SubmissionClick"));
	Tap("FeedbackThanks(Clone)/OkBtn");

	Tap("RateBtn");
	Tap("Ask/Star4");
	Tap("Ask/RateBtn");
	EXPECT_THAT(Opened(), ElementsAre(EndsWith("/store")));
	Tap("OpinionBtn");
	Tap("Feedback(Clone)/CloseBtn");
	EXPECT_THAT(Events(), ElementsAre("OpinionOpen", "SubmissionClose"));
}

TEST(FirstStart, AsksAboutPrivacyOverTheTitleAndThenBeginsTheLesson)
{
	Phone phone;
	phone.Start();
	phone.Do("until PrivacyPolicy(Clone)\nwait 100\nkey back\nwait 30");
	phone.Look("privacy");
	for (const auto& [button, text, key] :
	    {std::tuple("PolicyBtn", "PrivacyText(Clone)", "POLICY"), {"TermsBtn", "TermsText(Clone)", "TERMS"}}) {
		phone.Tap(button);
		phone.Look(text);
		EXPECT_EQ(Phone::Words(text + std::string("/Text")),
		    Localization::Get("IDS_COMMON_PRIVACY_" + std::string(key) + "_TEXT"));
		phone.Tap(text + std::string("/OkBtn"));
	}
	EXPECT_THAT(phone.Opened(), IsEmpty()) << "there is no address yet";
	Phone::Publish();
	phone.Tap("PolicyBtn");
	phone.Tap("TermsBtn");
	EXPECT_THAT(phone.Opened(), ElementsAre(EndsWith("/privacy"), EndsWith("/terms")));
	EXPECT_EQ(phone.world.Scene(), "Splash");
	phone.Do("tap AgreeBtn\nuntil Finger/Hand");
	EXPECT_EQ(phone.Stored(Keys::privacy_policy), 1);
}

TEST(Settings, HaveNoButtonForAnAddressThatThereIsNot)
{
	UsedPhone phone;
	phone.OpenMap();
	phone.Tap("SystemBtn");
	phone.Look("settings-unpublished");
	EXPECT_TRUE(Phone::Shows("System(Clone)"));
	EXPECT_FALSE(Phone::Shows("MailBtn") || Phone::Shows("RateBtn"));
}

TEST_F(SettingsTest, ACellShowsItsOwnersPictureAndATipGoesByItself)
{
	Reach(5);
	Start();
	Object* own = Template("UI/ItemCommon").Make({0, -400}, Object::Find("Canvas"));
	own->Get<ItemInfoControl>()->PlayShow();
	auto* item = own->Add<SystemItemControl>();
	item->IconObj = own->Child("Icon");
	item->ItemBg = item->IconObj->Get<Image>();
	item->ItemNum = own->Child("Count")->Get<Text>();
	item->SetInfo(0, Sprite("items/hammer"), 3);
	EXPECT_EQ(item->ItemNum->text, "x3");
	CommonTextTips::Show().SetText("IDS_COMMON_TIP_LOCKED");
	CommonTextTips& tip = CommonTextTips::Show();
	tip.SetStr("3 more");
	EXPECT_EQ(tip.TipsText->Get<Text>()->text, "3 more");
	Frames(30);
	Look("tips");
	Frames(120);
	EXPECT_FALSE(Shows("CommonTextTips(Clone)"));
}

TEST_F(SettingsTest, ASmallScreenGetsASmallerBackground)
{
	for (const int height : {720, 640}) {
		Screen::SetSize(360, height);
		Object* background = Template("UI/Background").Make();
		Frames(2);
		const Sprite& shown = background->GetInChildren<Image>()->sprite;
		const Sprite full("backgrounds/lake");
		EXPECT_EQ(shown.Pixels()->Width(), full.Pixels()->Width() / (height < 700 ? 2 : 1));
		EXPECT_EQ(shown.Size().x, full.Size().x);
	}
}

TEST(Build, OnlyTheThirdFieldMakesOneForTesters)
{
	const std::string number = std::to_string(Build::DebugNumber());
	EXPECT_TRUE(Build::IsDebugVersion("2.1." + number + ".7"));
	for (const std::string& version : {"1." + number, "1.0." + number + "b", "1.0.0." + number, std::string("1.0.")})
		EXPECT_FALSE(Build::IsDebugVersion(version)) << version;
}

TEST_F(SettingsTest, ATesterGetsGiftsAndChoosesTheFrameRate)
{
	BeATester();
	device->preferences.SetInt(Keys::string_frameratemode, 90);
	Reach(12);
	Start();
	Look("debug-start");
	EXPECT_THAT(Words("Canvas/Log"), HasSubstr("=Start="));
	Tap("LikeBtn");
	EXPECT_EQ(Stored(Keys::SocialFacebookClick), 1);
	GoToMap();
	Tap("SystemBtn");
	Look("debug-gifts");
	const BaseConfig& config = *BaseConfig::Instance();
	Write("ItemId", "9");
	Write("ItemNum", "500");
	Tap("Give");
	EXPECT_EQ(Data().playerCoin, 500);
	Do("wait 90\ntap CollectBtn\ngone Gift(Clone)\nwait 20");
	Write("ItemId", "100");
	Write("ItemNum", "-160");
	Tap("SeasonFull");
	EXPECT_EQ(Stored(Keys::collect02), 150);
	Tap("Give");
	EXPECT_EQ(Stored(Keys::collect02), 0);

	Tap("FpsTab");
	EXPECT_EQ(Stored(Keys::string_frameratemode), 90);
	Tap("Counter");
	Frames(30);
	Look("debug-screen");
	EXPECT_THAT(Words("FrameCounter(Clone)/Words"), testing::StartsWith("60 fps"));
	for (const auto& [toggle, rate] : {std::pair{"Rate30", 30}, {"RateOwn", 90}, {"RateOwn", 60}, {"RateFree", -1}}) {
		Tap(toggle);
		EXPECT_EQ(config.frame_number, rate) << toggle;
		EXPECT_EQ(Stored(Keys::string_frameratemode), rate) << toggle;
	}

	Write("Fps/Height", "1080");
	Tap("SetSize");
	EXPECT_EQ(Screen::Size().y, 1080);

	Tap("CommonTab");
	Events();
	Tap("OldRating");
	Look("pingfen-1");
	Tap("YesBtn");
	Look("pingfen-3");
	Tap("StoreBtn");
	EXPECT_THAT(Events(), ElementsAre("GooglePlusClick"));
	Tap("OldRating");
	Tap("YesBtn");
	Tap("pingfen_3(Clone)/CloseBtn");
	EXPECT_THAT(Events(), ElementsAre("GooglePlusClose"));
	Tap("NoBtn");
	Look("pingfen-2");
	Tap("pingfen_2(Clone)/MailBtn");
	EXPECT_THAT(Opened(), ElementsAre(EndsWith("/store"), EndsWith("&body=Body")));

	Tap("LevelsTab");
	Write("PassFrom", "7");
	Do("tap Levels/Pass\ngone MapScene");
	EXPECT_TRUE(Data().AutoRunLevelTestPass);
	EXPECT_EQ(LevelFactory::CurrentLevel, 7);
}

TEST_F(SettingsTest, ATesterChangesLivesEventsAndSwitches)
{
	BeATester();
	OpenSettings(30);
	const BaseConfig& config = *BaseConfig::Instance();
	const int lives = config.LivesLeft();
	Tap("Common/Life");
	EXPECT_EQ(config.LivesLeft(), lives + 10);
	Write("ItemId", "102");
	Write("ItemNum", "4");
	Tap("Give");
	EXPECT_EQ(Stored(Keys::endless_getid), 4);
	Tap("FpsTab");
	Tap("Fps/Power");
	EXPECT_EQ(Stored(Keys::string_powersavingmode), 1);
	Write("Fps/Rate", "24");
	Tap("SetRate");
	EXPECT_EQ(std::pair(config.frame_number, Stored(Keys::string_frame_custom)), std::pair(24, 24));
	Tap("LevelsTab");
	Tap("SelfRun");
	EXPECT_FALSE(Data().selfrunlevel) << "a tester's build begins with it on";
	Tap("FallTab");
	Tap("Continuity");
	EXPECT_FALSE(config.drop_continuity);
	Tap("HideTab");
	EXPECT_FALSE(Shows("Sheet/Fall"));
	Tap("CommonTab");
	Write("ItemId", "101");
	for (const char* button : {"Common/Weekly", "Common/Give"})
		The(button).Get<Button>()->Click();
	EXPECT_EQ(Stored("collect_won"), 50 + 4) << "only this week's pieces count";

	world.LoadScene("Splash");
	LevelFactory::CurrentLevel = 17;
	Do("wait 30\ntap LevelBtn\nuntil Pause");
	EXPECT_EQ(MainGamePlay::current->level->LevelNumber, 17);
}

TEST_F(SettingsTest, ATesterPacksTextsAndTables)
{
	namespace fs = std::filesystem;
	// The packed files go beside the others, which every test reads.
	struct OwnAssets
	{
		const fs::path usual = fs::absolute(Assets::Path("tables")).parent_path();
		const fs::path folder = fs::temp_directory_path() / ("glimmerway-packed" + std::to_string(getpid()));
		OwnAssets()
		{
			fs::create_directory(folder);
			for (const fs::path& entry : fs::directory_iterator(usual))
				if (entry.filename() != "DB" && entry.filename() != "LanguageConf")
					fs::create_symlink(entry, folder / entry.filename());
			Assets::SetFolder(folder);
		}
		~OwnAssets()
		{
			Assets::SetFolder(usual);
			fs::remove_all(folder);
		}
	};
	BeATester();
	OpenSettings();
	const OwnAssets assets;
	Write("FilePath", "tables/award.json");
	Write("FileOut", "packed.txt");
	for (const auto& [button, file] : {std::pair{"PackTexts", "LanguageConf/German.txt"},
	         {"PackTables", "DB/award.txt"}, {"PackFile", "packed.txt"}}) {
		EXPECT_FALSE(fs::exists(assets.folder / file));
		Tap(button);
		EXPECT_TRUE(fs::exists(assets.folder / file)) << file;
	}
}

TEST_F(SettingsTest, ATesterJumpsToALevelAndEndsIt)
{
	BeATester();
	OpenSettings();
	Tap("FallTab");
	Write("Drop2", "-6.5");
	Tap("Set2");
	Write("Drop2", "fast");
	Tap("Set2");
	Look("debug-fall");
	Tap("CommonTab");
	Tap("Common/Money");
	Tap("Common/Stars");
	EXPECT_EQ(Data().playerCoin, 1000000);
	EXPECT_EQ(Data().GetLevelScore(20), 10000);
	Tap("LevelsTab");
	Look("debug-levels");
	device->files.Write("levelLoopSelf.txt", "3&cc=x");
	Tap("MailRuns");
	Tap("MailMine");
	EXPECT_THAT(Opened(), ElementsAre(EndsWith("&body=3%26cc%3Dx")));
	Write("Levels/Level", "99999");
	Tap("Levels/Go");
	EXPECT_EQ(Data().openedLevel, LevelFactory::LastLevel());
	Do("key back\nwait 30\ntap SystemBtn\nwait 30\ntap LevelsTab\nwait 2\ntap SelfPlay\nwait 30");
	Look("debug-self-play");
	Do("tap LevelAuto(Clone)/CloseBtn\nwait 30\ntap SystemBtn\nwait 30\ntap LevelsTab\nwait 2");
	Write("Levels/Level", "12");
	Tap("Levels/Go");

	PlayAndOpenSettings();
	EXPECT_EQ(MainGamePlay::current->fall.start, -6.5f);
	Do("tap LevelsTab\nwait 2\ntap Lose\nuntil LevelFail1(Clone)\nwait 60\ntap BuyBtn\ngone LevelFail1(Clone)\nwait "
	   "200");
	Do("tap Pause\nuntil pause(Clone)\nwait 30\ntap SystemBtn\nwait 30\ntap LevelsTab\nwait 2\ntap Levels/Win\nwait "
	   "1200");
	EXPECT_EQ(Data().openedLevel, 13);
}

TEST_F(SettingsTest, ATesterLetsTheGamePlayByItself)
{
	BeATester();
	OpenSettings();
	Tap("LevelsTab");
	Write("Levels/First", "3");
	Write("Levels/Last", "3");
	Tap("AutoRun");
	for (int second = 0; second < 60 && !device->files.Exists("levelLoop.txt"); second++)
		Frames(60);
	EXPECT_TRUE(device->files.Exists("levelLoop.txt"));
	EXPECT_GE(Data().openedLevel, 3);
	EXPECT_LE(Data().openedLevel, 4);
}

TEST_F(SettingsTest, TheSelfPlayWindowExplainsItselfMailsItsLogAndStartsARun)
{
	BeATester();
	OpenSettings();
	Tap("LevelsTab");
	Tap("SelfPlay");
	Tap("HelpBtn");
	Look("debug-self-play-help");
	Tap("LevelAuto(Clone)/Help");
	EXPECT_FALSE(Shows("LevelAuto(Clone)/Help"));
	device->files.Write("levelLoop.txt", "seven");
	Tap("ReportBtn");
	EXPECT_THAT(Opened(), ElementsAre(EndsWith("&body=seven")));
	Write("LevelAuto(Clone)/First", "4");
	Do("tap LevelAuto(Clone)/StartBtn\nuntil Pause\nwait 2");
	EXPECT_TRUE(Data().AutoRunLevel);
	EXPECT_EQ(MainGamePlay::current->level->LevelNumber, 4);
}

TEST_F(SettingsTest, ATesterReachesTheWindowsThatNoPlayerIsLedTo)
{
	BeATester();
	OpenSettings();
	Write("ItemId", "9");
	Write("ItemNum", "70");
	for (const auto& [button, window] : {std::pair("Common/List", "StarAward_1"),
	         {"Common/CoinCalendar", "CoinCalendar"}, {"Common/BoosterVideo", "AdsGift"}}) {
		Tap(button);
		EXPECT_TRUE(WindowController::IsOpen(window)) << window;
		Look(std::string("debug-") + window);
		Do(std::string("key back\ngone ") + window + "(Clone)\nwait 25");
	}
}

TEST_F(SettingsTest, TheDevelopersToolsWork)
{
	world.LoadScene("Workbench");
	Frames(30);
	EXPECT_THAT(Words("Canvas/Words"), HasSubstr("123456"));
	Tap("SliderG");
	EXPECT_NEAR(The("Coloured").Get<Image>()->color.g, 0.5f, 0.05f);
	Tap("Publish");
	EXPECT_THAT(Log::Latest(1), ElementsAre("Custom event occurred with info: Some event data 0"));
	Tap("Grow");
	EXPECT_EQ(The("Growing").position.x, -300);
	for (const char* page : {"2", "abc"}) {
		Write("Wanted", page);
		Tap("Turn");
		EXPECT_EQ(Words("Book/Number"), "当前页码：2");
	}
	Tap("Chinese");
	EXPECT_EQ(Localization::CurrentLanguage(), "Tzh-Hans");
	Look("workbench");
	Tap("English");
	EXPECT_EQ(Localization::CurrentLanguage(), "English");
	Frames(1);
	EXPECT_THAT(Words("Canvas/Count"), testing::ContainsRegex("m_ParticleCount : [1-9]"));
	EXPECT_GT(The("Chaser").position.x, -300);

	// No key can be pressed without a window, so the keyboard is told what it holds.
	Uint8& left = const_cast<Uint8*>(SDL_GetKeyboardState(nullptr))[SDL_SCANCODE_LEFT];
	left = 1;
	Frames(60);
	left = 0;
	EXPECT_NEAR(The("Pond/Target").position.x, 0, 1);

	Object& thrown = *Object::Make("Thrown");
	EXPECT_EQ(Move2D::createMove_Line(thrown, {4, 0, 0}, 1).HeightAt(0.5f), 0);
	EXPECT_FLOAT_EQ(Move2D::createMove_CurveUp(thrown, {4, 0, 0}, 1, 6).HeightAt(1), 6);
	const Move2D& bounce = Move2D::createMove_Bounce3(thrown, {4, 0, 0}, 1, 6);
	for (const auto& [time, height] : {std::pair{0.35f, 6}, {0.7f, 0}, {0.8f, 2}, {0.95f, 1}, {1, 0}})
		EXPECT_NEAR(bounce.HeightAt(time), static_cast<float>(height), 0.01f) << time;
	Move2D& move = Move2D::createMove_CurveUpDown(thrown, {4, 0, 0}, 1, 5);
	EXPECT_NEAR(move.HeightAt(1e-4f) / 1e-4f, 3.5f, 0.02f);
	int ends = 0;
	move.OverMove.Listen([&](const Argument&) { ends++; });
	Frames(31);
	EXPECT_NEAR((thrown.position - Vec3(2, 5)).Flat().Length(), 0, 0.01f);
	Frames(40);
	EXPECT_EQ(ends, 1);
	EXPECT_FALSE(move.IsMoveRuning());
	EXPECT_EQ(move.MoveEndPosition(), Vec3(4, 0));

	const auto folder = std::filesystem::temp_directory_path() / ("glimmerway-frames" + std::to_string(getpid()));
	Screen::SetSize(90, 160);
	auto* recorder = Object::Make("Sparks")->Add<ParticleExporter>();
	recorder->folder = folder;
	Frames(40);
	EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder / "Sparks"), {}), 30);
	const auto last = Picture::Load(folder / "Sparks/0030.png");
	std::filesystem::remove_all(folder);
	EXPECT_EQ(last->At(0, 0).a, 0);
	EXPECT_EQ(last->At(45, 124).a, 1);
}

} // namespace
