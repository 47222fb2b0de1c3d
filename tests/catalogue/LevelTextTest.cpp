#include "catalogue/LevelText.h"

#include "catalogue/LevelFactory.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

TEST(LevelText, EveryPartOfALevelArrivesInItsRecord)
{
	LevelDesign level = ReadLevel(R"(
		moves 12
		colours 2 yellow blue red   # only the first two are in play
		goals Crate 1 red 20
		fruit 3 2
		camera -0.5 1.25
		bombs 20 9
		lily-pads 4 2 -1
		lily-pad-columns 0 1
		map
			.  b  8
			20 1 -2
			w  1  1
		top
			0 0 0
			0 1 0
			0 0 0
		entries 1,2 0,0:0
		leaves 0,0 1,0:2
		place PenguinS_1x1 1,0
		place Curtain33:w:12 2,0
		gun 2,0 RG_R red 12 left made-here
		dropper 0,2 shown gives 8 1 at-most 8*2
	)");

	EXPECT_EQ(level.Columns, 3);
	EXPECT_EQ(level.Map(0, 2), 0);
	EXPECT_EQ(level.Map(1, 2), -3);
	EXPECT_EQ(level.Map(0, 1), 20);
	EXPECT_EQ(level.Map(0, 0), -8);
	EXPECT_EQ(level.MapTop(1, 1), 1);
	EXPECT_EQ(level.MapDown(1, 1), 0);
	EXPECT_EQ(level.MaxMoves, 12);
	EXPECT_EQ(level.JewelTypes, 2);
	EXPECT_THAT(level.Colors, ElementsAre("yellow", "blue", "red"));
	EXPECT_THAT(level.Goals, ElementsAre(LevelDesign::Goal{"Crate", 1}, LevelDesign::Goal{"red", 20}));
	EXPECT_EQ(level.BananaCount, 3);
	EXPECT_EQ(level.BananaHaveMax, 2);
	EXPECT_EQ(level.FixColums, -0.5f);
	EXPECT_EQ(level.FixRow, 1.25f);
	EXPECT_EQ(level.BombPhase, 9);
	EXPECT_EQ(level.LilipadDropMax, -1);
	EXPECT_THAT(level.LilipadDropColumn, ElementsAre(0, 1));
	EXPECT_THAT(level.DropLocations, ElementsAre(DropLocation{1, 2}, DropLocation{0, 0, 0}));
	EXPECT_THAT(level.LeavesDrop, ElementsAre(DropLocation{0, 0}, DropLocation{1, 0, 2}));
	EXPECT_THAT(level.AllDrop,
	    ElementsAre(DropLocation{1, 0, 1, "PenguinS_1x1"}, DropLocation{2, 0, 1, "Curtain33", "white", 12}));
	EXPECT_THAT(level.SuperCell, ElementsAre(SC{2, 0, "RG_R", "red", 12, GunDirection::Left, true}));
	ASSERT_EQ(level.DropperLocations.size(), 1u);
	EXPECT_THAT(level.DropperLocations[0].dropList, ElementsAre(8, 1));
	EXPECT_THAT(level.DropperLocations[0].dropMax, ElementsAre(DropperLocation::Limit{8, 2}));
}

TEST(LevelText, AMistakeIsNamedWithFileLineAndLevel)
{
	struct Case
	{
		const char* text;
		const char* message;
	};
	for (const Case& c : {
	         Case{"level 7\n\tmoves ten", "f.txt:2: level 7: expected the moves, found 'ten'"},
	         Case{"level 7\n\tmooves 10", "f.txt:2: level 7: unknown word 'mooves'"},
	         Case{"level 7\n\tgoals Crate 3 Crates 2", "f.txt:2: level 7: there is no goal 'Crates'"},
	         Case{"level 7\n\tgoals Crate 3 red", "f.txt:2: level 7: expected its count"},
	         Case{"level 7\n\tcolours 4 blue rde", "f.txt:2: level 7: there is no colour 'rde'"},
	         Case{"level 7\n\tlesson 3", "f.txt:2: level 7: did not expect '3'"},
	         Case{"level 7\n\n\tmap\n\t\t1 1\n\t\t1\nlevel 8", "f.txt:1: level 7: map: row 2 from the top has 1 cells"},
	         Case{"level 7\n\tmap\n\t\t1\n\t\t1 1\n\t\t1 1", "level 7: map: row 1 from the top has 1 cells"},
	         Case{"level 7\n\tmap\n\t\t1 x", "f.txt:3: level 7: expected a cell code, found 'x'"},
	         Case{"level 7\n\tsize 8\n\tmap\n\t\t1", "f.txt:1: level 7: the map is not of the size"},
	         Case{"level 7\n\tentries 3;4", "f.txt:2: level 7: expected column,row, found '3;4'"},
	         Case{"level 0", "f.txt:1: levels have the numbers 1 to 9999"},
	         Case{"moves 10", "f.txt:1: 'moves' stands before any 'level'"},
	     })
		try {
			ReadLevels(c.text, "f.txt");
			ADD_FAILURE() << "accepted: " << c.text;
		} catch (const LevelTextError& error) {
			EXPECT_THAT(error.what(), HasSubstr(c.message));
		}
}

TEST(LevelFactory, AnswersForEveryNumber)
{
	const int last = LevelFactory::LastLevel();
	for (const int number : {0, -5, last + 1, 1 << 30}) {
		const LevelDesign plain = LevelFactory::GetLevel(number);
		EXPECT_EQ(plain.LevelNumber, number);
		EXPECT_TRUE(plain.BeginsWithPlainPieces()) << number;
	}
	for (const WrittenLevel& written : ReadLevelFolder(SOURCE_DIR "/resources/levels"))
		if (written.to > last) {
			EXPECT_EQ(LevelFactory::GetLevel(written.to).Goals, written.level.Goals);
		}
}
