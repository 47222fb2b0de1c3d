/*
 * Flies things across the board as routines that run over many frames. Launch starts Fly, which
 * chooses a target, flies for a second and tries to hit it; if nothing there feels the hit it
 * chooses again, and otherwise Strike hits the cells around according to the shot's pattern.
 * EnergyBalls starts one routine for each piece that it wants to turn into a special one. The
 * board changes during each wait, so pieces are kept as Ref and looked at again afterwards, and
 * each attempt takes a new hold on the board.
 */
#include "pieces/Projectiles.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "level/Level.h"
#include "level/Machines.h"
#include "obstacles/monsters/FlyingMonster.h"
#include "pieces/Beam.h"
#include "pieces/Board.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"
#include "pieces/PlayPoolFactory.h"

namespace {

constexpr float FlightTime = 1;
constexpr float AppearTime = 0.25f; // of what then waits
// Has to outlast one flight and the beam that may follow it, not a whole series of attempts.
constexpr float LongestHold = 4;    // a beam of the impact included

// What is flown to, and where it is hit.
struct Aim
{
	// Fixed when the flight starts; the strike happens around this cell even if the piece has
	// moved on.
	Cell cell;
	bool isPiece = false;
	Ref<CandyController> piece = {}; // as long as it lives
};

Aim AimAt(Object& target)
{
	if (auto* piece = target.Get<CandyController>())
		return {{piece->Column(), piece->Row()}, true, piece};
	if (auto* block = target.Get<Block>())
		return {block->Aim()};
	// Whatever is neither a piece nor a block must be a FlyingMonster. A new kind of target needs
	// a case of its own above.
	const FlyingMonster& monster = *target.Get<FlyingMonster>();
	return {{monster.column, monster.row}};
}

void ShowFlight(Object* flyer, Vec3 to)
{
	if (!flyer)
		return;
	// The angle is taken with x and y exchanged, so it counts from straight up: a way of {0, 1}
	// becomes {1, 0} and gives no turn.
	const Vec3 way = to - flyer->position;
	flyer->SetActive(true);
	// Its picture looks up, and turns the shorter way.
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
	// Also hides the rider when there is none to show.
	rider->SetActive(piece);
	if (!piece)
		return;
	SetSprite(*rider, piece->Face->sprite);
	// Relative to the flyer, so that the rider starts where the piece is seen to stand and hops
	// from there to the middle.
	rider->position = piece->object->position - flyer.position;
	rider->scale = {1, 1};
	Tween(rider).MoveTo({}, HopTime).And().ScaleTo(Size, HopTime);
}

void Hide(Object* flyer)
{
	if (flyer) {
		flyer->SetActive(false);
		// A flight ends at 0.7; without this the object would have that size when next shown.
		flyer->scale = {1, 1};
	}
}

// The piece that a flight hits at its end, if it is not the obstacle or the monster there.
CandyController* StruckPiece(const Aim& aim, bool followsPiece)
{
	const auto [column, row] = aim.cell;
	// With followsPiece the chosen piece is hit wherever it is now, if it still lives. Otherwise
	// it is whichever piece is now seen in the cell.
	CandyController* piece =
	    followsPiece && aim.piece ? aim.piece.Get() : PlayPoolFactory::current->GetJewelAtLocation(column, row);
	if (!piece)
		return nullptr;
	// What a monster hovers over cannot always be hit. Then the monster is hit.
	if (TheLevel().GetGhostAtLocation(column, row))
		return aim.isPiece && piece->IsMatchable() ? piece : nullptr;
	// A flight to a piece ignores a block in its cell. One to an obstacle or a monster hits a
	// piece only if no block stands there any more.
	return aim.isPiece || !TheLevel().GetBlockAtLocation(column, row) ? piece : nullptr;
}

// What was flown to may have gone, and something else may stand there. False if nothing does that feels the hit.
bool Impact(const Aim& aim, const Projectiles::Target& target)
{
	if (CandyController* piece = StruckPiece(aim, target.freesFruit)) {
		// Leaves grow below it all the same.
		if (!piece->FeelsHits() && !target.spreadsLeaves)
			return false;
		piece->OnHit({.spreadsLeaves = target.spreadsLeaves});
		return true;
	}
	const Level& level = TheLevel();
	const auto [column, row] = aim.cell;
	// A monster comes before a block in the same cell. If there is neither, leaves alone are
	// enough to take the hit.
	const FlightTarget* thing = level.GetGhostAtLocation(column, row);
	if (!thing)
		thing = level.GetBlockAtLocation(column, row);
	const bool feelsIt =
	    thing ? thing->FeelsHits() && !thing->IsBusy() : level.GetLeavesAtLocation(column, row) != nullptr;
	if (!feelsIt)
		return false;
	Board().OnHit(column, row, {.force = Force::Special, .spreadsLeaves = target.spreadsLeaves});
	return true;
}

// ---- What it sets off there ----

Routine StrikeLine(Cell cell, bool isRow, bool spreadsLeaves)
{
	const Level& level = TheLevel();
	Beam beam = isRow ? Beam(cell, {{1, 0}, {-1, 0}}, level.Columns, spreadsLeaves)
	                  : Beam(cell, {{0, 1}, {0, -1}}, level.Rows, spreadsLeaves);
	// Upwards it also strikes what has yet to fall onto the board.
	const auto strike = [](const Beam::Arm& arm) { Board().HitAdd(arm.cell.Column, arm.cell.Row, arm.spreadsLeaves); };
	// One step of both arms in each frame, until the beam has run out.
	while (beam.Step(strike))
		co_await NextFrame();
}

// Unlike a beam, it turns no puzzle tile.
void StrikeAround(Cell cell, bool spreadsLeaves)
{
	// The middle is left out because the impact has already hit it. Cells beyond the edge are
	// passed on as well; a cell without a block gives a null cast and is struck.
	for (int c = cell.Column - 1; c <= cell.Column + 1; c++)
		for (int r = cell.Row - 1; r <= cell.Row + 1; r++)
			if (Cell{c, r} != cell && !dynamic_cast<const PuzzleTile*>(TheLevel().GetBlockAtLocation(c, r)))
				Board().HitAdd(c, r, spreadsLeaves);
}

void StrikeBeside(Cell cell, bool spreadsLeaves)
{
	for (const Cell way : {Cell{0, -1}, {0, 1}, {-1, 0}, {1, 0}})
		Board().HitAdd(cell.Column + way.Column, cell.Row + way.Row, spreadsLeaves);
}

Routine Strike(Cell cell, Projectiles::Pattern pattern, bool spreadsLeaves, std::string color)
{
	const Vec3 place = PlaceOf(cell.Column, cell.Row);
	switch (pattern) {
	case Projectiles::Row:
	case Projectiles::Column:
		// The picture of the beam stands upright, so a row turns it by a quarter.
		Effects::Show("beam", place, color, pattern == Projectiles::Row ? 90 : 0);
		Effects::Sound("SilverExplosion");
		co_await StrikeLine(cell, pattern == Projectiles::Row, spreadsLeaves);
		break;
	case Projectiles::Blast:
		Effects::Shake();
		Effects::Sound("GoldExplosion");
		Effects::Show("blast", place, color);
		StrikeAround(cell, spreadsLeaves);
		break;
	case Projectiles::Cross:
		Effects::Show("darts-hit", place, color);
		StrikeBeside(cell, spreadsLeaves);
		break;
	default:
		break;
	}
}

// The shot is taken by value: it then lives in the routine and survives every wait.
Routine Fly(Projectiles::Shot shot)
{
	MainGamePlay& board = Board();
	Hold hold = board.holds.Take("a flight", shot.wait + LongestHold);
	const Ref<Object> flyer = shot.object ? shot.object.Get() : Effects::Show(shot.picture, shot.from, shot.color);
	if (flyer)
		ShowRider(*flyer, shot.rider);
	// Only a flyer made here grows from nothing; one that the caller brought is already on show.
	if (flyer && flyer != shot.object && shot.wait > 0) {
		flyer->scale = {};
		Tween(flyer).ScaleTo(1, AppearTime).Ease(Ease::OutBack);
	}
	// At least one frame passes even without a wait, so the target is chosen only after the step
	// that launched the shot.
	if (shot.wait > 0)
		co_await Seconds(shot.wait);
	else
		co_await NextFrame();

	Projectiles::Target target;
	Aim aim;
	do {
		// The new hold is taken before the old one is replaced, which leaves no gap between two
		// attempts.
		hold = board.holds.Take("a flight", LongestHold);
		target = Projectiles::Choose(shot);
		if (!target.object) {
			Hide(flyer);
			co_return;
		}
		// Done before the flight, so that the target is marked for the whole time.
		target.object->Get<FlightTarget>()->SetIsButterflyAttack();
		aim = AimAt(*target.object);
		ShowFlight(flyer, PlaceOf(aim.cell.Column, aim.cell.Row));
		co_await Seconds(FlightTime);
	} while (!Impact(aim, target));

	Hide(flyer);
	// When a fruit is freed, the effects take the colour of the piece that was hit, if it still
	// exists.
	if (target.freesFruit && aim.piece)
		shot.color = aim.piece->color;
	const Vec3 place = PlaceOf(aim.cell.Column, aim.cell.Row);
	Effects::Sound("ButterflyHit");
	Effects::Show("butterfly-hit", place, shot.color);
	Effects::Show("energy-hit", place);
	board.OnJewelMove();
	co_await Strike(aim.cell, shot.pattern, target.spreadsLeaves, shot.color);
	// Told once more, because a beam has gone on striking for many frames since the first call.
	board.OnJewelMove();
}

Routine EnergyBall(Vec3 from, Ref<CandyController> piece, PowerUpCode powerUp)
{
	MainGamePlay& board = Board();
	const Ref<Object> ball = Effects::Show(powerUp == LinePiece ? "energy-ball-1" : "energy-ball-2", from);
	// Ends when the ball has changed a piece or when there is none left to fly to. The hold
	// belongs to one round and is renewed with the next.
	while (piece) {
		const Hold hold = board.holds.Take("an energy ball", LongestHold);
		piece->SetIsButterflyAttack();
		ShowFlight(ball, piece->object->position);
		co_await Seconds(FlightTime);
		// The piece may have gone during the flight, so the Ref is tested again before its use.
		if (piece && piece->CanBecome(powerUp)) {
			Effects::Show("energy-hit", piece->object->position);
			piece->SetPowerUp(powerUp, Random::Whole(0, 2, "direction") == 0, false);
			break;
		}
		// The player has played it meanwhile, or made something of it.
		piece = board.level->GetRandomNonePowerUpJewelList(1)[0];
	}
	Hide(ball);
}

} // namespace

void Projectiles::Launch(Shot shot)
{
	Board().Run(Fly(std::move(shot)), "flight");
}

void Projectiles::EnergyBalls(Vec3 from, int count, PowerUpCode powerUp)
{
	Effects::Sound("LaserFly");
	// The list can contain null where too few plain pieces are left; such an entry sends no ball.
	for (CandyController* piece : Board().level->GetRandomNonePowerUpJewelList(count)) {
		if (piece)
			Board().Run(EnergyBall(from, piece, powerUp), "energy ball");
		else
			Log::Info("=====EnergyBallShootingEffect==jewel=null");
	}
}
