#include "data/tables/JsonLoader.h"

#include "data/save/ZipHelper.h"
#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "platform/Calendar.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

using Json = nlohmann::ordered_json;

namespace {

// A column's value: numbers and texts stand for each other.
void Convert(const Json& value, std::string& field)
{
	if (value.is_structured() || value.is_null())
		throw std::runtime_error("is no text");
	field = value.is_string() ? value.get<std::string>() : value.dump();
}

void Convert(const Json& value, int& field)
{
	std::string text;
	Convert(value, text);
	const std::optional<int> number = NumberIn(text);
	if (!number)
		throw std::runtime_error("is no whole number but \"" + text + "\"");
	field = *number;
}

class Row
{
public:
	explicit Row(const Json& json) : json(json) {}

	template <class T>
	Row& Read(const std::string& column, T& field)
	{
		if (!json.is_object() || !json.contains(column))
			throw std::runtime_error(column + " is missing");
		try {
			Convert(json.at(column), field);
		} catch (const std::runtime_error& error) {
			throw std::runtime_error(column + " " + error.what());
		}
		return *this;
	}

private:
	const Json& json;
};

void Read(Row row, StarAward& to)
{
	row.Read("Id", to.Id).Read("StarNum", to.StarNum).Read("itemList", to.itemList);
}

void Read(Row row, LevelAward& to)
{
	row.Read("Id", to.Id).Read("LevelNum", to.LevelNum).Read("itemList", to.itemList);
}

void Read(Row row, PaymentItem& to)
{
	row.Read("payId", to.payId).Read("itemId", to.itemId).Read("payMoney", to.payMoney).Read("getGold", to.getGold);
	row.Read("getAddGoldPer", to.getAddGoldPer).Read("itemName", to.itemName).Read("itemList", to.itemList);
	row.Read("typeId", to.typeId);
}

void Read(Row row, Guide& to)
{
	row.Read("Id", to.Id).Read("InfoKey", to.InfoKey).Read("ItemId", to.ItemId);
}

void Read(Row row, BuyItem& to)
{
	row.Read("Id", to.Id);
	for (int i = 0; i < 3; ++i) {
		std::string number = std::to_string(i + 1);
		BuyItem::Offer& offer = to.offers[i];
		row.Read("itemnum" + number, offer.num).Read("itemmoney" + number, offer.money);
		row.Read("itemactivity" + number, offer.activity).Read("itemper" + number, offer.per);
	}
}

void ExpectDate(const char* column, const std::string& date)
{
	if (!date.empty() && date != "0" && !DateTime::ParseAny(date))
		throw std::runtime_error(std::string(column) + " is no date but \"" + date + "\"");
}

void Read(Row row, Activity& to)
{
	row.Read("id", to.id).Read("timetype", to.timetype).Read("name", to.name).Read("describe", to.describe);
	row.Read("timestart", to.timestart).Read("timeend", to.timeend).Read("award", to.award).Read("idname", to.idname);
	row.Read("timepass", to.timepass).Read("leveltype", to.leveltype).Read("levelend", to.levelend);
	ExpectDate("timestart", to.timestart);
	// What begins at a moment of the player's own has a length in place of an end.
	int seconds = 0;
	if (to.idname.find("season") != to.idname.npos || to.idname.find("register") != to.idname.npos)
		row.Read("timeend", seconds);
	else
		ExpectDate("timeend", to.timeend);
}

void Read(Row row, ActivityStep& to)
{
	row.Read("id", to.id).Read("idtype", to.idtype).Read("gettime", to.gettime).Read("type1", to.type1);
	row.Read("condition1", to.condition1).Read("type2", to.type2).Read("condition2", to.condition2);
	row.Read("award", to.award).Read("award2", to.award2);
}

void Read(Row row, EndlessTier& to)
{
	row.Read("id", to.id).Read("type", to.type).Read("award", to.award).Read("buyid", to.buyid);
	row.Read("buyname", to.buyname);
}

void Read(Row row, HardLevelRow& to)
{
	row.Read("Id", to.Id).Read("OpenLevel", to.OpenLevel).Read("Number", to.Number).Read("NumberB", to.NumberB);
	row.Read("LevelList", to.LevelList).Read("Award", to.Award).Read("BoxType", to.BoxType);
}

void ExpectRise(const char* column, int before, int value, int most = 9999)
{
	if (value <= before || value > before + most)
		throw std::runtime_error(
		    std::string(column) + " " + std::to_string(value) + " cannot follow " + std::to_string(before));
}

// What a row must be after the one before it. Before the first one stands an empty one.
void Compare(const StarAward& before, const StarAward& row)
{
	ExpectRise("Id", before.Id, row.Id, 1);
	ExpectRise("StarNum", before.StarNum, row.StarNum);
}

void Compare(const LevelAward& before, const LevelAward& row)
{
	ExpectRise("LevelNum", before.LevelNum, row.LevelNum);
}

template <class T>
void Compare(const T& /*before*/, const T& /*row*/)
{}

template <class T>
std::vector<T> Rows(const Json& table, const char* member)
{
	if (!table.is_object() || !table.contains(member) || !table.at(member).is_array())
		throw std::runtime_error(std::string("has no list \"") + member + "\"");
	std::vector<T> rows;
	for (const Json& row : table.at(member)) {
		try {
			const T before = rows.empty() ? T() : rows.back();
			Read(Row(row), rows.emplace_back());
			Compare(before, rows.back());
		} catch (const std::runtime_error& error) {
			throw std::runtime_error(
			    std::string(member) + ", row " + std::to_string(rows.size()) + ": " + error.what());
		}
	}
	return rows;
}

template <class T>
void Append(std::vector<T>& list, std::vector<T> rows)
{
	list.insert(list.end(), std::make_move_iterator(rows.begin()), std::make_move_iterator(rows.end()));
}

// Hands the table to its reader, which changes no list before it has read everything. The log says if it
// is missing.
template <class Take>
void Load(const std::string& name, const char* missing, Take take)
{
	std::string text = Assets::Read("tables/" + name + ".json");
	if (text.empty())
		text = ZipHelper::GZipDecompressString(Assets::Read("DB/" + name + ".txt")).value_or("damaged");
	if (text.empty()) {
		Log::Error(missing);
		Assets::Lack("tables/" + name + ".json");
		return;
	}
	try {
		take(Json::parse(text));
	} catch (const std::exception& error) {
		Log::Error("Table " + name + " is refused: " + error.what());
		Assets::Lack("tables/" + name + ".json");
	}
}

} // namespace

JsonLoader& JsonLoader::Instance()
{
	static JsonLoader tables = [] {
		JsonLoader loaded;
		loaded.Init();
		return loaded;
	}();
	return tables;
}

void JsonLoader::Init()
{
	LoadStarAward();
	LoadPay();
	LoadChallengeLevel();
	LoadGuide();
	LoadBuyItem();
	LoadActivity();
}

void JsonLoader::LoadStarAward()
{
	Load("award", "!!!!!!!!!!!!Can not load award data",
	    [this](const Json& table) { Append(StarAwardList, Rows<StarAward>(table, "StarAward")); });
}

void JsonLoader::LoadPay()
{
	Load("shop2", "!!!!!!!!!!!!!!!!Can not load shop2 data", [this](const Json& table) {
		for (PaymentItem& item : Rows<PaymentItem>(table, "PaymentItems")) {
			if (item.typeId == 1)
				PayGiftList.push_back(std::move(item));
			else if (item.typeId == 2)
				PayItemList.push_back(std::move(item));
		}
	});
}

void JsonLoader::LoadChallengeLevel()
{
	Load("awardlev", "!!!!!!!!!!!!!!!!!!Can not load awardlev data",
	    [this](const Json& table) { Append(ChallengeLevelAwardList, Rows<LevelAward>(table, "Award")); });
}

void JsonLoader::LoadGuide()
{
	Load("anovice", "!!!!!!!!!!!!!Can not load anovice data",
	    [this](const Json& table) { Append(GuideList, Rows<Guide>(table, "Guide")); });
}

void JsonLoader::LoadBuyItem()
{
	Load("shop1", "!!!!!!!!!!!!!!!!!Can not load shop1 data",
	    [this](const Json& table) { Append(BuyItemList, Rows<BuyItem>(table, "BuyItem")); });
}

void JsonLoader::LoadActivity()
{
	Load("updatetxt", "!!!!!!!!!!!!!!!!!Can not load updatetxt data", [this](const Json& table) {
		auto activities = Rows<Activity>(table, "Activity");
		auto steps = Rows<ActivityStep>(table, "ActivityInfo");
		auto endless1 = Rows<EndlessTier>(table, "Endless1");
		auto endless2 = Rows<EndlessTier>(table, "Endless2");
		Append(ActivityList, std::move(activities));
		for (ActivityStep& step : steps)
			ActivityInfoList[step.id][step.idtype] = step;
		Append(Endless1ShopList, std::move(endless1));
		Append(Endless2ShopList, std::move(endless2));
	});
}

void JsonLoader::LoadHardLevel()
{
	Load("hardleveldb", "!!!!!!!!!!!!!!Can not load hardleveldb data", [this](const Json& table) {
		std::map<int, HardLevelRow> rows;
		for (HardLevelRow& row : Rows<HardLevelRow>(table, "Award"))
			if (int id = row.Id; !rows.emplace(id, std::move(row)).second)
				throw std::runtime_error("Id " + std::to_string(id) + " stands there twice");
		HardLevelDict = std::move(rows);
	});
}
