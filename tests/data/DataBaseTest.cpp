// The player's state in the running game: there in every scene, and told to whoever shows it.

#include "data/player/DataBase.h"

#include "catalogue/LevelFactory.h"
#include "data/player/Counters.h"
#include "data/settings/BaseConfig.h"
#include "data/text/Localization.h"
#include "data/text/LocalizedText.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Text.h"
#include "Errors.h"
#include "map/world/LifeBar.h"
#include "platform/Device.h"

#include <gtest/gtest.h>

namespace {

struct DataBaseTest : testing::Test
{
	TestDevice device;
	World world;
	BaseConfig& config = *BaseConfig::Instance();
	void SetUp() override
	{
		Localization::Forget();
		config.maxLife = 5;
		config.lifeRecoveryMinute = 30;
		config.ChangeLife(config.maxLife - config.LivesLeft());
	}
	void Play(float seconds)
	{
		for (; seconds > 0; seconds -= 1.0f / 60)
			world.Frame();
	}
};

TEST_F(DataBaseTest, IsThereOnceInEverySceneWithItsSettings)
{
	DataBase* player = DataBase::Instance();
	EXPECT_EQ(config.maxLevel, LevelFactory::LastLevel());
	EXPECT_EQ(config.ItemRes.size(), std::size_t(ItemId::Count));
	EXPECT_EQ(config.GetTargetRes("InfernoSkull"), config.GetTargetRes("Skull"));
	EXPECT_EQ(config.GetTargetRes("random").Name(), "goals/random");
	EXPECT_EQ(config.GetTargetRes("no such goal"), config.GetTargetRes("blue"));
	for (const auto& pictures : {config.ItemRes, config.ItemBoxRes})
		for (const Sprite& picture : pictures)
			EXPECT_TRUE(Sprite::Exists(picture.Name())) << picture.Name();
	EXPECT_GT(player->LaserEnergyMax, 0);

	player->SaveOpendedLevel(6);
	EXPECT_FALSE(player->IsOpenLaser());
	world.LoadScene("Nothing");
	world.Frame();
	EXPECT_EQ(DataBase::Instance(), player);
	EXPECT_EQ(TakeErrors().size(), 1u) << "there is no such scene";
}

TEST_F(DataBaseTest, CountersWaitForTheGiftButTheGiftIsOwnedAtOnce)
{
	struct Gift : Component
	{
		CounterHold hold;
	};
	const Life& bar = *Template("UI/LevelMap/LifeBar").Make()->Get<Life>();
	Object* gift = Object::Make("Gift");
	gift->Add<Gift>();
	DataBase::Instance()->ItemsUpdate(ItemId::Life, 2);
	EXPECT_EQ(config.LivesLeft(), 7);
	Play(3);
	EXPECT_EQ(bar.lifeText->text, "5");
	gift->Destroy();
	Play(0.05f);
	EXPECT_EQ(bar.lifeText->text, "7");
}

TEST_F(DataBaseTest, EveryWayToGiveOrTakeIsAnnounced)
{
	DataBase& player = *DataBase::Instance();
	std::vector<std::pair<int, int>> heard;
	ItemChanged.Listen(&player, [&](int item, int count) { heard.emplace_back(item, count); });
	player.SavePlayerCoin(30);
	player.SaveRowBreaker(4);
	player.ItemsUpdate(ItemId::Item7, -1);
	player.ItemsUpdate(ItemId::LifeInfinite3, 15);
	player.ItemsUpdate(ItemId::Life, -1); // costs nothing now
	EXPECT_EQ(heard,
	    (std::vector<std::pair<int, int>>{
	        {ItemId::Gold, 30}, {ItemId::Item2, 3}, {ItemId::Item7, -1}, {ItemId::LifeInfinite3, 15}}));
}

TEST_F(DataBaseTest, TheLivesBarTellsWhatTheTimeHasBrought)
{
	Object* bar = Template("UI/LevelMap/LifeBar").Make();
	Life* life = bar->Get<Life>();
	Play(0.1f);
	EXPECT_EQ(life->lifeText->text, "5");
	EXPECT_TRUE(life->fullText->IsActive());

	life->ReduceLife(2);
	device->calendar.Advance(10);
	Play(1);
	EXPECT_EQ(life->lifeText->text, "3");
	EXPECT_EQ(life->timerText->text, "29:50");
	EXPECT_FALSE(life->fullText->IsActive());

	bar->SetActive(false);
	device->calendar.Advance(1000);
	bar->SetActive(true);
	EXPECT_EQ(life->timerText->text, "13:10");
	DataBase::Instance()->ItemsUpdate(ItemId::LifeInfinite1, 2);
	device->calendar.Advance(1);
	Play(1);
	EXPECT_TRUE(life->lifeInfinite->IsActive());
	EXPECT_EQ(life->timerText->text, "01:59:59");
	life->ReduceLife(1);
	EXPECT_EQ(config.LivesLeft(), 3);
}

TEST_F(DataBaseTest, ARefillCostsWhatIsMissing)
{
	DataBase& player = *DataBase::Instance();
	config.recoveryCostPerLife = 60;
	config.ChangeLife(-3);
	player.SavePlayerCoin(179);
	LifePopup* window = Template("UI/LevelMap/LifePopup").Make()->Get<LifePopup>();
	EXPECT_EQ(window->recoveryCost->text, "180");
	window->RecoveryButtonClick();
	EXPECT_EQ(config.LivesLeft(), 2);
	config.ChangeLife(1); // comes back while the window is open
	window->RecoveryButtonClick();
	EXPECT_EQ(config.LivesLeft(), 5);
	EXPECT_EQ(player.playerCoin, 59);
	EXPECT_EQ(window->lifeRemain->Get<Text>()->text, Localization::Get("IDS_COMMON_LEVEL_LIVES", {"5", "5"}));
	EXPECT_FALSE(window->recoveryButton->IsActive());
}

TEST_F(DataBaseTest, LabelsFollowTheLanguage)
{
	Object* object = Object::Make("Label", nullptr, false);
	Text* text = object->Add<Text>();
	LocalizedText* label = object->Add<LocalizedText>();
	text->fontSize = 40;
	label->FontSizes = {{"German", 33}};
	label->Show("IDS_COMMON_DAILY_DAY", {"12"});
	object->SetActive(true);
	const std::string english = Localization::Get("IDS_COMMON_DAILY_DAY", {"12"});
	EXPECT_EQ(text->text, english);
	Localization::SwitchLanguage("Germany");
	EXPECT_EQ(text->text, Localization::Get("IDS_COMMON_DAILY_DAY", {"12"}));
	EXPECT_NE(text->text, english);
	EXPECT_EQ(text->fontSize, 33);

	label->Write("Zoe");
	object->SetActive(false);
	Localization::SwitchLanguage("English");
	object->SetActive(true);
	EXPECT_EQ(text->text, "Zoe");
	EXPECT_EQ(text->fontSize, 40);
	EXPECT_EQ(DataBase::ChangeTimeToString(90061, true),
	    Localization::Get("IDS_COMMON_DAY_FULL", {"1"}) + Localization::Get("IDS_COMMON_HOUR_FULL", {"1"}));
	EXPECT_EQ(DataBase::ChangeTimeToString(86400, false), Localization::Get("IDS_COMMON_DAY", {"2"}));
	EXPECT_EQ(DataBase::ChangeTimeToString(36000, false), "10:00");
	EXPECT_EQ(DataBase::ChangeTimeToString(3900, true),
	    Localization::Get("IDS_COMMON_HOUR_FULL", {"01"}) + Localization::Get("IDS_COMMON_MINUTE_FULL", {"05"}));
	EXPECT_EQ(DataBase::ChangeTimeToString(59, false), "00:59");
}

} // namespace
