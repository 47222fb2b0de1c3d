#include "economy/rewards/PageGifts.h"

#include "data/player/DataBase.h"
#include "data/save/GameUtil.h"
#include "data/tables/JsonLoader.h"
#include "engine/core/Number.h"

#include <algorithm>

static const std::string& Won()
{
	return DataBase::Instance()->wonLevelGifts;
}

static void Note(int level)
{
	if (const std::string& won = Won(); !ListHas(won, level))
		DataBase::Instance()->SaveWonLevelGifts(won + (won.empty() ? "" : ":") + std::to_string(level));
}

Award PageGifts::Of(int level)
{
	const LevelAward* row = DataBase::Instance()->GetChallengeLevelAward(level);
	if (!row)
		return {};
	// One that cannot be read whole is not given in part.
	Award things = ReadAward(row->itemList);
	return std::ssize(things) > std::ranges::count(row->itemList, ':') ? things : Award();
}

bool PageGifts::BringsTurn(int level)
{
	return std::ranges::count(DataBase::Instance()->AwardLevelList, level) > 0;
}

void PageGifts::Win(int level)
{
	if (!Of(level).empty())
		Note(level);
	if (BringsTurn(level + 1))
		Note(level + 1);
}

bool PageGifts::IsWaiting(int level)
{
	return ListHas(Won(), level) && !DataBase::Instance()->GetLevelAwardStatistics(level);
}

bool PageGifts::IsLeft(int level)
{
	const int opened = DataBase::Instance()->openedLevel;
	return IsWaiting(level) || (level > opened && BringsTurn(level)) || (level >= opened && !Of(level).empty());
}

std::vector<int> PageGifts::Waiting()
{
	std::vector<int> levels;
	for (const std::string_view level : GameUtil::Split(Won(), ':'))
		if (const int number = NumberIn(level).value_or(0); IsWaiting(number))
			levels.push_back(number);
	return levels;
}

Award PageGifts::Take(int level)
{
	const Award things = Of(level);
	if (things.empty() || !IsWaiting(level))
		return {};
	DataBase::Instance()->SaveLevelAwardStatistics(level);
	Award award;
	DataBase::Instance()->GiveOnce("road" + std::to_string(level), [&] { award = GrantAward(things); });
	return award;
}

bool PageGifts::HasTurn()
{
	return std::ranges::any_of(Waiting(), BringsTurn);
}

bool PageGifts::TakeTurn()
{
	const std::vector<int> levels = Waiting();
	const auto turn = std::ranges::find_if(levels, BringsTurn);
	if (turn == levels.end())
		return false;
	DataBase::Instance()->SaveLevelAwardStatistics(*turn);
	return true;
}
