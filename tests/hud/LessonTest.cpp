// Newcomers are taught by doing: each lesson is played by touches, and the board is theirs afterwards.

#include "board/MainGamePlay.h"
#include "catalogue/LevelFactory.h"
#include "catalogue/LevelText.h"
#include "engine/core/Describe.h"
#include "engine/draw/Layout.h"
#include "engine/draw/Screen.h"
#include "hud/BoosterBar.h"
#include "hud/Header.h"
#include "hud/lessons/Lessons.h"
#include "hud/lessons/NoviceGuideController.h"
#include "level/Level.h"
#include "obstacles/Block.h"
#include "Phone.h"
#include "pieces/CandyController.h"
#include "plays/HeadlessGame.h"

#include <gmock/gmock.h>

using testing::Each;

namespace {

// Plays lessons in the loaded scene by scripted touches. Open takes a level from the factory,
// Begin takes a design made by the test. Both load the scene anew and listen to the board that
// comes with it, while the swaps heard go into one list that outlives a reload.
struct LessonTest : testing::Test, UsedPhone
{
	// Both numbers are set before the scene loads. A level below the highest opened one counts as
	// passed and gets no lesson, so most tests give the same number twice.
	void Open(int level, int opened)
	{
		LevelFactory::CurrentLevel = level;
		data.openedLevel = opened;
		LoadScene();
		Frames(1);
	}
	void LoadScene()
	{
		world.LoadScene("PlayNew");
		Frames(1);
		board = MainGamePlay::current;
		board->Listen([this](const PlayEvent& event) {
			if (event.kind == PlayEvent::Swapped)
				swaps.push_back(event.amount);
		});
	}
	// A board of its own for a lesson whose level does not give it.
	void Begin(int number, const std::string& text) { Begin(number, ReadLevel(text)); }
	// The number chooses the lesson and ShowHint asks for it. Both are written into the design
	// before the game starts, over whatever the text or the factory had put there.
	void Begin(int number, LevelDesign level)
	{
		LoadScene();
		level.LevelNumber = number;
		level.ShowHint = true;
		board->StartGame(std::move(level), {.newest = true});
	}

	// Writes the cells as column, row, column, row: {5, 3} to {4, 3} becomes "swipe world 5 3 4
	// 3".
	void Swipe(Cell from, Cell to)
	{
		std::string steps = "swipe world";
		for (const int place : {from.Column, from.Row, to.Column, to.Row})
			steps += " " + std::to_string(place);
		Do(steps + "\nwait 3");
	}
	void Swipe(const Match& move)
	{
		Swipe({move.jewels[0]->Column(), move.jewels[0]->Row()}, {move.jewels[1]->Column(), move.jewels[1]->Row()});
	}
	// Two pieces above each other that the step does not speak of.
	Match Another(const LessonStep& step) const
	{
		const Level& level = *board->level;
		Match pair;
		// Whole columns of the step are passed over, not just its cells. The search does not stop
		// at the first find, so the last one stays: the rightmost column that will do, and its
		// highest pair. Swipe reads both pieces, so there must be such a pair.
		for (int column = 0; column < level.Columns; column++)
			for (int row = 1; row < level.Rows; row++)
				if (!std::ranges::count(step.cells, column, &Cell::Column) && level.GetJewel(column, row - 1) &&
				    level.GetJewel(column, row))
					pair.jewels = {level.GetJewel(column, row - 1), level.GetJewel(column, row)};
		return pair;
	}
	// Does what it says, after trying something else.
	void Follow(const Lesson& lesson)
	{
		EXPECT_EQ(board->GameMode, GameModes::Hint);
		for (const LessonStep& step : lesson.steps) {
			// Only a move waits for a swipe; any other step is ended here by its Skip button.
			if (step.kind != LessonStep::Move) {
				Do("until Skip\nwait 30\ntap Skip");
				continue;
			}
			WaitFor([] { return Shows("Finger/Hand"); });
			Do("wait 100");
			ExpectMessageKeepsClear(step);
			const auto before = swaps.size();
			// Neither a swipe elsewhere nor a booster may get through while the hand asks for its
			// move: no booster becomes active and no swap is heard.
			Swipe(Another(step));
			Do("tap Hammer");
			EXPECT_EQ(Header::current->ActiveBooster(), Booster::None);
			EXPECT_EQ(swaps.size(), before);
			// Either way round will do.
			const bool backwards = lesson.level % 2 == 0;
			// Even levels are swiped from the second cell to the first: level 4 takes cells[1] to
			// cells[0], level 5 the other way.
			Swipe(step.cells[backwards], step.cells[!backwards]);
			WaitFor([&] { return swaps.size() > before; });
		}
		WaitFor([this] { return Rests(); }, 40); // pinwheels make long cascades
		// Each also holds for an empty list, so a lesson made only of explanations passes here
		// too.
		EXPECT_THAT(swaps, Each(1));
		EXPECT_FALSE(NoviceGuideController::current);
		Do("wait 30\ngone LeadFactory(Clone)");
	}
	// Turns two corners of the bubble into world places and asks that no cell of the step has its
	// place between them. Only that one point of a cell is tested, so the bubble may still touch
	// its edge.
	void ExpectMessageKeepsClear(const LessonStep& step) const
	{
		Look(std::string("lesson-") + step.message.words);
		const Object& bubble = The("Message/Box/Bubble");
		const Box box = Layout::BoxOf(bubble);
		const Box covered{bubble.ToWorld(box.from).Flat(), bubble.ToWorld(box.to).Flat()};
		for (const Cell cell : step.cells)
			EXPECT_FALSE(covered.Contains(PlaceOf(cell.Column, cell.Row).Flat())) << step.message.words;
	}
	// The mode alone is not enough: it can be Play while pieces are still moving, so the board
	// must also have no reason left for unrest.
	bool Rests() const { return board->GameMode == GameModes::Play && !board->WhyNotAtRest(); }

	std::vector<int> swaps; // 1 for each that made something
};

struct Lessons : LessonTest, testing::WithParamInterface<int>
{};

TEST_P(Lessons, TakeOnlyTheMoveThatTheyShowAndThenGiveTheBoardBack)
{
	// The messages stand at a part of the screen's height.
	for (const auto& [width, height] : {std::pair(768, 1024), {450, 1000}, {540, 960}}) {
		Screen::SetSize(width, height);
		// One fixture serves all three sizes. Without this, Follow would judge the swaps of the
		// earlier sizes again.
		swaps.clear();
		Open(GetParam(), GetParam());
		Follow(*Lesson::Of(GetParam()));
	}
}
INSTANTIATE_TEST_SUITE_P(Levels, Lessons, testing::Values(1, 4, 5, 6, 7, 8, 11, 13, 21, 30));

// A level, and the code that is put into the cells of its lesson: only level 8 asks for its own and is laid out for it.
struct Explanations : LessonTest, testing::WithParamInterface<std::pair<int, int>>
{};

TEST_P(Explanations, LightTheirCellsRefuseEveryMoveAndEndByThemselves)
{
	const auto [number, code] = GetParam();
	const Lesson& lesson = *Lesson::Of(number);
	const LessonStep& step = lesson.steps.front();
	LevelDesign level = LevelFactory::GetLevel(number);
	// Code 0 leaves the level as the factory made it; otherwise each cell of the step gets the
	// code, as 21 for level 31.
	for (const Cell cell : step.cells)
		if (code != 0)
			level.Map(cell.Column, cell.Row) = code;
	Begin(number, std::move(level));
	WaitFor([] { return Shows("Skip"); });
	const float begun = Time::Now();
	Do("wait 100");
	ExpectMessageKeepsClear(step);
	std::size_t rings = 0;
	// The shade must be open at exactly the cells of the step: there a child is either switched
	// off or a marker, and everywhere else it is an active tile. Markers are counted too, one for
	// each cell of a Marked step and none for other kinds.
	for (const Object* cell : The("LeadFactory(Clone)/Shade").Children()) {
		rings += cell->Name() == "Marker(Clone)";
		const bool isListed = std::ranges::count(step.cells, CellAt(cell->WorldPosition().Flat())) > 0;
		EXPECT_EQ(!cell->IsActive() || cell->Name() == "Marker(Clone)", isListed);
	}
	EXPECT_EQ(rings, step.kind == LessonStep::Marked ? step.cells.size() : 0);
	EXPECT_EQ(Shows("Finger/Arrow") && Shows("Box/Hammer"), lesson.manner == Lesson::PointsAtGoal);

	// The level itself names this move as a good one, so if no swap is heard it is the lesson that
	// refused it.
	Swipe(board->level->GetHintList());
	WaitFor([this] { return Rests(); });
	// Skip is never tapped here. The time runs from the moment the button shows until the board
	// rests, and includes the wait above.
	EXPECT_NEAR(Time::Now() - begun, 15.3f, 0.4f);
	EXPECT_TRUE(swaps.empty());
}
INSTANTIATE_TEST_SUITE_P(Levels, Explanations,
    testing::ValuesIn(std::vector<std::pair<int, int>>{
        {8, 0}, {31, 21}, {61, 2041}, {71, 2}, {81, 0}, {91, 2011}, {101, 30}, {141, 56}, {151, 10}}));

TEST_F(LessonTest, CanLendABoosterInPlaceOfTheirMove)
{
	data.SaveSingleBreaker(0);
	Open(11, 11);
	WaitFor([] { return Shows("Finger/Hand"); });
	// This is what opens the booster button during a move step. Follow taps Hammer without it and
	// expects no active booster.
	NoviceGuideController::current->AllowedBooster = Booster::Lightening;
	Do("wait 60\ntap DownView/Hammer");
	EXPECT_EQ(Header::current->ActiveBooster(), Booster::Lightening);
	EXPECT_FALSE(Shows("Header/Mask"));
	// The booster is spent on a cell and the move of the lesson is never made, yet the board must
	// come back to Play.
	Do("tap world 2 5");
	WaitFor([this] { return Rests(); });
	EXPECT_GT(board->Score, 0);
}

// Played without a screen: it takes many games to meet the refill that would spoil it.
TEST(LessonBoards, KeepTheSecondStepWhateverFallsIn)
{
	for (const int number : {4, 5, 6}) {
		for (unsigned seed = 1; seed <= 100; seed++) {
			HeadlessGame game(seed);
			game.Start(LevelFactory::GetLevel(number));
			game.UntilRest();
			game.board->SetMode(GameModes::Hint);
			const Level& level = *game.board->level;
			for (const LessonStep& step : Lesson::Of(number)->steps) {
				// The pieces are looked up anew for each step, since the swipe before and what
				// fell after it may have put others into these cells.
				CandyController* from = level.GetJewel(step.cells[0].Column, step.cells[0].Row);
				CandyController* to = level.GetJewel(step.cells[1].Column, step.cells[1].Row);
				// Counts how many of the two are special, from 0 to 2. The step states the number
				// it needs, so a refill that changes a piece of the pair is caught even if the
				// move is still allowed.
				const int specials = (from->PowerUp != PlainPiece) + (to->PowerUp != PlainPiece);
				ASSERT_TRUE(level.IsMove(*from, *to) && specials == step.specials)
				    << step.message.words << ", seed " << seed;
				game.board->SwipeJewels(from, to);
				while (game.board->WhyNotAtRest())
					game.world.Frame();
			}
		}
	}
}

TEST_F(LessonTest, EndByThemselvesWhenTheirMoveIsGone)
{
	Open(1, 1);
	WaitFor([] { return Shows("Finger/Hand"); });
	// Takes away a piece of the move that level 1 asks for, 5,3 to 4,3, while the hand is pointing
	// at it.
	board->level->GetJewel(5, 3)->OnHit({});
	WaitFor([this] { return Rests(); });
	EXPECT_FALSE(Shows("Finger/Hand"));
}

TEST_F(LessonTest, AreGivenAlsoToThoseWhoStartWithBoosters)
{
	Open(11, 11);
	// The piece changes after the level has opened and before the hand is awaited, so the lesson
	// meets a board that already holds a line piece.
	board->level->GetJewel(3, 4)->SetPowerUp(LinePiece, true);
	Follow(*Lesson::Of(11));
}

TEST_F(LessonTest, BeginAsSoonAsTheGoalsHaveGone)
{
	Open(1, 1);
	Do("wait 30\ntap 270 480");
	WaitFor([] { return Shows("Finger/Hand"); }, 0.5f);
	Swipe({5, 3}, {4, 3});
	WaitFor([this] { return !swaps.empty(); }, 0.5f);
	EXPECT_TRUE(Shows("Message/Box")) << "there is time to read it";
}

TEST_F(LessonTest, GoOnAfterAPause)
{
	// Opens the pause in the way given, stays in it for long and continues. The callers then check
	// that the lesson stands where it stood.
	const auto pause = [this](const std::string& how, const char* what) {
		Do("wait 30\n" + how + "\nuntil ContinueBtn\nwait 1200");
		Look(std::string("lesson-") + what);
		Do("tap ContinueBtn\nwait 30");
	};
	Open(7, 7);
	WaitFor([] { return Shows("Finger/Hand"); });
	pause("tap Pause", "move-in-a-pause");
	EXPECT_TRUE(Shows("Finger/Hand"));
	EXPECT_FALSE(Shows("DownView/Above/Energy")) << "the words stand in its place";
	Look("lesson-after-a-pause");
	// The whole lesson is still to be played, so the pause must not have used up a step.
	Follow(*Lesson::Of(7));
	EXPECT_TRUE(Shows("DownView/Above/Energy"));

	// So long an explanation would not have stayed.
	Begin(101, "moves 9\ngoals red 9\nmap\n 1 1 1 1\n 1 1 1 1\n 1 1 1 1");
	Do("until Skip");
	pause("key back", "words-in-a-pause");
	EXPECT_EQ(board->GameMode, GameModes::Hint);
	Do("tap Skip\nwait 35");
	EXPECT_EQ(board->GameMode, GameModes::Play);
}

TEST_F(LessonTest, ExplainAlsoWhatTheBoardLacks)
{
	Begin(101, "moves 9\ngoals red 9\nmap\n 1 1 1 1\n 1 1 1 1\n 1 1 1 1");
	Do("until Skip\nwait 30");
	// The map has only plain pieces, so there is nothing to ring. The explanation must come all
	// the same, and Skip must end it.
	EXPECT_FALSE(Shows("Shade/Marker(Clone)"));
	Do("tap Skip");
	WaitFor([this] { return board->GameMode == GameModes::Play; }, 1);
}

TEST_F(LessonTest, OneEndsOnlyWhenItsHandIsThrough)
{
	Open(21, 21);
	WaitFor([] { return Shows("Finger/Hand"); });
	const float shown = Time::Now();
	Do("wait 160");
	EXPECT_TRUE(Shows("Finger/Hand")) << "once more";
	Swipe({4, 1}, {3, 1});
	WaitFor([this] { return board->GameMode == GameModes::Play; });
	// Counted from the first sight of the hand and not from the swipe: the move is made earlier,
	// but the mode changes only about 5 after the hand appeared.
	EXPECT_NEAR(Time::Now() - shown, 5, 0.1f);
}

// No button of today's template is there while a move is asked for.
TEST_F(LessonTest, CanBeEndedByAButtonWithoutTheirMove)
{
	for (const char* operation : {"Close_GuideMax", "IsMoveValidNext", "Close_Guide"}) {
		Open(1, 1);
		WaitFor([] { return Shows("Finger/Hand"); });
		// The operations are called by name on the controller's object, each in a fresh scene. The
		// board must be free soon after, and the lesson's object gone two seconds later.
		CallOperation(*NoviceGuideController::current->object, operation);
		Do("wait 30");
		EXPECT_TRUE(Rests() && !Shows("Finger/Hand")) << operation;
		Seconds(2);
		EXPECT_FALSE(Shows("LeadFactory(Clone)")) << operation;
	}
}

TEST_F(LessonTest, AreGivenOnceAndOnlyWhereTheLevelAsks)
{
	// Passed already; with a lesson that its level does not ask for; asking for one that there is not.
	for (const auto& [level, opened] : {std::pair(1, 2), {31, 31}, {145, 145}}) {
		Open(level, opened);
		EXPECT_EQ(board->GameMode, GameModes::Play) << level;
		EXPECT_FALSE(NoviceGuideController::current) << level;
	}
}

TEST_F(LessonTest, LetThePlayerTurnATileBeforeTheyGoOn)
{
	// The codes 94 to 97 form one tile of two by two cells. Its lower left cell is 3,3, as rows
	// count from the bottom, and that is the cell hit below.
	Begin(41, R"(
		moves 9
		goals red 30
		puzzles 10
		map
			1  1  1  1  1  1
			1  1  1 94 95  1
			1  1  1 96 97  1
			1  1  1  1  1  1
			1  1  1  1  1  1
			1  1  1  1  1  1
	)");
	Do("until Skip\nwait 30\ntap Skip\nwait 60");
	WaitFor([this] { return Rests(); });
	Swipe(board->level->GetHintList());
	WaitFor([this] { return !swaps.empty(); });
	Seconds(5);
	EXPECT_FALSE(Shows("Skip"));
	// The second explanation must not come after a mere swap, as checked just above, but only once
	// the tile has been hit. How many hits that takes is left open, up to 8.
	for (int hits = 0; hits < 8 && !Shows("Skip"); hits++) {
		board->level->GetBlockAtLocation(3, 3)->OnHit({.force = Force::Special});
		Do("wait 60");
	}
	EXPECT_EQ(board->GameMode, GameModes::Hint);
	Do("until Skip\nwait 30\ntap Skip\nwait 60");
	WaitFor([this] { return Rests(); });
	EXPECT_FALSE(NoviceGuideController::current);
}

} // namespace
