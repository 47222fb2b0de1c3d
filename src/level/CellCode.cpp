#include "level/CellCode.h"

#include "data/tables/TableRow.h"
#include "level/Expect.h"
#include "level/GoalKind.h"

#include <charconv>
#include <map>

static std::map<std::string, CellCode::Kind> NamesOf(CellCode::Kind)
{
	return {{"no cell", CellCode::NoCell}, {"gap", CellCode::Gap}, {"empty", CellCode::Empty},
	    {"filler", CellCode::Filler}, {"torch", CellCode::Torch}, {"puzzle tile", CellCode::PuzzleTile},
	    {"teleporter", CellCode::Teleporter}};
}

namespace {

// Far more than there are, and little enough to keep a place for each.
constexpr int LowestCode = -1000;
constexpr int HighestCode = 99999;

const CellCode unknown;
std::map<int, CellCode> knownCells;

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
void ExpectPartners()
{
	const auto expect = [](bool isSo, const std::string& table, const std::string& row, const std::string& what) {
		Expect(isSo, "The game cannot go on: tables/" + table + ".json, \"" + row + "\": there is no " + what);
	};
	for (const auto& [name, item] : ItemDesign::All()) {
		for (const std::string& one : item.oneOf)
			expect(ItemDesign::Find(one), "items", name, "item \"" + one + "\"");
		if (item.code)
			expect(knownCells.contains(*item.code), "items", name, "code " + std::to_string(*item.code));
	}
	for (const auto& [code, cell] : knownCells)
		for (const int other : {cell.after, cell.group})
			expect(knownCells.contains(other), "cells", std::to_string(code), "code " + std::to_string(other));
}

} // namespace

void CellCode::ReadTables()
{
	known.clear();
	knownCells.clear();
	GoalKind::ReadTable();
	ItemDesign::ReadTable();
	TableRow::ForEach("cells", [](TableRow& row) { knownCells[ReadCode(row.name)] = ReadCell(row); });
	Expect(!knownCells.empty(), "The game cannot go on: tables/cells.json is empty");
	ExpectPartners();

	lowest = knownCells.begin()->first;
	known.assign(static_cast<std::size_t>(knownCells.rbegin()->first - lowest) + 1, &unknown);
	for (const auto& [code, cell] : knownCells)
		known[static_cast<std::size_t>(code - lowest)] = &cell;
}

const CellCode& CellCode::Beyond(int code)
{
	if (!known.empty())
		return unknown;
	ReadTables();
	return Of(code);
}
