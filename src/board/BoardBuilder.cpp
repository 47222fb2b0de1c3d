#include "board/BoardBuilder.h"

#include "board/MainGamePlay.h"
#include "board/Refill.h"
#include "data/tables/Lands.h"
#include "engine/core/Log.h"
#include "engine/draw/SpriteRenderer.h"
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
#include <charconv>
#include <vector>

namespace {

// What the map says of a cell afterwards.
constexpr int ChainCode = 10;
constexpr int ChainLockCode = 11;
constexpr int ButtonCode = 20;

// The numbers in a level's layers over and under the pieces.
struct Layer
{
	int number;
	const char* item;
	int code = 0; // of the cell afterwards; the one that it has, if none is named
};
constexpr Layer layers[] = {{6, "Leaves"}, {7, "BrownLeaves"}, {8, "PileLeaves"}, {11, "Chain", ChainCode},
    {12, "ChainLock", ChainLockCode}, {15, "HairBall"}, {16, "HairBall2"}};
constexpr int MirrorLayer = 13; // the obstacle looks the other way; a piece gets a chain that does

std::vector<std::string_view> Split(std::string_view text)
{
	std::vector<std::string_view> parts;
	for (std::size_t end = 0; (end = text.find(':')) != std::string_view::npos; text.remove_prefix(end + 1))
		parts.push_back(text.substr(0, end));
	parts.push_back(text);
	return parts;
}

template <class Number>
Number ToNumber(std::string_view text)
{
	Number number = 0;
	std::from_chars(text.data(), text.data() + text.size(), number);
	return number;
}

} // namespace

void BoardBuilder::Build()
{
	Level& level = *board.level;
	if (Effects::Shown)
		LayTiles();
	for (const DropLocation& exit : level.FruitDrop)
		AddExit(exit.column, exit.row, exit.row - 1);
	if (level.BananaCount > 0)
		for (int column = 0; column < level.Columns; column++)
			if (HasTile(column, 0))
				AddExit(column, 0, -1);
	for (const DropperLocation& dropper : level.DropperLocations) {
		if (dropper.isShow != 1)
			continue;
		if (auto* box = board.DropperPrefab.Make<Dropper>(PlaceOf(dropper.column, dropper.row + 1), board.Cells))
			box->SetIcons(dropper.dropMax);
	}

	const Grid<int> codes = level.Map;
	for (const auto& diagonal : level.Diagonals())
		for (const auto [column, row] : diagonal)
			Items::Create(codes(column, row), column, row);

	for (const DropLocation& place : level.Chrocodiles) {
		if (auto* crocodile =
		        board.ChrocodilePrefab.Make<SugarMonster>(PlaceOf(place.column, place.row), board.Cells)) {
			crocodile->Column = place.column;
			crocodile->Row = place.row;
			board.chrocodiles.emplace_back(crocodile);
		}
	}
	for (const bool horizontal : {false, true}) {
		const std::vector<DropLocation>& places = horizontal ? level.HorizontalRopes : level.VerticalRopes;
		for (const DropLocation& place : places) {
			if (auto* rope = board.RopePrefab.Make<RopeController>(PlaceOf(place.column, place.row), board.Cells)) {
				if (!horizontal) {
					rope->object->position.x -= 0.05f;
					rope->object->rotation = -90;
				}
				rope->Init(horizontal, place.column, place.row, places);
				board.ropes.emplace_back(rope);
			}
		}
	}

	for (const DropLocation& place : level.LeavesSpreadDrop)
		Items::Add("LeavesSpread", place.column, place.row);
	for (const DropLocation& place : level.LeavesDrop)
		Items::Add(IceCubeController::NameOf(place.level), place.column, place.row);
	for (const DropLocation& placement : level.AllDrop)
		PlaceNamed(placement);
	for (int row = 0; row < level.Rows; row++)
		for (int column = 0; column < level.Columns; column++)
			DecodeLayers(column, row);

	for (SC& gun : level.SuperCell) {
		if (gun.show != 1)
			continue;
		if (gun.prefab.empty()) {
			constexpr std::array<std::pair<std::string_view, const char*>, 5> birds = {
			    {{"blue", "Bird_B"}, {"green", "Bird_G"}, {"red", "Bird_R"}, {"pink", "Bird_P"}, {"yellow", "Bird_Y"}}};
			for (const auto& [color, bird] : birds)
				if (gun.targetName == color)
					gun.prefab = bird;
		}
		Items::Add(gun.prefab, gun.column, gun.row,
		    {.target = gun.targetName, .count = gun.targetNum, .direction = gun.direction});
	}
	level.InitLevel();
	level.PuzzleLeft = level.GetMapContainsPuzzle();
}

bool BoardBuilder::HasTile(int column, int row) const
{
	return !board.level->IsNullCell(column, row);
}

// Pieces only fall through.
bool BoardBuilder::IsPassage(int column, int row) const
{
	return CellCode::Of(board.level->GetLevelMapCodeAtLocation(column, row)).kind == CellCode::Gap;
}

bool BoardBuilder::IsInside(int column, int row) const
{
	return HasTile(column, row) || IsPassage(column, row);
}

bool BoardBuilder::IsLoneHole(int column, int row) const
{
	return !IsInside(column, row) && IsInside(column - 1, row) && IsInside(column + 1, row) &&
	    IsInside(column, row - 1) && IsInside(column, row + 1);
}

void BoardBuilder::LayTiles()
{
	const Level& level = *board.level;
	const std::string land = "board/" + Lands::OfLevel(level.LevelNumber).name;
	const auto lay = [this](const std::string& picture, int column, int row) {
		if (auto* tile = board.TilePrefab.Make<SpriteRenderer>(PlaceOf(column, row, 1), board.Cells))
			tile->sprite = Sprite(picture);
	};
	for (int column = 0; column < level.Columns; column++) {
		for (int row = 0; row < level.Rows; row++) {
			if (IsLoneHole(column, row))
				lay("board/tile-hole", column, row);
			if (!IsInside(column, row))
				continue;
			if (IsPassage(column, row))
				lay(land + "-pass", column, row);
			else
				lay(land + ((column + row) % 2 == 0 ? "-light" : "-dark"), column, row);
			LayRim(column, row);
			if (row == level.Rows - 1 && HasTile(column, row) && board.refill->DropsLilyPads(column))
				lay("board/tile-spring", column, row + 1);
		}
	}
}

// Each side without a neighbour gets a piece of rim, named after how it meets the next ones at its two ends.
void BoardBuilder::LayRim(int column, int row)
{
	struct Side
	{
		const char* name;
		Cell out;     // to the cell outside
		Cell ends[2]; // along the side, first end and second
		const char* corners[2];
	};
	static constexpr Side sides[] = {
	    {"top", {0, 1}, {{-1, 0}, {1, 0}}, {"left", "right"}},
	    {"bottom", {0, -1}, {{-1, 0}, {1, 0}}, {"left", "right"}},
	    {"left", {-1, 0}, {{0, 1}, {0, -1}}, {"top", "bottom"}},
	    {"right", {1, 0}, {{0, 1}, {0, -1}}, {"top", "bottom"}},
	};
	for (const Side& side : sides) {
		const int c = column + side.out.Column;
		const int r = row + side.out.Row;
		if (IsInside(c, r))
			continue;
		std::string name = side.name;
		for (int end = 0; end < 2; end++) {
			const Cell way = side.ends[end];
			name += '_';
			if (IsInside(c + way.Column, r + way.Row))
				name += std::string(side.corners[end]) + "_bevel";
			else if (IsInside(column + way.Column, row + way.Row))
				name += side.name;
			else
				name += std::string(side.corners[end]) + "_corner";
		}
		const float offset = board.borderPosition;
		const Vec3 place = PlaceOf(column, row, 1) +
		    Vec3(offset * static_cast<float>(side.out.Column), offset * static_cast<float>(side.out.Row));
		if (auto* rim = board.RimPrefab.Make<SpriteRenderer>(place, board.Cells))
			rim->sprite = Sprite("board/" + name);
	}
}

void BoardBuilder::AddExit(int column, int row, int arrowRow)
{
	if (auto* arrow = board.ArrowPrefab.Make<CandyboyDownController>(PlaceOf(column, arrowRow), board.Cells)) {
		arrow->column = column;
		arrow->row = row;
		board.level->AddArrowEffect(arrow);
	}
}

// A thing by its name, or something about the cell or its obstacle: the word before the first colon says which.
void BoardBuilder::PlaceNamed(const DropLocation& placement)
{
	Level& level = *board.level;
	const std::string name = placement.dropName.value_or("");
	const int column = placement.column;
	const int row = placement.row;
	const auto parts = Split(name);
	const auto part = [&](std::size_t i) { return i < parts.size() ? parts[i] : std::string_view(); };
	const std::string_view word = parts[0];

	const Block* block = level.GetBlockAtLocation(column, row);
	if (word == "Rotation") {
		if (block)
			block->object->rotation = ToNumber<float>(part(1));
	} else if (word == "Horizontal") {
		if (block)
			block->object->scale.x = ToNumber<float>(part(1));
	} else if (word == "Vertical") {
		if (block)
			block->object->scale.y = ToNumber<float>(part(1));
	} else if (word == "Send") {
		Items::AddTeleporter(ToNumber<int>(part(1)), column, row);
	} else if (word == "TimeBonus" || word == "TimeBonus3") {
		if (CandyController* piece = level.GetJewel(column, row))
			piece->AddTimeBonus(word == "TimeBonus" ? 5 : 3);
	} else if (word.starts_with("Curtain")) {
		Items::Add(word, column, row, {.target = part(1), .count = ToNumber<int>(part(2))});
	} else if (word.starts_with("BB")) {
		if (parts.size() < 2) {
			Log::Error("纽扣配置错误 column=" + std::to_string(column) + " row=" + std::to_string(row) +
			    " (a button is set up wrongly)");
			return;
		}
		const int count = ToNumber<int>(part(2));
		Items::Add(word, column, row, {.code = ButtonCode, .target = part(1), .count = count});
		if (count == 9)
			Items::Add("LeavesSpread", column, row);
	} else {
		const bool isChain = word.starts_with("Chain");
		Items::Add(name, column, row, {.code = isChain ? ChainCode : level.GetLevelMapCodeAtLocation(column, row)});
	}
}

void BoardBuilder::DecodeLayers(int column, int row)
{
	Level& level = *board.level;
	AddLayer(level.GetDownReinforceLevel(column, row), column, row);
	if (const int strength = level.CoverAt(column, row).strength; strength > 0)
		Items::Add("Reinforce" + std::to_string(strength), column, row);
	else if (AddLayer(level.GetTopReinforceLevel(column, row), column, row))
		level.SetTopMapCodeAtLocation(0, column, row);
}

// True if the number says something that stands on its own afterwards.
bool BoardBuilder::AddLayer(int number, int column, int row)
{
	const Level& level = *board.level;
	if (number == MirrorLayer) {
		if (!level.GetBlockAtLocation(column, row) && level.GetJewel(column, row))
			Items::Add("Chain", column, row, {.code = ChainCode});
		if (const Block* block = level.GetBlockAtLocation(column, row))
			block->object->scale.x = -1;
		return true;
	}
	const auto layer = std::ranges::find(layers, number, &Layer::number);
	if (layer == std::end(layers))
		return false;
	const int code = layer->code ? layer->code : level.GetLevelMapCodeAtLocation(column, row);
	Items::Add(layer->item, column, row, {.code = code});
	return true;
}
