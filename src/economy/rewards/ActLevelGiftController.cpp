#include "economy/rewards/ActLevelGiftController.h"

#include "app/windows/WindowController.h"
#include "data/text/LocalizedText.h"
#include "economy/rewards/AwardRow.h"
#include "economy/rewards/PageGifts.h"
#include "engine/core/Describe.h"
#include "engine/ui/Input.h"

static const auto actLevelGiftControllerDescription = Describe<ActLevelGiftController>("ActLevelGiftController")
                                                          .Field("Words", &ActLevelGiftController::Words)
                                                          .Field("ItemList", &ActLevelGiftController::ItemList)
                                                          .Field("Wheel", &ActLevelGiftController::Wheel);

void ActLevelGiftController::init(int level)
{
	const bool turn = PageGifts::BringsTurn(level);
	Words->SetKey(turn ? "IDS_COMMON_MAP_LEVEL_TURN" : "IDS_COMMON_MAP_LEVEL_GIFT");
	Wheel->SetActive(turn);
	ItemList->Show(PageGifts::Of(level));
}

void ActLevelGiftController::Update()
{
	auto* window = Get<WindowController>();
	if (Input::Began() && window->WasSeen())
		window->Close();
}
