#include "economy/rewards/PageGifts.h"

#include "data/player/DataBase.h"
#include "data/settings/Keys.h"
#include "data/tables/JsonLoader.h"
#include "platform/Device.h"

#include <algorithm>

Award PageGifts::Of(int level)
{
	const LevelAward* row = DataBase::Instance()->GetChallengeLevelAward(level);
	return row ? ReadAward(row->itemList) : Award();
}

bool PageGifts::IsLeft(int level)
{
	const LevelAward* row = DataBase::Instance()->GetChallengeLevelAward(level);
	if (!row || Device::Get().preferences.GetInt(Keys::string_challengeawardid) >= row->Id)
		return false;
	// One that cannot be read whole is not given in part.
	return std::ssize(Of(level)) > std::ranges::count(row->itemList, ':');
}

Award PageGifts::Take(int level)
{
	if (!IsLeft(level))
		return {};
	const int id = DataBase::Instance()->GetChallengeLevelAward(level)->Id;
	Device::Get().preferences.SetInt(Keys::string_challengeawardid, id);
	return GrantAward(Of(level));
}
