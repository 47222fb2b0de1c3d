/*
 * Plays one level in a world of its own, frame by frame, and reports the result. The board calls
 * on Patron, which grants moves or defuses bombs up to the limit of the rules and remembers that
 * it helped; a listener notes deals, the win and the time of the last event. The loop reads both
 * to decide when to stop.
 */
#include "play/Game.h"
#include "board/Boosters.h"

#include "board/MainGamePlay.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "level/Level.h"
#include "pieces/Effects.h"
#include "play/Companion.h"
#include "play/ThoughtfulPlayer.h"

#include <optional>

namespace {

constexpr float LongestQuiet = 20;    // seconds without any event
constexpr int LongestMove = 60 * 600; // frames
constexpr float Thinking = 4;         // seconds before each move

class Patron : public PlayHost
{
public:
	explicit Patron(int mostMoves) : mostMoves(mostMoves) {}

	bool helped = false;
	bool isOver = false;

	Routine OfferMoves() override
	{
		if (const int moves = MovesToGive(); moves > 0) {
			helped = true;
			MainGamePlay::current->AddMoves(moves);
		}
		co_return;
	}
	Routine OfferBombRescue() override
	{
		if (MovesToGive() > 0) {
			helped = true;
			MainGamePlay::current->boosters->DefuseBombs();
		}
		co_return;
	}
	void OpenLevelEnd() override { isOver = true; }

private:
	// With mostMoves 400 and 30 moves used, 370 are given. With 0 there is nothing to give, so no
	// help comes.
	int MovesToGive() const { return mostMoves - MainGamePlay::current->UseStepNum; }
	int mostMoves;
};

} // namespace

GameResult PlayGame(const LevelDesign& level, const GameRules& rules, std::uint64_t seed)
{
	const int errors = Log::ErrorCount();
	Effects::Shown = false;
	Patron patron(rules.mostMoves);
	World world;
	Random::Seed(seed);
	Template("Scenes/Board").Make();
	MainGamePlay& board = *MainGamePlay::current;
	board.host = &patron;
	board.testMode = rules.player == Player::Automatic;
	board.testDelay = Thinking;

	GameResult result;
	float lastEvent = 0;
	std::uint64_t lastMove = 0;
	board.Listen([&](const PlayEvent& event) {
		lastEvent = Time::Now();
		if (event.kind == PlayEvent::MovesChanged)
			lastMove = Time::Frame();
		result.deals += event.kind == PlayEvent::Dealt && event.amount == 1 && board.UseStepNum < level.MaxMoves;
		result.won |= event.kind == PlayEvent::ModeChanged && board.GameMode == GameModes::LevelCleared;
	});
	board.StartGame(level, {.level = level.LevelNumber, .failures = rules.failures});

	std::optional<Companion> companion;
	std::optional<ThoughtfulPlayer> player;
	if (rules.player == Player::Thoughtful) {
		// Made after StartGame, since the Companion reads board.level at once.
		companion.emplace(board);
		player.emplace(board, seed, Thinking);
	}
	// With bonusShow, a win without help plays on to the level's end; a win with help stops at
	// once.
	while (!patron.isOver && !result.hung && !(result.won && (!rules.bonusShow || patron.helped))) {
		world.Frame();
		if (player)
			player->Step();
		// Errors are counted from before the world was made, so one while the scene is built also
		// ends the game as hung.
		result.hung = Time::Now() > lastEvent + LongestQuiet || Time::Frame() > lastMove + LongestMove ||
		    Log::ErrorCount() != errors;
	}
	result.inTime = result.won && !patron.helped;
	result.moves = board.UseStepNum;
	result.score = board.Score;
	return result;
}
