/*
 * Turns a cell code into what a drawer needs to know: its family, its layers of leaves, the hits
 * it takes and how deep inside a figure it belongs. Material::Of is the way in. On the first
 * request for a code it finds the family in the table of ranges, reads the rest from the names in
 * the table of cell codes, and keeps the result. The order of the family table matters twice, for
 * the lookup and for the depth.
 */
#include "layout/Materials.h"

#include "check/CellCodes.h"

#include <algorithm>
#include <map>

namespace {

// Gives a name to the `true` at the end of a table row; rows without it keep the default, false.
constexpr bool Alike = true;

// From the outside of a figure to its inside. Whatever is not listed is ground.
const Family Families[] = {
    {"leaves", Role::Ground, 0.5f, {}},
    {"colours", Role::Pattern, 0.55f, {{-8, -3}}, Alike},
    {"chameleons", Role::Pattern, 0.55f, {{-19, -13}, {2000, 2002}}, Alike},
    {"webs", Role::Wall, 0.4f, {{15, 15}, {19, 19}}},
    {"chains", Role::Wall, 0.42f, {{10, 11}, {1001, 1006}, {2010, 2031}}},
    {"lily-pads", Role::Wall, 0.35f, {{115, 116}, {1007, 1015}}},
    {"dirt", Role::Wall, 0.3f, {{16, 16}, {117, 119}}},
    {"crates", Role::Wall, 0.38f, {{20, 22}}},
    {"colour-crates", Role::Wall, 0.35f, {{-28, -23}, {25, 27}, {1901, 1903}}, Alike},
    {"soft-rock", Role::Wall, 0.35f,
        {{40, 43}, {1101, 1103}, {1201, 1203}, {1301, 1303}, {1401, 1402}, {1501, 1502}, {1601, 1602}}},
    {"angry-rock", Role::Wall, 0.33f, {{75, 78}}},
    {"buttons", Role::Wall, 0.35f, {{501, 594}}, Alike},
    {"tiles", Role::Wall, 0.35f, {{90, 99}, {190, 199}, {290, 299}, {390, 399}}, Alike},
    {"egg-boxes", Role::Wall, 0.33f, {{1151, 1164}, {1910, 1913}}},
    {"hard-rock", Role::Wall, 0.35f, {{44, 48}, {1111, 1113}, {1211, 1213}, {1311, 1313}}},
    {"fire", Role::Wall, 0.25f, {{30, 35}, {49, 51}}},
    {"hollows", Role::Hollow, 0.2f, {{-1, -1}}},
    {"gift-boxes", Role::Prize, 0.45f, {{2100, 2129}}, Alike},
    {"chained-specials", Role::Prize, 0.35f,
        {{12, 14}, {10001, 10001}, {10003, 10003}, {10033, 10048}, {10063, 10068}, {2042, 2043}, {2045, 2046},
            {2048, 2049}, {2051, 2052}, {2142, 2143}, {2145, 2146}, {2148, 2149}, {2151, 2152}},
        Alike},
    {"specials", Role::Treat, 0.5f, {{2, 4}, {10000, 10058}, {2041, 2058}, {2141, 2158}}, Alike},
    {"time-bombs", Role::Prize, 0.5f, {{5, 7}}},
    {"monsters", Role::Prize, 0.4f, {{38, 38}, {68, 74}, {79, 79}, {111, 113}}, Alike},
    {"skulls", Role::Prize, 0.3f, {{56, 67}, {1701, 1703}, {1801, 1803}}, Alike},
    {"eyes", Role::Prize, 0.35f, {{114, 114}}},
    {"flowers", Role::Fixture, 0.35f, {{407, 407}}},
    {"switches", Role::Fixture, 0.3f, {{81, 81}, {83, 83}, {85, 85}, {87, 87}, {89, 89}}, Alike},
    {"torches", Role::Fixture, 0.2f, {{80, 84}}, Alike},
    {"trophies", Role::Fixture, 0.3f, {{400, 408}}, Alike},
    {"mailboxes", Role::Fixture, 0.25f, {{5020, 5020}}},
    {"guns", Role::Fixture, 0.2f, {{633, 639}}, Alike},
    {"fruit", Role::Fruit, 1.0f, {{8, 9}}},
    {"gaps", Role::Gap, 0.42f, {{-2, -2}}},
    {"boulders", Role::Large, 0.3f, {{52, 52}, {54, 54}}},
    {"cages", Role::Large, 0.22f, {{1052, 1052}, {1054, 1054}, {1036, 1036}}},
    {"snakes", Role::Large, 0.25f, {{36, 36}}},
    {"furnaces", Role::Large, 0.15f, {{86, 86}, {88, 88}}},
    {"fillers", Role::Filler, 0, {{37, 37}, {53, 53}, {55, 55}, {1053, 1053}, {1055, 1055}}},
    {"portals", Role::Portal, 0, {{100, 109}, {200, 209}, {300, 309}}},
};

// The first range that fits wins, so a narrow family must stand before a wide one that overlaps
// it: 407 is found in "flowers" before "trophies" with 400 to 408, and 81 in "switches" before
// "torches" with 80 to 84.
const Family& FamilyOf(int code)
{
	for (const Family& family : Families)
		for (const auto& [from, to] : family.codes)
			if (code >= from && code <= to)
				return family;
	// This is why a ground family has to stay in the first row.
	return Families[0];
}

// The table of cell codes says what stands in a cell by name: "BrownLeavesSoftRock2", "ChainLock".
Material Imagine(int code)
{
	const CellCode& cell = CellCode::Of(code);
	std::string names;
	for (const std::string& layer : cell.layers)
		names += layer;
	if (cell.item)
		names += cell.item->name;
	const auto says = [&](const char* word) { return names.find(word) != names.npos; };

	Material material{.code = code, .family = &FamilyOf(code)};
	// "BrownLeaves" contains "Leaves", so the longer word is asked for first. The last test gives
	// 1 or 0.
	material.leaves = says("Pile") ? 3 : says("BrownLeaves") ? 2 : says("Leaves");
	// A digit at the very end is taken as the number of lives; the words decide only when there is
	// none.
	const int lives = !names.empty() && std::isdigit(names.back()) ? names.back() - '0'
	    : says("RockChain")                                        ? 2 + says("Hard")
	                                                               : CellCodes::IsBlock(code) || says("Web");
	// Hits of the piece, if above zero, replace the lives. Without them "BrownLeavesSoftRock2"
	// comes to 2 + 2 = 4.
	material.hits = material.leaves + (cell.piece && cell.piece->hits > 0 ? cell.piece->hits : lives) + says("Chain") +
	    says("Lock");
	// The family's place in the table comes first and hits decide only within a family, as long as
	// they stay below 100. Crates, at index 7, get 702 with 2 hits.
	material.depth = static_cast<int>(material.family - Families) * 100 + material.hits;
	return material;
}

} // namespace

const Material& Material::Of(int code)
{
	static std::map<int, Material> known;
	const auto found = known.find(code);
	// Entries of a std::map do not move when others are added, so references handed out earlier
	// stay good.
	return found != known.end() ? found->second : known[code] = Imagine(code);
}

bool Material::Covers() const
{
	// Leaves, or being held, are enough whatever the role; a block covers unless it is a fixture.
	return leaves > 0 || CellCode::Of(code).isHeld || (CellCodes::IsBlock(code) && GetRole() != Role::Fixture);
}

int CountOf(const Stocks& stocks)
{
	int count = 0;
	for (const Stock& stock : stocks)
		count += stock.count;
	return count;
}
