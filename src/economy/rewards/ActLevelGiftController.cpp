#include "economy/rewards/ActLevelGiftController.h"

#include "data/settings/Keys.h"
#include "economy/rewards/AwardRow.h"
#include "economy/rewards/PageGifts.h"
#include "engine/core/Describe.h"
#include "platform/Device.h"

static const auto actLevelGiftControllerDescription = Describe<ActLevelGiftController>("ActLevelGiftController")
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
	ItemList->Show(PageGifts::Of(level));
}

void ActLevelGiftController::SetShown(bool shown) const
{
	ShowItem->SetActive(shown);
	CloseBtn->SetActive(shown);
}

void ActLevelGiftController::Update()
{
	if (std::exchange(CleanData, false))
		Device::Get().preferences.SetInt(Keys::string_challengeawardid, 0);
}
