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
	const auto pay = [&] {
		data.SaveZhuCoin(0);
		data.SavePlayerCoin(coins);
	};
	// Each piggy bank of an account has a number, so that no two computers pay it. This is the first that is left.
	for (int count = 1; !data.GiveOnce("piggy" + std::to_string(count), pay); count++) {
	}
	data.zhuCoinCurAdd = 0;
	return coins;
}
