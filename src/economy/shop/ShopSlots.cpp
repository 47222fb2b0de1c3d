#include "economy/shop/ShopSlots.h"

#include "data/tables/JsonLoader.h"
#include "data/text/LocalizedText.h"
#include "economy/rewards/AwardRow.h"
#include "economy/shop/ShopController.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"

static const auto shopSlotDescription = Describe<ShopSlot>("ShopSlot")
                                            .Field("Icon", &ShopSlot::Icon)
                                            .Field("Pictures", &ShopSlot::Pictures)
                                            .Operation("Choose", &ShopSlot::Choose);
static const auto shopCoinControllerDescription = Describe<ShopCoinController, ShopSlot>("ShopCoinController")
                                                      .Field("GoldText", &ShopCoinController::GoldText)
                                                      .Field("AddPerIcon", &ShopCoinController::AddPerIcon)
                                                      .Field("AddPerText", &ShopCoinController::AddPerText);
static const auto shopGiftControlleDescription = Describe<ShopGiftControlle, ShopSlot>("ShopGiftControlle")
                                                     .Field("NameText", &ShopGiftControlle::NameText)
                                                     .Field("Items", &ShopGiftControlle::Items);

void ShopSlot::SetInit(const PaymentItem& pack, std::size_t place)
{
	object->SetName(pack.itemId);
	Icon->sprite = Pictures[std::min(place, Pictures.size() - 1)];
}

void ShopSlot::Choose()
{
	object->GetInParents<ShopController>()->GrantPack(object->Name());
}

void ShopCoinController::SetInit(const PaymentItem& pack, std::size_t place)
{
	ShopSlot::SetInit(pack, place);
	GoldText->text = "x" + std::to_string(pack.getGold);
	AddPerIcon->SetActive(pack.getAddGoldPer != 0);
	AddPerText->text = "+" + std::to_string(pack.getAddGoldPer) + "%";
}

void ShopGiftControlle::SetInit(const PaymentItem& pack, std::size_t place)
{
	ShopSlot::SetInit(pack, place);
	NameText->SetKey(pack.itemName);
	Items->Show(ContentsOf(pack));
}
