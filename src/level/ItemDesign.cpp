#include "level/ItemDesign.h"

#include "data/tables/TableRow.h"
#include "level/CellCode.h"
#include "level/Expect.h"
#include "level/GoalKind.h"

static std::map<std::string, ItemDesign, std::less<>> knownItems;

// The goal that a template names, once; a row says what it gives only if that is something else.
static std::map<std::string, int> Marked(const Template& made)
{
	const Json written = made ? made.Written() : Json();
	const Json::json_pointer goal("/components/CollectItemController/ObstacleName");
	return written.contains(goal) ? std::map<std::string, int>{{written[goal], 1}} : std::map<std::string, int>();
}

static ItemDesign ReadItem(TableRow& row)
{
	ItemDesign item{.name = row.name};
	if (const std::string made = row.Get<std::string>("template"); !made.empty()) {
		item.made = Template("UI/Play/Blocks/" + made);
		Expect(item.made.Exists(), "there is no template \"" + item.made.Path() + "\"");
	}
	item.oneOf = row.Get("oneOf", item.oneOf);
	item.isDirt = row.Get<std::string>("piece") == "dirt";
	Expect(item.made || item.isDirt || !item.oneOf.empty(), "nothing says what is made");
	item.colors = row.Get("colors", item.colors);
	item.color = row.Get("color", item.color);
	if (!item.color.empty() && item.color != "any")
		item.colors.push_back(item.color);
	for (const std::string& color : item.colors)
		ExpectColor(color);
	item.target = row.Get("target", item.target);
	Expect(item.target.empty() || GoalKind::Find(item.target), "there is no goal \"" + item.target + "\"");
	item.under = row.Get("under", item.under);
	Expect(item.under.empty() || item.under == "Chain" || item.under == "ChainLock",
	    "nothing lies under a \"" + item.under + "\"");
	item.lives = row.Get("lives", item.lives);
	item.leaves = row.Get("leaves", item.leaves);
	const auto size = row.Get<std::vector<int>>("size", {1, 1});
	Expect(size.size() == 2 && size[0] > 0 && size[1] > 0, "a size is columns and rows");
	item.columns = size[0];
	item.rows = size[1];
	item.isOnTop = row.Get("top", false);
	for (const auto& [goal, count] : row.Get("gives", Marked(item.made))) {
		Expect(GoalKind::Find(goal), "it counts for \"" + goal + "\", and there is no such goal");
		item.gives[goal] = count;
	}
	item.isHolding = row.Get("holds", false);
	if (row.Find("code"))
		item.code = row.Get("code", 1);
	return item;
}

void ItemDesign::ReadTable()
{
	knownItems.clear();
	TableRow::ForEach("items", [](TableRow& row) { knownItems[row.name] = ReadItem(row); });
	Expect(!knownItems.empty(), "The game cannot go on: tables/items.json is empty");
}

const std::map<std::string, ItemDesign, std::less<>>& ItemDesign::All()
{
	return knownItems;
}

const ItemDesign* ItemDesign::Find(std::string_view name)
{
	if (knownItems.empty())
		CellCode::ReadTables();
	const auto found = knownItems.find(name);
	return found == knownItems.end() ? nullptr : &found->second;
}
