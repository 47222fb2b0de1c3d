#include "economy/shop/ShopSlots.h"

#include "data/save/GameUtil.h"
#include "data/tables/JsonLoader.h"
#include "data/text/LocalizedText.h"
#include "economy/rewards/AwardRow.h"
#include "economy/shop/ShopController.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"

static const auto shopCoinControllerDescription = Describe<ShopCoinController>("ShopCoinController")
                                                      .Field("Icon", &ShopCoinController::Icon)
                                                      .Field("Pictures", &ShopCoinController::Pictures)
                                                      .Field("GoldText", &ShopCoinController::GoldText)
                                                      .Field("AddPerIcon", &ShopCoinController::AddPerIcon)
                                                      .Field("AddPerText", &ShopCoinController::AddPerText)
                                                      .Field("TiLiText", &ShopCoinController::TiLiText)
                                                      .Operation("Choose", &ShopCoinController::Choose);
static const auto shopGiftControlleDescription = Describe<ShopGiftControlle>("ShopGiftControlle")
                                                     .Field("Icon", &ShopGiftControlle::Icon)
                                                     .Field("Pictures", &ShopGiftControlle::Pictures)
                                                     .Field("NameText", &ShopGiftControlle::NameText)
                                                     .Field("Items", &ShopGiftControlle::Items)
                                                     .Operation("Choose", &ShopGiftControlle::Choose);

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
	const int seconds = GameUtil::StrToInteger(pack.itemList.substr(0, pack.itemList.find(':')), 0);
	TiLiText->Fill({std::to_string(seconds / 60)});
}

void ShopGiftControlle::SetInit(const PaymentItem& pack, std::size_t place)
{
	ShopSlot::SetInit(pack, place);
	NameText->SetKey(pack.itemName);
	Items->Show(ContentsOf(pack));
}
