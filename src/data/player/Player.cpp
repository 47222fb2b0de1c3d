/*
 * Applies the rules by which a player's values change. Single values pass through Save, which sets
 * the member, writes its preference by way of the profile's table and calls Changed. Stocks get
 * there from ItemsUpdate by GrantStock and SaveStock, which also announces the difference. The
 * lists of open and locked companions are derived from the opened level, the pack and the rewards,
 * so UpdateFriendList must follow a change of these. The lookups in the data tables give null when
 * no row fits.
 */
#include "data/player/Player.h"

#include "data/player/Amount.h"
#include "data/player/Counters.h"
#include "data/reports/Reports.h"
#include "data/save/SavedGame.h"
#include "data/settings/Keys.h"
#include "data/settings/Settings.h"
#include "data/tables/JsonLoader.h"
#include "engine/core/Log.h"
#include "platform/Device.h"

#include <algorithm>

// Indexed by item number, so the order must be that of Item1 to Item9, and Stock and SaveStock may
// only be called with these.
static constexpr int Profile::*Stocks[] = {&Profile::singleBreaker, &Profile::rowBreaker, &Profile::columnBreaker,
    &Profile::rainbowBreaker, &Profile::fiveMoves, &Profile::ovenBreaker, &Profile::beginEffectOne,
    &Profile::beginEffectTwo, &Profile::beginEffectThree};

static bool Contains(const std::vector<int>& list, int number)
{
	return std::ranges::find(list, number) != list.end();
}

void Player::Store(const Field& field) const
{
	if (field.number)
		Device::Get().preferences.SetInt(field.key, this->*field.number);
	else
		Device::Get().preferences.SetText(field.key, this->*field.text);
}

int Player::Stock(int item) const
{
	return this->*Stocks[item];
}

void Player::SaveStock(int item, int count)
{
	const int before = Stock(item);
	if (count < before)
		AnalyticsSendUse(item);
	Save(Stocks[item], SoundAmount(count));
	// Tells what was really stored after SoundAmount, which need not be what was asked for.
	ItemChanged.Announce(item, Stock(item) - before);
}

void Player::SavePlayerCoin(int coins)
{
	// The balance stops at zero: 30 coins and a change of -50 leave 0.
	const long sum = std::max(long(playerCoin) + coins, 0L);
	// A purse that has run over shows nines only.
	Save(&Profile::playerCoin, sum > MostOfAnything ? MostOfAnything - 1 : int(sum));
	if (coins > 0)
		LogEvent_EarnVirtual(coins);
	ItemChanged.Announce(ItemId::Gold, coins);
}

bool Player::ItemsUpdate(int item, int count)
{
	// Coins and stocks announce their change themselves, so their cases return at once. The others
	// break to the announcement at the end.
	switch (item) {
	case ItemId::Gold:
		SavePlayerCoin(count);
		return true;
	case ItemId::Life:
		if (!settings.ChangeLife(count))
			return false;
		break;
	case ItemId::LifeInfinite1:
	case ItemId::LifeInfinite2:
		settings.AddInfinite(count * 3600.0);
		break;
	case ItemId::LifeInfinite3:
		settings.AddInfinite(count * 60.0);
		break;
	case ItemId::DoubleBuff:
		settings.AddItem18EndTime(count);
		break;
	default:
		// Extra moves have no stock, so they end here with false, as does a number that is no
		// item.
		return item >= ItemId::Item1 && item <= ItemId::Item9 && GrantStock(item, count);
	}
	ItemChanged.Announce(item, count);
	return true;
}

bool Player::GrantStock(int item, int count)
{
	if (count == -1 && Stock(item) == 0)
		return false;
	SaveStock(item, Stock(item) + count);
	// The statistics know this one by two reports.
	if (item == ItemId::Item8 && count == -1)
		AnalyticsSendUse(item);
	return true;
}

void Player::SaveOpendedLevel(int level)
{
	// Saved first, because UpdateFriendList reads openedLevel.
	Save(&Profile::openedLevel, level);
	UpdateFriendList();
	// A friend who joins here comes along, until the player chooses another.
	const auto joins = std::ranges::find(FriendLevels, level);
	// The place in FriendLevels is also the companion's id: level 10 stands at 1, so 1 is stored
	// under both keys.
	if (joins != FriendLevels.end())
		for (const char* choice : {Keys::energy_ball_choose, Keys::string_friend_id})
			Device::Get().preferences.SetInt(choice, static_cast<int>(joins - FriendLevels.begin()));
}

void Player::SaveFirstPay()
{
	Save(&Profile::firstPay, 1);
	UpdateFriendList();
}

void Player::SaveZhuCoin(int coins)
{
	// The number given is the new total, not an addition: 530 is stored as 520.
	Save(&Profile::zhuCoin, std::min(coins, zhuCoinMax));
}

void Player::UpdateFriendList()
{
	FriendListOpen.clear();
	FriendListLock.clear();
	// Ids below ShopFriend go by level and need an entry in FriendLevels, or at() throws.
	// ShopFriend goes by the pack, and higher ids by the rewards won.
	const auto isOpen = [this](int id) {
		if (id < ShopFriend)
			return openedLevel >= FriendLevels.at(std::size_t(id));
		return id == ShopFriend ? HasPack() : Contains(friendsOpenedList, id);
	};
	for (int id : FriendListAll)
		(isOpen(id) ? FriendListOpen : FriendListLock).push_back(id);
}

bool Player::IsFriendOpen(int id) const
{
	return Contains(FriendListOpen, id);
}

void Player::SaveFriendsOpenedId(int id)
{
	Device::Get().preferences.SetInt(FriendKey(id), 1);
	if (!Contains(friendsOpenedList, id))
		friendsOpenedList.push_back(id);
	Changed();
	UpdateFriendList();
}

int Player::GetAllStars() const
{
	int stars = 0;
	// Levels beyond LastRecord count as three stars each, so without this bound an opened level of
	// 2005 would add 15 stars that nobody won.
	for (int level = 1; level <= std::min(openedLevel, ScoreManager::LastRecord); ++level)
		stars += GetLevelStar(level);
	return stars;
}

std::vector<int> Player::LevelsThatLackStars() const
{
	std::vector<int> levels;
	// Nobody passes the last one: it has stars and is still the newest.
	for (int level = 1; level <= openedLevel; level++)
		if (const int stars = GetLevelStar(level); stars == 1 || stars == 2)
			levels.push_back(level);
	return levels;
}

void Player::SaveLevelStatistics(int level, int score, int stars)
{
	// Score and stars improve separately: after 900 points with 3 stars, a try with 1200 points
	// and 2 stars leaves 1200 and 3. ScoreManager does not call Changed, so it is done here.
	const bool betterScore = score > scores.GetBestScore(level), moreStars = stars > scores.GetLevelStars(level);
	if (betterScore || moreStars)
		Changed();
	if (betterScore)
		scores.SetLevelScore(level, score);
	if (moreStars)
		scores.SetLevelStars(level, stars);
}

void Player::SaveLevelAwardStatistics(int level)
{
	if (GetLevelAwardStatistics(level))
		return;
	levelawardStatistics.push_back(level);
	Device::Get().preferences.SetText(Keys::levelaward_statistics, SavedGame::ListText(levelawardStatistics));
	Changed();
}

bool Player::GetLevelAwardStatistics(int level) const
{
	return Contains(levelawardStatistics, level);
}

void Player::ReadHardLevels()
{
	if (hardLevels.Read(hardLevelData))
		SaveHardLevelData();
}

void Player::SaveHardLevelData()
{
	// Whoever changes hardLevels must call this, as the text in the profile does not follow by
	// itself.
	Save(&Profile::hardLevelData, hardLevels.Text());
	Log::Info("hardLevelData:" + hardLevelData);
}

template <class Row>
static const Row* FindRow(const std::vector<Row>& rows, int Row::*column, int value)
{
	// The first match wins. The pointer leads into the table's own list, so it must not be kept
	// while that list changes.
	auto found = std::ranges::find(rows, value, column);
	return found == rows.end() ? nullptr : &*found;
}

const StarAward* Player::GetStarAward() const
{
	// startAwardId is the last chest opened, so after 4 this looks for row 5, and after the last
	// row finds none.
	return FindRow(JsonLoader::Instance().StarAwardList, &StarAward::Id, startAwardId + 1);
}

const StarAward* Player::GetStarAwardUp() const
{
	return FindRow(JsonLoader::Instance().StarAwardList, &StarAward::Id, startAwardId);
}

int Player::GetStarAwardNum(int haveNum, int getStarNum) const
{
	// Both ends count: with chests at 20, 40 and 60 stars, haveNum 45 and getStarNum 20 give 2.
	return int(std::ranges::count_if(JsonLoader::Instance().StarAwardList,
	    [=](const StarAward& award) { return award.StarNum >= getStarNum && award.StarNum <= haveNum; }));
}

const LevelAward* Player::GetChallengeLevelAward(int level) const
{
	return FindRow(JsonLoader::Instance().ChallengeLevelAwardList, &LevelAward::LevelNum, level);
}

const BuyItem* Player::GetBuyItemInfo(int item) const
{
	return FindRow(JsonLoader::Instance().BuyItemList, &BuyItem::Id, item);
}
