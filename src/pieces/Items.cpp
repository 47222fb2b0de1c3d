#include "pieces/Items.h"

#include "board/MainGamePlay.h"
#include "data/settings/Paths.h"
#include "engine/core/Assets.h"
#include "engine/core/Object.h"
#include "engine/core/Random.h"
#include "level/Level.h"
#include "level/Machines.h"
#include "obstacles/blocks/CandyFrog.h"
#include "obstacles/fixtures/DinosaurController.h"
#include "obstacles/fixtures/IceCubeController.h"
#include "obstacles/fixtures/Transmit.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/CandyController.h"
#include "pieces/Colors.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>
#include <array>
#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <unordered_map>

namespace {

using nlohmann::json;
using Names = std::vector<std::string>;

// What a gun collects if its level does not say how much, and where it shoots.
constexpr int GunCount = 12;
constexpr float GrowTime = 0.4f;
// Pieces that are dealt anew avoid lines of three only now and then: so many times out of 100 they don't.
constexpr int CarelessDeals = 69;

struct Item
{
	Template made;
	Names oneOf;
	Names colors;
	std::string color;
	std::string target;
	std::string under;
	int lives = 0;
	int leaves = 0;
	int columns = 1;
	int rows = 1;
	bool top = false;
	bool isDirt = false;
	bool isSpreadingLeaves = false;
	// What the map says afterwards: a code, the caller's own, or 1 if he has none.
	std::optional<int> code;
	bool ownCode = false;
};

struct CellRecord
{
	enum Build
	{
		Nothing,
		Torch,
		Puzzle,
		Teleporter
	};
	const Item* item = nullptr;
	std::string piece;
	Names layers;
	Names colors; // the colour of its piece, if it is fixed
	int hits = 1;
	int type = 0;
	int after = 1;
	bool onlyIfPreSpawn = false;
	Build build = Nothing;
};

struct Tables
{
	std::unordered_map<std::string, Item> items;
	std::unordered_map<int, CellRecord> cells;
	Tables();
};

json ReadTable(const std::string& name)
{
	std::ifstream file(Assets::Path("tables/" + name + ".json"));
	if (!file)
		throw std::runtime_error("the table " + name + " is missing");
	return json::parse(file);
}

Tables::Tables()
{
	const json itemRecords = ReadTable("items");
	for (const auto& [name, record] : itemRecords.items()) {
		Item& item = items[name];
		if (record.contains("template"))
			item.made = Template("UI/Play/Blocks/" + record["template"].get<std::string>());
		item.oneOf = record.value("oneOf", Names());
		item.color = record.value("color", "");
		item.colors = record.value("colors", Names());
		if (Colors::Index(Colors::Pool, item.color) >= 0)
			item.colors.push_back(item.color);
		item.target = record.value("target", "");
		item.under = record.value("under", "");
		item.lives = record.value("lives", 0);
		item.leaves = record.value("leaves", 0);
		const std::vector<int> size = record.value("size", std::vector{1, 1});
		item.columns = size.at(0);
		item.rows = size.at(1);
		item.top = record.value("top", false);
		item.isDirt = record.contains("piece");
		item.isSpreadingLeaves = name == "LeavesSpread";
		if (const auto code = record.find("code"); code != record.end()) {
			item.ownCode = code->is_string();
			if (!item.ownCode)
				item.code = code->get<int>();
			else if (*code == "own or 1")
				item.code = 1;
		}
	}
	const json cellRecords = ReadTable("cells");
	for (const auto& [text, record] : cellRecords.items()) {
		CellRecord& cell = cells[std::stoi(text)];
		if (record.contains("item"))
			cell.item = &items.at(record["item"]);
		cell.piece = record.value("piece", record.value("then", ""));
		cell.layers = record.value("layers", Names());
		if (record.contains("color"))
			cell.colors.push_back(record["color"].get<std::string>());
		else if (cell.item)
			cell.colors = cell.item->colors;
		cell.hits = record.value("hits", 1);
		cell.type = record.value("type", 0);
		cell.after = record.value("after", 1);
		cell.onlyIfPreSpawn = record.value("onlyIfPreSpawn", false);
		const std::string build = record.value("build", "");
		cell.build = build == "torch" ? CellRecord::Torch
		    : build == "puzzle"       ? CellRecord::Puzzle
		    : build == "teleporter"   ? CellRecord::Teleporter
		                              : CellRecord::Nothing;
	}
}

const Tables& Known()
{
	static const Tables tables;
	return tables;
}

const CellRecord* Find(int code)
{
	const auto found = Known().cells.find(code);
	return found == Known().cells.end() ? nullptr : &found->second;
}

MainGamePlay& Board()
{
	return *MainGamePlay::current;
}

Level& TheLevel()
{
	return *Board().level;
}

// ---- Obstacles ----

void RegisterBlock(Block& block, int column, int row, int columns, int rows, bool top)
{
	Level& level = TheLevel();
	for (int c = column; c < column + columns; c++) {
		for (int r = row; r < row + rows; r++) {
			if (top)
				level.SetBlockMapTopLocation(&block, c, r);
			else
				level.SetBlockLocation(&block, c, r);
		}
	}
}

// Of a piece on the board, as long as more of that colour will come.
std::string AnyColor()
{
	const std::string color = TheLevel().GetRandomJewelColor();
	const auto coming = PlayPoolFactory::current->ColorsInPlay(TheLevel().JewelTypes);
	return coming.empty() || std::ranges::find(coming, color) != coming.end() ? color : std::string(coming[0]);
}

void SetUp(Block& block, const Item& item, int column, int row, const Items::Options& options)
{
	block.SetLocation(column, row);
	if (auto* collector = dynamic_cast<Collector*>(&block)) {
		const std::string_view target = options.target.empty() ? item.target : options.target;
		collector->SetInfo(target, options.count > 0 ? options.count : GunCount, options.direction);
		if (item.top) {
			TheLevel().AddCurtain(collector);
			return;
		}
		TheLevel().AddSuperCell(collector);
	}
	// A chain takes on the colour of what it is laid on.
	if (auto* crate = block.Get<CandyFrog>(); crate && !item.color.empty())
		crate->SetColor(item.color == "any" ? AnyColor() : item.color);
	if (auto* frog = dynamic_cast<Frog*>(&block)) {
		if (item.lives > 0)
			frog->SetLives(item.lives, item.ownCode ? options.code : item.leaves);
		if (item.under == "Chain")
			frog->AddChain();
		else if (item.under == "ChainLock")
			frog->AddChainLock();
	}
	RegisterBlock(block, column, row, item.columns, item.rows, item.top);
}

void PlaceDirt(int column, int row)
{
	CandyController* dirt = PlayPoolFactory::current->GetPooledDirt();
	dirt->PlaceAt(column, row);
	dirt->object->SetActive(true);
	dirt->IsLanded = true;
}

void Make(const Item& item, int column, int row, const Items::Options& options)
{
	Level& level = TheLevel();
	if (!item.oneOf.empty()) {
		const int choice = Random::Whole(0, static_cast<int>(item.oneOf.size()), "mystery");
		Items::Add(item.oneOf[static_cast<std::size_t>(choice)], column, row);
		return;
	}
	if (item.isDirt) {
		PlaceDirt(column, row);
	} else {
		const bool isSquare = item.columns == 2 && item.rows == 2;
		Object* made = item.made.Make(PlaceOf(column, row) + (isSquare ? Vec3(0.5f, 0.5f) : Vec3()), Board().Cells);
		if (!made)
			return;
		if (auto* monster = made->Get<FlyingMonster>()) {
			monster->SetLocation(column, row);
			level.SetGhostLocation(monster, column, row);
		} else if (auto* leaves = made->Get<IceCubeController>()) {
			leaves->SetLocation(column, row);
			level.SetLeavesLocation(leaves, column, row);
		} else if (auto* figure = made->Get<DinosaurController>()) {
			figure->SetLocation(column, row);
			level.SetPenguinLocation(figure, column, row, figure->penguinWidth, figure->penguinHeight);
		} else if (item.isSpreadingLeaves) {
			level.SetLeavesSpreadLocation(true, column, row);
			Board().SpreadLeavesChanged();
		} else if (auto* block = made->Get<Block>()) {
			SetUp(*block, item, column, row, options);
		}
	}
	if (item.ownCode && options.code != -1)
		level.SetLevelMapCodeAtLocation(options.code, column, row);
	else if (item.code)
		level.SetLevelMapCodeAtLocation(*item.code, column, row);
}

// ---- What is put together by hand ----

void MakeTorch(int code, int column, int row)
{
	Level& level = TheLevel();
	// Each torch is followed by its switch; the last ones fill four cells.
	const bool isSwitch = code % 2 == 1;
	const bool isLarge = !isSwitch && code >= 86;
	const char* name = isSwitch ? "Switch" : isLarge ? "InfernoTorch" : "Torch";
	Object* made = Template(std::string("UI/Play/Blocks/") + name).Make(PlaceOf(column, row), Board().Cells);
	if (!made)
		return;
	if (auto* torchSwitch = made->Get<TorchSwitchBlock>()) {
		torchSwitch->SetLocation(column, row);
		torchSwitch->Code = code;
		torchSwitch->Init();
		level.AddTorchSwitch(torchSwitch);
	} else if (auto* torch = made->Get<TorchBlock>()) {
		torch->Code = code;
		torch->SetLocation(column, row);
		level.AddTorch(torch);
	}
	if (auto* block = made->Get<Block>())
		RegisterBlock(*block, column, row, isLarge ? 2 : 1, isLarge ? 2 : 1, false);
}

void MakeTile(int code, int column, int row)
{
	Level& level = TheLevel();
	struct Puzzle
	{
		int type;
		int degree;
		int lock;
	};
	const Puzzle puzzles[] = {
	    {level.PuzzleType, level.PuzzleDegree, level.PuzzleLock},
	    {level.PuzzleType2, level.PuzzleDegree2, level.PuzzleLock2},
	    {level.PuzzleType3, level.PuzzleDegree3, level.PuzzleLock3},
	    {level.PuzzleType4, level.PuzzleDegree4, level.PuzzleLock4},
	};
	const int number = code / 100;
	const Puzzle& puzzle = puzzles[number];
	const Template made(Paths::LoadPuzzle(puzzle.type));
	auto* tile = made.Make<PuzzleTile>(PlaceOf(column, row), Board().Cells);
	if (!tile)
		return;
	tile->SetLocation(column, row);
	tile->PuzzleDegree = puzzle.degree;
	tile->SetIndex(code % 10, number);
	if (puzzle.lock == 1)
		tile->AddChain();
	else if (puzzle.lock == 2)
		tile->AddChainLock();
	level.SetBlockLocation(tile, column, row);
}

void MakeItem(const Item& item, int code, int column, int row)
{
	Items::Options options;
	if (item.ownCode && !item.code)
		options.code = code;
	for (const SC& gun : TheLevel().SuperCell) {
		if (gun.column == column && gun.row == row) {
			options.count = gun.targetNum;
			options.direction = gun.direction;
		}
	}
	Make(item, column, row, options);
}

// ---- Pieces ----

// A colour that makes neither a line of three nor a square with the pieces to the left and below.
std::string_view ChooseColor(int column, int row, bool avoidMatches)
{
	const PlayPoolFactory& pool = *PlayPoolFactory::current;
	const int types = TheLevel().JewelTypes;
	if (!avoidMatches && Random::Whole(0, 100, "careless deal") < CarelessDeals)
		return pool.GetRandomColor({}, types);
	// What stands there, or will as soon as it is its turn.
	const auto colorAt = [&](int right, int up) -> std::string_view {
		if (const CandyController* piece = pool.GetJewelAtCoordination(column + right, row + up))
			return piece->color;
		const Names& fixed = Items::ColorsOf(TheLevel().GetLevelMapCodeAtLocation(column + right, row + up));
		return fixed.empty() ? std::string_view() : std::string_view(fixed[0]);
	};
	const std::string_view color = pool.GetRandomColor(Colors::ThatWouldMatch(colorAt), types);
	// With few colours there may be none left.
	return color.empty() ? pool.GetRandomColor({}, types) : color;
}

CandyController* TakePiece(const CellRecord& cell, std::string_view color)
{
	PlayPoolFactory& pool = *PlayPoolFactory::current;
	const std::string& piece = cell.piece;
	if (piece == "random") {
		CandyController* random = pool.GetPooledJewel("random");
		random->SetRandomColor(color);
		return random;
	}
	if (piece == "colour bomb")
		return pool.GetPooledJewel("orb");
	if (piece == "time bomb")
		return pool.GetPooledBomb(color);
	if (piece == "butterfly")
		return pool.GetPooledButterfly(color);
	if (piece == "darts")
		return pool.GetPooledDarts(color);
	if (piece == "dirt")
		return pool.GetPooledDirt();
	if (piece == "lily pad")
		return pool.GetPooledLilipad(cell.hits);
	if (piece == "hard lily pad")
		return pool.GetPooledLilipadHard(cell.hits);
	if (piece == "gift box")
		return pool.GetPooledGiftBox(cell.type, cell.hits);
	if (piece == "fruit") {
		--TheLevel().BananaLeft;
		return pool.GetPooledFruit();
	}
	return pool.GetPooledJewel(color);
}

void Empower(CandyController& piece, const std::string& kind)
{
	if (kind == "line")
		piece.SetPowerUp(LinePiece, Board().NextSilver());
	else if (kind == "row line" || kind == "column line")
		piece.SetPowerUp(LinePiece, kind == "row line");
	else if (kind == "area bomb")
		piece.SetPowerUp(AreaBomb, false);
}

void PlacePiece(const CellRecord& cell, int column, int row, bool first, bool avoidMatches)
{
	Level& level = TheLevel();
	if (!level.IsCellEmpty(column, row))
		return;
	if (first && cell.onlyIfPreSpawn && !level.PreSpawnLevel) {
		Items::Add(cell.layers[0], column, row);
		level.SetLevelMapCodeAtLocation(-1, column, row);
		return;
	}
	for (const std::string& layer : cell.layers)
		Items::Add(layer, column, row);
	CandyController* piece = TakePiece(
	    cell, cell.colors.empty() ? ChooseColor(column, row, avoidMatches) : std::string_view(cell.colors[0]));
	if (first)
		level.SetLevelMapCodeAtLocation(cell.after, column, row);
	piece->PlaceAt(column, row);
	piece->object->SetActive(true);
	piece->IsLanded = true;
	if (!first)
		piece->ShowGrow(GrowTime);
	if (Board().GameMode != GameModes::LevelCleared)
		Empower(*piece, cell.piece);
}

} // namespace

void Items::Add(std::string_view name, int column, int row, const Options& options)
{
	const auto found = Known().items.find(std::string(name));
	if (found != Known().items.end())
		Make(found->second, column, row, options);
}

void Items::AddTeleporter(int code, int column, int row)
{
	const std::size_t kind = code % 2 == 1 ? 0 : 1;
	if (auto* portal = Board().TeleporterPrefabs[kind].Make<Transmit>(PlaceOf(column, row), Board().Cells)) {
		portal->Code = code;
		portal->Column = column;
		portal->Row = row;
		TheLevel().AddTeleporter(portal);
	}
}

void Items::Create(int code, int column, int row, bool first, bool avoidMatches)
{
	const CellRecord* cell = Find(code);
	if (!cell)
		return;
	static const CellRecord plain{.piece = "plain"};
	if (!first) {
		if (!cell->item && cell->build == CellRecord::Nothing)
			PlacePiece(plain, column, row, false, avoidMatches);
		return;
	}
	if (cell->item)
		MakeItem(*cell->item, code, column, row);
	if (cell->build == CellRecord::Torch)
		MakeTorch(code, column, row);
	else if (cell->build == CellRecord::Puzzle)
		MakeTile(code, column, row);
	else if (cell->build == CellRecord::Teleporter)
		AddTeleporter(code, column, row);

	if (!cell->piece.empty())
		PlacePiece(*cell, column, row, true, avoidMatches);
	else if (cell->build == CellRecord::Teleporter && TheLevel().PreSpawnLevel)
		PlacePiece({.piece = "plain", .after = code}, column, row, true, avoidMatches);
}

const std::vector<std::string>& Items::ColorsOf(int code)
{
	static const Names none;
	const CellRecord* cell = Find(code);
	return cell ? cell->colors : none;
}

std::string_view Items::TemplateOf(int code)
{
	const CellRecord* cell = Find(code);
	return cell && cell->item ? std::string_view(cell->item->made.Path()) : std::string_view();
}

std::string_view Items::TargetOf(int code)
{
	const CellRecord* cell = Find(code);
	return cell && cell->item ? std::string_view(cell->item->target) : std::string_view();
}
