#include "economy/events/PiggyBank.h"

#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"

#include <algorithm>

void PiggyBank::Fill(int stars)
{
	DataBase& data = *DataBase::Instance();
	const Tuning& tuning = *BaseConfig::Instance();
	if (!data.IsZhuOpen() || data.zhuCoin >= tuning.zhu_coin_list.back())
		return;
	data.zhuCoinCurAdd = tuning.zhu_coin_num.front() * stars;
	data.SaveZhuCoin(std::max(data.zhuCoin, 0) + data.zhuCoinCurAdd);
}

bool PiggyBank::CanBreak()
{
	return DataBase::Instance()->zhuCoin >= BaseConfig::Instance()->zhu_coin_list[1];
}

int PiggyBank::Break()
{
	if (!CanBreak())
		return 0;
	DataBase& data = *DataBase::Instance();
	const int coins = std::min(data.zhuCoin, Player::zhuCoinMax);
	data.SaveZhuCoin(0);
	data.zhuCoinCurAdd = 0;
	data.SavePlayerCoin(coins);
	return coins;
}
