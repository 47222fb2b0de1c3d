// What pieces do that no play in tests/plays can reach or tell apart.

#include "../plays/HeadlessGame.h"
#include "catalogue/LevelText.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Input.h"
#include "Errors.h"
#include "obstacles/Block.h"
#include "pieces/CandyController.h"
#include "pieces/EventMoveController.h"
#include "pieces/PlayPoolFactory.h"
#include "pieces/Projectiles.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

// GoogleTest finds this through the namespace of Cell, so it must stay outside the unnamed one
// below. Without it a failed comparison would not show cells as, say, 2,3.
static void PrintTo(const Cell& cell, std::ostream* out)
{
	*out << cell.Column << "," << cell.Row;
}

namespace {

// The game exists before Start is called, so a test may set switches of the board first or use the
// pool without a level.
class Pieces : public testing::Test
{
protected:
	Pieces() : game(1) {}

	void Start(const std::string& text)
	{
		game.Start(ReadLevel(text));
		game.UntilRest();
	}
	// Rows count from the bottom: in a map of four lines, At(2, 1) is the third piece of the third
	// line.
	CandyController* At(int column, int row) { return game.board->level->GetJewel(column, row); }

	HeadlessGame game;
};

// No two neighbours share a colour, so nothing matches at the start, and a goal of 99 stays open
// while a test runs.
const std::string plainBoard = "moves 30\ncolours 6\ngoals red 99\nmap\n"
                               "\tb y g w p\n\ty b w p g\n\tw p b g y\n\tg w y p b\n\tp g w b r\n";

TEST_F(Pieces, ALaserLooksAtTheFirstObstacleAndBlastsWhatIsAroundIt)
{
	Start("moves 9\ncolours 6\ngoals Crate 9\nmap\n\tr r b r y\n\ty b w p g\n\tw p b 4 y\n\tg w 20 p 20\n");
	for (const auto& [cell, angle] : {std::pair(Cell{0, 0}, 0), {{4, 2}, -180}, {{2, 1}, -90}})
		EXPECT_EQ(At(cell.Column, cell.Row)->SetPowerUp(LaserPiece, false)->object->rotation, angle);

	const int order = At(1, 1)->Face->order;
	// Showing it twice must raise the face by 200 once, not by 400, and hiding it must restore the
	// old order.
	for (const bool shown : {true, true, false}) {
		At(1, 1)->ShowLaser(shown);
		game.world.Frame();
		EXPECT_EQ(At(1, 1)->Face->order, order + (shown ? 200 : 0));
		EXPECT_EQ(Object::Find("LaserBar(Clone)") != nullptr, shown);
	}

	int hits = 0;
	game.board->Listen([&hits](const PlayEvent& event) { hits += event.kind == PlayEvent::PieceHit; });
	game.board->SwipeJewels(At(3, 1), At(2, 1));
	game.UntilRest();
	EXPECT_EQ(hits, 0) << "a colour bomb finds no colour in it";
	At(2, 1)->OnHit({});
	for (int frame = 0; frame < 12; frame++)
		game.world.Frame();
	// The blast covers columns 1 to 3 and rows 0 to 2. Of these nine cells 2,0 holds a crate,
	// which leaves eight pieces. The crate at 4,0 lies outside but beside the piece at 3,0, so the
	// goal falls from 9 to 7.
	EXPECT_EQ(hits, 8) << "itself, and seven pieces";
	EXPECT_EQ(game.board->level->Goals[0].left, 7) << "the crate below it, and the one beside a piece";
	EXPECT_TRUE(game.UntilRest());
}

TEST_F(Pieces, TheRunThatPassesEverythingSpreadsLeavesWithEveryHit)
{
	game.board->testPass = true;
	Start(plainBoard + "seeds 0,0\n");
	// The map has its seeds at 0,0, far from here, so leaves at 3,3 come from this hit.
	At(3, 3)->OnHit({});
	EXPECT_TRUE(game.board->level->GetLeavesSpreadAtLocation(3, 3));
}

TEST_F(Pieces, TwoColourBombsAreNotTakenForAStuckBoardOnAFastDisplay)
{
	Start(plainBoard);
	for (const int column : {1, 2})
		At(column, 1)->SetPowerUp(ColourBomb, false);
	game.UntilRest();
	// A refused swipe would leave the board at rest, and the test would pass without having tried
	// anything.
	ASSERT_TRUE(game.board->SwipeJewels(At(1, 1), At(2, 1)));
	// A second takes 240 frames here, so a patience counted in frames would run out early and
	// leave an error.
	while (game.board->WhyNotAtRest())
		game.world.Frame(1 / 240.0f);
	EXPECT_THAT(TakeErrors(), testing::IsEmpty());
}

TEST_F(Pieces, GesturesOfOneFinger)
{
	Screen::SetSize(1000, 2000);
	Start(plainBoard);
	std::vector<std::string> heard;
	EventMoveController& gestures = *game.board->object->GetInChildren<EventMoveController>();
	gestures.Awake();
	gestures.OnSwipe = [&heard](Actions action) {
		// Indexed by the number of the action, so the names must keep the order of the
		// enumerators.
		static const char* names[] = {"left", "right", "up", "down", "tap", "double tap", "back", "touch"};
		heard.emplace_back(names[static_cast<int>(action)]);
	};
	const auto frames = [this](int count) {
		for (; count > 0; count--)
			game.world.Frame();
	};
	// From the middle of the screen, after some frames of rest.
	const auto drag = [&](Vec2 way, int rest) {
		heard.clear();
		// The short and the slow drag both end as taps. Without this pause the second could be
		// heard as a double tap.
		frames(60);
		Input::Press({500, 1000});
		frames(1 + rest);
		Input::Move(Vec2{500, 1000} + way);
		frames(2);
		Input::Release(Vec2{500, 1000} + way);
		frames(2);
		return heard;
	};
	EXPECT_THAT(drag({100, 0}, 3), ElementsAre("touch", "right"));
	// The longer axis decides, here 60 against 50. In the next drag both are 50 and the vertical
	// one wins; a negative y is down.
	EXPECT_THAT(drag({-60, 50}, 3), ElementsAre("touch", "left"));
	EXPECT_THAT(drag({50, -50}, 3), ElementsAre("touch", "down"));
	EXPECT_THAT(drag({39, 0}, 3), ElementsAre("touch", "tap")) << "too short";
	EXPECT_THAT(drag({100, 0}, 40), ElementsAre("touch", "tap")) << "too slow";

	heard.clear();
	frames(60);
	// The second tap uses up the first, so the third begins anew instead of making another double
	// tap.
	for (int i = 0; i < 3; i++) {
		Input::Press({500, 1000});
		frames(2);
		Input::Release({500, 1000});
		frames(2);
	}
	EXPECT_THAT(heard, ElementsAre("touch", "tap", "touch", "double tap", "touch", "tap"));

	heard.clear();
	Input::Press({200, 400}, 1);
	Input::Press({800, 400}, 2);
	frames(3);
	Input::Release({800, 400}, 2);
	Input::Move({300, 400}, 1);
	frames(3);
	EXPECT_THAT(heard, ElementsAre("touch")) << "two that land together move nothing, least of all what was tapped";
}

TEST_F(Pieces, AnEasierLevelKeepsTheColoursThatItNeeds)
{
	// Red is a goal, pink lies on the board, and a curtain collects white.
	LevelDesign level = ReadLevel("moves 30\ncolours 6 blue green yellow red white pink\ngoals red 9\nmap\n"
	                              "\t1 1 1 1\n\t1 1 p 1\n\t1 1 1 1\n\t1 1 1 1\n");
	level.AllDrop.push_back({0, 0, 1, "Curtain33", "white", 12});
	PlayPoolFactory& pool = *PlayPoolFactory::current;
	pool.UpdateColor(Level(level));
	std::vector<std::string_view> order;
	// The pool may use the first i + 1 colours and i of them are excluded, so one is left and
	// chance has no say. With red and white taken and three allowed, that is pink. Needed colours
	// come first, the others follow as listed.
	for (int i = 0; i < 6; i++)
		order.push_back(pool.GetRandomColor(order, i + 1));
	EXPECT_THAT(order, ElementsAre("red", "white", "pink", "blue", "green", "yellow"));
	EXPECT_EQ(pool.GetRandomColor(order, 6), "");
}

TEST_F(Pieces, AFallingPieceIsFoundInTheCellThatItLeaves)
{
	Start(plainBoard);
	const PlayPoolFactory& pool = *PlayPoolFactory::current;
	// The cell below must be empty, or its old piece would be found there.
	At(2, 1)->object->SetActive(false);
	CandyController* piece = At(2, 2);
	piece->SetCell(2, 1);
	// At 1.2 the piece has almost reached row 1, yet its location is still row 2. Its coordination
	// is already the cell it was given.
	piece->object->position.y = 1.2f;
	EXPECT_EQ(pool.GetJewelAtLocation(2, 2), piece);
	EXPECT_EQ(pool.GetJewelAtLocation(2, 1), nullptr);
	EXPECT_EQ(pool.GetJewelAtCoordination(2, 1), piece);
	EXPECT_EQ(pool.GetJewelAtCoordination(2, 2), nullptr);
}

TEST_F(Pieces, AReferenceEndsWithTheLifeOfThePiece)
{
	Start(plainBoard);
	const Ref<CandyController> piece = At(0, 4);
	Object* object = piece->object;
	// Switching the object off does not end the reference. Switching it on again begins another
	// life of the same object, which the old reference must not take for its own.
	object->SetActive(false);
	EXPECT_TRUE(piece);
	object->SetActive(true);
	EXPECT_FALSE(piece);
}

TEST(Flights, GoWhereTheGoalsNeedThem)
{
	struct Case
	{
		const char* goals;
		const char* more;
		std::vector<Cell> targets; // any of these, and never one twice
	};
	const Case cases[] = {
	    {"blue 9 red 9", "", {{4, 0}, {1, 1}}}, // the last open goal
	    {"red 9 blue 0", "", {{4, 0}, {1, 1}}}, // not one that is met
	    {"Leaves 2", "leaves 1,0 3,2\n", {{1, 0}, {3, 2}}},
	    {"Crate 2", "place Crate 0,0 2,2\n", {{0, 0}, {2, 2}}},
	    {"Eye 1", "place Snake 3,0\nplace Crate 0,0 0,1 0,2 0,3 0,4 1,0 1,1 1,2 1,3 1,4 2,0 2,1\n",
	        {{3, 0}}},                            // a snake before other obstacles
	    {"red 9\nfruit 1", "", {{2, 2}, {2, 1}}}, // what keeps a fruit from falling goes first
	    {"red 9\nfruit 1", "place Chain 2,3\n", {{2, 3}, {4, 0}, {1, 1}}},
	};
	for (const Case& one : cases) {
		SCOPED_TRACE(one.goals);
		HeadlessGame game(1);
		game.Start(ReadLevel("moves 30\ncolours 6\ngoals " + std::string(one.goals) +
		    "\nmap\n\tb y g w p\n\ty b 8 p g\n\tw p b g y\n\tg r y p b\n\tp p w p r\n" + one.more));
		game.UntilRest();
		std::vector<Cell> found;
		// Each chosen target is marked as under attack, so the next choice has to find another.
		// The order is not compared, only that these cells and no others were taken.
		for (std::size_t i = 0; i < one.targets.size(); i++) {
			Object* target = Projectiles::Choose({}).object;
			ASSERT_TRUE(target);
			if (auto* piece = target->Get<CandyController>()) {
				found.push_back({piece->Column(), piece->Row()});
				piece->SetIsButterflyAttack();
			} else if (auto* block = target->Get<Block>()) {
				found.push_back({block->column, block->row});
				block->SetIsButterflyAttack();
			}
		}
		EXPECT_THAT(found, testing::UnorderedElementsAreArray(one.targets));
	}
}

} // namespace
