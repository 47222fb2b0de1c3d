#include "pieces/Projectiles.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "level/AnyOf.h"
#include "level/GoalKind.h"
#include "level/Level.h"
#include "level/Machines.h"
#include "obstacles/blocks/CandyBox.h"
#include "obstacles/blocks/SugarStrandMonster.h"
#include "obstacles/CollectItemController.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/Beam.h"
#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/PlayPoolFactory.h"

#include <algorithm>
#include <ranges>
#include <vector>

namespace {

constexpr float FlightTime = 1;
constexpr float AppearTime = 0.25f; // of what then waits
constexpr float LongestHold = 4;    // a beam of the impact included

// ---- What to fly to ----

using Projectiles::Shot;
using Found = std::vector<Object*>;

Object* AnyOf(const Found& found)
{
	return ::AnyOf(found, "target");
}

// A piece that a hit can reach and that nobody else flies to.
CandyController* FreePiece(int column, int row)
{
	const Level& level = *Board().level;
	CandyController* piece = level.GetJewel(column, row, true);
	const bool isFree = piece && piece->IsLanded && piece->FeelsHits() && !piece->IsButterflyAttack;
	return isFree && !Board().IsCurtain(column, row) ? piece : nullptr;
}

Block* FreeBlock(const Shot& shot, int column, int row)
{
	Block* block = Board().level->GetBlockAtLocation(column, row);
	if (!block || block->IsButterflyAttack || !block->TakesProjectiles() || !block->FeelsHits())
		return nullptr;
	const bool isSpared = shot.sparesTrophies && dynamic_cast<const CandyBox*>(block);
	return Board().IsCurtain(column, row) || isSpared ? nullptr : block;
}

template <class Test>
Found Search(Test&& test)
{
	const Level& level = *Board().level;
	Found found;
	for (int column = 0; column < level.Columns; column++)
		for (int row = 0; row < level.Rows; row++)
			if (Object* object = test(column, row))
				found.push_back(object);
	return found;
}

template <class Thing>
Object* ObjectOf(Thing* thing)
{
	return thing ? thing->object : nullptr;
}

// The first thing that keeps a fruit from falling.
Object* BelowFruits(const Shot& shot)
{
	const Level& level = *Board().level;
	for (int column = 0; column < level.Columns; column++) {
		for (int row = 0; row < level.Rows; row++) {
			const CandyController* fruit = level.GetJewel(column, row, true);
			if (!fruit || !fruit->IsFruit() || fruit->IsButterflyAttack || Board().IsCurtain(column, row))
				continue;
			if (fruit->IsLocked())
				return fruit->object;
			for (int below = row; below >= 0; below--) {
				if (level.IsNullCell(column, below))
					continue;
				CandyController* piece = FreePiece(column, below);
				if (piece && !level.GetGhostAtLocation(column, below))
					return piece->object;
				if (Block* block = FreeBlock(shot, column, below))
					return block->object;
			}
		}
	}
	return nullptr;
}

// The last open goal goes first.
std::string OpenGoal()
{
	const Level& level = *Board().level;
	for (const Level::Goal& goal : std::views::reverse(level.Goals))
		if (goal.left > 0)
			return goal.name;
	return level.LeavesSpreadNum > 0 ? "LeavesSpread" : "";
}

Object* ForPieceGoal(const std::string& goal)
{
	return AnyOf(Search([&goal](int column, int row) -> Object* {
		const CandyController* piece = FreePiece(column, row);
		return piece && (piece->GoalName() == goal || piece->IsDirt() || piece->IsLilipadHard()) ? piece->object
		                                                                                         : nullptr;
	}));
}

Object* ForLeaves(const Shot& shot)
{
	const Level& level = *Board().level;
	return AnyOf(Search([&](int column, int row) -> Object* {
		if (level.GetTopReinforceLevelBool(column, row))
			return nullptr;
		const bool hasLeaves = level.GetLeavesAtLocation(column, row);
		if (const auto* frog = dynamic_cast<const Frog*>(level.GetBlockAtLocation(column, row)))
			return frog->LeavesLevel > 0 || hasLeaves ? ObjectOf(FreeBlock(shot, column, row)) : nullptr;
		return hasLeaves ? ObjectOf(FreePiece(column, row)) : nullptr;
	}));
}

Object* ForSpreadingLeaves(const Shot& shot)
{
	const Level& level = *Board().level;
	return AnyOf(Search([&](int column, int row) -> Object* {
		if (dynamic_cast<const Frog*>(level.GetBlockAtLocation(column, row)))
			return ObjectOf(FreeBlock(shot, column, row));
		CandyController* piece = level.GetJewel(column, row);
		const bool isCovered = level.GetLeavesSpreadAtLocation(column, row) || Board().IsCurtain(column, row);
		return piece && !isCovered && (piece->FeelsHits() || shot.spreadsLeaves) ? piece->object : nullptr;
	}));
}

Object* ForFigures(const Shot& shot)
{
	const Level& level = *Board().level;
	return AnyOf(Search([&](int column, int row) -> Object* {
		if (level.GetPenguinCoverAtLocation(column, row).isSet == 0)
			return nullptr;
		if (dynamic_cast<const Frog*>(level.GetBlockAtLocation(column, row)))
			return ObjectOf(FreeBlock(shot, column, row));
		return level.GetLeavesAtLocation(column, row) ? ObjectOf(FreePiece(column, row)) : nullptr;
	}));
}

// Monsters first, then snakes and the obstacles that the goal asks for, then any other.
Object* ForObstacles(const Shot& shot, const std::string& goal)
{
	const Level& level = *Board().level;
	if (Object* monster = AnyOf(Search([&level](int column, int row) -> Object* {
		    const FlyingMonster* found = level.GetGhostAtLocation(column, row);
		    return found && !found->IsButterflyAttack ? found->object : nullptr;
	    })))
		return monster;
	const Found blocks = Search([&shot](int column, int row) { return ObjectOf(FreeBlock(shot, column, row)); });
	Found wanted;
	std::copy_if(blocks.begin(), blocks.end(), std::back_inserter(wanted), [&goal](const Object* block) {
		const auto* marker = block->Get<CollectItemController>();
		return block->Get<SugarStrandMonster>() || (marker && marker->ObstacleName == goal);
	});
	return AnyOf(wanted.empty() ? blocks : wanted);
}

// ---- The flight ----

// What is flown to, and where it is hit.
struct Aim
{
	Cell cell;
	bool isPiece = false;
	Ref<CandyController> piece = {}; // as long as it lives
};

Aim AimAt(Object& target)
{
	target.Get<FlightTarget>()->SetIsButterflyAttack();
	if (auto* piece = target.Get<CandyController>())
		return {{piece->Column(), piece->Row()}, true, piece};
	if (auto* block = target.Get<Block>())
		return {block->Aim()};
	const FlyingMonster& monster = *target.Get<FlyingMonster>();
	return {{monster.column, monster.row}};
}

void ShowFlight(Object* flyer, Vec3 to)
{
	if (!flyer)
		return;
	const Vec3 way = to - flyer->position;
	flyer->SetActive(true);
	// From looking up, by the shorter turn.
	Tween(flyer).TurnTo(-Vec2{way.y, way.x}.Angle(), FlightTime);
	Tween(flyer).ScaleTo(1.5f, FlightTime / 2).ScaleTo(0.7f, FlightTime / 2);
	Tween(flyer).MoveTo(to, FlightTime).Ease(Ease::OutCubic);
}

void ShowRider(const Object& flyer, const CandyController* piece)
{
	constexpr float HopTime = 0.2f;
	constexpr float Size = 0.6f;
	Object* rider = flyer.Child("Rider");
	if (!rider)
		return;
	rider->SetActive(piece);
	if (!piece)
		return;
	SetSprite(*rider, piece->Face->sprite);
	rider->position = piece->object->position - flyer.position;
	rider->scale = {1, 1};
	Tween(rider).MoveTo({}, HopTime).And().ScaleTo(Size, HopTime);
}

void Hide(Object* flyer)
{
	if (flyer) {
		flyer->SetActive(false);
		flyer->scale = {1, 1};
	}
}

// What was flown to may have gone, and something else may stand there. False if nothing does that feels the hit.
bool Impact(const Aim& aim, bool followsPiece, bool spreadsLeaves)
{
	MainGamePlay& board = Board();
	const Level& level = *board.level;
	const auto [column, row] = aim.cell;
	const FlyingMonster* monster = level.GetGhostAtLocation(column, row);
	const Block* block = level.GetBlockAtLocation(column, row);
	CandyController* piece =
	    followsPiece && aim.piece ? aim.piece.Get() : PlayPoolFactory::current->GetJewelAtLocation(column, row);
	// What a monster hovers over cannot always be hit: then the monster is.
	if (piece && (monster ? aim.isPiece && piece->IsMatchable() : aim.isPiece || !block)) {
		// Leaves grow below it all the same.
		if (!piece->FeelsHits() && !spreadsLeaves)
			return false;
		piece->OnHit({.spreadsLeaves = spreadsLeaves});
		return true;
	}
	const FlightTarget* target = monster ? static_cast<const FlightTarget*>(monster) : block;
	if (target ? !target->FeelsHits() || target->IsBusy() : !level.GetLeavesAtLocation(column, row))
		return false;
	board.OnHit(column, row, {.force = Force::Special, .spreadsLeaves = spreadsLeaves});
	return true;
}

Routine Strike(Cell cell, int pattern, bool spreadsLeaves, std::string color)
{
	MainGamePlay& board = Board();
	const auto [column, row] = cell;
	const Level& level = *board.level;
	switch (pattern) {
	case Projectiles::Row:
	case Projectiles::Column: {
		const bool isRow = pattern == Projectiles::Row;
		Effects::Show("beam", PlaceOf(column, row), color, isRow ? 90 : 0);
		Effects::Sound("SilverExplosion");
		Beam beam = isRow ? Beam(cell, {{1, 0}, {-1, 0}}, level.Columns, spreadsLeaves)
		                  : Beam(cell, {{0, 1}, {0, -1}}, level.Rows, spreadsLeaves);
		// Upwards it also strikes what has yet to fall onto the board.
		const auto strike = [&board](const Beam::Arm& arm) {
			board.HitAdd(arm.cell.Column, arm.cell.Row, arm.spreadsLeaves);
		};
		while (beam.Step(strike))
			co_await NextFrame();
		break;
	}
	case Projectiles::Blast:
		Effects::Shake();
		Effects::Sound("GoldExplosion");
		Effects::Show("blast", PlaceOf(column, row), color);
		// Unlike a beam, it turns no puzzle tile.
		for (int c = column - 1; c <= column + 1; c++)
			for (int r = row - 1; r <= row + 1; r++)
				if ((c != column || r != row) && !dynamic_cast<const PuzzleTile*>(level.GetBlockAtLocation(c, r)))
					board.HitAdd(c, r, spreadsLeaves);
		break;
	case Projectiles::Cross:
		Effects::Show("darts-hit", PlaceOf(column, row), color);
		for (const auto& [right, up] : {std::pair(0, -1), {0, 1}, {-1, 0}, {1, 0}})
			board.HitAdd(column + right, row + up, spreadsLeaves);
		break;
	default:
		break;
	}
}

Routine Fly(Projectiles::Shot shot)
{
	MainGamePlay& board = Board();
	Hold hold = board.holds.Take("a flight", shot.wait + LongestHold);
	const Ref<Object> flyer = shot.object ? shot.object.Get() : Effects::Show(shot.picture, shot.from, shot.color);
	if (flyer)
		ShowRider(*flyer, shot.rider);
	if (flyer && flyer != shot.object && shot.wait > 0) {
		flyer->scale = {};
		Tween(flyer).ScaleTo(1, AppearTime).Ease(Ease::OutBack);
	}
	if (shot.wait > 0)
		co_await Seconds(shot.wait);
	else
		co_await NextFrame();

	// Whoever finds nothing any more flies on.
	for (bool hasHit = false; !hasHit;) {
		hold = board.holds.Take("a flight", LongestHold);
		const Projectiles::Target target = Projectiles::Choose(shot);
		if (!target.object) {
			Hide(flyer);
			co_return;
		}
		const Aim aim = AimAt(*target.object);
		const Vec3 place = PlaceOf(aim.cell.Column, aim.cell.Row);
		ShowFlight(flyer, place);
		co_await Seconds(FlightTime);

		if (target.freesFruit && aim.piece)
			shot.color = aim.piece->color;
		hasHit = Impact(aim, target.freesFruit, target.spreadsLeaves);
		if (!hasHit)
			continue;
		Hide(flyer);
		Effects::Sound("ButterflyHit");
		Effects::Show("butterfly-hit", place, shot.color);
		Effects::Show("energy-hit", place);
		board.OnJewelMove();
		co_await Strike(aim.cell, shot.pattern, target.spreadsLeaves, shot.color);
		board.OnJewelMove();
	}
}

// The player may play its piece meanwhile, or make something of it. Then it flies on to another one.
Routine EnergyBall(Vec3 from, Ref<CandyController> piece, int companion, int powerUp)
{
	MainGamePlay& board = Board();
	const Ref<Object> ball = Effects::Show("energy-ball-" + std::to_string(companion), from);
	for (bool isGiven = false; piece && !isGiven;) {
		const Hold hold = board.holds.Take("an energy ball", LongestHold);
		piece->SetIsButterflyAttack();
		ShowFlight(ball, piece->object->position);
		co_await Seconds(FlightTime);
		isGiven = piece && piece->CanBecome(powerUp);
		if (isGiven) {
			Effects::Show("energy-hit", piece->object->position);
			piece->SetPowerUp(powerUp, Random::Whole(0, 2, "direction") == 0, false);
		} else {
			piece = board.level->GetRandomNonePowerUpJewelList(1)[0];
		}
	}
	Hide(ball);
}

} // namespace

Projectiles::Target Projectiles::Choose(const Shot& shot)
{
	const Level& level = *Board().level;
	if (level.BananaLeftAll > 0)
		if (Object* object = BelowFruits(shot))
			return {object, true, false};

	const std::string goal = OpenGoal();
	Object* object = nullptr;
	const GoalKind* kind = GoalKind::Find(goal);
	// Bats throw more and more bombs, so these go first.
	if (kind && kind->piece && kind->piece != PieceKind::TimeBomb)
		object = ForPieceGoal(goal);
	else if (goal == "Leaves")
		object = ForLeaves(shot);
	else if (goal == "LeavesSpread")
		object = ForSpreadingLeaves(shot);
	else if (goal == "Penguin")
		object = ForFigures(shot);
	else
		object = ForObstacles(shot, goal);
	if (object)
		return {object, false, goal == "LeavesSpread" && shot.spreadsLeaves};

	CandyController* piece = level.GetRandomPowerUpJewel();
	if (!piece)
		piece = level.GetRandomNonePowerUpJewel();
	return {ObjectOf(piece), false, false};
}

void Projectiles::Launch(Shot shot)
{
	Board().Run(Fly(std::move(shot)), "flight");
}

void Projectiles::EnergyBalls(Vec3 from, int companion)
{
	if (companion != 1 && companion != 2)
		return;
	for (CandyController* piece : Board().level->GetRandomNonePowerUpJewelList(companion == 1 ? 2 : 1)) {
		if (piece)
			Board().Run(EnergyBall(from, piece, companion, companion == 1 ? LinePiece : AreaBomb), "energy ball");
		else
			Log::Info("=====EnergyBallShootingEffect==jewel=null");
	}
}
