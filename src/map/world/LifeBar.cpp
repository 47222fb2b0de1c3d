#include "map/world/LifeBar.h"

#include "data/player/Counters.h"
#include "data/player/DataBase.h"
#include "data/reports/Reports.h"
#include "data/settings/BaseConfig.h"
#include "data/text/LocalizedText.h"
#include "economy/shop/ShopController.h"
#include "engine/core/Describe.h"
#include "engine/draw/Text.h"
#include "map/world/MapController.h"

#include <algorithm>

static const auto lifeDescription = Describe<Life>("Life")
                                        .Field("lifeText", &Life::lifeText)
                                        .Field("lifeInfinite", &Life::lifeInfinite)
                                        .Field("timerText", &Life::timerText)
                                        .Field("fullText", &Life::fullText);
static const auto lifePopupDescription = Describe<LifePopup>("LifePopup")
                                             .Field("lifeRemain", &LifePopup::lifeRemain)
                                             .Field("recoveryCost", &LifePopup::recoveryCost)
                                             .Field("recoveryButton", &LifePopup::recoveryButton)
                                             .Field("fullText", &LifePopup::fullText)
                                             .Operation("RecoveryButtonClick", &LifePopup::RecoveryButtonClick);

void Life::Awake()
{
	ItemChanged.Listen(this, [this](int item, int) {
		if (item < ItemId::Life || item > ItemId::LifeInfinite3)
			return;
		StopRoutines();
		Run(AddLife());
	});
	Every(1, 1, [this] {
		if (CounterHold::None())
			Refresh();
	});
}

void Life::Refresh()
{
	const BaseConfig& lives = *BaseConfig::Instance();
	lifeText->text = std::to_string(lives.LivesLeft());
	lifeInfinite->SetActive(lives.IsInfinite());
	timerText->text = lives.Countdown();
	fullText->SetActive(!lives.IsInfinite() && lives.LivesLeft() >= lives.maxLife);
}

Routine Life::AddLife()
{
	co_await Until(CounterHold::None);
	Refresh();
	if (MapController::instance)
		MapController::instance->TopLifeAddEffect();
}

void Life::ReduceLife(int count)
{
	DataBase::Instance()->ItemsUpdate(ItemId::Life, -count);
	Refresh();
}

void LifePopup::OnEnable()
{
	const BaseConfig& lives = *BaseConfig::Instance();
	int missing = std::max(0, lives.maxLife - lives.LivesLeft());
	cost = lives.recoveryCostPerLife * missing;
	lifeRemain->Fill({std::to_string(lives.maxLife - missing), std::to_string(lives.maxLife)});
	recoveryCost->text = std::to_string(cost);
	recoveryCost->object->Parent()->SetActive(missing > 0);
	recoveryButton->SetActive(missing > 0);
	fullText->SetActive(missing == 0);
}

void LifePopup::RecoveryButtonClick()
{
	DataBase& player = *DataBase::Instance();
	const BaseConfig& lives = *BaseConfig::Instance();
	int missing = lives.maxLife - lives.LivesLeft();
	// Lives may have come back since the window opened.
	OnEnable();
	if (missing <= 0)
		return;
	if (player.playerCoin < cost) {
		ShopController::Open();
		return;
	}
	player.ItemsUpdate(ItemId::Gold, -cost);
	AnalyticsSendBuy(ItemId::Life, cost);
	player.ItemsUpdate(ItemId::Life, missing);
	OnEnable();
}
