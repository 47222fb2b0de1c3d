#pragma once

// The player: what they own and have reached, and the rules by which it changes. Every change goes to the field and the
// preferences, and is counted for the page in the cloud, which follows by itself (PageWriter). What changes within
// one frame is stored together, so a purchase never loses only its coins. In the running game this is
// DataBase::Instance().

#include "data/player/EventProgress.h"
#include "data/player/HardLevel.h"
#include "data/player/Items.h"
#include "data/player/Profile.h"
#include "data/player/ScoreManager.h"
#include "data/save/Pages.h"
#include "platform/Cloud.h"

#include <array>
#include <functional>
#include <string>
#include <vector>

class Settings;
struct BuyItem;
struct LevelAward;
struct StarAward;

class Player : public Profile, public EventProgress
{
public:
	explicit Player(Settings& settings) : settings(settings) {}
	virtual ~Player() = default;
	Player(const Player&) = delete;
	Player& operator=(const Player&) = delete;

	// ---- Items and coins ----

	static constexpr int zhuCoinMax = 520;

	// The one way to give or take items. False if nothing changes: one is taken from an empty stock, or a life while
	// lives are endless.
	bool ItemsUpdate(int item, int count);
	// By item number, Item1 to Item9.
	int Stock(int item) const;
	void SaveStock(int item, int count);
	// Adds, or takes when below zero; whoever spends has looked at the balance before.
	void SavePlayerCoin(int coins);
	void SaveZhuCoin(int coins);

	// ---- Companions ----

	static constexpr std::array FriendListAll = {0, 1, 2, 3, 10, 11, 12, 13, 20, 21, 23};
	// The opened levels from which the first three come along. The fourth comes with the first pack of the shop.
	static constexpr std::array FriendLevels = {1, 10, 20};
	static constexpr int ShopFriend = 3;

	// Who can come along, and who is still to be won. What changes that updates both.
	std::vector<int> FriendListOpen;
	std::vector<int> FriendListLock;
	std::vector<int> friendsOpenedList; // those won as a reward

	bool IsFriendOpen(int id) const;
	void SaveFriendsOpenedId(int id);
	void UpdateFriendList();

	// ---- Levels ----

	// Passing these levels unlocks the items chosen before a level.
	static constexpr std::array BeginBoosterUnlockLevels = {10, 18, 24};
	static constexpr int CoinsForThreeStars = 5;

	ScoreManager scores;
	std::vector<int> levelawardStatistics; // levels whose award was taken
	HardLevels hardLevels;

	int GetLevelStar(int level) const { return scores.GetLevelStars(level); }
	int GetLevelScore(int level) const { return scores.GetBestScore(level); }
	int GetAllStars() const;
	// Won, but not with all three.
	std::vector<int> LevelsThatLackStars() const;
	// The best of each is kept.
	void SaveLevelStatistics(int level, int score, int stars);
	void SaveOpendedLevel(int level);
	void SaveLevelAwardStatistics(int level);
	bool GetLevelAwardStatistics(int level) const;
	void SaveHardLevelData();

	// ---- Single values of the profile ----

	void SaveFirstLoading(int number) { Save(&Profile::firstLoading, number); }
	void SaveStartAwardId(int id) { Save(&Profile::startAwardId, id); }
	// One of the shop's packs was taken.
	bool HasPack() const { return firstPay != 0; }
	void SaveFirstPay();
	void SaveBuffWining(int wins) { Save(&Profile::BuffWining, wins); }
	void SaveActivityIds(const std::string& ids) { Save(&Profile::activityIds, ids); }
	void SaveWonLevelGifts(const std::string& levels) { Save(&Profile::wonLevelGifts, levels); }
	void SaveAlreadyBuyId(const std::string& ids) { Save(&Profile::alreadyBuyId, ids); }
	void SaveSeasonIds(const std::string& ids) { Save(&Profile::seasonIds, ids); }

	// ---- Rows of the data tables that fit this player; none if there is none ----

	const StarAward* GetStarAward() const;
	const StarAward* GetStarAwardUp() const;
	int GetStarAwardNum(int haveNum, int getStarNum) const;
	const LevelAward* GetChallengeLevelAward(int level) const;
	const BuyItem* GetBuyItemInfo(int item) const;

	// ---- On this device (PlayerSave.cpp) ----

	// The form of saved games that this version writes.
	static constexpr int FileVersion = 4;

	void LoadGameDataNew();
	// How that went: "", "update_ok" or "update_version". Offered.
	std::string FileVersionType;
	int FileVersionCur = 1;
	// Another player's turn. What the one who goes leaves behind is there again when they come back.
	virtual void TakeTurns(const std::string& from, const std::string& to);

	// ---- In the cloud (PlayerCloud.cpp) ----

	// The account; while the id is empty nothing is written there.
	std::string UserId;
	std::string UserName;

	// Something has changed that stands in the cloud. Whoever changes a value without its Save operation says so.
	void Changed();
	bool pageIsDue = false;
	// What this computer has to say of the account's game, as of now.
	Cloud::Text PageAndCopy() const;
	// The game becomes what all pages and copies say together. Nothing may show it meanwhile.
	void Join(const std::vector<CloudCopy>& copies);
	// Takes note of the pages, and leaves the game as it is.
	void Remember(const std::vector<CloudCopy>& copies);
	// What an account gets only once. False if it has had it, and then nothing is given.
	bool GiveOnce(const std::string& gift, const std::function<void()>& give);
	bool HasHad(const std::string& gift) const { return pages.HasGift(gift); }
	// The whole state as text: with the packed profile only, or as earlier versions read it in the cloud.
	std::string PrepareDataBase(bool forCloud) const; // offered
	std::string GameInfoDataString() const;

	// ---- Offered: the stocks by their names ----

	int GetSingleBreaker() const { return Stock(ItemId::Item1); }
	int GetRowBreaker() const { return Stock(ItemId::Item2); }
	int GetColumnBreaker() const { return Stock(ItemId::Item3); }
	int GetRainbowBreaker() const { return Stock(ItemId::Item4); }
	int GetFiveMoves() const { return Stock(ItemId::Item5); }
	int GetOvenBreaker() const { return Stock(ItemId::Item6); }
	void SaveSingleBreaker(int count) { SaveStock(ItemId::Item1, count); }
	void SaveRowBreaker(int count) { SaveStock(ItemId::Item2, count); }
	void SaveColumnBreaker(int count) { SaveStock(ItemId::Item3, count); }
	void SaveRainbowBreaker(int count) { SaveStock(ItemId::Item4, count); }
	void SaveFiveMoves(int count) { SaveStock(ItemId::Item5, count); }
	void SaveOvenBreaker(int count) { SaveStock(ItemId::Item6, count); }
	int GetBeginChooseOne() const { return beginEffectOne; }
	int GetBeginChooseTwo() const { return beginEffectTwo; }
	int GetBeginChooseThree() const { return beginEffectThree; }
	void SaveBeginOne(int count) { SaveStock(ItemId::Item7, count); }
	void SaveBeginTwo(int count) { SaveStock(ItemId::Item8, count); }
	void SaveBeginThree(int count) { SaveStock(ItemId::Item9, count); }

private:
	bool GrantStock(int item, int count);
	template <class Value>
	void Save(Value Profile::*field, const Value& value)
	{
		this->*field = value;
		Store(FieldOf(field));
		Changed();
	}
	void Store(const Field& field) const;
	void LoadStored();
	void LoadOldFiles();
	// False if it cannot be read.
	bool ApplyOldFile(const char* name);
	void Apply(const SavedGame& save);
	void ReadHardLevels();
	Cloud::Text Copy() const;
	// 1 under this key: the companion was won.
	static std::string FriendKey(int id) { return "friend" + std::to_string(id); }

	Settings& settings;
	Pages pages;
};
