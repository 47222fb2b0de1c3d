#include "economy/rewards/StarChests.h"

#include "data/player/DataBase.h"
#include "data/tables/JsonLoader.h"

static std::string GiftOf(const StarAward& chest)
{
	return "chest" + std::to_string(chest.Id);
}

StarChests StarChests::Load()
{
	DataBase& player = *DataBase::Instance();
	const StarAward* last = player.GetStarAwardUp();
	const StarChests chests{player.GetAllStars(), last ? last->StarNum : 0, player.GetStarAward()};
	if (!chests.CanOpen() || !player.HasHad(GiftOf(*chests.next)))
		return chests;
	// Another computer of this player has opened it since this one began.
	player.SaveStartAwardId(chests.next->Id);
	StarChestOpened.Announce();
	return Load();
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
