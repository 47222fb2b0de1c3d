// The player's state in the running game: there in every scene, and told to whoever shows it.

#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"
#include "data/text/Localization.h"
#include "data/text/LocalizedText.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Text.h"
#include "map/world/LifeBar.h"
#include "platform/Device.h"

#include <gtest/gtest.h>

namespace {

// Stands for the map and notes what it is told.
struct Listener : Component
{
	static inline std::string told;
	void UpdateCoinAmountLabel() { told += "coins "; }
	void TopLifeAddEffect() { told += "life "; }
};
const auto description = Describe<Listener>("Listener")
                             .Operation("UpdateCoinAmountLabel", &Listener::UpdateCoinAmountLabel)
                             .Operation("TopLifeAddEffect", &Listener::TopLifeAddEffect);

struct DataBaseTest : testing::Test
{
	TestDevice device;
	World world;
	int errors = Log::ErrorCount();
	void SetUp() override
	{
		Localization::Forget();
		Listener::told.clear();
	}
	void TearDown() override { EXPECT_EQ(Log::ErrorCount(), errors); }
	void Play(float seconds)
	{
		for (; seconds > 0; seconds -= 1.0f / 60)
			world.Frame();
	}
};

TEST_F(DataBaseTest, IsThereOnceInEverySceneWithItsSettings)
{
	DataBase* player = DataBase::Instance();
	const BaseConfig& settings = *BaseConfig::Instance();
	EXPECT_EQ(settings.maxLevel, 1985);
	EXPECT_EQ(settings.life, 5);
	EXPECT_EQ(settings.OneLifeRecoveryTime(), 1800);
	EXPECT_EQ(settings.ItemRes.size(), std::size_t(ItemId::Count));
	EXPECT_EQ(settings.GetTargetRes("InfernoSkull"), settings.GetTargetRes("Skull"));
	EXPECT_EQ(settings.GetTargetRes("random").Name(), "goals/random");
	EXPECT_EQ(settings.GetTargetRes("no such goal"), settings.GetTargetRes("blue"));
	for (const auto& pictures : {settings.ItemRes, settings.ItemBoxRes, settings.targetRes})
		for (const Sprite& picture : pictures)
			EXPECT_TRUE(Sprite::Exists(picture.Name())) << picture.Name();
	EXPECT_GT(player->LaserEnergyMax, 0);

	player->SaveOpendedLevel(6);
	EXPECT_FALSE(player->IsOpenLaser());
	world.LoadScene("Nothing");
	world.Frame();
	EXPECT_EQ(DataBase::Instance(), player);
	errors = Log::ErrorCount(); // there is no such scene
}

TEST_F(DataBaseTest, CountersWaitForTheGiftButTheGiftIsOwnedAtOnce)
{
	DataBase& player = *DataBase::Instance();
	Object::Make("MapScene")->Add<Listener>();
	Object* gift = Object::Make("Gift(Clone)");
	player.ItemsUpdate(ItemId::Gold, 100, true);
	EXPECT_EQ(player.playerCoin, 100);
	Play(3);
	EXPECT_EQ(Listener::told, "");
	gift->Destroy();
	Play(0.4f);
	EXPECT_EQ(Listener::told, "");
	Play(0.3f);
	EXPECT_EQ(Listener::told, "coins ");
}

TEST_F(DataBaseTest, TheLivesBarCountsWhileItIsSeen)
{
	BaseConfig& lives = *BaseConfig::Instance();
	Object::Make("MapScene")->Add<Listener>();
	Object* bar = Template("UI/LevelMap/LifeBar").Make();
	bar->SetName("LifeBar");
	Life* life = bar->Get<Life>();
	Play(0.1f);
	EXPECT_EQ(life->lifeText->text, "5");
	EXPECT_TRUE(life->fullText->IsActive());

	life->ReduceLife(1);
	EXPECT_EQ(Listener::told, "life ");
	Play(10.1f);
	EXPECT_EQ(life->lifeText->text, "4");
	EXPECT_EQ(life->timerText->text, "29:50");
	EXPECT_FALSE(life->fullText->IsActive());

	bar->SetActive(false);
	device->calendar.Advance(1000);
	bar->SetActive(true);
	Play(0.1f);
	EXPECT_EQ(life->timerText->text, "13:09");
	DataBase::Instance()->ItemsUpdate(ItemId::LifeInfinite1, 2);
	Play(1);
	EXPECT_TRUE(life->lifeInfinite->IsActive());
	EXPECT_EQ(life->timerText->text, "01:59:59");
	life->ReduceLife(1);
	EXPECT_EQ(lives.life, 4);
}

TEST_F(DataBaseTest, ARefillCostsWhatIsMissing)
{
	DataBase& player = *DataBase::Instance();
	BaseConfig& lives = *BaseConfig::Instance();
	lives.recoveryCostPerLife = 60;
	lives.ChangeLife(-3);
	player.SavePlayerCoin(179);
	LifePopup* window = Template("UI/LevelMap/LifePopup").Make()->Get<LifePopup>();
	EXPECT_EQ(window->recoveryCost->text, "180");
	window->RecoveryButtonClick();
	EXPECT_EQ(lives.life, 2);
	player.SavePlayerCoin(2);
	window->RecoveryButtonClick();
	EXPECT_EQ(lives.life, 5);
	EXPECT_EQ(player.playerCoin, 1);
	EXPECT_EQ(window->lifeRemain->Get<Text>()->text, "Life: 5/5");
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
	EXPECT_EQ(text->text, "Day 12");
	Localization::SwitchLanguage("Germany");
	EXPECT_EQ(text->text, Localization::Get("IDS_COMMON_DAILY_DAY", {"12"}));
	EXPECT_NE(text->text, "Day 12");
	EXPECT_EQ(text->fontSize, 33);

	label->Write("Zoe");
	object->SetActive(false);
	Localization::SwitchLanguage("English");
	object->SetActive(true);
	EXPECT_EQ(text->text, "Zoe");
	EXPECT_EQ(text->fontSize, 40);
	EXPECT_EQ(DataBase::ChangeTimeToString(90061, true, false), "1d\u00a01h\u00a0");
	EXPECT_EQ(DataBase::ChangeTimeToString(86400, false, false), "2 days");
	EXPECT_EQ(DataBase::ChangeTimeToString(36000, false, false), "10:00");
	EXPECT_EQ(DataBase::ChangeTimeToString(3900, false, true), "01h\u00a005m");
	EXPECT_EQ(DataBase::ChangeTimeToString(59, false, false), "00:59");
}

} // namespace
