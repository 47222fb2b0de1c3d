// What stands in the way: how often it must be hit, by what, and what it leaves and counts.

#include "board/Goals.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Text.h"
#include "level/Machines.h"
#include "obstacles/blocks/Frog.h"
#include "obstacles/blocks/SplicingMonster.h"
#include "obstacles/fixtures/IceCubeController.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/Items.h"
#include "SmallBoard.h"

#include <cmath>
#include <set>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Obstacles = SmallBoard;

// r, b: a red or blue match beside it; m: a match on its cell; S: a special piece there; B: a butterfly. After the bar
// it must be gone.
struct Case
{
	// Name of the item that is placed at 1,1.
	const char* item;
	const char* hits;
	// What must be counted, once. Null if the item counts for nothing, and then the level asks for
	// crates instead.
	const char* goal;
	int leaves = 0; // layers that it leaves behind
};

TEST_F(Obstacles, GoAfterTheHitsThatCount)
{
	// Where an item is listed twice, the rows show different ways to the same end: a locked crate
	// takes three ordinary hits but a single butterfly, and a red crate shrugs off blue matches
	// but not a special piece.
	const Case cases[] = {
	    {"Crate", "|r", "Crate"},
	    {"CrateChain", "r|b", "Crate"},
	    {"CrateChainLock", "rS|b", "Crate"},
	    {"CrateChainLock", "|B", "Crate"},
	    {"RedColorCrate", "bb|r", "ColorCrate"},
	    {"RedColorCrate", "b|S", "ColorCrate"},
	    {"SoftRock2", "r|b", "SoftRock"},
	    {"BrownLeavesSoftRock1", "|b", "SoftRock", 2},
	    {"HardRock3", "rb|S", "HardRock"},
	    {"Fire", "|b", "Fire"},
	    {"InfernoChain", "r|b", "Fire"},
	    {"BlazeChainLock", "rb|r", "Fire"},
	    {"Octopus", "r|b", "Skull"},
	    {"FireSkullChain", "rS|b", "Skull"},
	    {"PileLeavesFireSkull", "r|S", "Skull", 3},
	    {"AngryWall", "r|b", "Angry"},
	    {"AngryRockChain", "rbr|S", "Angry"},
	    {"Eye", "r|b", "Eye"},
	    {"EggBox4", "rbr|S", "EggBox"},
	    {"Lemon", "rrbb|S", "Flower"},
	    {"Lemon", "|B", "Flower"},
	    {"Web", "r|m", "Web"},
	    {"WebHard", "rm|S", "Web"},
	    {"Stump", "r|b", nullptr},
	    {"Stump", "|B", nullptr},
	    {"Tortoise", "rBS|S", "Tortoise"},
	    {"BlackGhost", "rmBSS|S", "BlackGhost"},
	    {"PurpleGhostBlaze", "rmBSS|S", "BlackGhost"},
	    {"Bat", "rmBSS|S", "LadybugBomb"},
	    {"WanderingSpider", "rmB|S", "Spider"},
	    {"WanderingSpiderHard", "S|S", "Spider"},
	    {"HairBall", "r|m", "HairBall"},
	    {"HairBall2", "B|S", "HairBall"},
	    {"Crab", "mm|m", "Crab"},
	};
	for (const Case& one : cases) {
		SCOPED_TRACE(std::string(one.item) + " " + one.hits);
		counted.clear();
		// Nine are asked for, so that one counted item does not win the level and cut the case
		// short.
		Start(std::string(one.goal ? one.goal : "Crate") + " 9", "y y w y/. . . ./r g b ./b w g ./g p r .",
		    std::string("place ") + one.item + " 1,1\n");
		// Blocks and monsters are kept apart, so both have to be asked.
		const auto stands = [this] { return At(1, 1) || TheLevel().GetGhostAtLocation(1, 1); };
		for (const char* hit = one.hits; *hit; hit++) {
			if (*hit == '|')
				continue;
			// Tested before each hit, the last one included, so an item that goes too early is
			// caught at the exact letter.
			EXPECT_TRUE(stands()) << "gone before " << hit;
			EXPECT_THAT(counted, IsEmpty());
			Hit(*hit);
			Wait(0.5f);
		}
		EXPECT_FALSE(stands());
		const IceCubeController* leaves = TheLevel().GetLeavesAtLocation(1, 1);
		EXPECT_EQ(leaves ? leaves->HitLives : 0, one.leaves);
		// If no leaves are left behind, the code of the cell must have gone back to 1.
		EXPECT_TRUE(leaves || TheLevel().GetLevelMapCodeAtLocation(1, 1) == 1);
		EXPECT_EQ(counted, one.goal ? std::vector<std::string>{one.goal} : std::vector<std::string>());
	}
}

TEST_F(Obstacles, BouldersFallApartIntoRocks)
{
	Start("SoftRock 4", "r g b p/g 53 53 r/b 52 53 g/g p r b");
	Hit('b');
	// One block still fills all four cells, so both corners give the same one.
	EXPECT_EQ(At(1, 1), At(2, 2));
	Hit('r');
	// A set drops duplicates, so four entries mean four separate rocks. An empty cell would put a
	// null among them.
	std::set<Block*> rocks = {At(1, 1), At(2, 1), At(1, 2), At(2, 2)};
	EXPECT_EQ(rocks.size(), 4);
	EXPECT_FALSE(rocks.contains(nullptr));
	Hit('b');
	// The boulder counts for nothing when it falls apart. Only the rock that the third hit breaks
	// does.
	EXPECT_THAT(counted, ElementsAre("SoftRock"));
}

TEST_F(Obstacles, LeavesComeOffLayerByLayer)
{
	Start("Leaves 1", "r g b/b 1 g/g p r");
	Items::Add("PileLeaves", 1, 1);
	Hit('r'); // beside it: nothing
	std::set<std::string> looks;
	// Only the third special hit may count. Until then, each takes one layer and the cell keeps
	// its leaves.
	for (int layers = 3; layers > 0; layers--) {
		const IceCubeController* leaves = TheLevel().GetLeavesAtLocation(1, 1);
		ASSERT_TRUE(leaves);
		looks.insert(leaves->Get<SpriteRenderer>()->sprite.Name());
		EXPECT_THAT(counted, IsEmpty());
		Hit('S');
	}
	EXPECT_EQ(looks.size(), 3) << "each layer looks different";
	EXPECT_FALSE(TheLevel().GetLeavesAtLocation(1, 1));
	EXPECT_THAT(counted, ElementsAre("Leaves"));
}

TEST_F(Obstacles, OverlappingFiguresWakeOnceEachWhenTheirLastCoverGoes)
{
	// 1,1 has one layer of leaves and 1,2 has two. The larger figure lies under both cells, the
	// smaller one under 1,2 only.
	Start("Penguin 3", "r g b/b 1 g/g p r", "leaves 1,1 1,2:2\nplace PenguinS_1x2 1,1\nplace PenguinS_1x1 1,2\n");
	Hit('S');
	// Takes the first of two layers. The larger figure is free at 1,1 by now but still covered at
	// 1,2, so neither may wake.
	game->board->OnHit(1, 2, {.force = Force::Special});
	game->UntilRest();
	EXPECT_THAT(counted, IsEmpty());
	game->board->OnHit(1, 2, {.force = Force::Special});
	// Asks again about a figure that is already waking. It must not be counted a second time.
	game->board->CheckPenguin(1, 1);
	game->UntilRest();
	EXPECT_THAT(counted, ElementsAre("Penguin", "Penguin"));
}

TEST_F(Obstacles, AGratingFreesItsPieceAndLeavesWhatLiesBelow)
{
	Start("Crate 1", "r g b/b 10 g/g p r", "top\n\t0 0 0\n\t0 2 0\n\t0 0 0\n");
	const Level& level = *game->board->level;
	// The grating has two layers, and each match beside it takes one. Only then can the special
	// piece reach the chain.
	Hit('b');
	Hit('b');
	EXPECT_EQ(level.GetTopReinforceLevel(1, 1), 0);
	EXPECT_TRUE(level.GetJewel(1, 1)->IsLocked()) << "the chain is still there";
	Hit('S');
	EXPECT_FALSE(level.GetJewel(1, 1)->IsLocked());
}

TEST_F(Obstacles, CagesLetTheirGemsOutAndFreeFourCells)
{
	Start("CageBox 8", "r g b p/g 1053 1053 r/b 1052 1053 g/g p r b");
	for (int i = 0; i < 8; i++) {
		EXPECT_TRUE(At(2, 2));
		// One match touches it in two cells.
		At(1, 1)->OnHit({.neighbor = true});
		Hit('b');
		Wait(0.2f);
	}
	EXPECT_EQ(counted.size(), 8);
	EXPECT_FALSE(At(1, 1) || At(2, 2) || At(1, 2) || At(2, 1));
}

TEST_F(Obstacles, FireSpreadsWhenLeftAloneButNotInAMoveThatPutsOneOut)
{
	// A way off, so that no match puts them out by the way.
	Start("Fire 0 Crate 1", "r g b p y/y r g b p/. . . . ./r 30 b 30 y");
	// Counts blocks of any kind. That is enough, as the map holds nothing but the two fires.
	const auto fires = [this] {
		int count = 0;
		for (int cell = 0; cell < 20; cell++)
			count += At(cell % 5, cell / 5) != nullptr;
		return count;
	};
	const auto move = [this] {
		game->board->OnMove();
		Wait(0.2f);
	};
	for (int i = 0; i < 4; i++)
		move();
	EXPECT_EQ(fires(), 2);
	// The fifth move would spread the fires, but one is put out right after it, and that cancels
	// the spreading.
	game->board->OnMove();
	At(1, 0)->OnHit({.force = Force::Special});
	Wait(0.2f);
	// Each round looks first and moves afterwards, so the 2 comes after five more moves: putting a
	// fire out starts the count anew.
	for (const int burning : {1, 1, 1, 1, 1, 2}) {
		EXPECT_EQ(fires(), burning);
		move();
	}
}

TEST_F(Obstacles, ACurtainOpensWhenItHasWhatItAsksFor)
{
	watched = true;
	Start("Crate 1", "r g b p y/r 1 1 1 g/b 1 20 1 w/g 1 1 1 y/g p r b w", "place Curtain33:r:2 1,1\n");
	const Level& level = *game->board->level;
	// The crate at 2,2 lies under the curtain, so this blast must not reach it. The same blast
	// counts once the curtain is gone.
	game->board->OnHit(2, 2, {.force = Force::Special});
	EXPECT_TRUE(level.GetJewel(1, 1)->IsLocked());
	const Ref<Object> curtain = Object::Find("Curtain33(Clone)");
	game->board->goals->Collect(nullptr, "blue");
	game->board->goals->Collect(nullptr, "red");
	Wait(2);
	// The curtain asks for two reds. The blue one is ignored, so one is left.
	EXPECT_EQ(curtain->GetInChildren<Text>()->text, "1");
	game->board->goals->Collect(nullptr, "red");
	EXPECT_TRUE(game->board->WhyNotAtRest()) << "no verdict before it has opened";
	// The reference goes null when the curtain is destroyed, which ends the loop. The rod is at 1
	// + 2.5 = 3.5: shrunk to half its height, the curtain must have risen to 2.25.
	for (; curtain; game->world.Frame())
		EXPECT_NEAR(curtain->position.y + 2.5f * curtain->scale.y, 1 + 2.5f, 0.01f) << "its rod stays where it is";
	Wait(1);
	EXPECT_FALSE(level.GetJewel(1, 1)->IsLocked());
	EXPECT_THAT(counted, IsEmpty());
	game->board->OnHit(2, 2, {.force = Force::Special});
	game->UntilRest();
	EXPECT_THAT(counted, ElementsAre("Crate"));
}

TEST_F(Obstacles, AGunFiresOnceAndLeavesAPlainCell)
{
	Start("Crate 2", "r 20 b p/g 20 y r/b 633 p g/g p r b", "gun 1,1 RG_B blue 2 up\n");
	// A blast does not harm a gun. It leaves only by firing.
	At(1, 1)->OnHit({.force = Force::Piercing});
	game->board->goals->Collect(nullptr, "blue");
	Wait(1);
	EXPECT_TRUE(At(1, 1) && At(1, 2));
	EXPECT_EQ(At(1, 1)->object->GetInChildren<Text>()->text, "1");
	game->board->goals->Collect(nullptr, "blue");
	game->UntilRest();
	// Both crates stand above the gun in its column, and the one shot takes them both.
	EXPECT_THAT(counted, ElementsAre("Crate", "Crate"));
	EXPECT_TRUE(game->board->level->GetJewel(1, 1));
}

TEST_F(Obstacles, AGunHandsSpreadingLeavesToTheNextOne)
{
	// Leaves grow under the gun at 1,1. Its shot upwards carries them to the gun at 1,3, whose own
	// shot to the right must carry them on to 3,3.
	Start("LeavesSpread 9", "r 634 b p/g 20 y r/b 633 p g/g p r b",
	    "seeds 1,1\ngun 1,1 RG_B blue 1 up\ngun 1,3 RG_G green 1 right\n");
	game->board->goals->Collect(nullptr, "blue");
	game->UntilRest();
	game->board->goals->Collect(nullptr, "green");
	game->UntilRest();
	EXPECT_TRUE(TheLevel().GetLeavesSpreadAtLocation(3, 3));
}

TEST_F(Obstacles, AGunDoesNotWaitForWhatIsStillInTheAirAndMissesWhatFalls)
{
	Start("Crate 2", "r r b r/. . . ./633 g p 20", "gun 0,0 RG_B blue 2 right\n");
	const Ref<CandyController> standing = TheLevel().GetJewel(1, 0);
	const Ref<CandyController> falling = TheLevel().GetJewel(2, 0);
	game->board->goals->Collect(nullptr, "blue");
	Wait(0.5f);
	game->board->goals->Collect(nullptr, "blue");
	Wait(0.4f);
	EXPECT_FALSE(At(0, 0));
	EXPECT_TRUE(!standing || !standing->IsActive || standing->IsDestroyed);
	// It keeps falling into its cell while the shot goes by.
	for (int frame = 0; frame < 15; frame++, game->world.Frame()) {
		// Set back in every frame for a quarter of a second, or the piece would land and be hit
		// like any other.
		falling->object->position.y = -0.1f;
		falling->IsLanded = false;
	}
	// The shot went through column 2 to get here, so it did pass the falling piece.
	EXPECT_FALSE(At(3, 0));
	EXPECT_TRUE(falling->IsActive && !falling->IsDestroyed);
}

// Hard rocks of three lives all around; the picture says how many each has lost.
TEST_F(Obstacles, EachBirdHasItsOwnShot)
{
	// Rows from the top, with the bird in the middle: 3 is a rock that is gone, 1 a rock that has
	// lost one life, a dot one that is unhurt.
	const std::tuple<int, const char*, const char*> birds[] = {
	    {673, "blue", "..3../..3../33.33/..3../..3.."},
	    {674, "green", "..1../..1../11.11/..1../..1.."},
	    {675, "red", ".111./11111/11.11/11111/.111."},
	    {677, "yellow", "...../..1../.1.1./..1../....."},
	};
	for (const auto& [code, colour, losses] : birds) {
		const std::string rocks = "46 46 46 46 46/";
		Start("Crate 1",
		    "r r b r 20/. . . . ./" + rocks + rocks + "46 46 " + std::to_string(code) + " 46 46/" + rocks +
		        "46 46 46 46 46");
		for (int i = 0; i < 12; i++)
			game->board->goals->Collect(nullptr, colour);
		game->UntilRest();
		std::string found;
		for (int cell = 0; cell < 25; cell++) {
			// Cell 0 is the top left corner, so the row runs from 4 down to 0.
			const auto* rock = dynamic_cast<Frog*>(At(cell % 5, 4 - cell / 5));
			// A rock that is gone has no lives left and counts as 3 - 0 = 3. The middle was the
			// bird's own cell and is left out.
			const int lost = cell == 12 ? 0 : 3 - (rock ? rock->HitLives : 0);
			found += std::string(cell > 0 && cell % 5 == 0 ? "/" : "") + (lost > 0 ? std::to_string(lost) : ".");
		}
		EXPECT_EQ(found, losses) << colour;
		EXPECT_FALSE(At(2, 2));
		EXPECT_EQ(counted.size(), code == 677) << "the yellow one flies on to the crate";
	}
}

TEST_F(Obstacles, ThePinkBirdTakesItsOwnColourAndTheOneThatItHasPicked)
{
	Start("Crate 1", "r r b r y/p g w p g/y w 676 b p", "gun 2,0 Bird_P pink 4 up\n");
	std::multiset<std::string> hit;
	game->board->Listen([&hit](const PlayEvent& event) {
		if (event.kind == PlayEvent::PieceHit)
			hit.emplace(event.name);
	});
	for (int i = 0; i < 4; i++)
		game->board->goals->Collect(nullptr, "pink");
	// Stops at the first frame with a hit, before falling pieces make matches that would add other
	// colours. The time limit keeps a bird that does nothing from hanging the test.
	while (hit.empty() && Time::Now() < 10)
		game->world.Frame();
	const std::set<std::string> colours(hit.begin(), hit.end());
	EXPECT_EQ(colours.size(), 2);
	// All three pink pieces of the map: 0,1, 3,1 and 4,0.
	EXPECT_EQ(hit.count("pink"), 3);
	game->UntilRest();
	EXPECT_FALSE(At(2, 0));
}

TEST_F(Obstacles, OfNineTilesTwoAreGivenAndTheMiddleOneHidesTheSwitch)
{
	Start("Crate 8", "r r b r/. . . ./90 91 92 ./93 94 95 ./96 97 98 80", "puzzles 8\npuzzle-locks 1\n");
	const Level& level = *game->board->level;
	// Nine tiles less the two that are given already in place.
	EXPECT_EQ(level.GetMapContainsPuzzle(), 7);
	// Each tile is locked, so the first round opens the locks and the other three turn the tiles
	// upright.
	for (int i = 0; i < 4; i++) {
		for (int cell = 0; cell < 9; cell++)
			At(cell % 3, cell / 3)->OnHit({});
		Wait(1);
	}
	// The middle tile has given way to the switch of the machine 80. The one below it hid the
	// crate that is hit next.
	At(1, 1)->OnHit({});
	Wait(0.5f);
	EXPECT_FALSE(level.GetTorchByCode(80)->IsOn);
	At(1, 0)->OnHit({});
	Wait(0.1f);
	EXPECT_THAT(counted, ElementsAre("Crate"));
}

TEST_F(Obstacles, EveryKindOfPuzzleIsSolvedByThreeHits)
{
	watched = true;
	for (int type = 0; type < 16; type++) {
		Start("Crate 1", "r r b r/. . . ./91 . 92 .", "puzzles " + std::to_string(type) + "\n");
		for (int i = 0; i < 3; i++) {
			// Before each of the three hits the tile must still be unsolved, so fewer than three
			// would fail here.
			EXPECT_EQ(game->board->level->GetMapContainsPuzzle(), 2) << type;
			At(0, 0)->OnHit({});
			Wait(0.6f);
		}
		EXPECT_EQ(game->board->level->GetMapContainsPuzzle(), 1) << type;
		// A full turn may be stored as 360 as well as 0, and both stand upright.
		EXPECT_EQ(std::fmod(dynamic_cast<Frog&>(*At(0, 0)).spriteRenderer->object->rotation, 360), 0)
		    << "puzzle " << type << " stands askew";
	}

	Start("Crate 1", "r r b r/. . . ./91 . 92 .", "puzzles 10\npuzzle-turns 180\n");
	At(0, 0)->OnHit({});
	Wait(0.6f);
	EXPECT_EQ(game->board->level->GetMapContainsPuzzle(), 1) << "turned so far that one hit is enough";
}

TEST_F(Obstacles, APuzzleTurnsUprightAndShowsWhatItHides)
{
	Start("SoftRock 1", "r g b/b 94 g/g p r", "puzzles 10\npuzzle-locks 1\n");
	for (int i = 0; i < 4; i++) {
		Hit('b'); // the chain first
		Wait(1);
	}
	// By now the tile has made way for a soft rock, and this hit breaks it.
	game->board->OnHit(1, 1, {.force = Force::Piercing});
	Wait(0.1f);
	EXPECT_THAT(counted, ElementsAre("SoftRock"));
}

TEST_F(Obstacles, WhatATileHidesDependsOnItsPlaceInThePicture)
{
	const std::tuple<const char*, int, const char*> cases[] = {{"SwitchSmall", 92, "HardRock(Clone)"},
	    {"SwitchSmall", 97, "Switch(Clone)"}, {"Mystery2", 91, "AngryRock(Clone)"}, {"Mystery2", 95, "nothing"}};
	for (const auto& [replacement, code, left] : cases) {
		Start("Crate 1", "r r b r/. . . ./" + std::to_string(code) + " . . 82", "puzzles 11\n");
		// The first two cases share this name and so do the last two. Only the tile's code, which
		// is its place in the picture, makes the difference.
		dynamic_cast<SplicingMonster&>(*At(0, 0)).Replacement = replacement;
		for (int i = 0; i < 3; i++) {
			At(0, 0)->OnHit({});
			Wait(1);
		}
		ASSERT_EQ(At(0, 0) ? At(0, 0)->object->Name() : "nothing", left);
		if (std::string_view(left) == "Switch(Clone)") {
			At(0, 0)->OnHit({});
			Wait(1);
			// The switch that appears belongs to the machine on this map, 82, and one hit turns it
			// off.
			EXPECT_FALSE(TheLevel().GetTorchByCode(82)->IsOn);
		}
	}
}

TEST_F(Obstacles, AWaveOverTheWholeBoardBreaksTheChainOfAPaintedCrate)
{
	Start("Crate 1", "r r b r/. . . ./26 . . .");
	// The chain is a block of its own. The reference goes null when it breaks, while the crate
	// below stays.
	const Ref<Frog> chain = dynamic_cast<Frog&>(*At(0, 0)).Child;
	ASSERT_TRUE(chain);
	// One wave takes one layer: the chain goes, and the crate must not be hit as well.
	At(0, 0)->OnHit({.neighbor = true, .force = Force::Special, .everywhere = true});
	Wait(0.5f);
	EXPECT_FALSE(chain);
	EXPECT_TRUE(At(0, 0));
}

TEST_F(Obstacles, AThreadTakesAllButtonsOfItsGroupAlong)
{
	Start("Crate 1", "r 523 b p/g y 513 r/501 502 504 g/g p 511 b");
	At(0, 1)->OnHit({});
	Wait(0.6f);
	EXPECT_FALSE(At(0, 1) || At(1, 1) || At(2, 1));
	// These buttons belong to other threads and stay, although two of them lie right beside the
	// row that goes.
	EXPECT_TRUE(At(2, 0) && At(2, 2) && At(1, 3));

	// Buttons that are placed together in one line form one group, with no codes in the map to say
	// so.
	Start("Crate 1", "r r b r/-1 -1 -1 20", "place BB1:x 0,0 1,0 2,0\n");
	At(0, 0)->OnHit({});
	Wait(0.6f);
	EXPECT_FALSE(At(0, 0) || At(1, 0) || At(2, 0));
	EXPECT_TRUE(At(3, 0));
}

TEST_F(Obstacles, CountNothingWhenTheSceneGoes)
{
	Start("Crate 1", "r g b/b 20 g/g p r");
	At(1, 1)->OnHit({.force = Force::Special});
	// The scene goes right after the hit, before the crate has been counted. Its end must not be
	// taken for a goal that was met.
	game->world.LoadScene("Board");
	game->world.Frame();
	EXPECT_THAT(counted, IsEmpty());
}

} // namespace
