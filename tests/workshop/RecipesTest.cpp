#include "catalogue/Catalogue.h"
#include "recipes/Solver.h"

#include <gmock/gmock.h>

#include <iostream>

namespace {

std::vector<std::string> Deviations(const std::string& mix, const std::string& levels)
{
	std::vector<std::string> texts;
	for (const LevelMix::Deviation& deviation : LevelMix(mix).Compare(ReadLevels(levels, "f.txt")))
		texts.push_back(deviation.text);
	return texts;
}

// A person who edits a board will upset a count; that is told, and no failure.
TEST(Levels, HoldWhatTheirMixSettles)
{
	for (const LevelMix::Deviation& deviation : LevelMix::Read().Compare(ReadLevelFolder("resources/levels"))) {
		if (deviation.isCount)
			std::cout << deviation.text << "\n";
		else
			ADD_FAILURE() << deviation.text;
	}
}

TEST(LevelMix, TellsWhereLevelsDiffer)
{
	const std::string levels = "level 1\nmoves 30\ngoals SoftRock 8\nneeds cells 40*4 41*6\n"
	                           "level 2\nmoves 32\nstars 6000 12000\nfruit 3\nneeds cells 8*1 41*20\n"
	                           "level 3\nmoves 32\ngoals Leaves 2 Snake 6\nneeds cells 17*2 36*1 37*5\n";
	const std::pair<const char*, std::vector<std::string>> cases[] = {
	    {"cells 40..41 levels 2 total 31 first 1 last 2 each 10..20", {}},
	    {"cells 40,41 levels 3 total 40",
	        {"1..3: cells 40,41: 2 levels, not 3", "1..3: cells 40,41: 30 in all, not 40"}},
	    {"moves spans 30..32 median 32 commonest 32=2 sum 94\ncells 41 levels 1..2 times 6=1", {}},
	    {"moves spans 28..32 median 30 sum 95",
	        {"1..3: moves: 0 levels with 28, not 1 or more", "1..3: moves: the median is not 0..30",
	            "1..3: moves: 94 in all, not 95"}},
	    {"moves each 30..32 commonest 30=1", {"1..3: moves: 2 levels with 32, not 0"}},
	    {"cells 41 first 2", {"level 1: cells 41: must not be there"}},
	    {"cells 41 only 1=5\n\t3",
	        {"level 1: cells 41: 6, not 5", "level 2: cells 41: must not be there", "level 3: cells 41: is missing"}},
	    {"moves 32 by-50 2 never 3", {"level 3: moves 32: must not be there"}},
	    {"spare SoftRock only 1=2\nidle SoftRock only 2=20\nfruit-to-come only 2=2", {}},
	    {"stars 6000/12000 only 2\ntogether Snake+Leaves only 3\nalone SoftRock only 1\ncounters 1 only 1 2", {}},
	};
	for (const auto& [mix, expected] : cases)
		EXPECT_EQ(Deviations(std::string("within 1..3\n") + mix, levels), expected) << mix;
	for (const char* broken :
	    {"cels 41 levels 2", "cells 41", "cells 41 with 4", "goal Rocks levels 1", "moves commonest 30=1"})
		EXPECT_THROW(LevelMix(std::string("within 1..3\n") + broken), std::invalid_argument) << broken;
}

TEST(LevelMix, SeesHowListsLieOnTheMap)
{
	const std::string level = "level 1\nmap\n\t. . .\n\t. 18 1\n\t. 16 80\n"
	                          "entries 1,1 2,0\nvertical-ropes 0,0 0,1 1,1\nhorizontal-ropes 1,0\nseeds 1,0\n";
	EXPECT_THAT(Deviations("within 1..1\nempty-columns only 1=1\nempty-top only 1\nempty-bottom never 1\n"
	                       "covered-entries only 1=1\nvertical-ropes-by-holes only 1=2\n"
	                       "horizontal-ropes-by-holes never 1\nseed-on 16 only 1=1\nlone-torches only 1\n",
	                level),
	    testing::IsEmpty());
}

TEST(Solver, FindsARecipeThatFitsAndLeavesOtherBoardsAlone)
{
	// Everything about 1207 is settled but its cells: 14 hairballs, and 42 of dirt of which the goal asks for 32.
	std::vector<WrittenLevel> levels = ReadLevelFolder("resources/levels");
	std::erase_if(
	    levels, [](const WrittenLevel& one) { return one.level.LevelNumber < 1201 || one.level.LevelNumber > 1210; });
	WrittenLevel& emptied = levels.at(6);
	emptied.finished = false;
	emptied.needs.cells.clear();
	emptied.level.ObstacleName.clear();

	const std::vector<Recipe> recipes = Solver(levels, {1207}, {}).Solve({.steps = 1500});
	EXPECT_EQ(recipes[6].Count(16), 42);
	EXPECT_THAT(recipes[6].Lines(), testing::Contains(testing::Pair("goals", "HairBall 14 Dirt 32")));
	EXPECT_EQ(Palate().Faults(recipes[6]), 0);
	EXPECT_EQ(recipes[7].cells, Recipe(levels[7]).cells);
}

} // namespace
