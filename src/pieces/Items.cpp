#include "pieces/Items.h"

#include "board/Goals.h"
#include "data/settings/Paths.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "level/CellCode.h"
#include "level/Level.h"
#include "level/Machines.h"
#include "obstacles/blocks/CandyFrog.h"
#include "obstacles/fixtures/Transmit.h"
#include "obstacles/Placed.h"
#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/Colors.h"
#include "pieces/Effects.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>

namespace {

// What a gun collects if its level does not say how much.
constexpr int GunCount = 12;
constexpr float GrowTime = 0.4f;
// Pieces that are dealt anew avoid lines of three only now and then: so many times out of 100 they don't.
constexpr int CarelessDeals = 69;

// ---- Obstacles ----

// Enters an obstacle in every cell that it covers.
void FillCells(Block& block, int columns, int rows, bool onTop = false)
{
	Level& level = TheLevel();
	block.columns = columns;
	block.rows = rows;
	for (int c = block.column; c < block.column + columns; c++) {
		for (int r = block.row; r < block.row + rows; r++) {
			if (onTop)
				level.SetBlockMapTopLocation(&block, c, r);
			else
				level.SetBlockLocation(&block, c, r);
		}
	}
}

// The colour of some piece on the board, if more of that colour will come.
std::string AnyColor()
{
	const std::string color = TheLevel().GetRandomJewelColor();
	const auto coming = PlayPoolFactory::current->ColorsInPlay(TheLevel().JewelTypes);
	return coming.empty() || std::ranges::find(coming, color) != coming.end() ? color : std::string(coming[0]);
}

void SetUp(Collector& collector, const ItemDesign& item, const Items::Options& options)
{
	collector.SetInfo(options.target.empty() ? item.target : options.target,
	    options.count > 0 ? options.count : GunCount, options.direction);
	if (item.isOnTop)
		TheLevel().AddCurtain(&collector);
	else
		TheLevel().AddSuperCell(&collector);
}

void SetUp(Frog& frog, const ItemDesign& item)
{
	// Before the chain, which takes on the colour of what it is laid on.
	if (auto* paint = frog.Get<CandyFrog>(); paint && !item.color.empty())
		paint->SetColor(item.color == "any" ? AnyColor() : item.color);
	if (item.lives > 0)
		frog.SetLives(item.lives, item.leaves);
	if (item.under == "Chain")
		frog.AddChain();
	else if (item.under == "ChainLock")
		frog.AddChainLock();
}

// Clover grows in from where it lay already, the nearest cell in its row or column. A match reaches several cells at
// once: those that are still growing do not count.
void ShowClover(Object& clover)
{
	constexpr float Reach = 4;
	constexpr float SpreadTime = 0.17f;
	constexpr float LaterBy = 0.04f; // with each cell that lies between
	if (!Effects::Shown || !Board().HasBegun())
		return;
	Vec2 way;
	float distance = Reach;
	for (const Object* other : Board().Cells->Children()) {
		const Vec2 to = (other->position - clover.position).Flat();
		const bool isInLine = (to.x == 0) != (to.y == 0);
		if (isInLine && to.Length() < distance && other->Name() == clover.Name() && other->scale == Vec2{1, 1}) {
			distance = to.Length();
			way = to * (1 / distance);
		}
	}
	const Vec3 place = clover.position;
	clover.position += Vec3(way * 0.5f);
	clover.scale = {way.x == 0 ? 1.0f : 0.0f, way.y == 0 ? 1.0f : 0.0f};
	Effects::Move(&clover).Wait(LaterBy * (distance - 1)).MoveTo(place, SpreadTime).And().ScaleTo(1, SpreadTime);
}

void MakeObject(const ItemDesign& item, int column, int row, const Items::Options& options)
{
	// What is square stands in the middle of its cells, all else in the lowest and leftmost.
	const float toMiddle = item.columns == item.rows ? static_cast<float>(item.columns - 1) / 2 : 0;
	Object* made = item.made.Make(PlaceOf(column, row) + Vec3(toMiddle, toMiddle), Board().Cells);
	if (auto* thing = made->Get<Placed>())
		thing->SetLocation(column, row);
	if (item.name == "LeavesSpread") {
		TheLevel().SetLeavesSpreadLocation(true, column, row);
		ShowClover(*made);
		Board().goals->Recounted();
	} else if (auto* block = made->Get<Block>()) {
		if (auto* collector = dynamic_cast<Collector*>(block))
			SetUp(*collector, item, options);
		else if (auto* frog = dynamic_cast<Frog*>(block))
			SetUp(*frog, item);
		FillCells(*block, item.columns, item.rows, item.isOnTop);
	}
}

void MakeTorch(int code, int column, int row)
{
	// The last ones fill four cells.
	const bool isLarge = code >= 86;
	const Template made(isLarge ? "UI/Play/Blocks/InfernoTorch" : "UI/Play/Blocks/Torch");
	auto* torch = made.Make<TorchBlock>(PlaceOf(column, row), Board().Cells);
	torch->Code = code;
	torch->SetLocation(column, row);
	TheLevel().AddTorch(torch);
	FillCells(*torch, isLarge ? 2 : 1, isLarge ? 2 : 1);
}

void MakeTile(int code, int column, int row)
{
	const auto puzzle = static_cast<std::size_t>(code / 100);
	const Template made(Paths::LoadPuzzle(TheLevel().PuzzleType[puzzle]));
	auto* tile = made.Make<PuzzleTile>(PlaceOf(column, row), Board().Cells);
	if (!tile)
		return;
	tile->SetLocation(column, row);
	tile->SetIndex(code % 10, code / 100, TheLevel().PuzzleDegree[puzzle]);
	tile->Lock(TheLevel().PuzzleLock[puzzle]);
	FillCells(*tile, 1, 1);
}

void MakeItem(const ItemDesign& item, int column, int row)
{
	Items::Options options;
	for (const SC& gun : TheLevel().SuperCell) {
		if (gun.column == column && gun.row == row) {
			options.count = gun.targetNum;
			options.direction = gun.direction;
		}
	}
	Items::Add(item.name, column, row, options);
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
		const auto& fixed = CellCode::Of(TheLevel().GetLevelMapCodeAtLocation(column + right, row + up)).colors;
		return fixed.empty() ? std::string_view() : std::string_view(fixed[0]);
	};
	const std::string_view color = pool.GetRandomColor(Colors::ThatWouldMatch(colorAt), types);
	// With few colours there may be none left.
	return color.empty() ? pool.GetRandomColor({}, types) : color;
}

CandyController& PutPiece(const PieceDesign& design, std::string_view color, int column, int row)
{
	CandyController* piece = Items::Take(design, color);
	piece->PlaceAt(column, row);
	piece->object->SetActive(true);
	piece->IsLanded = true;
	return *piece;
}

// With all that lies over and under it.
void MakePiece(const CellCode& cell, int column, int row)
{
	Level& level = TheLevel();
	if (!level.IsCellEmpty(column, row))
		return;
	if (cell.onlyIfPreSpawn && !level.PreSpawnLevel) {
		Items::Add(cell.layers[0], column, row);
		level.SetLevelMapCodeAtLocation(-1, column, row);
		return;
	}
	for (const std::string& layer : cell.layers)
		Items::Add(layer, column, row);
	const PieceDesign& design = *cell.piece;
	const std::string_view color = design.color.empty() ? ChooseColor(column, row, true) : design.color;
	level.SetLevelMapCodeAtLocation(cell.after, column, row);
	CandyController& piece = PutPiece(design, color, column, row);
	if (Board().GameMode != GameModes::LevelCleared)
		Items::Empower(piece, design);
}

} // namespace

void Items::Create(int code, int column, int row)
{
	const CellCode& cell = CellCode::Of(code);
	const bool isSwitch = code % 2 == 1; // each torch is followed by its own
	if (cell.kind == CellCode::Item)
		MakeItem(*cell.item, column, row);
	else if (cell.kind == CellCode::Torch && isSwitch)
		AddSwitch(code, column, row);
	else if (cell.kind == CellCode::Torch)
		MakeTorch(code, column, row);
	else if (cell.kind == CellCode::PuzzleTile)
		MakeTile(code, column, row);
	else if (cell.kind == CellCode::Teleporter)
		AddTeleporter(code, column, row);

	if (cell.piece && (cell.kind != CellCode::Teleporter || TheLevel().PreSpawnLevel))
		MakePiece(cell, column, row);
}

void Items::DealAnew(int code, int column, int row, bool avoidMatches)
{
	if (CellCode::Of(code).kind == CellCode::Piece && TheLevel().IsCellEmpty(column, row))
		PutPiece({}, ChooseColor(column, row, avoidMatches), column, row).ShowGrow(GrowTime);
}

void Items::Add(std::string_view name, int column, int row, const Options& options)
{
	const ItemDesign* item = ItemDesign::Find(name);
	if (!item)
		return;
	if (!item->oneOf.empty()) {
		const int choice = Random::Whole(0, static_cast<int>(item->oneOf.size()), "mystery");
		Add(item->oneOf[static_cast<std::size_t>(choice)], column, row);
		return;
	}
	if (item->isDirt)
		PutPiece({.kind = PieceKind::Dirt}, {}, column, row);
	else
		MakeObject(*item, column, row, options);
	if (item->code)
		TheLevel().SetLevelMapCodeAtLocation(*item->code, column, row);
}

void Items::SpreadLeaves(int column, int row)
{
	if (TheLevel().TakesSpreadingLeaves(column, row))
		Add("LeavesSpread", column, row);
}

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

void Items::AddTeleporter(int code, int column, int row)
{
	const std::size_t kind = code % 2 == 1 ? 0 : 1;
	auto* portal = Board().TeleporterPrefabs[kind].Make<Transmit>(PlaceOf(column, row), Board().Cells);
	portal->Code = code;
	portal->Column = column;
	portal->Row = row;
	TheLevel().AddTeleporter(portal);
}

void Items::AddSwitch(int code, int column, int row)
{
	auto* made = Template(Paths::Switch).Make<TorchSwitchBlock>(PlaceOf(column, row), Board().Cells);
	made->SetLocation(column, row);
	made->Code = code;
	made->Init();
	FillCells(*made, 1, 1);
}
