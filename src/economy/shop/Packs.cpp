#include "economy/shop/Packs.h"

#include "data/player/DataBase.h"
#include "data/tables/JsonLoader.h"

#include <algorithm>

const PaymentItem* Packs::Find(std::string_view itemId)
{
	const JsonLoader& tables = JsonLoader::Instance();
	for (const auto* list : {&tables.PayItemList, &tables.PayGiftList})
		if (const auto pack = std::ranges::find(*list, itemId, &PaymentItem::itemId); pack != list->end())
			return &*pack;
	return nullptr;
}

bool Packs::IsOffered(const PaymentItem& pack)
{
	return !pack.IsBasket() || !ListHas(DataBase::Instance()->alreadyBuyId, pack.payId);
}

std::vector<const PaymentItem*> Packs::Baskets()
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
	if (!player.HasPack())
		player.SaveFirstPay();
	if (!pack.IsBasket())
		return GrantAward(ContentsOf(pack));
	player.SaveAlreadyBuyId(player.alreadyBuyId + ":" + std::to_string(pack.payId));
	Award award;
	player.GiveOnce("basket" + std::to_string(pack.payId), [&] { award = GrantAward(ContentsOf(pack)); });
	return award;
}
