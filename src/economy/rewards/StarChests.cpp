#include "economy/rewards/StarChests.h"

#include "data/player/DataBase.h"
#include "data/tables/JsonLoader.h"

StarChests StarChests::Load()
{
	DataBase& player = *DataBase::Instance();
	const StarAward* last = player.GetStarAwardUp();
	return {player.GetAllStars(), last ? last->StarNum : 0, player.GetStarAward()};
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
	DataBase::Instance()->GiveOnce(
	    "chest" + std::to_string(next->Id), [&] { award = GrantAward(ReadAward(next->itemList)); });
	StarChestOpened.Announce();
	return award;
}
