#include "LevelCheck.h"

#include "catalogue/Catalogue.h"

#include <gmock/gmock.h>

#include <iostream>

using testing::ElementsAre;

static const LevelVocabulary& Vocabulary()
{
	static const LevelVocabulary vocabulary =
	    LevelVocabulary::Read(SOURCE_DIR "/resources/tables/cells.json", SOURCE_DIR "/resources/tables/items.json");
	return vocabulary;
}

TEST(Levels, KeepEveryRule)
{
	const std::vector<WrittenLevel> all = ReadLevelFolder(SOURCE_DIR "/resources/levels");
	for (const LevelFault& fault : CheckLevels(all, Vocabulary()))
		ADD_FAILURE() << fault.place << ": " << fault.rule << ": " << fault.text;

	std::set<int> numbers;
	int open = 0;
	for (const WrittenLevel& written : all)
		if (!written.to) {
			numbers.insert(written.level.LevelNumber);
			open += !written.finished;
		}
	std::cout << open << " of " << numbers.size() << " boards are still to be laid out\n";
	EXPECT_EQ(numbers.size(), 1985u);
	EXPECT_EQ(*numbers.rbegin(), 1985);
}

// A sound level, on which each case breaks something.
static const char* const Sound = R"(
level 7
	goals red 20
	fruit 1
	puzzles 3
	entries 6,5
	map
		1 1 1 1 1 1 .
		1 1 1 1 1 1 1
		1 1 1 1 1 1 1
		1 1 1 1 1 1 1
		1 1 1 1 1 1 1
		1 1 1 1 1 1 1
		1 1 1 1 1 1 1
)";

TEST(LevelCheck, NamesTheRuleThatIsBroken)
{
	struct Case
	{
		std::vector<std::string> rules;
		std::function<void(WrittenLevel&)> change;
	};
	auto set = [](int column, int row, int code) {
		return [=](WrittenLevel& written) { written.level.Map(column, row) = code; };
	};
	auto level = [](auto change) { return [=](WrittenLevel& written) { change(written.level); }; };
	auto place = [&](int column, int row, const char* name) {
		return level([=](Level& l) { l.AllDrop.push_back({column, row, 1, name}); });
	};
	const std::vector<Case> cases = {
	    {{}, [](WrittenLevel&) {}},
	    {{"moves"}, level([](Level& l) { l.MaxMoves = 0; })},
	    {{"stars"}, level([](Level& l) { l.Score3Star = l.Score2Star; })},
	    {{"colours"}, level([](Level& l) { l.JewelTypes = 7; })},
	    {{"code"}, set(3, 3, 999)},
	    {{"gap"}, set(3, 0, -2)},
	    {{"large-object", "large-object", "large-object"}, set(2, 2, 52)},
	    {{"large-object"}, set(2, 2, 53)},
	    {{"teleporter", "teleporter-end"}, set(2, 2, 101)},
	    {{"switch"}, set(2, 2, 81)},
	    {{"tile"}, set(2, 2, 190)},
	    {{"entry"}, level([](Level& l) {
		     l.DropLocations.push_back({2, 4});
	     })},
	    {{"feeding"}, level([](Level& l) { l.Map(0, 6) = l.Map(1, 6) = 0; })},
	    {{"off-board"}, level([](Level& l) {
		     l.VerticalRopes.push_back({2, 7});
	     })},
	    {{"on-hole"}, level([](Level& l) {
		     l.VerticalRopes.push_back({6, 6});
	     })},
	    {{"exit"}, level([](Level& l) {
		     l.FruitDrop.push_back({2, 1});
	     })},
	    {{"crocodile"}, level([](Level& l) {
		     l.Chrocodiles.push_back({2, 1});
	     })},
	    {{"name"}, place(1, 1, "Pengiun")},
	    {{"figure", "figure"}, place(1, 1, "PenguinS_1x2")},
	    {{"figure", "off-board"}, place(1, 6, "PenguinS_1x2")},
	    {{"goal"}, level([](Level& l) {
		     l.ObstacleName = {"Crate", "1"};
	     })},
	    {{"goal"}, level([](Level& l) {
		     l.ObstacleName = {"Krate", "1"};
	     })},
	    {{"goal"}, level([](Level& l) {
		     l.ObstacleName = {"pink", "1"};
	     })}, // four colours, without pink
	    {{"goals-in-pairs"}, level([](Level& l) { l.ObstacleName.push_back("blue"); })},
	    {{"counters"}, level([](Level& l) {
		     l.ObstacleName = {"red", "1", "blue", "1", "green", "1"};
	     })},
	    {{"seeds"}, level([](Level& l) {
		     l.LeavesSpreadDrop.push_back({2, 2});
	     })},
	    {{"dropper"}, level([](Level& l) {
		     l.DropperLocations = {{.column = 2, .dropList = {1}}, {.column = 2, .dropList = {1}}};
	     })},
	    {{"gun"}, level([](Level& l) {
		     l.SuperCell.push_back({2, 2, "RG_R", "red", 12, 1, 0});
	     })},
	    {{"needs"},
	        [](WrittenLevel& w) {
		        w.needs.cells = {{20, 1}};
	        }},
	    {{"needs"}, [](WrittenLevel& w) { w.needs.lists = {{.list = "entries", .count = 1, .rows = {4}}}; }},
	    {{}, [](WrittenLevel& w) { w.level.MaxMoves = 0, w.allowed = {"moves"}; }},
	    {{"allow"}, [](WrittenLevel& w) { w.allowed = {"moves"}; }},
	};
	for (std::size_t i = 0; i < cases.size(); i++) {
		std::vector<WrittenLevel> levels = ReadLevels(Sound, "f.txt");
		cases[i].change(levels[0]);
		std::vector<std::string> rules;
		for (const LevelFault& fault : CheckLevels(levels, Vocabulary())) {
			rules.push_back(fault.rule);
			EXPECT_EQ(fault.place, "f.txt:2: level 7");
		}
		EXPECT_EQ(rules, cases[i].rules) << "case " << i;
	}
}

TEST(LevelCheck, NoTwoLevelsShareAMapUnlessTheySaySo)
{
	std::vector<WrittenLevel> levels = ReadLevels(std::string(Sound) + Sound, "f.txt");
	EXPECT_EQ(CheckLevels(levels, Vocabulary()).at(0).rule, "number");
	levels[1].level.LevelNumber = 8;
	ASSERT_EQ(CheckLevels(levels, Vocabulary()).size(), 1u);
	levels[1].needs.mapOf = 7;
	EXPECT_TRUE(CheckLevels(levels, Vocabulary()).empty());
	levels[1].level.Map(0, 0) = -3;
	EXPECT_EQ(CheckLevels(levels, Vocabulary()).size(), 1u);
}
