#include "economy/events/PiggyBank.h"

#include "data/player/DataBase.h"
#include "data/settings/BaseConfig.h"

#include <algorithm>

void PiggyBank::Fill(int stars)
{
	DataBase& data = *DataBase::Instance();
	if (!data.IsZhuOpen())
		return;
	const int before = data.zhuCoin;
	data.SaveZhuCoin(before + BaseConfig::Instance()->zhu_coin_num.front() * stars);
	data.zhuCoinCurAdd = data.zhuCoin - before;
}

bool PiggyBank::CanBreak()
{
	const DataBase& data = *DataBase::Instance();
	return data.zhuCoin >= (data.HasNewLevels() ? BaseConfig::Instance()->zhu_enough : 1);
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
