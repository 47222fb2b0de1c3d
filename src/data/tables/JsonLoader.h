#pragma once

// The data tables: star chests, shop offers, live events and their steps. Their readable source lies in
// resources/tables, whose README says what each column means; a release may carry them packed instead. A table is taken
// whole or not at all: a wrong one is reported with its name and row, and its list stays empty.

#include <map>
#include <string>
#include <vector>

// Award texts list items as "id#count", joined by ":".

struct StarAward
{
	int Id = 0;
	int StarNum = 0;
	std::string itemList;
};

struct LevelAward
{
	int Id = 0;
	int LevelNum = 0;
	std::string itemList;
};

struct PaymentItem
{
	int payId = 0;
	std::string itemId;
	std::string payMoney;
	int getGold = 0;
	int getAddGoldPer = 0;
	std::string itemName;
	std::string itemList;
	static constexpr int Basket = 1, Coins = 2;
	int typeId = 0;

	bool IsBasket() const { return typeId == Basket; }
};

struct Guide
{
	std::string Id;
	std::string InfoKey;
	int ItemId = 0;
};

// A booster's three offers: so many for so many coins.
struct BuyItem
{
	struct Offer
	{
		int num = 0;
		int money = 0;
		int activity = 0;
		int per = 0;
	};
	int Id = 0;
	Offer offers[3];
};

struct Activity
{
	int id = 0;
	std::string timetype;
	std::string name;
	std::string describe;
	std::string timestart;
	std::string timeend;
	std::string award;
	std::string idname;
	std::string timepass;
	std::string leveltype;
	std::string levelend;
};

struct ActivityStep
{
	std::string id; // the event's idname
	int idtype = 0; // number of the step
	int gettime = 0;
	int type1 = 0;
	int condition1 = 0;
	int type2 = 0;
	int condition2 = 0;
	std::string award;
	std::string award2;
};

struct EndlessTier
{
	int id = 0;
	std::string type;
	std::string award;
	std::string buyid;
	std::string buyname;
};

struct HardLevelRow
{
	int Id = 0;
	int OpenLevel = 0;
	std::string Number;
	std::string NumberB;
	std::string LevelList;
	std::string Award;
	int BoxType = 0;
};

class JsonLoader
{
public:
	// The game's own tables, read at the first request.
	static JsonLoader& Instance();

	void Init();
	void LoadStarAward();
	void LoadPay();
	void LoadChallengeLevel();
	void LoadGuide();
	void LoadBuyItem();
	void LoadActivity();
	// Not part of Init: hard levels are switched off.
	void LoadHardLevel(); // offered

	std::vector<StarAward> StarAwardList;
	std::vector<PaymentItem> PayGiftList;
	std::vector<PaymentItem> PayItemList;
	std::vector<LevelAward> ChallengeLevelAwardList;
	std::vector<Guide> GuideList; // offered
	std::vector<BuyItem> BuyItemList;
	std::vector<Activity> ActivityList;
	std::map<std::string, std::map<int, ActivityStep>> ActivityInfoList;
	std::vector<EndlessTier> Endless1ShopList;
	std::vector<EndlessTier> Endless2ShopList;
	std::map<int, HardLevelRow> HardLevelDict;

	// For a release: packs the texts of all languages, all tables, or any one file of the assets.
	static void LoadText();
	static void LoadText2();
	static bool LoadTextChange(const std::string& source, const std::string& target);
};
