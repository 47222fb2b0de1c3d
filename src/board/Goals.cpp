#include "board/Goals.h"

#include "board/Judge.h"
#include "board/MainGamePlay.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"
#include "level/GoalKind.h"
#include "level/Level.h"
#include "level/Machines.h"
#include "obstacles/CollectItemController.h"
#include "pieces/Effects.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace {

// An icon flies so long to a gun. To a curtain it flies at this speed, but no longer.
constexpr float IconFlight = 0.7f;
constexpr float IconSpeed = 6;

} // namespace

Goals::Goals(MainGamePlay& board) : board(board)
{
	Level& level = *board.level;
	// Spreading leaves are not counted down: Level::GoalAt counts the cells that they cover.
	for (Level::Goal& goal : level.Goals)
		goal.left = goal.name == "LeavesSpread" ? 0 : goal.most;
	level.BananaLeftAll = level.BananaCount;
}

void Goals::Collect(Object* item, std::string_view goal)
{
	if (board.GameMode == GameModes::Quit)
		return;
	const Vec3 place = item ? item->WorldPosition() : Vec3();
	for (Collector* collector : board.level->CurtainsCollect(goal))
		board.Run(FlyTo(collector, place, std::string(goal)), "icon");
	if (GoalKind::Of(goal).later)
		board.Run(CountNextFrame(item, place, std::string(goal)));
	else
		Count(item, place, goal);
}

Routine Goals::CountNextFrame(Ref<Object> item, Vec3 place, std::string goal)
{
	const Hold hold = board.holds.Take("a goal", 1);
	co_await NextFrame();
	Count(item, place, goal);
}

void Goals::Count(Object* item, Vec3 place, std::string_view name)
{
	if (name == "LeavesSpread")
		return;
	std::vector<Level::Goal>& goals = board.level->Goals;
	for (std::size_t slot = 0; slot < goals.size(); slot++)
		if (goals[slot].name == name)
			Tell(static_cast<int>(slot), name, 1, --goals[slot].left, item, place);
}

void Goals::Tell(int slot, std::string_view goal, int count, int left, Object* item, Vec3 place)
{
	// A run that only tests whether levels pass cuts the usual arcs short.
	const float seconds = GoalKind::Of(goal).flight.value_or(board.testPass ? 0.1f : 1.25f);
	// More than the goal asks for changes nothing.
	if (left + count > 0) {
		board.holds.TakeFor("a goal", seconds);
		lastArrival = std::max(lastArrival, Time::Now() + seconds);
	}
	board.judge->Changed();
	board.Tell({.kind = PlayEvent::GoalCounted,
	    .column = slot,
	    .amount = count,
	    .total = left,
	    .name = goal,
	    .place = place,
	    .item = item,
	    .seconds = seconds});
}

void Goals::CollectFruit(Object* fruit)
{
	Level& level = *board.level;
	if (level.BananaLeftAll < 1)
		return;
	Effects::Sound("TargetBomb");
	Tell(-1, "Banana", 1, --level.BananaLeftAll, fruit, fruit->WorldPosition());
}

// A fire that has just spread is not counted yet.
bool Goals::AreMet() const
{
	return !recountsFires && board.level->GoalsMet();
}

bool Goals::AreOnTheirWay() const
{
	return Time::Now() < lastArrival;
}

// Fires are counted at the beginning of a frame, when none is half gone: out of its cell, but not counted yet. One that
// comes back after the win counts no more.
void Goals::Step()
{
	if (!std::exchange(recountsFires, false) || board.IsWon)
		return;
	Level& level = *board.level;
	int fires = 0;
	for (int row = 0; row < level.Rows; row++) {
		for (int column = 0; column < level.Columns; column++) {
			const auto* block = level.BlockMap(column, row).Get();
			const auto* marker = block ? block->Get<CollectItemController>() : nullptr;
			if (marker && marker->ObstacleName == "Fire")
				++fires;
		}
	}
	const auto goal = std::ranges::find(level.Goals, "Fire", &Level::Goal::name);
	if (goal == level.Goals.end())
		return;
	goal->left = fires;
	Recounted();
}

void Goals::Recounted()
{
	board.judge->Changed();
	board.Tell({.kind = PlayEvent::GoalsChanged});
}

void Goals::PuzzleChanged(Object* tile)
{
	Level& level = *board.level;
	const int left = level.GetMapContainsPuzzle();
	if (!level.AsksForPuzzles() || left >= level.PuzzleLeft)
		return;
	const int count = level.PuzzleLeft - left;
	level.PuzzleLeft = left;
	Tell(-1, "Puzzle", count, left, tile, tile->WorldPosition());
}

// A curtain opens when the last icon arrives. A gun that has enough coming fires with the next one.
Routine Goals::FlyTo(Ref<Collector> collector, Vec3 from, std::string goal)
{
	const auto& guns = board.level->rocketguns;
	const bool isGun = std::find(guns.begin(), guns.end(), collector) != guns.end();
	Object& sign = collector->Sign();
	const float distance = (sign.WorldPosition() - from).Flat().Length();
	const float seconds = isGun ? IconFlight : std::min(IconFlight, distance / IconSpeed);
	const Hold hold = board.holds.Take("an icon", seconds + 1);
	board.Tell({.kind = PlayEvent::IconFlies,
	    .amount = isGun,
	    .name = goal,
	    .place = from,
	    .item = &sign,
	    .seconds = seconds});
	co_await Seconds(seconds);
	if (collector && !collector->object->IsDying())
		collector->UpdateShowNum();
}
