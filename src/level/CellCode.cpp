#include "level/CellCode.h"

#include "data/tables/TableRow.h"
#include "level/GoalKind.h"
#include "level/Match.h"
#include "pieces/Colors.h"

#include <charconv>
#include <map>

template <>
struct EnumNames<CellCode::Kind>
{
	static const std::map<std::string, CellCode::Kind>& Names()
	{
		static const std::map<std::string, CellCode::Kind> names = {{"no cell", CellCode::NoCell},
		    {"gap", CellCode::Gap}, {"empty", CellCode::Empty}, {"filler", CellCode::Filler},
		    {"torch", CellCode::Torch}, {"puzzle tile", CellCode::PuzzleTile}, {"teleporter", CellCode::Teleporter}};
		return names;
	}
};

namespace {

// Far more than there are, and little enough to keep a place for each.
constexpr int LowestCode = -1000;
constexpr int HighestCode = 99999;

struct Tables
{
	std::map<std::string, ItemDesign, std::less<>> items;
	std::map<int, CellCode> cells;
};

const CellCode unknown;

Tables& Known()
{
	static Tables tables;
	return tables;
}

void Expect(bool isSo, const std::string& otherwise)
{
	if (!isSo)
		throw std::runtime_error(otherwise);
}

void ExpectColor(const std::string& color)
{
	Expect(Colors::Index(Colors::Pool, color) >= 0, "there is no colour \"" + color + "\"");
}

// The goal that a template names, once; a row says what it gives only if that is something else.
std::map<std::string, int> Marked(const Template& made)
{
	const Json written = made ? made.Written() : Json();
	const Json::json_pointer goal("/components/CollectItemController/ObstacleName");
	return written.contains(goal) ? std::map<std::string, int>{{written[goal], 1}} : std::map<std::string, int>();
}

ItemDesign ReadItem(TableRow& row)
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
	if (const Json* code = row.Find("code"); code && code->is_string()) {
		item.ownCode = true;
		Expect(*code == "own" || *code == "own or 1", "a code is a number, \"own\" or \"own or 1\"");
		if (*code == "own or 1")
			item.code = 1;
	} else if (code) {
		item.code = row.Get("code", 1);
	}
	return item;
}

PieceDesign ReadPiece(TableRow& row)
{
	static const std::map<std::string, PieceDesign> powers = {{"line", {.powerUp = LinePiece}},
	    {"row line", {.powerUp = LinePiece, .horizontal = true}},
	    {"column line", {.powerUp = LinePiece, .horizontal = false}}, {"area bomb", {.powerUp = AreaBomb}}};
	const auto power = powers.find(row.Get<std::string>("piece"));
	PieceDesign piece = power != powers.end() ? power->second : PieceDesign{.kind = row.Get("piece", PieceKind::Plain)};
	piece.color = row.Get("color", piece.color);
	if (!piece.color.empty())
		ExpectColor(piece.color);
	piece.hits = row.Get("hits", piece.hits);
	piece.type = row.Get("type", piece.type);
	const bool takesHits =
	    piece.kind == PieceKind::LilyPad || piece.kind == PieceKind::HardLilyPad || piece.kind == PieceKind::GiftBox;
	Expect(takesHits == (piece.hits > 0), takesHits ? "it wants its hits" : "only lily pads and gift boxes take hits");
	return piece;
}

int ReadCode(const std::string& text)
{
	int code = 0;
	std::from_chars(text.data(), text.data() + text.size(), code);
	Expect(std::to_string(code) == text && code >= LowestCode && code <= HighestCode,
	    "a code is a whole number from " + std::to_string(LowestCode) + " to " + std::to_string(HighestCode));
	return code;
}

// Torches and tiles find their partners by their numbers.
void ExpectPlace(CellCode::Kind kind, int code)
{
	Expect(kind != CellCode::Torch || (code >= 80 && code <= 89), "torches and their switches are 80 to 89");
	Expect(kind != CellCode::PuzzleTile || (code >= 90 && code <= 399 && code % 100 >= 90),
	    "the tiles of puzzles are 90 to 99, 190 to 199, 290 to 299 and 390 to 399");
}

CellCode ReadCell(TableRow& row)
{
	const int code = ReadCode(row.name);
	CellCode cell{.group = code};
	if (row.Find("is")) {
		cell.kind = row.Get("is", cell.kind);
		ExpectPlace(cell.kind, code);
		cell.isOpen = cell.kind == CellCode::Empty || cell.kind == CellCode::Teleporter;
		if (cell.kind == CellCode::Teleporter) {
			cell.piece = PieceDesign();
			cell.after = code;
		}
		return cell;
	}

	if (const std::string item = row.Get<std::string>("item"); !item.empty()) {
		cell.item = ItemDesign::Find(item);
		Expect(cell.item, "there is no item \"" + item + "\"");
		cell.colors = cell.item->colors;
	}
	if (row.Find("piece")) {
		cell.piece = ReadPiece(row);
		if (!cell.piece->color.empty())
			cell.colors = {cell.piece->color};
	}
	Expect(cell.item || cell.piece, "it wants an item, a piece, or what it is");
	cell.kind = cell.item ? CellCode::Item : CellCode::Piece;
	cell.isOpen = cell.piece.has_value();
	cell.layers = row.Get("layers", cell.layers);
	for (const std::string& layer : cell.layers) {
		const ItemDesign* cover = ItemDesign::Find(layer);
		Expect(cover, "there is no item \"" + layer + "\"");
		cell.isHeld |= cover->isHolding;
	}
	cell.onlyIfPreSpawn = row.Get("onlyIfPreSpawn", false);
	Expect(!cell.onlyIfPreSpawn || !cell.layers.empty(), "only a cell with layers can do without its piece");
	cell.after = row.Get("after", cell.after);

	// A piece comes loose, without what lies over and under it.
	if (cell.kind == CellCode::Piece && cell.layers.empty())
		cell.dropped = *cell.piece;
	if (const Json* dropped = row.Find("dropped"); dropped && *dropped == "whole")
		cell.isDroppedWhole = true;
	else
		row.Inside("dropped", [&cell](TableRow& piece) { cell.dropped = ReadPiece(piece); });
	cell.group = row.Get("group", cell.group);
	return cell;
}

// What a row says of other rows can only be looked up once all of them are there.
void ExpectPartners(const Tables& tables)
{
	const auto expect = [](bool isSo, const std::string& table, const std::string& row, const std::string& what) {
		Expect(isSo, "The game cannot go on: tables/" + table + ".json, \"" + row + "\": there is no " + what);
	};
	for (const auto& [name, item] : tables.items) {
		for (const std::string& one : item.oneOf)
			expect(tables.items.contains(one), "items", name, "item \"" + one + "\"");
		if (item.code)
			expect(tables.cells.contains(*item.code), "items", name, "code " + std::to_string(*item.code));
	}
	for (const auto& [code, cell] : tables.cells)
		for (const int other : {cell.after, cell.group})
			expect(tables.cells.contains(other), "cells", std::to_string(code), "code " + std::to_string(other));
}

} // namespace

void CellCode::ReadTables()
{
	GoalKind::ReadTable();
	known.clear();
	Tables& tables = Known();
	tables = {};
	TableRow::ForEach("items", [&tables](TableRow& row) { tables.items[row.name] = ReadItem(row); });
	TableRow::ForEach("cells", [&tables](TableRow& row) { tables.cells[ReadCode(row.name)] = ReadCell(row); });
	ExpectPartners(tables);

	lowest = tables.cells.begin()->first;
	known.assign(static_cast<std::size_t>(tables.cells.rbegin()->first - lowest) + 1, &unknown);
	for (const auto& [code, cell] : tables.cells)
		known[static_cast<std::size_t>(code - lowest)] = &cell;
}

const CellCode& CellCode::Beyond(int code)
{
	if (!known.empty())
		return unknown;
	ReadTables();
	return Of(code);
}

const ItemDesign* ItemDesign::Find(std::string_view name)
{
	if (Known().items.empty())
		CellCode::ReadTables();
	const auto found = Known().items.find(name);
	return found == Known().items.end() ? nullptr : &found->second;
}
