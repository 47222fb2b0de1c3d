#include "economy/events/weekly/EndlessTiers.h"

#include "data/player/DataBase.h"

#include <algorithm>
#include <array>

// The tables of the tiers have numbers of their own for these items.
static constexpr int FirstOwnId = 13;
static constexpr std::array OwnIds = {
    ItemId::LifeInfinite1, ItemId::Item7, ItemId::Item8, ItemId::Item9, ItemId::LifeInfinite2, ItemId::LifeInfinite3};

const std::vector<EndlessTier>& EndlessTiers::GetEndlessShopList()
{
	static const std::vector<EndlessTier> none;
	const int event = DataBase::Instance()->CurCollectId;
	if (event == EventProgress::RedCandyEvent)
		return JsonLoader::Instance().Endless1ShopList;
	return event == EventProgress::ButterflyEvent ? JsonLoader::Instance().Endless2ShopList : none;
}

int EndlessTiers::Count()
{
	return static_cast<int>(GetEndlessShopList().size());
}

const EndlessTier& EndlessTiers::Tier(int index)
{
	return GetEndlessShopList().at(static_cast<std::size_t>(index));
}

int EndlessTiers::Next()
{
	return std::clamp(DataBase::Instance()->EndlessGetId, 0, Count());
}

Award EndlessTiers::AwardOf(const EndlessTier& tier)
{
	Award award = ReadAward(tier.award);
	for (AwardItem& item : award) {
		if (item.id < 0 || item.id >= ItemId::Count)
			item.id = ItemId::Item1;
		else if (item.id >= FirstOwnId)
			item.id = OwnIds.at(static_cast<std::size_t>(item.id - FirstOwnId));
	}
	return award;
}

bool EndlessTiers::Claim(int tier)
{
	if (tier != Next() || tier >= Count())
		return false;
	DataBase::Instance()->EndlessGetId = tier + 1;
	DataBase::Instance()->SaveCycle();
	return true;
}
