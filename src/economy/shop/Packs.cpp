#include "economy/shop/Packs.h"

#include "data/player/DataBase.h"
#include "data/settings/Keys.h"
#include "data/tables/JsonLoader.h"
#include "platform/Device.h"

#include <algorithm>

Packs Packs::Load()
{
	return {Device::Get().preferences.GetText(Keys::string_buy_gift_id)};
}

const PaymentItem* Packs::Find(std::string_view itemId)
{
	const JsonLoader& tables = JsonLoader::Instance();
	for (const auto* list : {&tables.PayItemList, &tables.PayGiftList})
		if (const auto pack = std::ranges::find(*list, itemId, &PaymentItem::itemId); pack != list->end())
			return &*pack;
	return nullptr;
}

bool Packs::IsOffered(const PaymentItem& pack) const
{
	return !pack.IsBasket() || !ListHas(alreadyBuyId, pack.payId);
}

std::vector<const PaymentItem*> Packs::Baskets() const
{
	std::vector<const PaymentItem*> baskets;
	for (const PaymentItem& basket : JsonLoader::Instance().PayGiftList)
		if (IsOffered(basket))
			baskets.push_back(&basket);
	return baskets;
}

Award Packs::Take(const PaymentItem& pack)
{
	DataBase& player = *DataBase::Instance();
	if (player.firstPay != 1)
		player.SaveFirstPay();
	if (!pack.IsBasket())
		return GrantAward(ContentsOf(pack));
	alreadyBuyId += ":" + std::to_string(pack.payId);
	player.SaveBasketsTaken(alreadyBuyId);
	Award award;
	player.GiveOnce("basket" + std::to_string(pack.payId), [&] { award = GrantAward(ContentsOf(pack)); });
	return award;
}
