#include "economy/rewards/StarChests.h"

#include "data/player/DataBase.h"
#include "data/tables/JsonLoader.h"

#include <algorithm>

static std::string GiftOf(const StarAward& chest)
{
	return "chest" + std::to_string(chest.Id);
}

StarChests StarChests::Load()
{
	const DataBase& player = *DataBase::Instance();
	const StarAward* last = player.GetStarAwardUp();
	StarChests chests{player.GetAllStars(), last ? last->StarNum : 0, player.GetStarAward()};
	// Another computer of this player may have opened some since this one began.
	const std::vector<StarAward>& all = JsonLoader::Instance().StarAwardList;
	while (chests.CanOpen() && player.HasHad(GiftOf(*chests.next))) {
		chests.base = chests.next->StarNum;
		const auto after = std::ranges::find(all, chests.next->Id + 1, &StarAward::Id);
		chests.next = after == all.end() ? nullptr : &*after;
	}
	return chests;
}

int StarChests::Span() const
{
	return next ? next->StarNum - base : 0;
}

Award StarChests::Open() const
{
	if (!CanOpen())
		return {};
	DataBase::Instance()->SaveStartAwardId(next->Id);
	Award award;
	DataBase::Instance()->GiveOnce(GiftOf(*next), [&] { award = GrantAward(ReadAward(next->itemList)); });
	StarChestOpened.Announce();
	return award;
}
