#include "data/player/DataBase.h"
#include "economy/rewards/Award.h"
#include "economy/rewards/StarRewardItemController.h"
#include "engine/core/Describe.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "hud/BoosterBar.h"

namespace {

// A booster above the start window: how many of it the player takes into the level. One that is still locked is not
// shown.
class BoosterStock : public Component
{
public:
	int Item = 0;
	Ref<Image> Icon;
	Ref<Text> Amount;

	void Awake() override;
	void Update() override;
};

const auto boosterStockDescription = Describe<BoosterStock>("BoosterStock")
                                         .Field("Item", &BoosterStock::Item)
                                         .Field("Icon", &BoosterStock::Icon)
                                         .Field("Amount", &BoosterStock::Amount);

} // namespace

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
