#include "CellCodes.h"

#include "data/settings/Paths.h"
#include "engine/core/Assets.h"

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>
#include <unordered_map>

namespace CellCodes {

namespace {

using nlohmann::json;

constexpr int MostPuzzlePictures = 32;

struct Tables
{
	std::unordered_map<int, Meaning> codes;
	std::set<std::string> items;
	std::set<int> puzzles;

	Tables()
	{
		const json itemTable = json::parse(Assets::Read("tables/items.json"));
		for (const auto& [name, item] : itemTable.items())
			items.insert(name);
		const json cellTable = json::parse(Assets::Read("tables/cells.json"));
		for (const auto& [text, cell] : cellTable.items()) {
			Meaning& meaning = codes[std::stoi(text)];
			meaning.piece = cell.contains("piece") || cell.contains("then") || cell.value("build", "") == "teleporter";
			meaning.block = !meaning.piece;
			const auto isLeaves = [](const std::string& name) {
				return name.find("Leaves") != name.npos && name != "LeavesSpread";
			};
			meaning.leaves = isLeaves(cell.value("item", ""));
			for (const std::string layer : cell.value("layers", json::array())) {
				meaning.leaves |= isLeaves(layer);
				meaning.held |= layer.starts_with("Chain") || layer == "Web";
			}
		}
		for (const int filler : {37, 53, 55, 1053, 1055})
			codes[filler] = {.block = true};
		for (const int bare : {NoCell, Empty, Gap})
			codes[bare] = {};
		for (int type = 0; type < MostPuzzlePictures; type++)
			if (std::filesystem::exists(Assets::Path("templates/" + Paths::LoadPuzzle(type) + ".json")))
				puzzles.insert(type);
	}
};

const Tables& Known()
{
	static const Tables tables;
	return tables;
}

// What counts for a goal: cells whose code lies in one of the ranges, each so many times. Puzzle tiles of these numbers
// turn into it once a mystery puzzle (pictures 10 and 15) is solved, and so do all tiles of the given picture.
struct GoalSource
{
	std::string_view goal;
	int each;
	std::vector<std::pair<int, int>> codes;
	std::vector<int> tiles;
	int picture = 0;
};
const GoalSource GoalSources[] = {
    {"Crate", 1, {{20, 22}}, {1}},
    {"SoftRock", 1, {{40, 43}, {1101, 1103}, {1201, 1203}, {1301, 1303}, {1401, 1402}, {1501, 1502}, {1601, 1602}},
        {4}},
    {"SoftRock", 4, {{52, 52}}},
    {"HardRock", 1, {{44, 48}, {1111, 1113}, {1211, 1213}, {1311, 1313}}, {2, 3}},
    {"HardRock", 4, {{54, 54}}},
    {"Fire", 1, {{30, 35}, {49, 51}}, {}, 6},
    {"Skull", 1, {{56, 67}, {1701, 1703}, {1801, 1803}}, {5}, 12},
    {"Spider", 1, {{72, 73}}, {7, 9}},
    {"BlackGhost", 1, {{68, 71}, {79, 79}, {111, 113}}, {6, 8}, 13},
    {"Eye", 1, {{114, 114}}},
    {"Angry", 1, {{75, 78}}},
    {"LadybugBomb", 1, {{74, 74}}},
    {"BombJewel", 1, {{5, 7}}},
    {"ColorCrate", 1, {{25, 27}, {-28, -23}, {1901, 1903}}},
    {"CageBox", 8, {{1052, 1052}, {1054, 1054}}},
    {"Web", 1, {{15, 15}}},
    {"Dirt", 1, {{16, 16}, {117, 119}}},
    {"GiftBox", 1, {{2100, 2130}}},
    {"lilipad", 1, {{115, 116}, {1007, 1012}}},
    {"lilipad2", 1, {{1013, 1017}}},
    {"EggBox", 1, {{1151, 1155}, {1161, 1164}, {1910, 1913}}},
    {"Snake", 6, {{36, 36}}},
    {"Flower", 1, {{407, 407}}},
};

} // namespace

const Meaning& Of(int code)
{
	static const Meaning nothing;
	const auto found = Known().codes.find(code);
	return found == Known().codes.end() ? nothing : found->second;
}

bool IsKnown(int code)
{
	return Known().codes.contains(code);
}

bool IsItem(const std::string& name)
{
	return Known().items.contains(name);
}

bool HasPuzzlePicture(int type)
{
	return Known().puzzles.contains(type);
}

bool IsFiller(int code)
{
	return code == 37 || code == 53 || code == 55 || code == 1053 || code == 1055;
}

Cell Footprint(int code)
{
	if (code == 36 || code == 1036)
		return {2, 3};
	const bool isSquare = code == 52 || code == 54 || code == 86 || code == 88 || code == 1052 || code == 1054;
	return isSquare ? Cell{2, 2} : Cell{1, 1};
}

bool IsTeleporter(int code)
{
	return code >= 100 && code < 310 && code % 100 < 10;
}

bool IsEntrance(int code)
{
	return IsTeleporter(code) && code % 2 == 1;
}

bool IsFruit(int code)
{
	return code == 8 || code == 9;
}

bool IsTimeBomb(int code)
{
	return code >= 5 && code <= 7;
}

bool IsTile(int code)
{
	return code >= 90 && code < 400 && code % 100 >= 90;
}

int PuzzleOf(const Level& level, int code)
{
	const int types[] = {level.PuzzleType, level.PuzzleType2, level.PuzzleType3, level.PuzzleType4};
	return IsTile(code) ? types[code / 100] : -1;
}

bool StaysForEver(const Level& level, int code)
{
	const bool isTrophy = code >= 400 && code <= 408 && code != 407;
	const bool isSwitch = code >= 81 && code <= 89 && code % 2 == 1;
	const bool isMailbox = code == 5020;
	return isTrophy || isSwitch || isMailbox || PuzzleOf(level, code) == 0;
}

bool IsGoal(std::string_view goal)
{
	return goal == "Leaves" || std::ranges::find(GoalSources, goal, &GoalSource::goal) != std::end(GoalSources);
}

int Gives(const Level& level, int code, std::string_view goal)
{
	if (goal == "Leaves")
		return Of(code).leaves;
	const int picture = PuzzleOf(level, code);
	for (const GoalSource& source : GoalSources) {
		if (source.goal != goal)
			continue;
		for (const auto& [from, to] : source.codes)
			if (code >= from && code <= to)
				return source.each;
		if (picture == 10 || picture == 15 ? std::ranges::count(source.tiles, code % 10) > 0
		                                   : picture > 0 && picture == source.picture)
			return 1;
	}
	return 0;
}

} // namespace CellCodes
