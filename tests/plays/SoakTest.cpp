// Lets the automatic player loose on all levels, and looks at the board whenever it rests. In every second game pieces
// are hit out of the blue, as by a projectile that lands at the worst moment; some games run with all their effects
// shown, and after the first of a level every fifth is left in the middle.
// `tools/soak 1000` plays every level a thousand times.

#include "board/Refill.h"
#include "catalogue/LevelFactory.h"
#include "catalogue/LevelText.h"
#include "engine/core/Assets.h"
#include "engine/core/Log.h"
#include "engine/draw/SpriteRenderer.h"
#include "HeadlessGame.h"
#include "Mixtures.h"
#include "pieces/CandyController.h"
#include "pieces/PlayPoolFactory.h"

#include <climits>
#include <cstdlib>
#include <deque>
#include <gtest/gtest.h>
#include <random>
#include <set>

namespace {

constexpr int Shares = 16;  // tests that run side by side
constexpr int Mixture = -1; // in place of a level's number
constexpr float LongestQuiet = 20;
constexpr float LongestEnding = 120; // from the last goal to the window
constexpr int LongestGame = 200'000; // frames
// Landings in one move. Among trophies, hits out of the blue would keep it going for ever.
constexpr int LongestMeddling = 30;
// Frames of rest after which no piece bounces any more.
constexpr int LongestBounce = 45;

// Without being asked for more: every level once, and more often those that everybody plays. The sanitizers take their
// time, so they get a sample.
#ifdef __SANITIZE_ADDRESS__
constexpr int Mixtures = 4; // for each share
int GamesOf(int level)
{
	return level % 13 == 1 ? 2 : 0;
}
#else
constexpr int Mixtures = 60;
int GamesOf(int level)
{
	return level <= 60 ? 4 : 1;
}
#endif

int Setting(const char* name, int otherwise)
{
	const char* value = std::getenv(name);
	return value ? std::atoi(value) : otherwise;
}

std::string At(const CandyController& piece)
{
	return piece.color + " at " + std::to_string(piece.Column()) + "," + std::to_string(piece.Row());
}

// What is wrong with a board that says that it rests.
std::string FaultAtRest(const MainGamePlay& board)
{
	const Level& level = *board.level;
	const PlayPoolFactory& pool = *PlayPoolFactory::current;
	std::string fault;
	std::set<std::pair<int, int>> cells;
	pool.ForEach([&](const CandyController& piece) {
		const auto column = static_cast<float>(piece.Column());
		const auto row = static_cast<float>(piece.Row());
		if (!piece.AllowMove)
			fault = "a held piece: " + At(piece);
		else if (piece.IsDestroyed)
			fault = "a piece that was hit is still there: " + At(piece);
		else if (piece.object->position.x != column || piece.object->position.y != row)
			fault = "a piece beside its cell: " + At(piece);
		else if (!level.HoldsPieces(piece.Column(), piece.Row()))
			fault = "a piece in an obstacle's cell: " + At(piece);
		else if (!cells.emplace(piece.Column(), piece.Row()).second)
			fault = "two pieces in one cell: " + At(piece);
	});
	if (pool.Locks() != 0)
		fault = "the board is locked";
	for (int column = 0; column < level.Columns; column++) {
		for (int row = 0; row < level.Rows; row++) {
			if (!level.IsCellEmpty(column, row))
				continue;
			const CandyController* above = level.GetJewel(column, row + 1, true);
			const bool waits = above && !above->IsLocked() && !level.HasRope(column, row, true);
			if (waits || board.refill->Entry(column))
				fault = "an empty cell: " + std::to_string(column) + "," + std::to_string(row);
		}
	}
	if (fault.empty() && !level.FindAllMatches().empty())
		fault = "a match is left";
	return fault;
}

// Once nothing moves any more, each piece's picture lies straight in its cell, at its own size and in full view.
std::string AskewPiece()
{
	std::string fault;
	PlayPoolFactory::current->ForEach([&fault](const CandyController& piece) {
		const Object& picture = *piece.Picture;
		const bool turns = piece.kind == PieceKind::ColourBomb;
		if (picture.position != Vec3() || picture.scale != Vec2{1, 1} || (picture.rotation != 0 && !turns))
			fault = "a piece that is seen askew: " + At(piece);
		else if (!picture.IsActive() || piece.Face->color != Color())
			fault = "a piece that is not in full view: " + At(piece);
	});
	return fault;
}

void HitSomething(const MainGamePlay& board, std::minstd_rand& chance)
{
	const Level& level = *board.level;
	const int column = static_cast<int>(chance() % static_cast<unsigned>(level.Columns));
	const int row = static_cast<int>(chance() % static_cast<unsigned>(level.Rows));
	if (CandyController* piece = level.GetJewel(column, row))
		piece->OnHit({});
}

// Empty if the game came to its end and the board was sound at every rest.
std::string PlayThrough(int number, std::uint64_t seed)
{
	const int errors = Log::ErrorCount();
	const std::uint64_t kind = seed + static_cast<unsigned>(number);
	HeadlessGame game(seed, kind % 16 == 1);
	MainGamePlay& board = *game.board;
	std::deque<std::string> last;
	float changed = 0;
	int restsFor = 0; // frames
	board.Listen([&](const PlayEvent& event) {
		changed = Time::Now();
		last.push_back(std::to_string(Time::Frame()) + " " + ToText(event));
		if (last.size() > 40)
			last.pop_front();
	});
	board.testMode = true;
	game.Start(number == Mixture ? MixtureOf(static_cast<unsigned>(seed)) : LevelFactory::GetLevel(number),
	    {.level = number, .failures = static_cast<int>(kind % 7)});
	if (number == Mixture) {
		AskForEverything(board);
		board.testDelay = 1; // monsters have their own clocks
	}
	// The next move begins once no piece bounces any more.
	if (Effects::Shown)
		board.testDelay = 1;
	float unmet = 0;       // when a goal was last seen open
	bool couldMove = true; // when the board last rested
	std::minstd_rand chance(static_cast<unsigned>(seed));

	std::string fault;
	while (!game.host.isOver && fault.empty()) {
		game.world.Frame();
		if (seed > 1 && kind % 5 == 0 && Time::Frame() > 300 + seed % 200)
			break;
		if (kind % 2 == 0 && board.GameMode == GameModes::Play && board.ComboCount < LongestMeddling &&
		    chance() % 40 == 0)
			HitSomething(board, chance);
		// What has just changed shows in the next frame.
		restsFor = board.GameMode == GameModes::Play && !board.WhyNotAtRest() ? restsFor + 1 : 0;
		if (restsFor == 3) {
			fault = FaultAtRest(board);
			couldMove = board.level->HasMove();
		}
		if (restsFor == 3 && fault.empty() && number == Mixture)
			fault = GoalOutOfReach(board);
		if (restsFor == LongestBounce && fault.empty())
			fault = AskewPiece();
		if (!board.level->GoalsMet())
			unmet = Time::Now();
		if (Time::Now() > unmet + LongestEnding)
			fault = "the goals are met, but the level does not end";
		// Some mixtures come to have no room for any move. Then the game waits for a booster, and monsters go on.
		const bool isStuck = number == Mixture && !couldMove;
		if (Time::Frame() > LongestGame && isStuck)
			break;
		if (Time::Frame() > LongestGame)
			fault = "the level never ends";
		if (Log::ErrorCount() != errors)
			fault = "an error was logged";
		if (Time::Now() <= changed + LongestQuiet)
			continue;
		if (isStuck && !board.WhyNotAtRest())
			break;
		fault = std::string("nothing happens any more: ") + (board.WhyNotAtRest() ? board.WhyNotAtRest() : "it rests");
	}
	if (fault.empty())
		return {};
	fault = "level " + std::to_string(number) + ", seed " + std::to_string(seed) + ": " + fault + "\n";
	for (const std::string& line : last)
		fault += "\t" + line + "\n";
	return fault;
}

class Soak : public testing::TestWithParam<int>
{};

// All levels, and 0 for a number that has none.
std::vector<int> LevelNumbers()
{
	std::vector<int> numbers = {0};
	for (const WrittenLevel& written : ReadLevelFolder(Assets::Path("levels")))
		if (!written.to)
			numbers.push_back(written.level.LevelNumber);
	std::erase_if(numbers, [first = Setting("SOAK_FIRST", 0), last = Setting("SOAK_LAST", INT_MAX)](int number) {
		return number < first || number > last;
	});
	EXPECT_FALSE(numbers.empty()) << "there is no such level";
	return numbers;
}

TEST_P(Soak, EveryBoardRestsSoundly)
{
	const std::vector<int> numbers = LevelNumbers();
	int faults = 0;
	for (std::size_t i = static_cast<std::size_t>(GetParam()); i < numbers.size() && faults < 5; i += Shares) {
		const int games = Setting("SOAK_GAMES", GamesOf(numbers[i]));
		for (int seed = 1; seed <= games; seed++) {
			const std::string fault = PlayThrough(numbers[i], static_cast<std::uint64_t>(seed));
			EXPECT_EQ(fault, "");
			faults += fault.empty() ? 0 : 1;
		}
	}
}

TEST_P(Soak, EveryBoardBeginsWithAMoveAndWaitsForIt)
{
	const std::vector<int> numbers = LevelNumbers();
	for (std::size_t i = static_cast<std::size_t>(GetParam()); i < numbers.size(); i += Shares) {
		int dealt = 0;
		const int games = Setting("SOAK_GAMES", 1);
		for (int seed = 1; seed <= games; seed++) {
			HeadlessGame game(static_cast<std::uint64_t>(seed));
			game.board->Listen([&dealt](const PlayEvent& event) { dealt += event.kind == PlayEvent::Dealt; });
			game.Start(LevelFactory::GetLevel(numbers[i]), {.level = numbers[i], .failures = seed % 7});
			game.UntilRest();
			// Whatever acts by the clock would do so within a minute.
			const auto look = [&game](int seconds) {
				for (int frame = 0; frame < 60 * seconds; frame++)
					game.world.Frame();
				return game.board->level->Version();
			};
			const unsigned before = look(4);
			EXPECT_EQ(look(60), before) << "level " << numbers[i];
		}
		EXPECT_EQ(dealt, 0) << "level " << numbers[i];
	}
}

TEST_P(Soak, MixturesKeepTheirGoalsInReach)
{
	int faults = 0;
	const int games = 4 * Setting("SOAK_GAMES", Mixtures / 4);
	for (int game = 0; game < games && faults < 5; game++) {
		const std::string fault = PlayThrough(Mixture, static_cast<std::uint64_t>(1 + GetParam() + Shares * game));
		EXPECT_EQ(fault, "");
		faults += fault.empty() ? 0 : 1;
	}
}

INSTANTIATE_TEST_SUITE_P(Levels, Soak, testing::Range(0, Shares));

} // namespace
