#include "economy/rewards/StarRewardController.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "catalogue/LevelFactory.h"
#include "data/player/DataBase.h"
#include "data/tables/JsonLoader.h"
#include "data/text/LocalizedText.h"
#include "economy/rewards/AwardRow.h"
#include "economy/rewards/GiftController.h"
#include "economy/rewards/StarChests.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/ClipPlayer.h"

static const auto starRewardControllerDescription =
    Describe<StarRewardController>("StarRewardController")
        .Field("Chest", &StarRewardController::Chest)
        .Field("Inside", &StarRewardController::Inside)
        .Field("process", &StarRewardController::process)
        .Field("perText", &StarRewardController::perText)
        .Field("collectAllText", &StarRewardController::collectAllText)
        .Field("RedDot", &StarRewardController::RedDot)
        .Field("RedNum", &StarRewardController::RedNum)
        .Field("Btn1", &StarRewardController::Btn1)
        .Field("NewOnes", &StarRewardController::NewOnes)
        .Field("Btn2", &StarRewardController::Btn2)
        .Operation("StarMoreButtonClick", &StarRewardController::StarMoreButtonClick)
        .Operation("StarAwardResultButtonClick", &StarRewardController::StarAwardResultButtonClick);
static const auto starRewardResultControllerDescription =
    Describe<StarRewardResultController>("StarRewardResultController")
        .Field("StarAwardItem", &StarRewardResultController::StarAwardItem)
        .Operation("CloseOtherWin", &StarRewardResultController::CloseOtherWin);
static const auto starMoreControlDescription = Describe<StarMoreControl>("StarMoreControl")
                                                   .Field("TitleText", &StarMoreControl::TitleText)
                                                   .Field("TextualText", &StarMoreControl::TextualText);

static constexpr float LidTime = 0.7f;
// A newcomer who opens a chest here is led straight back to the map.
static constexpr int FirstChestLevel = 16;

void StarRewardController::updateStarAward()
{
	const StarChests chests = StarChests::Load();
	const bool isReady = chests.CanOpen();
	const bool wantsStars = chests.next && !isReady;
	const bool othersHaveSome = !DataBase::Instance()->LevelsThatLackStars().empty();
	Btn1->SetActive(wantsStars && othersHaveSome);
	NewOnes->SetActive(wantsStars && !othersHaveSome);
	Btn2->SetActive(isReady);
	RedDot->SetActive(isReady);
	if (!chests.next) {
		Chest->Play("Empty");
		Inside->Show({});
		perText->text.clear();
		process->fill = 1;
		collectAllText->SetKey("IDS_COMMON_STARMORE_ALL");
		return;
	}
	Chest->Play(isReady ? "Ready" : "Shut");
	Inside->Show(ReadAward(chests.next->itemList));
	perText->text = std::to_string(chests.Counted()) + "/" + std::to_string(chests.Span());
	process->fill = isReady ? 1 : std::max(0.0f, float(chests.Counted()) / float(chests.Span()));
	RedNum->text = std::to_string(DataBase::Instance()->GetStarAwardNum(chests.have, chests.next->StarNum));
	collectAllText->Fill({std::to_string(chests.Span())});
}

void StarRewardController::StarMoreButtonClick()
{
	if (!WindowController::IsOpen("StarMore"))
		WindowController::Open("UI/LevelMap/Star/StarMore", "Canvas");
}

void StarRewardController::StarAwardResultButtonClick()
{
	if (opening.IsOver() && !WindowController::IsOpen("Gift") && StarChests::Load().CanOpen())
		opening = Run(OpenChest());
}

Routine StarRewardController::OpenChest()
{
	const CounterHold hold;
	const Award award = StarChests::Load().Open();
	Get<WindowController>()->StayOpen(LidTime);
	Btn2->SetActive(false);
	Chest->Play("Open");
	MusicFactory::Current()->Play("ChestOpen");
	co_await Seconds(LidTime);
	if (LevelFactory::CurrentLevel == FirstChestLevel)
		Get<WindowController>()->Close();
	if (GiftController::Show(award))
		co_await Get<WindowController>()->Covered();
	updateStarAward();
}

void StarRewardResultController::SetInfo(const std::string& itemInfo)
{
	StarAwardItem->Show(GrantAward(ReadAward(itemInfo)));
}

void StarRewardResultController::CloseOtherWin()
{
	if (const Object* daily = Object::Find("DailyRewardsPopup(Clone)"))
		daily->Get<WindowController>()->Close();
}

void StarMoreControl::Start()
{
	TitleText->Fill({"123456"});
	TextualText->Fill({""});
}
