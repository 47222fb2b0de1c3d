// What the board does that a script cannot say: where exactly a blast reaches, and when things happen.

#include "../Errors.h"
#include "board/Boosters.h"
#include "catalogue/LevelText.h"
#include "engine/core/Assets.h"
#include "engine/draw/SpriteRenderer.h"
#include "HeadlessGame.h"
#include "obstacles/Block.h"
#include "pieces/CandyController.h"
#include "pieces/Items.h"
#include "pieces/PlayPoolFactory.h"
#include "pieces/Projectiles.h"

#include <fstream>
#include <gmock/gmock.h>
#include <nlohmann/json.hpp>
#include <optional>

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// These are cell codes for LevelDesign::Map. What a piece has become is told by PowerUp instead
// (LinePiece, AreaBomb), so neither Count nor an event's amount can be compared with them.
constexpr int Red = -5, RedLine = 10015, RedBomb = 10055, RedButterfly = 2055, RedDarts = 2155, Orb = 4, Fruit = 8,
              Crate = 20;

class Board : public testing::Test
{
protected:
	// Seven by seven, with a move in the top row and no match. Red are 0,1 0,4 2,0 2,3 2,6 4,2 4,5 6,1 6,4.
	static LevelDesign Checkered(const std::string& more = "goals GiftBox 1")
	{
		// The raw string opens with a line break, so more needs none at its end. The lowest line
		// of the map is row 0: the r in "b g r p y w b" at the bottom is the red at 2,0.
		return ReadLevel("moves 9\ncolours 6\n" + more + R"(
			map
				b g r p y y b
				y w b g r p y
				r p y w b y r
				b g r p y w b
				y w b g r p y
				r p y w b g r
				b g r p y w b
		)");
	}

	// A failed ASSERT leaves this helper but not the test that called it, which then goes on with
	// a board that may still be moving.
	void Start(LevelDesign level, const LevelStart& start = {}, bool watched = false)
	{
		// This destroys the game before it, if there was one, and builds a new one from the same
		// seed. Pointers to pieces, levels or boards of the old game must not be used afterwards,
		// and board has to be fetched again.
		game.emplace(1, watched);
		board = game->board;
		game->Start(std::move(level), start);
		ASSERT_TRUE(game->UntilRest());
	}

	void Wait(float seconds)
	{
		// The seconds are those of the game's clock, which moves on with the frames. The clock is
		// read before each frame, so the wait can run over by part of one.
		for (const float end = Time::Now() + seconds; Time::Now() < end;)
			game->world.Frame();
	}

	CandyController* At(int column, int row) const { return board->level->GetJewel(column, row); }

	// Lets everything go off while nothing falls, and draws the gaps.
	std::string Gaps()
	{
		// It is not switched on again here, so a test that wants pieces to fall after this has to
		// Start anew. Six seconds are also enough for what flies to arrive and for the chains of a
		// colour bomb to end.
		board->AllowMove = false;
		Wait(6);
		std::string picture;
		// The top row comes first, as in the text of a map. A blast in row 5 therefore shows in
		// the second group.
		for (int row = board->level->Rows - 1; row >= 0; row--) {
			for (int column = 0; column < board->level->Columns; column++)
				picture += board->level->IsCellEmpty(column, row) ? 'x' : '.';
			picture += row > 0 ? " " : "";
		}
		return picture;
	}

	// With these at 2,3 and 3,3, and the first moved onto the second.
	void Swap(LevelDesign level, int moved, int other)
	{
		// The codes must be in the design before Start builds the pieces from it. No frame runs
		// after the swipe, so a caller can still add a listener before anything goes off.
		level.Map(2, 3) = moved;
		level.Map(3, 3) = other;
		Start(std::move(level));
		ASSERT_TRUE(board->SwipeJewels(At(2, 3), At(3, 3)));
	}

	// A piece that something flies to.
	static CandyController* Target()
	{
		// If several pieces are flown to, the one visited last is returned, and if there is none,
		// null. Callers follow the pointer at once, so they must ask while something is in the
		// air.
		CandyController* target = nullptr;
		PlayPoolFactory::current->ForEach([&](CandyController& piece) {
			if (piece.IsButterflyAttack)
				target = &piece;
		});
		return target;
	}

	static int Count(int powerUp)
	{
		// A comparison adds 1 or 0. Colour plays no part, so a red line and a blue one count
		// alike.
		int count = 0;
		PlayPoolFactory::current->ForEach([&](const CandyController& piece) { count += piece.PowerUp == powerUp; });
		return count;
	}

	std::optional<HeadlessGame> game;
	MainGamePlay* board = nullptr;
};

TEST_F(Board, PairsReachWhatTheyShould)
{
	struct Case
	{
		int moved, other;
		int moves;
		// Two bombs at 2,3 and 3,3 reach one cell around each, which together is columns 1 to 4 of
		// rows 2 to 4, twelve cells. A line with a bomb clears three rows and three columns around
		// 3,3. With a flyer the two swiped cells are empty, and the rest of the gaps lies around
		// the crate.
		const char* gaps;
	};
	// What flies goes to the crate at 5,5.
	const Case cases[] = {
	    {RedBomb, RedBomb, 8, "....... ....... .xxxx.. .xxxx.. .xxxx.. ....... ......."},
	    {RedLine, RedBomb, 8, "..xxx.. ..xxx.. xxxxxxx xxxxxxx xxxxxxx ..xxx.. ..xxx.."},
	    {RedLine, RedButterfly, 9, "....... xxxxxxx ....... ..xx... ....... ....... ......."},
	    {RedButterfly, RedBomb, 9, "....xxx ....xxx ....xxx ..xx... ....... ....... ......."},
	    {RedDarts, RedLine, 9, ".....x. ....xxx .....x. ..xx... ....... ....... ......."},
	};
	for (const Case& one : cases) {
		SCOPED_TRACE(testing::Message() << one.moved << " and " << one.other);
		LevelDesign level = Checkered("goals Crate 9");
		level.Map(5, 5) = Crate;
		// Another move, for the one that the crate has taken away.
		level.Map(1, 4) = level.Map(3, 4) = level.Map(4, 4) = -7;
		level.Map(2, 4) = -8;
		level.Map(5, 4) = -4;
		Swap(std::move(level), one.moved, one.other);
		EXPECT_EQ(Gaps(), one.gaps);
		EXPECT_EQ(board->MovesLeft, one.moves);
	}
}

TEST_F(Board, OnlyAButterflyCarriesItsPartner)
{
	// The first entry gives the list its type, so the others can be bare braces. The same form is
	// used for the tables in later tests.
	for (const auto& [flyer, carries] : {std::pair(RedButterfly, true), {RedDarts, false}}) {
		LevelDesign level = Checkered();
		level.Map(2, 3) = flyer;
		level.Map(3, 3) = RedBomb;
		Start(std::move(level), {}, true);
		ASSERT_TRUE(board->SwipeJewels(At(2, 3), At(3, 3)));
		Wait(0.6f);
		EXPECT_EQ(Object::Find("Rider") != nullptr, carries);
	}
}

TEST_F(Board, TwoButterfliesSendThreeFlights)
{
	Swap(Checkered("goals blue 9"), RedButterfly, RedButterfly);
	// Gaps has to run first, as it lets the flights arrive. The gaps are the two swiped cells and
	// one for each flight, and the goal checked below falls by the three flights alone.
	EXPECT_EQ(std::ranges::count(Gaps(), 'x'), 2 + 3);
	EXPECT_EQ(board->level->Goals[0].left, 9 - 3);
}

TEST_F(Board, AColourBombHandsOnWhatItsPartnerIs)
{
	// The partner takes the place of a red piece at 2,3 and is red itself, so there are still nine
	// red ones. The listener notes when a piece of the partner's kind is hit, which gives nine
	// times and eight pauses of 0.2 s.
	for (const auto& [partner, powerUp] : {std::pair(RedLine, LinePiece), {RedBomb, AreaBomb}}) {
		Swap(Checkered(), partner, Orb);
		std::vector<float> times;
		board->Listen([&times, wanted = powerUp](const PlayEvent& event) {
			if (event.kind == PlayEvent::PieceHit && event.amount == wanted)
				times.push_back(Time::Now());
		});
		Gaps();
		ASSERT_EQ(times.size(), 9u) << "all red pieces";
		for (std::size_t i = 1; i < times.size(); i++)
			EXPECT_NEAR(times[i] - times[i - 1], 0.2, 0.02);
	}
	Swap(Checkered(), RedLine, Orb);
	// The loop stops when the ninth line exists, since their directions can be counted only while
	// they are all on the board. The time limit ends it if nine never appear.
	while (Count(LinePiece) < 9 && Time::Now() < 10)
		game->world.Frame();
	int rows = 0;
	PlayPoolFactory::current->ForEach(
	    [&rows](const CandyController& piece) { rows += piece.PowerUp == LinePiece && piece.Horizontal; });
	EXPECT_THAT(rows, testing::AllOf(testing::Gt(0), testing::Lt(9))) << "some lie this way, some that";

	// The seed lies at 2,3, under the piece that is swiped. Forty is more than the ten leaves that
	// come of it, so the goal does not end the level before they are counted.
	Swap(Checkered("goals LeavesSpread 40\nseeds 2,3"), Red, Orb);
	Gaps();
	EXPECT_EQ(board->level->LeavesSpreadNum, 9 + 1) << "leaves under it go to all red pieces, and to the bomb";
	Swap(Checkered("goals blue 99"), RedButterfly, Orb);
	Gaps();
	EXPECT_EQ(board->level->Goals[0].left, 99 - 9) << "a flight for each red piece";
}

TEST_F(Board, ABeamThatFliesTurnsAPuzzleTileAndABlastDoesNot)
{
	// The crate is the goal and draws the flight to 0,0. The puzzle tile at 1,0 lies next to it,
	// within reach of a beam along row 0 and of a blast around the crate alike, so the difference
	// in hits comes from the pattern and not from distance.
	for (const auto pattern : {Projectiles::Row, Projectiles::Blast}) {
		LevelDesign level = Checkered("goals Crate 9\npuzzles 10");
		level.Map(0, 0) = Crate;
		level.Map(1, 0) = 90;
		Start(std::move(level));
		int hits = 0;
		board->Listen([&hits](const PlayEvent& event) {
			hits += event.kind == PlayEvent::BlockHit && event.column == 1 && event.row == 0;
		});
		Projectiles::Launch({.pattern = pattern});
		Gaps();
		EXPECT_EQ(hits, pattern == Projectiles::Row ? 1 : 0);
	}
}

TEST_F(Board, WhatFliesHitsThePieceThatStandsThereNowOrFliesOn)
{
	for (const bool another : {true, false}) {
		Start(Checkered("goals blue 9"));
		board->AllowMove = false;
		int hits = 0;
		board->Listen([&hits](const PlayEvent& event) { hits += event.kind == PlayEvent::PieceHit; });
		Projectiles::Launch({});
		Wait(0.5f);
		// The object is held rather than looked up again, because the test switches it off and on
		// without a frame in between. To the flight this is a piece that was taken and, if another
		// is true, one that stands there again.
		Object& target = *Target()->object;
		target.SetActive(false);
		target.SetActive(another); // the refill uses it again
		// At 1.2 s the flight has struck if a piece was there, and otherwise nothing has been hit
		// yet. A second later there is one hit in both cases: the flight without a target has
		// found another, and the one that struck has not struck twice.
		Wait(0.7f);
		EXPECT_EQ(hits, another);
		Wait(1);
		EXPECT_EQ(hits, 1);
	}
}

TEST_F(Board, NothingFliesForEverToWhatFeelsNoHit)
{
	// The last cell without clover has a fruit, on a gun: a hit changes nothing there unless it sows.
	for (const bool sows : {false, true}) {
		// Seven of the eight cells are sown, all but 0,1, where the fruit stands above the gun.
		// That makes it the one place where the goal still wants something.
		Start(ReadLevel("moves 9\nfruit 1 1\ngoals LeavesSpread 8\nseeds 0,0 1,0 2,0 3,0 1,1 2,1 3,1\n"
		                "gun 0,0 RG_B blue 2 up\nmap\n\t8 r b g\n\t633 b r g"));
		Projectiles::Launch({.spreadsLeaves = sows});
		// A flight that never ended would keep the board from resting through all 600 frames,
		// which is ten seconds. UntilRest also counts the window at the end as rest, so it holds
		// if the eighth leaf wins the level.
		EXPECT_TRUE(game->UntilRest(600));
		EXPECT_EQ(board->level->LeavesSpreadNum, 7 + sows);
	}
}

TEST_F(Board, GiftsBecomeSpecialPieces)
{
	// Nine moves and the three given make twelve.
	Start(Checkered(), {.twoLines = true, .threeMoves = true, .areaBomb = true});
	EXPECT_THAT((std::array{Count(LinePiece), Count(AreaBomb), board->MovesLeft}), ElementsAre(2, 1, 12));

	// The reward turns two of the 49 pieces into special ones. Their kind is left open here.
	Start(Checkered(), {.videoReward = true});
	EXPECT_EQ(Count(PlainPiece), 49 - 2);

	for (const auto& [count, kind, lines, bombs] : {std::tuple(2, LinePiece, 2, 0), {1, AreaBomb, 0, 1}}) {
		Start(Checkered());
		Projectiles::EnergyBalls({}, count, kind);
		Wait(0.9f);
		EXPECT_EQ(Count(PlainPiece), 49) << "they fly for a second";
		// The piece that a ball was meant for is gone before the ball lands. The counts below must
		// come out in full all the same, so the ball has to settle on another piece.
		Target()->OnHit({}); // the player has use for it
		game->UntilRest();
		EXPECT_THAT((std::array{Count(LinePiece), Count(AreaBomb)}), ElementsAre(lines, bombs));
	}

	// Beside the colour bomb there is just one plain piece, the red one. The second ball must give
	// up without keeping the board from its rest.
	Start(ReadLevel("moves 9\ngoals Crate 1\nmap\n\t4 r\n"));
	Projectiles::EnergyBalls({}, 2, LinePiece);
	EXPECT_TRUE(game->UntilRest());
	EXPECT_EQ(Count(LinePiece), 1) << "the second ball finds no piece";
}

TEST_F(Board, GiftsArriveHoweverQuickThePlayerIs)
{
	// The goals are sent away at once, and half of the board is matched before it rests.
	Start(ReadLevel("moves 9\ncolours 6\ngoals GiftBox 1\nmap\n\tr r r\n\tb b b\n\tg g g\n\tp p p\n\ty b w\n\tb w y"),
	    {.twoLines = true, .areaBomb = true});
	EXPECT_THAT((std::array{Count(LinePiece), Count(AreaBomb)}), ElementsAre(2, 1));

	// What was bought flies to pieces that are matched meanwhile.
	struct Quick : Policy
	{
		// It strikes the pieces chosen for the gifts before the gifts have landed, then takes a
		// second, as a show would. The gifts must find other pieces when it returns.
		Routine ShowGifts(std::vector<Gift> gifts) override
		{
			for (const Gift& gift : gifts)
				gift.piece->OnHit({});
			co_await Seconds(1);
		}
	} quick;
	Start(Checkered());
	// Each new game points its board at the host of its own, so another one can be set only after
	// Start. UntilRest keeps watching game->host, so from here it can end only with a board at
	// rest.
	board->host = &quick;
	board->boosters->GiveBoughtPieces(4);
	ASSERT_TRUE(game->UntilRest());
	EXPECT_THAT((std::array{Count(LinePiece), Count(AreaBomb), Count(ColourBomb)}), ElementsAre(2, 1, 1));
}

TEST_F(Board, WhoWaitsIsShownTheSameMoveAgainAndAgain)
{
	struct Hand : Policy
	{
		// The first piece is enough to tell hints apart, as the test asks whether the same move
		// comes back.
		void ShowHint(const Match& hint) override
		{
			frames.push_back(static_cast<int>(Time::Frame()));
			pieces.push_back(hint.jewels[0]);
		}
		std::vector<int> frames;
		std::vector<const CandyController*> pieces;
	};
	for (const auto& [firstLevel, patience] : {std::pair(true, 150), {false, 250}}) {
		Hand hand;
		Start(ReadLevel("moves 9\ngoals Crate 1\nsize 7"), {.firstLevel = firstLevel});
		board->host = &hand;
		const int start = static_cast<int>(Time::Frame());
		// The first hint comes after 150 frames. In these 2700 frames a patience of 250 leaves
		// room for ten more, and one of 150 for seventeen, so both pass the check for ten.
		Wait(45);
		const std::size_t shown = hand.frames.size();
		ASSERT_GE(shown, 10u);
		while (static_cast<int>(Time::Frame()) < hand.frames.back() + patience - 10)
			game->world.Frame();
		// The next hint is about ten frames away. If the hit did not start the waiting anew, that
		// hint would come long before patience has passed since the board came to rest.
		At(0, 0)->OnHit({});
		game->UntilRest();
		const int rest = static_cast<int>(Time::Frame());
		Wait(6);
		// The board points at hand, which ends with this turn of the loop, so the game goes first.
		// The pieces noted are gone with it: from here their addresses are compared and not
		// followed.
		game.reset();
		ASSERT_GT(hand.frames.size(), shown);
		EXPECT_NEAR(hand.frames[shown] - rest, patience, 2) << "whoever has just moved is left to think";
		EXPECT_NEAR(hand.frames[0] - start, 150, 2) << "the first one comes soon in every level";
		EXPECT_NEAR(hand.frames[1] - hand.frames[0], patience, 1);
		// Hints after the hit are left out, as the board has changed and another move may be the
		// one to show.
		hand.pieces.resize(shown);
		EXPECT_THAT(hand.pieces, testing::Each(hand.pieces[0]));
	}
}

TEST_F(Board, ABadgeBringsFiveSecondsWhateverItSays)
{
	Start(Checkered("goals GiftBox 1\nseconds 60\nplace TimeBonus3 0,6\ntime-bonuses 2"));
	// One badge is made with the number 3 in its name and this one with 0, yet both must bring
	// five seconds.
	At(1, 6)->AddTimeBonus(0);
	Random::DealBy([](std::string_view what, int, int) { return what == "colour" ? std::optional(0) : std::nullopt; });
	// The two that lay there, then the second and the third new piece, which are one in two lives.
	for (const auto& [column, seconds] : {std::pair(0, 5), {1, 5}, {1, 5}, {1, 0}}) {
		// The hit on 0,6 brings the first new piece, which stays in column 0 and is not looked at.
		// The hits on 1,6 bring the second, with a badge, and then the third, which is the same
		// object used again and must not show the old badge.
		const float before = board->SecondsLeft;
		const Object* badge = At(column, 6)->Picture->Child("TimeBonus");
		EXPECT_EQ(badge && badge->IsActive(), seconds > 0) << "on a piece that brings " << seconds << " seconds";
		At(column, 6)->OnHit({});
		Wait(0.1f);
		// The tolerance covers the tenth of a second by which the level's own clock runs down
		// during the wait.
		EXPECT_NEAR(board->SecondsLeft - before, seconds, 0.2);
		game->UntilRest();
	}
}

TEST_F(Board, APieceOfChangingColourNeverChangesIntoALine)
{
	// The piece at 2,1 has two blue ones to its left and a red one above and below. Blue or red
	// would make a line of three, so it has to go back and forth between the other two colours.
	Start(ReadLevel("moves 99\ngoals GiftBox 1\nmap\n\t. . r . . . . .\n\tb b -14 . y y b y\n\t. . r . . . . .\n"));
	for (const char* colour : {"yellow", "green", "yellow", "green"}) {
		board->OnMove();
		game->UntilRest();
		EXPECT_EQ(At(2, 1)->color, colour);
	}
}

TEST_F(Board, SkippingTheShowBringsWhatWatchingBrings)
{
	for (const auto& [budget, kind] : {std::pair("moves 9", LinePiece), {"seconds 60", AreaBomb}}) {
		SCOPED_TRACE(budget);
		std::vector<int> scores;
		// The first run watches for up to a minute, far enough to see the end. The others break
		// off at the start or in the middle, and all must reach the score of the first.
		for (const int frames : {3600, 1, 100, 400}) {
			Start(Checkered("goals blue 1\n" + std::string(budget)));
			int made = 0;
			board->Listen([&, powerUp = kind](const PlayEvent& event) {
				// Special pieces are counted at the moment the show begins, before any goes off.
				// This happens within QuickEnd too, if the show had not begun by then.
				if (event.kind == PlayEvent::ModeChanged && board->GameMode == GameModes::ShowTime)
					made = Count(powerUp);
			});
			// The piece at 0,0 is blue and meets the goal. It is hit without a swipe, so all nine
			// moves are left to become lines.
			At(0, 0)->OnHit({});
			for (int frame = 0; frame < frames && !game->host.isOver; frame++)
				game->world.Frame();
			board->QuickEnd();
			game->world.Frame();
			game->world.Frame();
			EXPECT_TRUE(game->host.isOver);
			EXPECT_GE(made, 9);
			scores.push_back(board->Score);
		}
		EXPECT_GT(scores[0], 1000);
		EXPECT_THAT(scores, testing::Each(scores[0]));
	}
}

TEST_F(Board, TheShowSetsOffItsPiecesFasterAndFaster)
{
	// All in one column, out of each other's reach; a laser is one of them.
	LevelDesign level = ReadLevel("moves 1\ngoals Crate 1\ncolours 6\nsize 9");
	level.Map = Grid<int>(9, 9, 0);
	for (int row = 0; row < 7; row++)
		level.Map(0, row) = 10013 + row % 6;
	level.Map(8, 8) = -3;
	Start(std::move(level));
	// The piece has to exist before it can be made a laser, so this cannot be written into the
	// map.
	At(8, 8)->SetPowerUp(LaserPiece, false);
	std::vector<float> times;
	board->Listen([&](const PlayEvent& event) {
		// During the show each hit on a special piece is noted, and after it the change to the
		// next mode. Seven pieces in column 0 and the laser give eight times, the end of the show
		// a ninth. The change into the show is not noted.
		if (board->GameMode == GameModes::ShowTime ? event.kind == PlayEvent::PieceHit && event.amount != PlainPiece
		                                           : event.kind == PlayEvent::ModeChanged && !times.empty())
			times.push_back(Time::Now());
	});
	// Moves that are left would become more special pieces, so they are taken away before the win.
	board->SetMoves(0);
	board->AllowMove = false;
	board->LevelWin();
	Wait(5);
	// Each pause is 0.04 s shorter than the one before, down to 0.11 s. The last value runs from
	// the eighth hit to the end of the show.
	const float pauses[] = {0.35f, 0.31f, 0.27f, 0.23f, 0.19f, 0.15f, 0.11f, 0.11f + 0.08f};
	ASSERT_EQ(times.size(), std::size(pauses) + 1);
	for (std::size_t i = 0; i < std::size(pauses); i++)
		EXPECT_NEAR(times[i + 1] - times[i], pauses[i], 0.03) << i;
}

TEST_F(Board, AWinInTheLastSecondIsAWin)
{
	Start(Checkered("goals blue 1\nseconds 1"));
	At(0, 0)->OnHit({});
	Wait(1);
	EXPECT_EQ(board->SecondsLeft, 0);
	EXPECT_TRUE(board->IsWon) << "though the piece is still on its way to the counter";
}

TEST_F(Board, AGoalThatIsMetBehindTheLastWindowWins)
{
	Start(Checkered("goals blue 1"));
	board->LevelLose();
	// The host takes half a second to answer the offer of moves, so the window is still open here
	// and the board paused. The hit comes before the answer, which is no.
	Wait(0.1f);
	ASSERT_EQ(board->GameMode, GameModes::Paused);
	At(0, 0)->OnHit({});
	Wait(2);
	EXPECT_EQ(board->GameMode, GameModes::LevelCleared) << "though no moves were bought";
}

TEST_F(Board, AWinWaitsForTheEndOfALesson)
{
	Start(Checkered("goals blue 1"));
	board->SetMode(GameModes::Hint);
	// The tap uses the chosen booster on the blue piece at 0,0, which meets the goal without a
	// swipe.
	game->host.booster = Booster::Lightening;
	board->Touch(0, 0, Actions::Tap);
	Wait(4);
	EXPECT_TRUE(board->level->GoalsMet() && board->GameMode == GameModes::Hint);
	board->SetMode(GameModes::Play);
	Wait(0.1f);
	EXPECT_EQ(board->GameMode, GameModes::LevelCleared);
}

TEST_F(Board, ALevelEndsWithNobodyAroundIt)
{
	for (const auto& [code, end] : {std::pair(-3, GameModes::OutOfMoves), {5, GameModes::MissionFailed}}) {
		PlayHost nobody;
		LevelDesign level = Checkered();
		level.ShowHint = true;
		level.MaxMoves = level.BombPhase = 1;
		level.Map(0, 0) = code;
		game.emplace(1);
		board = game->board;
		// The helper Start would play the level with the policy as host. Here the board is given a
		// bare PlayHost first, so that no question asked at the start or the end has anyone to
		// answer it.
		board->host = &nobody;
		game->Start(std::move(level), {.newest = true});
		game->UntilRest();
		// The yellow piece at 6,5 moves up beside those at 4,6 and 5,6, which is a match. This one
		// move is the last of the level and also the last of the bomb, and with a bomb on the
		// board the explosion decides how it ends.
		board->Touch(6, 5, Actions::Up);
		Wait(10);
		EXPECT_EQ(board->GameMode, end);
		EXPECT_EQ(At(0, 0)->Picture->IsActive(), code != 5) << "a bomb is gone with its explosion";
		game.reset();
	}
}

TEST_F(Board, TheRunThatPassesEverythingSweepsInPlaceOfAHint)
{
	struct Stock : Policy
	{
		void SpendBooster(Booster booster) override { spent.push_back(booster); }
		std::vector<Booster> spent;
	} stock;
	LevelDesign level = Checkered("goals Crate 1 blue 8");
	level.Map(5, 1) = Crate;
	level.Map(1, 1) = 74; // a bat
	Start(std::move(level));
	board->host = &stock;
	board->testMode = board->testPass = true;
	while (board->GameMode == GameModes::Play && Time::Now() < 20)
		game->world.Frame();
	Wait(10);
	EXPECT_TRUE(stock.isOver);
	// The list has one entry for each step the run counted, and all are Storm. A booster spent but
	// not counted would make it longer.
	EXPECT_EQ(stock.spent, std::vector(static_cast<std::size_t>(board->UseStepNum), Booster::Storm));
	EXPECT_GE(board->UseStepNum, 1);
	// A local of the test is destroyed before the fixture is, so the game that points at stock has
	// to go first.
	game.reset();
}

TEST_F(Board, ABoardThatIsHeldForEverIsLetGoAfterFiveSeconds)
{
	Start(Checkered());
	At(3, 3)->TakeLock();
	// The lock on 3,3 is never given back. The cell stays empty as long as it holds, and that
	// shows that nothing has fallen.
	At(0, 0)->OnHit({});
	Wait(5);
	EXPECT_TRUE(board->level->IsCellEmpty(0, 0));
	Wait(0.5f);
	EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("a special piece holds the board")));
	EXPECT_TRUE(game->UntilRest() && At(0, 0) && At(0, 6));
}

TEST_F(Board, SomeHitsComeToNothing)
{
	LevelDesign level = Checkered();
	level.Map(6, 0) = 10; // under a chain
	Start(std::move(level));
	At(6, 0)->OnHit({.isDoubleTap = true});
	Wait(0.1f);
	EXPECT_TRUE(At(6, 0)->IsLocked());

	CandyController* piece = At(0, 0);
	// The first hit comes after 0.11 s and is ignored, the second after 0.22 s and is taken. So
	// the cool-down ends between them, and a hit that is ignored does not make it longer.
	piece->SetHitCoolDown();
	for (const bool taken : {false, true}) {
		Wait(0.11f);
		piece->OnHit({});
		EXPECT_EQ(piece->IsDestroyed, taken);
	}
}

TEST_F(Board, PicturesComeBackToRest)
{
	Start(Checkered(), {}, true);
	// The comparison is exact. An animation has to set the final values at its end and not just
	// come near them, or what is left over would add up when the piece is used again.
	const auto rests = [](const CandyController& piece) {
		const Object& picture = *piece.Picture;
		return picture.position == Vec3() && picture.scale == Vec2{1, 1} && picture.rotation == 0;
	};
	for (const auto move : {&CandyController::SetJewelShakeAni, &CandyController::SetJewelVerticalAni,
	         &CandyController::SetJewelHorizontalAni}) {
		(At(0, 0)->*move)();
		Wait(0.1f);
		EXPECT_FALSE(rests(*At(0, 0)));
		Wait(0.4f);
		EXPECT_TRUE(rests(*At(0, 0)));
	}

	// Those that have whirled away are used again.
	const Ref<CandyController> old = At(0, 0);
	board->ForceReSpawn();
	Wait(0.8f);
	EXPECT_GT(old->Picture->rotation, 45);
	game->UntilRest();
	Wait(0.5f);
	PlayPoolFactory::current->ForEach([&](const CandyController& piece) { EXPECT_TRUE(rests(piece)); });
}

TEST_F(Board, ASwipeCountsInTheFrameInWhichTheLastPieceLands)
{
	LevelDesign level = Checkered();
	level.Map(2, 3) = RedLine;
	level.Map(3, 3) = Orb;
	Start(std::move(level), {}, true);
	CandyController &last = *At(0, 0), &swiped = *At(3, 3);
	last.SetPowerUp(LinePiece, true);
	last.AllowMove = false;
	game->world.Frame();
	// No frame runs between this and the touch, so the board has not yet had a frame in which all
	// pieces lie still. The swipe must count nevertheless.
	last.AllowMove = true;
	board->Touch(3, 3, Actions::Left);
	EXPECT_FALSE(swiped.AllowMove) << "it changes places";
}

TEST_F(Board, AColourBombIsSeenInItsPartnersCellButKeepsItsOwn)
{
	LevelDesign level = Checkered();
	level.Map(2, 3) = RedLine;
	level.Map(3, 3) = Orb;
	Start(std::move(level), {}, true);
	const Ref<CandyController> line = At(2, 3), bomb = At(3, 3);
	board->SwipeJewels(bomb, line);
	Wait(0.3f);
	EXPECT_TRUE(bomb->SeenAt() == PlaceOf(2, 3) && line->SeenAt() == PlaceOf(3, 3));
	// The grid of the level keeps both pieces where they were. Only the places where they are seen
	// have changed.
	EXPECT_TRUE(At(2, 3) == line && At(3, 3) == bomb);
	Wait(0.5f);
	EXPECT_EQ(line->SeenAt(), PlaceOf(3, 3)) << "until all that it strikes is chosen";
	while (!line->IsDestroyed && Time::Now() < 20)
		game->world.Frame();
	EXPECT_EQ(line->SeenAt(), PlaceOf(2, 3)) << "where its beam begins";
}

TEST_F(Board, AColourChangesAtOnceAndItsPictureThroughGrey)
{
	LevelDesign level = Checkered();
	level.Map(2, 3) = -15; // red for now
	Start(std::move(level), {}, true);
	const CandyController& piece = *At(2, 3);
	const Sprite red = piece.Face->sprite;
	board->OnMove();
	Wait(0.15f);
	EXPECT_NE(piece.color, "red");
	// The name of the colour is already the new one, while the face still has the old sprite,
	// darkened. The new sprite must be there 0.3 s later, in full colour.
	EXPECT_TRUE(piece.Face->sprite == red && piece.Face->color.r < 0.7f);
	Wait(0.3f);
	EXPECT_TRUE(piece.Face->sprite != red && piece.Face->color == Color());
}

TEST_F(Board, LayersAndListsPutThingsIntoCells)
{
	LevelDesign level = Checkered();
	// The top layer and the lower one lead to the same chain. Both end as code 10 in Map, and the
	// top layer is cleared to 0; of the blocks checked below, only 22 stays in its layer.
	level.MapTop(0, 0) = level.MapDown(1, 0) = 11;
	level.MapTop(2, 0) = 12;
	level.MapTop(3, 0) = 7;
	level.MapTop(4, 0) = 22;
	level.MapTop(5, 0) = 16;
	level.Map(0, 6) = level.Map(1, 6) = -1;
	level.AllDrop.push_back({0, 6, 1, "BB2", "red", 9});
	level.SuperCell.push_back({.column = 1, .row = 6, .targetName = "pink", .targetNum = 3, .show = true});
	Start(std::move(level));
	const Level& made = *board->level;
	for (const auto& [column, row, name, code, top] :
	    {std::tuple(0, 0, "Chain", 10, 0), {1, 0, "Chain", 10, 0}, {2, 0, "ChainLock", 11, 0},
	        {4, 0, "Reinforce", 1, 22}, {0, 6, "ButtonBlack", 20, 0}, {1, 6, "Bird_P", 57, 0}}) {
		SCOPED_TRACE(name);
		ASSERT_TRUE(made.GetBlockAtLocation(column, row));
		EXPECT_EQ(made.GetBlockAtLocation(column, row)->object->Name(), std::string(name) + "(Clone)");
		EXPECT_EQ(std::pair(made.Map(column, row), made.MapTop(column, row)), std::pair(code, top));
	}
	EXPECT_TRUE(made.GetLeavesAtLocation(3, 0) && made.GetGhostAtLocation(5, 0));
	EXPECT_TRUE(made.GetLeavesSpreadAtLocation(0, 6));
}

TEST_F(Board, ArrowsShowTheWayOutForFruitThatNoGoalCounts)
{
	LevelDesign level = Checkered();
	// The design is copied here and not moved, because it is changed and started a second time.
	Start(level);
	EXPECT_TRUE(board->level->ArrowEffects.empty());
	level.Map(2, 3) = Fruit;
	Start(level);
	EXPECT_EQ(board->level->ArrowEffects.size(), 7u);
}

TEST_F(Board, EveryNameMakesSomething)
{
	const auto items = nlohmann::json::parse(std::ifstream(Assets::Path("tables/items.json")));
	LevelDesign empty(9, 9);
	empty.Map = Grid<int>(9, 9, -1);
	for (const auto& [name, record] : items.items()) {
		// A game for each name keeps what one item leaves behind from passing for the next. No
		// frame runs after Add, so the thing must exist at once.
		HeadlessGame one(1);
		one.Start(empty);
		Items::Add(name, 0, 0, {.target = "red", .count = 3});
		const Level& level = *one.board->level;
		// Curtains are not looked up by cell, so for them it is enough that the list has one.
		EXPECT_TRUE(level.GetBlockAtLocation(0, 0) || level.GetGhostAtLocation(0, 0) ||
		    level.GetLeavesAtLocation(0, 0) || level.GetPenguinAtLocation(0, 0) ||
		    level.GetLeavesSpreadAtLocation(0, 0) || level.GetJewel(0, 0) || !level.curtains.empty())
		    << name;
	}
}

TEST_F(Board, PlacementsTurnMirrorAndConnect)
{
	// The order matters: the turn and the mirroring act on the crate that the first line has put
	// at 0,0. BB2 comes without the colour and count it has in the test of layers and lists, so it
	// makes no block and leaves one error that names its cell.
	Start(Checkered("goals GiftBox 1\nplace Crate 0,0\nplace Rotation:90 0,0\nplace Horizontal:-1 0,0\n"
	                "place Vertical:0.5 0,0\nplace Send:103 3,0\nplace Send:104 5,6\nplace BB2 1,2"));
	const Object& crate = *board->level->GetBlockAtLocation(0, 0)->object;
	EXPECT_EQ(crate.rotation, 90);
	EXPECT_EQ(crate.scale, (Vec2{-1, 0.5f}));
	EXPECT_EQ(board->level->GetLevelMapItemAtLocation(5, 6), 104);
	EXPECT_FALSE(board->level->GetBlockAtLocation(1, 2));
	EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("column=1 row=2")));
}

} // namespace
