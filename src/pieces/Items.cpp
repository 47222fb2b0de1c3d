#include "pieces/Items.h"

#include "board/Goals.h"
#include "data/settings/Paths.h"
#include "engine/core/Object.h"
#include "engine/core/Random.h"
#include "level/CellCode.h"
#include "level/Level.h"
#include "level/Machines.h"
#include "obstacles/blocks/CandyFrog.h"
#include "obstacles/fixtures/Transmit.h"
#include "obstacles/Placed.h"
#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/Colors.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>

namespace {

using Names = std::vector<std::string>;

// What a gun collects if its level does not say how much.
constexpr int GunCount = 12;
constexpr float GrowTime = 0.4f;
// Pieces that are dealt anew avoid lines of three only now and then: so many times out of 100 they don't.
constexpr int CarelessDeals = 69;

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

void SetUp(Block& block, const ItemDesign& item, int column, int row, const Items::Options& options)
{
	block.SetLocation(column, row);
	if (auto* collector = dynamic_cast<Collector*>(&block)) {
		const std::string_view target = options.target.empty() ? item.target : options.target;
		collector->SetInfo(target, options.count > 0 ? options.count : GunCount, options.direction);
		if (item.isOnTop) {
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
	RegisterBlock(block, column, row, item.columns, item.rows, item.isOnTop);
}

void PlaceDirt(int column, int row)
{
	CandyController* dirt = PlayPoolFactory::current->Take(PieceKind::Dirt);
	dirt->PlaceAt(column, row);
	dirt->object->SetActive(true);
	dirt->IsLanded = true;
}

void Make(const ItemDesign& item, int column, int row, const Items::Options& options)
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
		if (auto* thing = made->Get<Placed>()) {
			thing->SetLocation(column, row);
		} else if (item.name == "LeavesSpread") {
			level.SetLeavesSpreadLocation(true, column, row);
			Board().goals->SpreadLeavesChanged();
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

void MakeItem(const ItemDesign& item, int code, int column, int row)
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
		const Names& fixed = CellCode::Of(TheLevel().GetLevelMapCodeAtLocation(column + right, row + up)).colors;
		return fixed.empty() ? std::string_view() : std::string_view(fixed[0]);
	};
	const std::string_view color = pool.GetRandomColor(Colors::ThatWouldMatch(colorAt), types);
	// With few colours there may be none left.
	return color.empty() ? pool.GetRandomColor({}, types) : color;
}

void PlacePiece(const CellCode& cell, int column, int row, bool first, bool avoidMatches)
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
	const PieceDesign& design = *cell.piece;
	CandyController* piece = Items::Take(
	    design, design.color.empty() ? ChooseColor(column, row, avoidMatches) : std::string_view(design.color));
	if (first)
		level.SetLevelMapCodeAtLocation(cell.after, column, row);
	piece->PlaceAt(column, row);
	piece->object->SetActive(true);
	piece->IsLanded = true;
	if (!first)
		piece->ShowGrow(GrowTime);
	if (Board().GameMode != GameModes::LevelCleared)
		Items::Empower(*piece, design);
}

} // namespace

CandyController* Items::Take(const PieceDesign& design, std::string_view color)
{
	if (design.kind == PieceKind::Fruit)
		--TheLevel().BananaLeft;
	return PlayPoolFactory::current->Take(design.kind, color, design.hits, design.type);
}

void Items::Empower(CandyController& piece, const PieceDesign& design)
{
	if (design.powerUp == LinePiece)
		piece.SetPowerUp(LinePiece, design.horizontal ? *design.horizontal : Board().NextSilver());
	else if (design.powerUp != PlainPiece)
		piece.SetPowerUp(design.powerUp, false);
}

void Items::Add(std::string_view name, int column, int row, const Options& options)
{
	if (const ItemDesign* item = ItemDesign::Find(name))
		Make(*item, column, row, options);
}

void Items::SpreadLeaves(int column, int row)
{
	if (TheLevel().TakesSpreadingLeaves(column, row))
		Add("LeavesSpread", column, row);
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
	const CellCode& cell = CellCode::Of(code);
	if (!first) {
		static const CellCode plain{.piece = PieceDesign()};
		if (cell.kind == CellCode::Piece)
			PlacePiece(plain, column, row, false, avoidMatches);
		return;
	}
	if (cell.kind == CellCode::Item)
		MakeItem(*cell.item, code, column, row);
	else if (cell.kind == CellCode::Torch)
		MakeTorch(code, column, row);
	else if (cell.kind == CellCode::PuzzleTile)
		MakeTile(code, column, row);
	else if (cell.kind == CellCode::Teleporter)
		AddTeleporter(code, column, row);

	if (cell.piece && (cell.kind != CellCode::Teleporter || TheLevel().PreSpawnLevel))
		PlacePiece(cell, column, row, true, avoidMatches);
}
