// What obstacles and monsters do by themselves: on their own clock, after a move, or when they have been hit enough.

#include "board/Goals.h"
#include "SmallBoard.h"

#include "engine/core/Describe.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Text.h"
#include "level/Machines.h"
#include "obstacles/blocks/Frog.h"
#include "obstacles/blocks/Torch.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/BombController.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"

#include <set>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Watches obstacles and monsters act by themselves on small boards, with their sounds written to
// heard. A monster's clock runs only while the board is in motion, so tests that wait for one go
// through Soon, which holds the board busy, or WaitBusily. Where chance decides, Always fixes one
// answer, and each test sets it after its Start. Strike sends a special blast through the board,
// so it reaches whatever stands in the cell, be it ghost, block or piece.
class Habits : public SmallBoard
{
protected:
	Habits()
	{
		watched = true;
		// Ears is shared by the whole program and this lambda points at the fixture, so the
		// destructor has to take it away again.
		Effects::Ears = [this](const std::string& sound) { heard.push_back(sound); };
	}
	~Habits() override { Effects::Ears = nullptr; }

	// Five by five pieces without a match, with this in the middle (2,2). The one move lies apart from them.
	void StartAround(const std::string& middle, const std::string& more = {}, const std::string& goals = "Crate 1")
	{
		// The middle is at 2,2 with the rows 0 to 4 around it. The move is in row 6: the red at
		// 3,6 swapped to the left lines up three.
		Start(goals, "r r b r ./. . . . ./r g b p y/b p y w r/y w " + middle + " g b/r g b p y/b p y w r", more);
	}

	// Chance always answers this when it is asked under that name.
	static void Always(const char* name, int answer)
	{
		// Questions under other names get no answer here and are left to ordinary chance. Only the
		// pointer to the name is kept, so pass a literal.
		Random::DealBy(
		    [=](std::string_view what, int, int) { return what == name ? std::optional(answer) : std::nullopt; });
	}

	// False if it has not come within half a minute of a busy board.
	template <class Test>
	bool Soon(Test&& test)
	{
		// Without the hold the board would come to rest and the monsters' clocks would stop. 30
		// seconds are the 1800 frames below.
		const Hold flight = game->board->holds.Take("a flight", 30);
		for (int frame = 0; frame < 1800 && !test(); frame++)
			game->world.Frame();
		// Asked once more, so that what comes in the very last frame still counts.
		return test();
	}

	// Null if no monster is over the cell, or if it has just left for another.
	FlyingMonster* Over(int column, int row) const { return TheLevel().GetGhostAtLocation(column, row); }
	std::string NameAt(int column, int row) const
	{
		return At(column, row) ? std::string(At(column, row)->object->Name()) : "";
	}
	int CountBlocks(const std::string& name) const
	{
		// Counts cells, not blocks: a machine over four cells counts as four.
		int count = 0;
		for (int column = 0; column < TheLevel().Columns; column++)
			for (int row = 0; row < TheLevel().Rows; row++)
				count += NameAt(column, row) == name + "(Clone)";
		return count;
	}
	void Strike(int column, int row, float wait = 0.5f)
	{
		game->board->OnHit(column, row, {.force = Force::Special});
		Wait(wait);
	}

	// Goes on growing over several Starts, so tests clear it just before the sounds that they
	// compare.
	std::vector<std::string> heard;
};

TEST_F(Habits, AGhostCrossesTheBoardAndCannotBeHitOnItsWay)
{
	StartAround("68");
	FlyingMonster& ghost = *Over(2, 2);
	// The piece below a ghost cannot be moved until the ghost has left.
	EXPECT_TRUE(TheLevel().GetJewel(2, 2)->IsLocked());
	game->board->SetMode(GameModes::Paused);
	Wait(20);
	game->board->SetMode(GameModes::Play);
	// Had the 20 seconds of the pause counted, the ghost would have gone by now.
	Wait(7);
	EXPECT_TRUE(Over(2, 2)) << "its clock stands still in a pause";
	Wait(600);
	EXPECT_TRUE(Over(2, 2)) << "and while the player thinks";
	ASSERT_TRUE(Soon([this] { return !Over(2, 2); }));
	// Both differ, because a ghost flies to a cell that touches its own at a corner.
	EXPECT_TRUE(ghost.column != 2 && ghost.row != 2);
	EXPECT_EQ(Over(ghost.column, ghost.row), &ghost);
	EXPECT_EQ(ghost.Picture->scale.x > 0, ghost.column > 2) << "it looks where it flies, and is drawn looking right";
	EXPECT_FALSE(TheLevel().GetJewel(2, 2)->IsLocked());
	// A tap on a ghost in flight must not use up the booster that the player holds.
	game->host.booster = Booster::Lightening;
	game->board->Touch(ghost.column, ghost.row, Actions::Tap);
	EXPECT_EQ(game->host.booster, Booster::Lightening) << "a hammer is kept";
	// This blast comes while the ghost is still flying and costs it nothing. In the 1.2 seconds it
	// arrives, and the next one takes a life.
	Strike(ghost.column, ghost.row, 1.2f);
	EXPECT_EQ(ghost.HitPoints, 3);
	const std::string unhurt = ghost.Picture->Get<SpriteRenderer>()->sprite.Name();
	Strike(ghost.column, ghost.row);
	EXPECT_EQ(ghost.HitPoints, 2);
	EXPECT_NE(ghost.Picture->Get<SpriteRenderer>()->sprite.Name(), unhurt) << "the hit leaves its mark";
}

TEST_F(Habits, AGhostFeelsTheSpecialPieceBelowIt)
{
	// A ghost starts with three lives. A plain piece that is hit below it takes none, a line piece
	// or an area bomb takes one.
	for (const auto& [piece, left] : {std::pair(PlainPiece, 3), {LinePiece, 2}, {AreaBomb, 2}}) {
		StartAround("68");
		TheLevel().GetJewel(2, 2)->SetPowerUp(piece, true)->OnHit({});
		Wait(0.1f);
		EXPECT_EQ(Over(2, 2)->HitPoints, left) << piece;
	}
}

TEST_F(Habits, AGhostStaysWhereAnotherTakesItsOnlyWay)
{
	// Ghosts move to cells at their corners, and from 0,0 and 1,1 the only such cell with a piece
	// is the other's. Neither may give way to a swap of places.
	Start("Crate 1", "r r b r/. . . ./y 68 . ./68 g . .");
	WaitBusily(30);
	EXPECT_TRUE(Over(0, 0) && Over(1, 1));
}

TEST_F(Habits, AScytheMakesItsOwnSkullUntilItIsKnockedAway)
{
	for (const auto& [code, skull] :
	    {std::pair("79", "Octopus"), {"111", "FireSkull"}, {"112", "InfernoSkull"}, {"113", "BlazeSkull"}}) {
		StartAround(code);
		// With this answer the skull comes to 3,2, the cell that is looked at next.
		Always("ghost", 1);
		ASSERT_TRUE(Soon([this] { return At(3, 2); })) << skull;
		EXPECT_EQ(NameAt(3, 2), std::string(skull) + "(Clone)");
		EXPECT_FALSE(TheLevel().GetJewel(3, 2));
	}
	StartAround("79");
	Always("ghost", 1);
	heard.clear();
	Strike(2, 2);
	Strike(2, 2);
	// The sounds carry the lives that are left, so the two strikes are heard as 2 and then 1.
	EXPECT_THAT(heard, ElementsAre("GhostHit2", "GhostHit1"));
	EXPECT_TRUE(Soon([this] { return !Over(2, 2); }));
	// The same answer as before would have put a skull here. A scythe that has been knocked away
	// brings none.
	EXPECT_FALSE(At(3, 2));
}

TEST_F(Habits, AHitPutsAFireballOut)
{
	StartAround("69");
	Always("ghost", 1);
	const Object& ball = *Over(2, 2)->object->Child("Fireball");
	// The blast has to come while the ball can be seen. Four seconds later no fire may have
	// landed, although the monster is still there to make another.
	ASSERT_TRUE(Soon([&] { return ball.IsActive(); }));
	Strike(2, 2, 4);
	EXPECT_EQ(CountBlocks("Fire"), 0);
	EXPECT_TRUE(Soon([this] { return CountBlocks("Fire") == 1; })) << "the next one";
}

TEST_F(Habits, ABatDropsItsBombAndFetchesAnother)
{
	StartAround("74");
	FlyingMonster& bat = *Over(2, 2);
	Object& bomb = *bat.object->Child("Bomb");
	// The second place that it may go to is 1,1, above a pink piece.
	Always("monster's way", 1);
	// The tag is the colour of the bomb. Set by hand, it makes the outcome certain, whatever
	// colour the bat brought along.
	bomb.tag = "pink";
	ASSERT_TRUE(Soon([&] { return !bomb.IsActive(); }));
	EXPECT_TRUE(TheLevel().GetJewel(1, 0)->IsBomb());
	EXPECT_EQ(TheLevel().GetJewel(1, 0)->color, "pink");
	EXPECT_EQ(TheLevel().GetJewel(1, 0)->BombPref->TimeText->text, "19") << "it has been counted down once";
	ASSERT_TRUE(Soon([&] { return bomb.IsActive(); }));
	EXPECT_EQ(bomb.Get<SpriteRenderer>()->sprite.Name(), "pieces/" + bomb.tag + "-timebomb-small");
	// Far outside the five columns: the bat has left the board to fetch the bomb, and is back over
	// column 1 three seconds later.
	EXPECT_GT(bat.object->position.x, 10);
	Wait(3);
	EXPECT_EQ(bat.object->position.x, 1);

	// Yellow lies beside that piece, and would set the bomb off too easily.
	StartAround("74");
	Always("monster's way", 1);
	Over(2, 2)->object->Child("Bomb")->tag = "yellow";
	// The bat does fly to the cell, so a missing bomb is its own choice and not a flight that
	// failed.
	ASSERT_TRUE(Soon([this] { return Over(1, 1); }));
	Wait(2);
	EXPECT_EQ(Count(&CandyController::IsBomb), 0);
}

TEST_F(Habits, ASpiderSpinsAWebWhereverItHasBeen)
{
	// In a corridor of two cells it has to turn back.
	Start("Crate 1", "r r b r/. . . ./72 g . .");
	// Three steps lead from 0 to 1, back to 0 and to 1 again. Cell 0 is left twice, so its web has
	// two lives, and cell 1 once, so its web has one.
	Always("spider's steps", 3);
	ASSERT_TRUE(Soon([this] { return At(0, 0); }));
	EXPECT_TRUE(TheLevel().GetJewel(0, 0)->IsLocked());
	WaitBusily(12); // it rests longer than that
	EXPECT_TRUE(Over(1, 0));
	EXPECT_EQ(dynamic_cast<Frog&>(*At(0, 0)).HitLives, 2);
	EXPECT_EQ(dynamic_cast<Frog&>(*At(1, 0)).HitLives, 1);
}

TEST_F(Habits, AFurballTakesOneStepAMoveAndDoesNotTurnBack)
{
	// The way is chosen by chance, so one seed might go straight on by luck. Three moves must lead
	// through columns 1, 2 and 3.
	for (seed = 1; seed <= 5; seed++) {
		Start("Crate 1", "r r b r/. . . ./y g p w", "place HairBall 0,0\n");
		for (int column = 1; column < 4; column++) {
			Moves(1);
			Wait(0.5f);
			EXPECT_TRUE(Over(column, 0)) << column;
		}
		// Unlike a spider, a furball leaves nothing behind.
		EXPECT_EQ(CountBlocks("Web"), 0);
	}
}

TEST_F(Habits, ATortoiseComesUpAtTheFourthMove)
{
	StartAround("1", "place Tortoise 2,2\n");
	Always("tortoise", 30);
	Moves(4);
	Strike(2, 2);
	// The strike after the fourth move leaves it with two lives. The one a move later brings it
	// down to one.
	EXPECT_EQ(dynamic_cast<Frog&>(*At(2, 2)).HitLives, 2);
	Moves(1);
	Strike(2, 2);
	EXPECT_EQ(dynamic_cast<Frog&>(*At(2, 2)).HitLives, 1);
}

TEST_F(Habits, AStumpGrowsBack)
{
	StartAround("1", "place Stump 2,2\n");
	Strike(2, 2, 4);
	const Frog& stump = dynamic_cast<Frog&>(*At(2, 2));
	// Four seconds of play are not enough to grow back. The three after the pause make seven,
	// which are.
	EXPECT_EQ(stump.HitLives, 1);
	game->board->SetMode(GameModes::Paused);
	Wait(10);
	EXPECT_EQ(stump.HitLives, 1) << "a pause is none of its time";
	game->board->SetMode(GameModes::Play);
	Wait(3);
	EXPECT_EQ(stump.HitLives, 2);
}

TEST_F(Habits, AMailboxGivesOneLetterABlastForEver)
{
	StartAround("5020", "", "Mail 99");
	for (int blast = 0; blast < 12; blast++) {
		// The hit from beside and the blast on the cell belong together, so twelve rounds give
		// twelve letters and not twenty-four.
		At(2, 2)->OnHit({.neighbor = true});
		Strike(2, 2, 0.15f);
	}
	EXPECT_EQ(counted.size(), 12);
	EXPECT_TRUE(At(2, 2));
}

TEST_F(Habits, EachTrophyThrowsFourOfItsKindAtEveryThirdHit)
{
	const std::pair<const char*, std::function<bool(const CandyController&)>> trophies[] = {
	    {"402", [](const auto& piece) { return piece.color == "red" && piece.PowerUp == PlainPiece; }},
	    {"405", [](const auto& piece) { return piece.IsButterfly() && !piece.IsCross(); }},
	    {"406", [](const auto& piece) { return piece.IsCross(); }},
	    {"408", [](const auto& piece) { return piece.IsRandom(); }},
	};
	for (const auto& [code, isOfItsKind] : trophies) {
		// Whoever stands in chains is replaced like anybody else.
		StartAround(
		    code, "place Chain 0,0 1,0 2,0 3,0 4,0 0,1 1,1 2,1 3,1 4,1 0,3 1,3 2,3 3,3 4,3 0,4 1,4 2,4 3,4 4,4");
		// A reference, so it follows the picture as it changes, while the name below is a copy of
		// how it looked at first.
		const Sprite& lamps = At(2, 2)->Get<SpriteRenderer>()->sprite;
		const std::string dark = lamps.Name();
		// The hits come at 0, 0.1 and 0.3 seconds. The second is dropped, so two count and nothing
		// is thrown yet.
		Strike(2, 2, 0.1f);
		Strike(2, 2, 0.2f); // too soon after the first
		Strike(2, 2, 2);
		EXPECT_EQ(Count(&CandyController::IsFromTrophy), 0) << code;
		EXPECT_NE(lamps.Name(), dark) << "two lamps are lit";
		heard.clear();
		// The first of these is the third that counts and sets off the throw. The other two fall
		// while the pieces are in the air.
		for (const float wait : {0.25f, 0.25f, 0.0f}) // nor does it count while its pieces fly
			Strike(2, 2, wait);
		// A piece that has been chosen but not yet reached. Any one will do, so the last one found
		// is taken.
		CandyController* target = nullptr;
		PlayPoolFactory::current->ForEach([&target](CandyController& piece) {
			if (piece.IsButterflyAttack)
				target = &piece;
		});
		ASSERT_TRUE(target);
		target->SetPowerUp(LinePiece, true); // too good to be replaced
		// Still four: the throw has to find another piece in place of the one that became special.
		ASSERT_TRUE(Soon([this] { return Count(&CandyController::IsFromTrophy) == 4; })) << code;
		int thrown = 0;
		PlayPoolFactory::current->ForEach(
		    [&, fits = isOfItsKind](const CandyController& piece) { thrown += piece.IsFromTrophy && fits(piece); });
		EXPECT_EQ(thrown, 4) << code;
		EXPECT_EQ(lamps.Name(), dark) << "its lamps go out when it has thrown";
		Strike(2, 2, 0);
		// A second shot would mean that hits during the flight had been saved up.
		EXPECT_LT(std::ranges::count(heard, "BirdShoot"), 2) << code;
	}
}

TEST_F(Habits, FiresAndMachinesSpreadAtTheFifthMove)
{
	struct Case
	{
		// Map code of what stands in the middle.
		const char* code;
		// Name of the block that is counted, without the ending that Make gives its copies.
		const char* fire;
		int least; // of them afterwards
		// The bounds differ only where chance decides how far it spreads, as for Blaze.
		int most;
	};
	// A fire lights one cell, so 1 becomes 2. An inferno lights the four beside it, so 1 becomes
	// 5. A machine is no fire itself, so it goes from 0 to 1.
	for (const Case& one :
	    {Case{"30", "Fire", 2, 2}, {"33", "Inferno", 5, 5}, {"49", "Blaze", 4, 17}, {"80", "Fire", 1, 1}}) {
		SCOPED_TRACE(one.code);
		StartAround(one.code);
		const int before = CountBlocks(one.fire);
		Moves(4);
		EXPECT_EQ(CountBlocks(one.fire), before);
		game->board->OnMove();
		int most = 0;
		// Keeps the highest count within 2.5 seconds, since what has been lit need not last until
		// the end.
		for (int frame = 0; frame < 150; frame++, game->world.Frame())
			most = std::max(most, CountBlocks(one.fire));
		EXPECT_GE(most, one.least);
		EXPECT_LE(most, one.most);
	}
}

TEST_F(Habits, TheLargeMachineLightsItsRingAndFreesFourCells)
{
	Start("Crate 1", "r r b r/. . . ./r g b p/y 53 53 r/b 86 53 g/g p r b");
	Moves(5);
	// The machine covers the two by two cells in the middle of a four by four square, which leaves
	// 16 - 4 = 12 around it.
	EXPECT_EQ(CountBlocks("Inferno"), 12);
	At(1, 1)->OnHit({.neighbor = true});
	// A blast over two of its cells takes one life, but nothing guards the last one.
	for (const int cellsLeft : {4, 0}) {
		At(1, 1)->OnHit({.force = Force::Special});
		Strike(2, 2);
		// One machine over four cells, so the count goes from 4 straight to 0 and never stops
		// between.
		EXPECT_EQ(CountBlocks("InfernoTorch"), cellsLeft);
	}
}

TEST_F(Habits, OneMachineLightsAFireAMoveAndItsSwitchStopsItForGood)
{
	const std::string machines = "r r b r ./. . . . ./80 g . p 82/. . . . ./81 . . . .";
	Start("Crate 1", machines, "switch-lock 1\n");
	Moves(5);
	// Two machines stand here, yet five moves bring one fire in all.
	EXPECT_EQ(CountBlocks("Fire"), 1);
	EXPECT_TRUE(game->board->fires[0].wasLit);
	// A block that is set up anew in this cell must not pass for a fire that was lit there.
	CallOperation(*At(0, 2)->object, "FirstInit");
	EXPECT_FALSE(game->board->fires[0].wasLit);

	Start("Crate 1", machines, "switch-lock 1\n");
	// The second strike turns the machine off. The third shows that the switch does not turn it on
	// again.
	for (const bool burns : {true, false, false}) { // the chain first
		Strike(0, 0);
		const auto& machine = dynamic_cast<Torch&>(*TheLevel().GetTorchByCode(80));
		EXPECT_EQ(machine.IsOn, burns);
		EXPECT_EQ(machine.TorchOverlay->IsActive(), burns) << "its flames";
	}
	Moves(5);
	// 1,2 lies beside the machine that was stopped and must not have burnt.
	EXPECT_FALSE(At(1, 2));
	EXPECT_TRUE(At(3, 2)) << "the other machine has a switch of its own";
}

TEST_F(Habits, TheSnakeGoesFromTheTopDownAndTheFriendAllAtOnce)
{
	// How many of the six cells are still taken after each hit.
	for (const auto& [code, taken] : {std::pair("36", "655443322110"), {"1036", "6666666660"}}) {
		counted.clear();
		Start("Snake 9", std::string("r r b r/. . . ./37 37 . ./37 37 . ./") + code + " 37 . .");
		Block& block = *At(0, 0);
		CallOperation(*block.object, "SetHitCoolDown");
		Wait(0.15f);
		Strike(0, 0, 0.15f);
		std::string found;
		// The limit of 20 ends the loop if the block cannot be brought down.
		while (At(0, 0) && found.size() < 20) {
			block.OnHit({});
			Strike(0, 0, 0.15f); // the same blast
			int count = 0;
			for (int cell = 0; cell < 6; cell++)
				count += At(cell % 2, cell / 2) != nullptr;
			found += std::to_string(count);
			// With five cells left, the one that went must be 1,2, at the top right.
			EXPECT_TRUE(count != 5 || !At(1, 2));
		}
		EXPECT_EQ(found, taken);
		// The snake counts once for each of its six cells. Its friend, who is gone after ten hits,
		// counts for nothing.
		EXPECT_EQ(counted.size(), found.size() == 12 ? 6 : 0);
	}
}

TEST_F(Habits, DotsTellTheHitsThatAreLeftOfWhatIsPutTogetherFromParts)
{
	for (const auto& [map, hits] : {std::pair("407 .", 3), {"1053 1053/1052 1053", 8}, {"37 37/37 37/1036 37", 10}}) {
		Start("Crate 1", std::string("r r/b r/r g/. ./") + map);
		const SpriteRenderer& dots = *At(0, 0)->object->Child("Hits")->Get<SpriteRenderer>();
		// With three hits the dots read 3 and then 2. After the second strike one hit is left, and
		// there are no dots.
		for (int left = hits; left > 1; left--) {
			EXPECT_EQ(dots.sprite.Name(), "blocks/hits-" + std::to_string(left));
			Strike(0, 0, 0.15f);
		}
		EXPECT_TRUE(dots.sprite.IsEmpty()) << "the last hit needs none";
	}
}

TEST_F(Habits, TwoBatsThatSetOutTogetherFlyToTwoCells)
{
	StartAround("74", "", "LadybugBomb 1");
	Items::Add("Bat", 3, 3);
	Always("monster's way", 0);
	const Hold flight = game->board->holds.Take("a flight", 60);
	// Both have waited long enough when the board comes to rest.
	for (const float end = Time::Now() + 25; Time::Now() < end;) {
		// Called in every frame to keep the board from coming to rest, so that neither bat leaves
		// before the other is ready.
		game->board->OnJewelMove();
		game->world.Frame();
	}
	Wait(3);
	// Holds each bat once. Had both gone to one cell, only one of them would be found.
	std::set<const FlyingMonster*> bats;
	for (int column = 0; column < TheLevel().Columns; column++)
		for (int row = 0; row < TheLevel().Rows; row++)
			bats.insert(Over(column, row));
	bats.erase(nullptr);
	EXPECT_EQ(bats.size(), 2);
	EXPECT_FALSE(Over(2, 2) || Over(3, 3));
}

TEST_F(Habits, ACrocodileEatsAfterAMoveAndNobodyCountsIt)
{
	StartAround("r", "crocodiles 4,0\n", "yellow 9 white 9");
	TheLevel().GetJewel(4, 0)->SetColor("white");
	// The reference goes null when the piece is destroyed, and a piece that goes back to the pool
	// is merely inactive. Either means eaten.
	const Ref<CandyController> eaten = TheLevel().GetJewel(4, 0);
	game->board->Touch(3, 6, Actions::Left);
	EXPECT_TRUE(Soon([&] { return !eaten || !eaten->IsActive; }));
	game->world.Frame();
	EXPECT_THAT(counted, testing::Not(testing::Contains("white")));
}

TEST_F(Habits, ARopeRefusesTheSwapAndTiesItselfToTheNext)
{
	// The third hangs over a gap. The last has nothing on either side, so it is not there.
	Start("Crate 1", "g g y g/. . -2 ./r r b r/y p w b", "vertical-ropes 2,0 2,1 2,2 3,2\n");
	heard.clear();
	// The same swap, tried from both sides of the rope. It would line up three reds, so only the
	// rope can be refusing it.
	for (const auto& [column, way] : {std::pair(3, Actions::Left), {2, Actions::Right}}) {
		game->board->Touch(column, 1, way);
		Wait(1);
	}
	EXPECT_THAT(heard, ElementsAre("IncorrectMove", "IncorrectMove"));
	// A refused swap costs no move.
	EXPECT_EQ(game->board->MovesLeft, 30);
	EXPECT_EQ(TheLevel().GetJewel(2, 1)->color, "blue");
	std::vector<std::string> ends;
	for (const Object* thing : game->board->Cells->Children())
		for (const Object* part : thing->Children())
			if (thing->Name() == "Rope(Clone)" && part->IsActive() && part->Name() != "Rope")
				ends.emplace_back(part->Name());
	// Three ropes have two ends each. A knot shows where one meets the next, a plain end where the
	// row of ropes stops.
	EXPECT_THAT(
	    ends, testing::UnorderedElementsAre("LeftEnd", "RightKnot", "LeftKnot", "RightKnot", "LeftKnot", "RightEnd"));
}

TEST_F(Habits, APortalHandsItsPieceOverWhenTheExitIsEmpty)
{
	Start("Crate 1", "r r b r/. . . ./101 . . 102");
	const Ref<CandyController> waiting = TheLevel().GetJewel(0, 0);
	ASSERT_TRUE(waiting && TheLevel().GetJewel(3, 0));
	TheLevel().GetJewel(3, 0)->OnHit({});
	game->UntilRest();
	// The very same piece, not a new one that fell into the empty cell.
	EXPECT_EQ(TheLevel().GetJewel(3, 0), waiting.Get());
}

TEST_F(Habits, GunsAnswerATouchAndABirdGetsAngryNearTheEnd)
{
	Start("Crate 1", "r r b r/. . . ./675 . . 633", "gun 0,0 Bird_R red 4 up\n");
	heard.clear();
	At(3, 0)->OnTouchAni();
	EXPECT_THAT(heard, ElementsAre("CannonClick"));
	// The bird asks for four reds. After one and two it clicks as usual, after the third, with one
	// left to go, it is angry.
	for (const char* answer : {"BirdClick", "BirdClick", "BirdClickAngry"}) {
		game->board->goals->Collect(nullptr, "red");
		Wait(1);
		heard.clear();
		At(0, 0)->OnTouchAni();
		EXPECT_THAT(heard, ElementsAre(answer));
	}
}

// No obstacle of today's levels is set up like this.
TEST_F(Habits, TemplatesCanAskForMore)
{
	StartAround("46");
	auto& rock = dynamic_cast<Frog&>(*At(2, 2));
	rock.IsBigWindmill = rock.IsDynamic = true;
	for (int life = 0; life < 3; life++)
		rock.HitDynamic.emplace_back(Object::Make("Life", rock.object));
	rock.OnHit({.force = Force::Piercing});
	// Three lives less one leave two, and the picture for two is the second.
	EXPECT_TRUE(!rock.HitDynamic[0]->IsActive() && rock.HitDynamic[1]->IsActive() && !rock.HitDynamic[2]->IsActive());

	StartAround("1", "place HairBall2 2,2\n");
	// With this set, a hit in the next cell reaches the monster too.
	Over(2, 2)->neighbors = true;
	game->board->OnHit(1, 2, {.jewel = TheLevel().GetJewel(1, 2), .neighbors = true});
	EXPECT_EQ(Over(2, 2)->HitPoints, 1);

	// A switch that begins off lights its machine, and can put it out once.
	Start("Crate 1", "r r b r/. . . ./81 . 80 g", "switch-lock 2\n");
	dynamic_cast<TorchSwitch&>(*At(0, 0)).IsOn = false;
	// Turned off by hand, so that the machine agrees with its switch at the start.
	TheLevel().GetTorchByCode(80)->TurnOff();
	for (const bool burns : {false, false, true, false, false}) { // lock and chain first
		Strike(0, 0);
		EXPECT_EQ(TheLevel().GetTorchByCode(80)->IsOn, burns);
	}

	Start("Crate 1", "r r b r/. . . ./504 504 . .");
	// Called on one button, it must take the other of the same thread along.
	CallOperation(*At(0, 0)->object, "OnHitForce");
	Wait(0.5f);
	EXPECT_FALSE(At(0, 0) || At(1, 0));

	Start("Crate 1", "r r b r/. . . ./633 20 . .", "gun 0,0 RG_B blue 2 right\n");
	for (int i = 0; i < 2; i++) {
		// The gun asks for two, so the crate must still stand after the first.
		EXPECT_THAT(counted, IsEmpty());
		CallOperation(*At(0, 0)->object, "AddCollect");
		Wait(1);
	}
	EXPECT_THAT(counted, ElementsAre("Crate"));
}

} // namespace
