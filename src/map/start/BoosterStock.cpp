#include "map/start/BoosterStock.h"

#include "data/player/DataBase.h"
#include "economy/rewards/Award.h"
#include "economy/rewards/StarRewardItemController.h"
#include "engine/core/Describe.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "hud/BoosterBar.h"

static const auto boosterStockDescription = Describe<BoosterStock>("BoosterStock")
                                                .Field("Item", &BoosterStock::Item)
                                                .Field("Icon", &BoosterStock::Icon)
                                                .Field("Amount", &BoosterStock::Amount);

void BoosterStock::Awake()
{
	Icon->sprite = PictureOf(Item);
	Icon->Get<RewardTarget>()->Receives = std::to_string(Item);
	Update();
	object->SetActive(DataBase::Instance()->openedLevel >= BoosterBar::UnlockLevels.at(std::size_t(Item)));
}

void BoosterStock::Update()
{
	Amount->text = std::to_string(DataBase::Instance()->Stock(Item));
}
