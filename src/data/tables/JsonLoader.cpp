/*
 * Reads the data tables and turns their rows into typed records. A loading method names its table,
 * Load finds and parses the text, and Rows hands the members of a list to the Read overload for
 * the record's type, which converts column by column through Row. A mistake is thrown from the
 * depth and gathers column, row and table name on its way up to Load, which logs it. Lists are
 * changed only after the whole table has been read, so a throw leaves them as they were.
 */
#include "data/tables/JsonLoader.h"

#include "data/player/Items.h"
#include "data/save/ZipHelper.h"
#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "platform/Calendar.h"

#include <algorithm>
#include <functional>
#include <nlohmann/json.hpp>
#include <stdexcept>

using Json = nlohmann::ordered_json;

namespace {

// A column's value: numbers and texts stand for each other.
void Convert(const Json& value, std::string& field)
{
	// Lists, objects and null have no text form that a column could want, so they are refused.
	if (value.is_structured() || value.is_null())
		throw std::runtime_error("is no text");
	// A text is taken without its quotes, while a number goes through dump, so 5 becomes "5".
	field = value.is_string() ? value.get<std::string>() : value.dump();
}

void Convert(const Json& value, int& field)
{
	// By way of the text, 12 and "12" both arrive as 12.
	std::string text;
	Convert(value, text);
	const std::optional<int> number = NumberIn(text);
	if (!number)
		throw std::runtime_error("is no whole number but \"" + text + "\"");
	field = *number;
}

// One row on its way into a record. It only refers to the parsed table, so it must not outlive it,
// and `before` is null for the first row.
class Row
{
public:
	Row(const Json& json, const Json* before) : json(json), before(before) {}

	template <class T>
	Row& Read(const std::string& column, T& field)
	{
		// Columns have no defaults: a row must have each column that is read from it, even if the
		// value is empty.
		if (!json.is_object() || !json.contains(column))
			throw std::runtime_error(column + " is missing");
		try {
			Convert(json.at(column), field);
		} catch (const std::runtime_error& error) {
			// Only the column is known here. Rows adds the list and the row number, Load the
			// table.
			throw std::runtime_error(column + " " + error.what());
		}
		return *this;
	}
	// Its value must lie above that of the row before, or above 0 in the first row, by so much at most.
	Row& ReadRising(const std::string& column, int& field, int most = 9999)
	{
		// With 20 in the row before, the default limit lets 21 to 10019 pass. With a limit of 1
		// only 21 would do.
		int last = 0;
		if (before)
			Convert(before->at(column), last);
		Read(column, field);
		if (field <= last || field > last + most)
			throw std::runtime_error(column + " " + std::to_string(field) + " cannot follow " + std::to_string(last));
		return *this;
	}

private:
	const Json& json;
	const Json* before;
};

void Read(Row row, StarAward& to)
{
	// Since Id may rise by 1 at most and starts above 0, the rows must be numbered 1, 2, 3 without
	// a gap.
	row.ReadRising("Id", to.Id, 1).ReadRising("StarNum", to.StarNum).Read("itemList", to.itemList);
}

void Read(Row row, LevelAward& to)
{
	// Only LevelNum has to rise here; Id may be any whole number.
	row.Read("Id", to.Id).ReadRising("LevelNum", to.LevelNum).Read("itemList", to.itemList);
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
	// The column names count from 1 and the array from 0, so itemnum1 fills offers[0] and itemnum3
	// fills offers[2].
	for (int i = 0; i < 3; ++i) {
		std::string number = std::to_string(i + 1);
		BuyItem::Offer& offer = to.offers[i];
		row.Read("itemnum" + number, offer.num).Read("itemmoney" + number, offer.money);
		row.Read("itemactivity" + number, offer.activity).Read("itemper" + number, offer.per);
	}
}

void ExpectDate(const char* column, const std::string& date)
{
	// An empty text and "0" both pass as having no date. Anything else must be readable as one, so
	// that a typing error shows at loading.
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
	// It is enough that the word stands somewhere in idname. The number is read only to check that
	// it is one: timeend keeps its text, and whoever uses it converts it again.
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

// Reads the named list whole or throws. The pointer to the row before stays good because the
// parsed table does not change meanwhile.
template <class T>
std::vector<T> Rows(const Json& table, const char* member)
{
	if (!table.is_object() || !table.contains(member) || !table.at(member).is_array())
		throw std::runtime_error(std::string("has no list \"") + member + "\"");
	std::vector<T> rows;
	const Json* before = nullptr;
	for (const Json& row : table.at(member)) {
		try {
			// The record is added before it is filled, so if this throws, rows.size() already
			// counts the row at fault and the message numbers rows from 1.
			Read(Row(row, before), rows.emplace_back());
		} catch (const std::runtime_error& error) {
			throw std::runtime_error(
			    std::string(member) + ", row " + std::to_string(rows.size()) + ": " + error.what());
		}
		before = &row;
	}
	return rows;
}

// Adds to what is there and clears nothing, so loading the same table twice would leave its rows
// in the list twice.
template <class T>
void Append(std::vector<T>& list, const std::vector<T>& rows)
{
	list.insert(list.end(), rows.begin(), rows.end());
}

// Hands the table to its reader, which changes no list before it has read everything. The log says if it is missing.
void Load(const std::string& name, const char* missing, const std::function<void(const Json& table)>& take)
{
	// The readable table comes first, and the packed one is looked for only if that gives no text.
	std::string text = Assets::Read("tables/" + name + ".json");
	if (text.empty())
		// What cannot be unpacked is refused, as any text is that is no table.
		text = ZipHelper::GZipDecompressString(Assets::Read("DB/" + name + ".txt")).value_or("damaged");
	if (text.empty()) {
		Log::Error(missing);
		Assets::Lack("tables/" + name + ".json");
		return;
	}
	try {
		// Errors of the parser and of the readers both end in the catch below, so one bad table
		// does not keep the others from loading.
		take(Json::parse(text));
	} catch (const std::exception& error) {
		Log::Error("Table " + name + " is refused: " + error.what());
		Assets::Lack("tables/" + name + ".json");
	}
}

// For a table that is one list and needs no check beyond its rows.
template <class T>
void LoadList(const std::string& name, const char* missing, const char* member, std::vector<T>& list)
{
	Load(name, missing, [&](const Json& table) { Append(list, Rows<T>(table, member)); });
}

} // namespace

JsonLoader& JsonLoader::Instance()
{
	// Made once, at the first call. The loaders' lambdas hold `this` of the local object, which is
	// harmless because Load runs them before it returns and keeps none.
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
	LoadList("award", "!!!!!!!!!!!!Can not load award data", "StarAward", StarAwardList);
}

void JsonLoader::LoadPay()
{
	// One list in the file feeds two here, parted by typeId. A row with another typeId must still
	// be readable, but is then left out without a word.
	Load("shop2", "!!!!!!!!!!!!!!!!Can not load shop2 data", [this](const Json& table) {
		for (const PaymentItem& item : Rows<PaymentItem>(table, "PaymentItems")) {
			if (item.typeId == PaymentItem::Basket)
				PayGiftList.push_back(item);
			else if (item.typeId == PaymentItem::Coins)
				PayItemList.push_back(item);
		}
	});
}

void JsonLoader::LoadChallengeLevel()
{
	LoadList("awardlev", "!!!!!!!!!!!!!!!!!!Can not load awardlev data", "Award", ChallengeLevelAwardList);
}

void JsonLoader::LoadGuide()
{
	LoadList("anovice", "!!!!!!!!!!!!!Can not load anovice data", "Guide", GuideList);
}

void JsonLoader::LoadBuyItem()
{
	Load("shop1", "!!!!!!!!!!!!!!!!!Can not load shop1 data", [this](const Json& table) {
		// The rows are kept aside until the check is done, so one missing booster refuses the
		// whole table and BuyItemList stays as it was.
		const auto boosters = Rows<BuyItem>(table, "BuyItem");
		for (int item = ItemId::Item1; item <= ItemId::Item9; item++)
			// The sixth is not for sale.
			if (item != ItemId::Item6 && std::ranges::find(boosters, item, &BuyItem::Id) == boosters.end())
				throw std::runtime_error("BuyItem has no row for item " + std::to_string(item));
		Append(BuyItemList, boosters);
	});
}

void JsonLoader::LoadActivity()
{
	Load("updatetxt", "!!!!!!!!!!!!!!!!!Can not load updatetxt data", [this](const Json& table) {
		// All four lists are read before the first is stored. A mistake in Endless2 therefore also
		// keeps the activities out, and events never stand there without their steps.
		const auto activities = Rows<Activity>(table, "Activity");
		const auto steps = Rows<ActivityStep>(table, "ActivityInfo");
		const auto endless1 = Rows<EndlessTier>(table, "Endless1");
		const auto endless2 = Rows<EndlessTier>(table, "Endless2");
		Append(ActivityList, activities);
		// Found by the event's idname and then by the step's number. If two rows share both, the
		// later one replaces the earlier.
		for (const ActivityStep& step : steps)
			ActivityInfoList[step.id][step.idtype] = step;
		Append(Endless1ShopList, endless1);
		Append(Endless2ShopList, endless2);
	});
}

void JsonLoader::LoadHardLevel()
{
	Load("hardleveldb", "!!!!!!!!!!!!!!Can not load hardleveldb data", [this](const Json& table) {
		std::map<int, HardLevelRow> rows;
		// The map is built aside and put in place at the end, so a double Id leaves the old one
		// untouched. Unlike the lists, it is replaced and not added to, so loading again is
		// harmless.
		for (const HardLevelRow& row : Rows<HardLevelRow>(table, "Award"))
			if (!rows.emplace(row.Id, row).second)
				throw std::runtime_error("Id " + std::to_string(row.Id) + " stands there twice");
		HardLevelDict = std::move(rows);
	});
}
