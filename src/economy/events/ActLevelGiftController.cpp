/*
 * Opens a small panel with the award of a challenge level, and can set the stored award id back to
 * 0.
 */
#include "economy/events/ActLevelGiftController.h"

#include "data/player/DataBase.h"
#include "data/settings/Keys.h"
#include "data/tables/JsonLoader.h"
#include "economy/rewards/AwardRow.h"
#include "engine/core/Describe.h"
#include "platform/Device.h"

static const auto description = Describe<ActLevelGiftController>("ActLevelGiftController")
                                    .Field("ShowItem", &ActLevelGiftController::ShowItem)
                                    .Field("CloseBtn", &ActLevelGiftController::CloseBtn)
                                    .Field("ItemList", &ActLevelGiftController::ItemList)
                                    .Field("CleanData", &ActLevelGiftController::CleanData)
                                    .Operation("init", &ActLevelGiftController::init)
                                    .Operation("Show", &ActLevelGiftController::Show)
                                    .Operation("Hide", &ActLevelGiftController::Hide);

void ActLevelGiftController::init(int level)
{
	Show();
	// The panel is opened either way; for a level without an award the list keeps what it held
	// before.
	if (const LevelAward* gift = DataBase::Instance()->GetChallengeLevelAward(level))
		ItemList->Show(ReadAward(gift->itemList));
}

// The panel and its close button are separate objects, switched together here so that neither is
// left behind alone.
void ActLevelGiftController::SetShown(bool shown) const
{
	ShowItem->SetActive(shown);
	CloseBtn->SetActive(shown);
}

void ActLevelGiftController::Update()
{
	// Reading the flag also clears it, so one tick of CleanData resets the id once and not in
	// every frame.
	if (std::exchange(CleanData, false))
		Device::Get().preferences.SetInt(Keys::string_challengeawardid, 0);
}
