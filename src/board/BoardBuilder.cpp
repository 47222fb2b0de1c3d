#include "board/BoardBuilder.h"

#include "board/Ground.h"
#include "board/MainGamePlay.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"
#include "engine/core/Object.h"
#include "level/CellCode.h"
#include "level/Level.h"
#include "obstacles/Block.h"
#include "obstacles/fixtures/CandyboyDownController.h"
#include "obstacles/fixtures/Dropper.h"
#include "obstacles/fixtures/IceCubeController.h"
#include "obstacles/fixtures/RopeController.h"
#include "obstacles/fixtures/SugarMonster.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/Items.h"

#include <algorithm>
#include <map>
#include <vector>

namespace {

constexpr int ButtonCode = 20;

// The numbers in a level's layers over and under the pieces.
struct Layer
{
	int number;
	const char* item;
};
constexpr Layer layers[] = {{6, "Leaves"}, {7, "BrownLeaves"}, {8, "PileLeaves"}, {11, "Chain"}, {12, "ChainLock"},
    {15, "HairBall"}, {16, "HairBall2"}};
constexpr int MirrorLayer = 13; // the obstacle looks the other way; a piece gets a chain that does

void AddExit(const MainGamePlay& board, int column, int row, int arrowRow)
{
	auto* arrow = board.ArrowPrefab.Make<CandyboyDownController>(PlaceOf(column, arrowRow), board.Cells);
	arrow->column = column;
	arrow->row = row;
	board.level->AddArrowEffect(arrow);
}

void AddExits(const MainGamePlay& board)
{
	const Level& level = *board.level;
	for (const DropLocation& exit : level.FruitDrop)
		AddExit(board, exit.column, exit.row, exit.row - 1);
	if (level.Fruits() > 0)
		for (int column = 0; column < level.Columns; column++)
			if (!level.IsNullCell(column, 0))
				AddExit(board, column, 0, -1);
}

void AddDroppers(const MainGamePlay& board)
{
	for (const DropperLocation& dropper : board.level->DropperLocations) {
		if (!dropper.isShow)
			continue;
		auto* box = board.DropperPrefab.Make<Dropper>(PlaceOf(dropper.column, dropper.row + 1), board.Cells);
		box->SetIcons(dropper.dropMax);
		// Between two pieces it is small and leaves both in sight.
		if (!board.level->IsNullCell(dropper.column, dropper.row + 1)) {
			box->object->position.y -= 0.5f;
			box->object->scale = {0.5f, 0.5f};
		}
	}
}

void AddCrocodiles(MainGamePlay& board)
{
	for (const DropLocation& place : board.level->Chrocodiles) {
		auto* crocodile = board.ChrocodilePrefab.Make<SugarMonster>(PlaceOf(place.column, place.row), board.Cells);
		crocodile->Column = place.column;
		crocodile->Row = place.row;
		board.chrocodiles.emplace_back(crocodile);
	}
}

void AddRopes(MainGamePlay& board, const std::vector<DropLocation>& places, bool horizontal)
{
	const auto isBesideTheBoard = [&level = *board.level](int column, int row) {
		return CellCode::Of(level.GetLevelMapItemAtLocation(column, row)).kind == CellCode::NoCell;
	};
	for (const DropLocation& place : places) {
		// Beside the board it would part nothing. Over a gap it leads from one cell to the next.
		const Cell behind = horizontal ? Cell{place.column, place.row + 1} : Cell{place.column + 1, place.row};
		if (isBesideTheBoard(place.column, place.row) && isBesideTheBoard(behind.Column, behind.Row))
			continue;
		auto* rope = board.RopePrefab.Make<RopeController>(PlaceOf(place.column, place.row), board.Cells);
		if (!horizontal) {
			rope->object->position.x -= 0.05f;
			rope->object->rotation = -90;
		}
		rope->Init(horizontal, place.column, place.row, places);
		board.ropes.emplace_back(rope);
	}
}

// The guns that are not in the level's map. One without a name is the bird of the colour that it collects (offered).
void AddGuns(Level& level)
{
	static const std::map<std::string_view, std::string_view> birds = {
	    {"blue", "Bird_B"}, {"green", "Bird_G"}, {"red", "Bird_R"}, {"pink", "Bird_P"}, {"yellow", "Bird_Y"}};
	for (SC& gun : level.SuperCell) {
		if (!gun.show)
			continue;
		if (const auto bird = birds.find(gun.targetName); gun.prefab.empty() && bird != birds.end())
			gun.prefab = bird->second;
		Items::Add(gun.prefab, gun.column, gun.row,
		    {.target = gun.targetName, .count = gun.targetNum, .direction = gun.direction});
	}
}

// By its name:
//	Horizontal:-1                            the obstacle there looks the other way
//	Curtain33:red:12                         a curtain, and how many of what open it
//	Rotation:90, Vertical:0.5                the obstacle there is turned or stretched (offered)
//	Send:103                                 one end of a teleporter (offered)
//	TimeBonus, TimeBonus3                    the piece there brings seconds (offered)
//	BB2:red                                  a button; with `:9` behind it, on spreading leaves (offered)
//	Crate, PenguinS_1x2, or any other name   a thing of tables/items.json
void PlaceNamed(Level& level, const DropLocation& placement)
{
	const int column = placement.column;
	const int row = placement.row;
	const std::string& name = placement.dropName;
	const float number = NumberIn<float>(placement.target).value_or(0);

	const Block* block = level.GetBlockAtLocation(column, row);
	if (name == "Rotation") {
		if (block)
			block->object->rotation = number;
	} else if (name == "Horizontal") {
		if (block)
			block->object->scale.x = number;
	} else if (name == "Vertical") {
		if (block)
			block->object->scale.y = number;
	} else if (name == "Send") {
		Items::AddTeleporter(static_cast<int>(number), column, row);
	} else if (name == "TimeBonus" || name == "TimeBonus3") {
		if (CandyController* piece = level.GetJewel(column, row))
			piece->AddTimeBonus(name == "TimeBonus" ? 5 : 3);
	} else if (name.starts_with("BB")) {
		if (placement.target.empty()) {
			Log::Error("纽扣配置错误 column=" + std::to_string(column) + " row=" + std::to_string(row) +
			    " (a button is set up wrongly)");
			return;
		}
		Items::Add(name, column, row);
		level.SetLevelMapCodeAtLocation(ButtonCode, column, row);
		if (placement.count == 9)
			Items::Add("LeavesSpread", column, row);
	} else {
		Items::Add(name, column, row, {.target = placement.target, .count = placement.count});
	}
}

// False if the number names no layer: 0, or that of a curtain.
bool AddLayer(const Level& level, int number, int column, int row)
{
	if (number == MirrorLayer) {
		if (!level.GetBlockAtLocation(column, row) && level.GetJewel(column, row))
			Items::Add("Chain", column, row);
		if (const Block* block = level.GetBlockAtLocation(column, row))
			block->object->scale.x = -1;
		return true;
	}
	const auto layer = std::ranges::find(layers, number, &Layer::number);
	if (layer == std::end(layers))
		return false;
	Items::Add(layer->item, column, row);
	return true;
}

void DecodeLayers(Level& level, int column, int row)
{
	if (level.IsNullCell(column, row))
		return;
	AddLayer(level, level.GetDownReinforceLevel(column, row), column, row);
	if (const int strength = level.CoverAt(column, row).strength; strength > 0)
		Items::Add("Reinforce" + std::to_string(strength), column, row);
	else if (AddLayer(level, level.GetTopReinforceLevel(column, row), column, row))
		level.SetTopMapCodeAtLocation(0, column, row); // left there, it would lock the cell
}

} // namespace

void BuildBoard(MainGamePlay& board)
{
	Level& level = *board.level;
	AddExits(board);
	AddDroppers(board);
	// From the lower left on: a piece's colour depends on those to its left and below.
	for (const auto& diagonal : level.Diagonals())
		for (const auto [column, row] : diagonal)
			Items::Create(level.Map(column, row), column, row);
	AddCrocodiles(board);
	AddRopes(board, level.VerticalRopes, false);
	AddRopes(board, level.HorizontalRopes, true);

	// From here on the order counts: each step may cover, chain or turn what the ones before have laid.
	for (const DropLocation& place : level.LeavesSpreadDrop)
		Items::Add("LeavesSpread", place.column, place.row);
	for (const DropLocation& place : level.LeavesDrop)
		Items::Add(IceCubeController::NameOf(place.level), place.column, place.row);
	for (const DropLocation& placement : level.AllDrop)
		PlaceNamed(level, placement);
	for (int row = 0; row < level.Rows; row++)
		for (int column = 0; column < level.Columns; column++)
			DecodeLayers(level, column, row);
	AddGuns(level);

	// This needs all teleporters and tiles.
	level.InitLevel();
	level.PuzzleLeft = level.PuzzleTiles = level.GetMapContainsPuzzle();
	if (Effects::Shown)
		LayGround(board);
}
