// No level becomes unwinnable or endless by no fault of the player.

#include "board/Boosters.h"
#include "board/Goals.h"
#include "SmallBoard.h"

#include "level/Machines.h"
#include "obstacles/blocks/CandyBox.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"
#include "pieces/Projectiles.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Starts small hand-written boards and checks that a move can be made, that goals stay within
// reach and that the board comes to rest. Maps list their rows from the top down, while cells are
// addressed as column and row counted from the bottom. Start deals by the fixture's seed and
// failures, so tests set those first. What the level counts piles up in counted over several
// Starts, so tests that loop empty it themselves.
class Fairness : public SmallBoard
{
protected:
	void FillTrophy(int column, int row)
	{
		// Three hits make a trophy throw. The pause matters: HabitsTest shows that a hit 0.1
		// seconds after the last is ignored.
		for (int i = 0; i < 3; i++) {
			At(column, row)->OnHit({});
			Wait(0.25f);
		}
	}

	void Bring(const char* goal)
	{
		// There is no piece behind this, so none is passed. Three seconds are enough for a curtain
		// to open or a gun to fire before the caller looks.
		game->board->goals->Collect(nullptr, goal);
		Wait(3);
	}
};

TEST_F(Fairness, AMoveIsLaidWhereverThereIsRoomForOne)
{
	// The second map is two columns wide, so a line of three fits only upright. In the third a
	// single 1 stands in a ring of 10s. Thirty seeds each, because one lucky deal would prove
	// little.
	for (const char* map : {"1 1 1/1 1 1/1 1 1", "1 1/1 1/1 1", "10 10 10/1 1 10/10 10 10"}) {
		for (seed = 1; seed <= 30; seed++) {
			Start("Crate 1", map);
			EXPECT_TRUE(game->board->GameMode == GameModes::Play && TheLevel().HasMove()) << map << ", seed " << seed;
		}
	}
}

// Dealing anew leaves these pieces as they are, and still has to lay a move.
TEST_F(Fairness, AMoveIsLaidAmongButterfliesAndDartsAndBombsToo)
{
	const std::tuple<std::string, bool (CandyController::*)() const> cases[] = {{"2041", &CandyController::IsButterfly},
	    {"2141", &CandyController::IsCross}, {"5", &CandyController::IsBomb}, {"-19", &CandyController::IsRandom}};
	for (const auto& [code, kind] : cases) {
		const std::string row = code + " " + code + " " + code;
		for (seed = 1; seed <= 10; seed++) {
			Start("Crate 1", row + "/" + row);
			EXPECT_TRUE(game->board->GameMode == GameModes::Play && TheLevel().HasMove()) << code << ", seed " << seed;
			// Two rows of three make six. A smaller count would mean that a piece was changed to
			// make room for the move.
			EXPECT_EQ(Count(kind), 6) << code << ", seed " << seed;
		}
	}
}

TEST_F(Fairness, TwoButterfliesAreAMoveWhereNoLineHasRoom)
{
	// One row of four cells: two butterflies, a gap and the crate.
	Start("Crate 1", "2053 2155 . 20");
	ASSERT_EQ(game->board->GameMode, GameModes::Play);
	// No touch is sent. In this mode the wait alone has to bring the pair together, which then
	// takes the crate.
	game->board->testMode = true;
	Wait(8);
	EXPECT_THAT(counted, ElementsAre("Crate")) << "the hint is that pair";
}

TEST_F(Fairness, WithoutRoomForASwapAMonsterFliesOn)
{
	// Two ghosts stand where every swap must pass.
	for (seed = 1; seed <= 10; seed++) {
		Start("Crate 1", ". . . . . ./. 1 . . . ./. 68 . 1 . ./. 68 . . . ./. 1 . 1 . .");
		// Plain Wait, not WaitBusily: a ghost that rests while the player thinks must still set
		// out when there is nothing to think about. The loop ends as soon as a move exists.
		for (int seconds = 0; seconds < 60 && !TheLevel().HasMove(); seconds++)
			Wait(1);
		EXPECT_TRUE(game->board->GameMode == GameModes::Play && TheLevel().HasMove()) << "seed " << seed;
	}
}

TEST_F(Fairness, AMatchBreaksTheChainOfAColourCrate)
{
	Start("ColorCrate 1", "r g b/b 26 g/g p r");
	// The first hit takes the chain, the second the crate, which is why the crate must still stand
	// when the second round begins.
	for (int i = 0; i < 2; i++) {
		ASSERT_TRUE(At(1, 1));
		CandyController* beside = TheLevel().GetJewel(1, 0);
		// A colour crate answers only to its own colour, so the piece below it is painted to match
		// before each hit.
		beside->SetColor(At(1, 1)->object->tag);
		game->board->OnHit(1, 0, {.jewel = beside, .neighbors = true});
		game->world.Frame();
	}
	EXPECT_THAT(counted, ElementsAre("ColorCrate"));
}

TEST_F(Fairness, TrophiesDoNotFeedEachOtherAndRestWhenTheGoalsAreMet)
{
	Start("Crate 1", "406 g b p 406/y r g b p/w y r g b/406 w y 20 406");
	// The choice is left to chance, so it is made twenty times. Besides the four trophies in the
	// corners, the crate at 3,0 is the only target.
	for (int i = 0; i < 20; i++)
		EXPECT_EQ(Projectiles::Choose({.sparesTrophies = true}).object, At(3, 0)->object);
	FillTrophy(0, 0);
	Wait(1);
	// Four is what one trophy throws. More would mean that its pieces had filled another.
	EXPECT_EQ(Count(&CandyController::IsFromTrophy), 4);

	Start("red 1", "406 g b p/y r g b/w y r g");
	game->board->AddScore(10, false);
	// The one red is all that the goal asks for, so the third hit on the trophy has nothing left
	// to throw for.
	game->board->goals->Collect(nullptr, "red");
	FillTrophy(0, 2);
	Wait(0.7f);
	EXPECT_EQ(Count(&CandyController::IsFromTrophy), 0);
}

TEST_F(Fairness, MonstersSpareWhatAGoalNeeds)
{
	// Lily pads all around a scythe, a bat and a fire ghost; one in a crocodile's mouth; time bombs beside a trophy.
	for (const char* monster : {"79", "74", "69"}) {
		SCOPED_TRACE(monster);
		const std::string pads = "116 116 116 116 116 116/";
		// The goal of 99 is far above the 29 pads on the board, so the level stays open while the
		// monster is at work.
		Start("lilipad 99",
		    pads + pads + "116 116 " + monster + " 116 116 116/" + pads + pads + ". . . . . ./r r b r . .");
		const int before = Count(&CandyController::IsLilipad);
		WaitBusily(200);
		EXPECT_EQ(Count(&CandyController::IsLilipad), before);
	}
	Start("lilipad 1", "b y g w p/r r b r y/g w y p 116", "crocodiles 4,0\n");
	// Swaps the red at 3,1 with the blue beside it, which lines up three reds and gives the
	// crocodile its turn.
	game->board->Touch(3, 1, Actions::Left);
	Wait(4);
	// The pad is either still there or has been counted. A sum of 0 would mean that it was eaten
	// for nothing.
	EXPECT_EQ(Count(&CandyController::IsLilipad) + counted.size(), 1);
}

TEST_F(Fairness, ATimeBombCountsWhateverItBecomes)
{
	for (const PowerUpCode special : {LinePiece, ColourBomb, ButterflyMatch}) {
		counted.clear();
		Start("BombJewel 2", "r g b/b 5 g/g p r");
		TheLevel().GetJewel(1, 1)->SetPowerUp(special, true);
		// Looked at without a wait: the change itself counts the bomb, before the new piece does
		// anything.
		EXPECT_THAT(counted, ElementsAre("BombJewel")) << special;
	}
}

TEST_F(Fairness, FailuresTakeNoColourThatIsCollected)
{
	failures = 5;
	const auto colours = [this] { return PlayPoolFactory::current->ColorsInPlay(TheLevel().JewelTypes); };
	Start("Crate 1", "r g b y/b 636 w g/g p r b");
	// One of the six colours is taken away after five failures, but not pink, which the cannon 636
	// collects.
	EXPECT_THAT(colours(), testing::AllOf(testing::SizeIs(5), testing::Contains("pink")));
	// White is wanted by the goal, pink by the curtain and the other four by the guns in the top
	// row, so no colour can be spared.
	Start("white 1", "633 634 635 637/1 1 1 1/1 1 1 1/1 1 1 1", "place Curtain32:pink:3 0,0\n");
	EXPECT_THAT(colours(), testing::SizeIs(6));
}

TEST_F(Fairness, ACannonOfAColourThatIsNotDealtShootsAtOnce)
{
	for (const auto& [gun, shoots] : {std::pair("636", true), {"633", false}}) {
		// The crate stands right above the gun, so a shot shows up as one counted crate.
		Start("Crate 1", "1 1 1 1/1 1 1 1/1 20 1 1/1 " + std::string(gun) + " 1 1", "colours 4\n");
		EXPECT_EQ(At(1, 0) == nullptr, shoots) << gun;
		EXPECT_EQ(counted.size(), shoots) << gun;
		counted.clear();
	}
}

TEST_F(Fairness, FiresThatWillNeverComeAreNotWaitedFor)
{
	const std::string walledIn = "r r b r/. . . ./. 80 . 81";
	Start("Fire 20 Crate 1", walledIn);
	Moves(4);
	EXPECT_EQ(TheLevel().Goals[0].left, 20);
	// The fifth move is when a machine lights a fire. This one finds no cell for it, so all 20 are
	// struck off the goal together.
	Moves(1);
	EXPECT_EQ(TheLevel().Goals[0].left, 0);

	for (const int column : {1, 3}) { // the machine breaks; its switch puts it out
		Start("Fire 20 Crate 1", walledIn);
		for (int i = 0; i < 3; i++) {
			At(column, 0)->OnHit({.force = Force::Special});
			Wait(0.3f);
		}
		EXPECT_EQ(TheLevel().Goals[0].left, 0);
	}
}

TEST_F(Fairness, ACellIsCoveredUntilItsLastCurtainOpens)
{
	const std::string any = "1 1 1 1 1/";
	// The two curtains overlap in column 2, while 3,0 lies under the one for Web alone.
	Start("Crate 1", any + any + any + any + "1 1 1 1 1", "place Curtain32:Eye:1 0,0\nplace Curtain32:Web:1 2,0\n");
	Bring("Web");
	EXPECT_FALSE(TheLevel().IsCellLocked(3, 0));
	EXPECT_TRUE(TheLevel().IsCellLocked(2, 0));
	Bring("Eye");
	EXPECT_FALSE(TheLevel().IsCellLocked(2, 0) || At(2, 0));
}

TEST_F(Fairness, WhatLiesUnderACurtainCountsButIsSafe)
{
	Start("Fire 20 Penguin 1", "r r b r/. . . ./g b y ./p 30 . 80",
	    "top\n\t0 0 0 0\n\t0 0 0 0\n\t1 0 0 0\n\t0 0 0 0\nplace Curtain32:Eye:1 0,0\nplace PenguinS_1x1 2,1\n");
	Moves(5);
	// The machine cannot light any more, but the fire under the curtain can still be put out, so 1
	// is left where an empty board would leave 0.
	EXPECT_EQ(TheLevel().Goals[0].left, 1) << "the fire";
	// The hammer falls on the grating at 0,1 while the curtain covers it, and must neither break
	// it nor wake the penguin.
	game->board->boosters->Hammer(0, 1);
	Wait(1);
	EXPECT_THAT(counted, IsEmpty());
	Bring("Eye");
	EXPECT_EQ(TheLevel().GetTopReinforceLevel(0, 1), 1);
	EXPECT_TRUE(At(0, 1)) << "the grating";
	EXPECT_THAT(counted, ElementsAre("Penguin"));
}

TEST_F(Fairness, OfTwoGunsInACellTheOneThatIsLoadedIsSeenAndTheLastFreesIt)
{
	Start("Crate 1", "r r b r/g 57 . ./g p y b",
	    "gun 2,1 RG_B Eye 1 right made-here\ngun 2,1 RG_R Eye 1 right made-here\n");
	// Copied while both guns stand, so that the second can be recognised after the first has
	// fired.
	const std::vector<Ref<Collector>> guns = TheLevel().rocketguns;
	EXPECT_EQ(At(2, 1), guns[0]);
	Bring("Eye");
	EXPECT_EQ(At(2, 1), guns[1]);
	// No piece may fall into the cell between the two shots.
	EXPECT_FALSE(TheLevel().GetJewel(2, 1));
	Bring("Eye");
	EXPECT_FALSE(At(2, 1));
	EXPECT_TRUE(TheLevel().GetJewel(2, 1));
}

TEST_F(Fairness, AFireballBurnsWhatStandsInItsCellWhenItLands)
{
	// Its only target is 1,0, where pieces come and go all the time.
	Start("Crate 1", "69 1 . r r b r/. 1 . . . . .");
	// Keeps the board busy, as a monster's clock stands still at rest. 1000 seconds match the
	// 60,000 frames below at sixty a second.
	const Hold flight = game->board->holds.Take("a flight", 1000);
	for (int frame = 0; frame < 60'000 && !At(1, 0); frame++) {
		// A new piece of another colour every twelfth frame, so the one that the ball was aimed at
		// is unlikely to be there when it lands.
		if (CandyController* piece = TheLevel().GetJewel(1, 0); piece && frame % 12 == 0)
			piece->GiveWayTo(*PlayPoolFactory::current->Take(PieceKind::Plain, piece->color == "red" ? "blue" : "red"));
		game->world.Frame();
	}
	EXPECT_TRUE(At(1, 0));
	EXPECT_FALSE(TheLevel().GetJewel(1, 0));
}

TEST_F(Fairness, PiecesDoNotGoRoundAndRoundThroughAPortal)
{
	// Column 4 leads from the exit 102 down to the entrance 101, which would send a piece back up
	// without end. The null below means that nothing keeps the board from rest.
	Start("Crate 1", "r r b r ./. . . . ./. . . . 102/. . . . -1/. . . . -1/. . . . 101");
	EXPECT_STREQ(game->board->WhyNotAtRest(), nullptr);
}

TEST_F(Fairness, WhatIsMirroredWithoutAnObstacleIsAChain)
{
	Start("Crate 1", "r g b/b 17 g/g p r", "top\n\t0 0 0\n\t0 13 0\n\t0 0 0\n");
	EXPECT_TRUE(TheLevel().GetJewel(1, 1)->IsLocked());
	Hit('S');
	EXPECT_FALSE(TheLevel().GetJewel(1, 1)->IsLocked());
}

TEST_F(Fairness, NoSwapComesBetweenAHammerAndItsCell)
{
	Start("Crate 2", "b y g w 20/r r b r y/g w y p b");
	game->board->boosters->Hammer(4, 2);
	Wait(0.1f);
	// This swap would line up three reds, so only the hammer on its way can be the reason for
	// refusing it.
	EXPECT_FALSE(game->board->SwipeJewels(TheLevel().GetJewel(3, 1), TheLevel().GetJewel(2, 1)));
	EXPECT_TRUE(game->UntilRest());
	EXPECT_THAT(counted, ElementsAre("Crate"));
}

} // namespace
