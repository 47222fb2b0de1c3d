/*
 * Asks a freshly built level where pieces may slide, which pieces receive gifts and which move it
 * hints at. Each test writes a small map, and no frame is run, so the pieces still lie as written.
 */
#include "../plays/HeadlessGame.h"

#include "catalogue/LevelText.h"
#include "pieces/CandyController.h"

#include <gmock/gmock.h>

#include <set>

// A board just as it is built, before anything falls.
static const Level& Build(HeadlessGame& game, const char* text)
{
	// The level returned belongs to the board of the game, so the game must outlive it.
	game.Start(ReadLevel(std::string("colours 6\n") + text));
	return *game.board->level;
}

// Row 0 is the empty last line of the map; what decides is the line above it and the rope between
// them.
TEST(LevelPieces, APieceSlidesOnlyWhereNoneWillFallFromAbove)
{
	HeadlessGame game(1);
	const Level& level = Build(game, R"(
		map
			b g -1  r  y  b  g
			r y -1 20  .  p  w
			-1 -1 -1 -1 -1 -1 -1
		top
			0 0 0 0 0 0 0
			0 0 0 0 0 1 0
			0 0 0 0 0 0 0
		horizontal-ropes 1,0
	)");
	// A piece, a rope, nothing, a crate, a hole, a piece under a grating, a piece.
	const bool slides[] = {false, true, true, true, true, true, false};
	for (int column = 0; column < 7; column++)
		EXPECT_EQ(level.AllowSideMove(column, 0), slides[column]) << column;
	EXPECT_TRUE(level.AllowSideMove(0, 3));
	EXPECT_FALSE(level.AllowSideMove(0, 4));
	EXPECT_FALSE(level.AllowSideMove(-1, 0));
}

TEST(LevelPieces, GiftsLieApartAndTheFirstBesideASpecialPiece)
{
	HeadlessGame game(1);
	const Level& level = Build(game, R"(
		map
			b g r y b g
			r y p w p w
			b g 10000 y b g
	)");
	// The choice is random, so it is tried often. The first is always the p right above the 10000.
	for (int i = 0; i < 20; i++) {
		const std::vector<CandyController*> chosen = level.GetRandomNonePowerUpJewelList(4);
		ASSERT_EQ(chosen.size(), 4u);
		EXPECT_EQ(chosen[0], level.GetJewel(2, 1));
		EXPECT_EQ(std::set(chosen.begin(), chosen.end()).size(), 4u);
		EXPECT_LT(chosen[1]->Column(), chosen[3]->Column());
	}
	// Of the 18 cells 17 hold plain pieces, so one place in the answer stays null.
	const std::vector<CandyController*> all = level.GetRandomNonePowerUpJewelList(18);
	EXPECT_EQ(std::count(all.begin(), all.end(), nullptr), 1);
}

TEST(LevelPieces, GiftsGoToFreePiecesFirstAndToNoneUnderACurtain)
{
	HeadlessGame game(1);
	const Level& level = Build(game, R"(
		map
			b g r y b g
		top
			20 0 0 0 0 0
		place Chain 1,0
	)");
	const std::vector<CandyController*> all = level.GetRandomNonePowerUpJewelList(6);
	EXPECT_THAT(all,
	    testing::ElementsAre(level.GetJewel(2, 0), level.GetJewel(3, 0), level.GetJewel(4, 0), level.GetJewel(5, 0),
	        level.GetJewel(1, 0), nullptr));
}

TEST(LevelPieces, TheHintServesTheGoals)
{
	HeadlessGame game(1);
	// Both moves make a line of three; the right one stands beside a crate.
	const Level& level = Build(game, R"(
		goals Crate 1
		map
			g b g g y w p w w 20
	)");
	// With 0 dealt, no move is passed over by chance.
	Random::DealBy([](std::string_view, int, int) { return 0; });
	const Match hint = level.GetHintList();
	// Chance is shared by all tests, so it is put back before an ASSERT can leave this one.
	Random::Seed(1);
	ASSERT_EQ(hint.Length(), 4);
	EXPECT_EQ(hint.jewels[0]->Column(), 5);
	EXPECT_EQ(hint.jewels[1]->Column(), 6);
}
