#include "economy/shop/ShopItemController.h"

#include "app/sound/MusicFactory.h"
#include "app/windows/WindowController.h"
#include "data/player/DataBase.h"
#include "data/reports/Reports.h"
#include "data/settings/BaseConfig.h"
#include "data/settings/Paths.h"
#include "data/tables/JsonLoader.h"
#include "data/text/LocalizedText.h"
#include "economy/shop/ShopController.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"

static const auto shopItemControllerDescription = Describe<ShopItemController>("ShopItemController")
                                                      .Field("ItemName", &ShopItemController::ItemName)
                                                      .Field("ItemInfoText", &ShopItemController::ItemInfoText)
                                                      .Field("ItemIcons", &ShopItemController::ItemIcons)
                                                      .Field("ItemNumText", &ShopItemController::ItemNumText)
                                                      .Field("NeedMoneyText", &ShopItemController::NeedMoneyText)
                                                      .Operation("BuyOne", &ShopItemController::BuyOne)
                                                      .Operation("BuyThree", &ShopItemController::BuyThree)
                                                      .Operation("BuyNine", &ShopItemController::BuyNine);

WindowController* ShopItemController::Offer(int item, const std::string& canvas)
{
	if (WindowController::IsOpen("ShopProp") || DataBase::WaitLoading())
		return nullptr;
	auto* shop = WindowController::Open<ShopItemController>(Paths::ShopProp, canvas);
	shop->UpdateItemIcon(item);
	return shop->Get<WindowController>();
}

void ShopItemController::UpdateItemIcon(int item)
{
	offers = DataBase::Instance()->GetBuyItemInfo(item);
	if (!offers)
		return;
	ItemName->SetKey("IDS_COMMON_ITEM_" + std::to_string(item));
	ItemInfoText->SetKey("IDS_COMMON_SHOPPROP_WIN_2_" + std::to_string(item));
	for (const Ref<Image>& icon : ItemIcons)
		icon->sprite = BaseConfig::Instance()->ItemRes[static_cast<std::size_t>(item)];
	for (std::size_t i = 0; i < Offers; i++) {
		ItemNumText[i]->text = "x" + std::to_string(offers->offers[i].num);
		NeedMoneyText[i]->text = std::to_string(offers->offers[i].money);
	}
}

void ShopItemController::Buy(std::size_t offer)
{
	if (!offers)
		return;
	const int item = offers->Id;
	const int count = offers->offers[offer].num;
	const int price = offers->offers[offer].money;
	DataBase& data = *DataBase::Instance();
	if (data.playerCoin < price) {
		ShopController::Open();
		return;
	}
	// The window takes a moment to close, and an eager player pays once.
	offers = nullptr;
	data.ItemsUpdate(ItemId::Gold, -price);
	data.ItemsUpdate(item, count);
	AnalyticsSendBuy(item, price);
	MusicFactory::Current()->CoinPayAudio();
	Get<WindowController>()->Close();
}
