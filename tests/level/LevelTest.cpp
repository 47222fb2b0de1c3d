/*
 * Checks what a level answers from its data alone, without a game: what droppers give, what cells
 * hold and when spreading leaves are done. The tests build a bare level, write codes into its
 * cells and ask again after each change.
 */
#include "level/Level.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// The dropper is a copy, so each call starts with unused limits.
static std::vector<int> Give(DropperLocation dropper, int times, bool fruitAllowed = true)
{
	std::vector<int> codes;
	for (int i = 0; i < times; i++)
		codes.push_back(dropper.DropperUpdate(fruitAllowed));
	return codes;
}

// When the item in turn has reached its limit, or is a fruit while none is allowed, a 1 comes in
// its place and the turn moves on. An item without a limit never runs out.
TEST(Level, ADropperGivesItsItemsInTurnAndNoMoreThanItMay)
{
	EXPECT_THAT(Give({.dropList = {8, 1}, .dropMax = {{8, 2}}}, 7), ElementsAre(8, 1, 8, 1, 1, 1, 1));
	EXPECT_THAT(Give({.dropList = {8, 1}, .dropMax = {{8, 2}}}, 3, false), ElementsAre(1, 1, 1));
	// Codes of one kind share a limit: these are all line pieces.
	EXPECT_THAT(Give({.dropList = {10013, 2, 3}, .dropMax = {{2, 3}}}, 6), ElementsAre(10013, 2, 3, 10013, 1, 3));
	EXPECT_THAT(Give({.dropList = {4}}, 2), ElementsAre(4, 4));
}

TEST(Level, CellsOffTheBoardAnswerWithoutHarm)
{
	Level level(LevelDesign(7, 8));
	level.SetLevelMapCodeAtLocation(20, 7, 0);
	level.SetPenguinLocation(nullptr, -1, 2, 2, 2);
	// Covers columns 6 and 7 and rows 7 and 8, of which only the cell 6,7 is on the board.
	level.SetPenguinLocation(nullptr, 6, 7, 2, 2); // leaves the board
	EXPECT_TRUE(level.GetPenguinCoverAtLocation(6, 7));
	for (const auto& [column, row] : {std::pair(-1, 0), {0, -1}, {7, 0}, {0, 8}}) {
		EXPECT_TRUE(level.IsCellLocked(column, row));
		EXPECT_TRUE(level.IsNullCell(column, row));
		EXPECT_EQ(level.GetLevelMapCodeAtLocation(column, row), -1);
		EXPECT_EQ(level.GetLevelMapItemAtLocation(column, row), 0);
		EXPECT_EQ(level.GetBlockAtLocation(column, row), nullptr);
	}
	EXPECT_EQ(level.GetNeighborCells(0, 0, false).size(), 2u);
	EXPECT_EQ(level.GetNeighborCells(0, 0, true).size(), 3u);
}

TEST(Level, CodesSayWhereAPieceCanBeAndWhetherItIsHeld)
{
	Level level(LevelDesign(9, 9));
	// Writes only the map code. The top code set at the end therefore stays and locks a cell that
	// was free with the same code 1.
	auto answers = [&](int code) {
		level.SetLevelMapCodeAtLocation(code, 4, 4);
		return std::pair(level.HoldsPieces(4, 4), level.IsCellLocked(4, 4));
	};
	for (int code : {1, -1, -8, 105, 115, 1010, 2150, 10060})
		EXPECT_EQ(answers(code), std::pair(true, false)) << code;
	for (int code : {10, 15, 2030, 10001, 10003})
		EXPECT_EQ(answers(code), std::pair(true, true)) << code;
	for (int code : {0, -2, 20, 110, 310, 1021, 10069})
		EXPECT_EQ(answers(code), std::pair(false, false)) << code;
	level.SetTopMapCodeAtLocation(20, 4, 4);
	EXPECT_EQ(answers(1), std::pair(true, true));
}

TEST(Level, SpreadingLeavesAreDoneOnlyWhenTheirGoalIsReached)
{
	Level level(LevelDesign(9, 9));
	EXPECT_FALSE(level.MapContainsBlocks());
	level.SetLeavesSpreadLocation(true, 0, 0);
	EXPECT_TRUE(level.MapContainsBlocks()); // no goal ever ends them
	// The goal asks for two leaves. One is too few although its left is already 0; the second ends
	// them, until another goal is open again.
	level.Goals = {{"red", 1, 0}, {"LeavesSpread", 2, 0}};
	EXPECT_TRUE(level.MapContainsBlocks());
	level.SetLeavesSpreadLocation(true, 1, 0);
	EXPECT_FALSE(level.MapContainsBlocks());
	level.Goals[0].left = 1;
	EXPECT_TRUE(level.MapContainsBlocks());
}
