/*
 * Sends the bat on trips: to a new cell, perhaps a drop on the piece below, and then out for a new
 * bomb. Whether BatBomb is active is the state that links the steps: Drop hides it, which makes
 * Trip call FetchBomb, and TakeBomb shows it again in a new colour. The bomb's colour is kept in
 * its tag, which GetVictim and Drop read. isMoving covers the whole trip, fetching included.
 */
#include "obstacles/monsters/LadybugBomb.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/core/World.h"
#include "engine/draw/SpriteRenderer.h"
#include "level/CellCode.h"
#include "pieces/BombController.h"
#include "pieces/CandyController.h"
#include "pieces/Colors.h"
#include "pieces/Effects.h"
#include "pieces/PlayPoolFactory.h"

#include <cmath>

namespace {

constexpr float BeyondTheBoard = 11;
constexpr float FetchSpeed = 4;

const auto ladybugBombDescription = Describe<LadybugBomb, FlyingMonster>("LadybugBomb")
                                        .Field("Bomb", &LadybugBomb::BatBomb)
                                        .Field("BombSprites", &LadybugBomb::BombSprites);

} // namespace

void LadybugBomb::Start()
{
	NextMove = Random::Real(MoveInterval + 2, MoveInterval + 4.5f);
	if (BatBomb->IsActive())
		TakeBomb(MainGamePlay::current->level->GetRandomJewelColor());
}

// A bat waits and flies for as many seconds as its template says. The other monsters count a FixedStep a frame, and so
// are a fifth faster at 60 frames a second. The levels are rated with both as they are.
float LadybugBomb::Tick() const
{
	return Time::Delta();
}

void LadybugBomb::Update()
{
	if (!StepClock())
		return;
	isMoving = true;
	Run(Trip(), "trip");
}

Routine LadybugBomb::Trip()
{
	if (const std::optional<Cell> cell = GetDestination()) {
		TakeCell(*cell);
		co_await NextFrame();
		co_await FlyToCell();
		// Without a fitting victim the bat keeps its bomb and tries again on its next trip.
		CandyController* victim = BatBomb->IsActive() ? GetVictim() : nullptr;
		if (victim)
			Drop(*victim);
		if (!BatBomb->IsActive())
			co_await FetchBomb();
	}
	isMoving = false;
}

Routine LadybugBomb::FetchBomb()
{
	// From x = 3 the way is 8: out to 11, then back by -8.
	const float way = BeyondTheBoard - object->position.x;
	co_await FlyBy(way);
	TakeBomb(MainGamePlay::current->level->GetRandomJewelColor());
	co_await FlyBy(-way);
	// Each flight may overshoot by part of a frame's step, so the bat is put exactly on its
	// column.
	object->position.x = static_cast<float>(column);
}

Routine LadybugBomb::FlyBy(float way)
{
	Face(way);
	const float goal = object->position.x + way;
	const float speed = std::copysign(FetchSpeed * moveSpeed, way);
	// The product is positive while the goal lies ahead, whichever the direction: with 2 left to
	// go to the left on a way of -8, it is 16. A way of 0 ends at once.
	while ((goal - object->position.x) * way > 0) {
		object->position.x += speed * Tick();
		co_await NextFrame();
	}
}

// The piece below, unless the bomb's colour beside it would let it go off with the next match.
CandyController* LadybugBomb::GetVictim() const
{
	const Level& level = *MainGamePlay::current->level;
	CandyController* piece = VictimAt(column, row - 1);
	if (!piece || piece->IsFruit())
		return nullptr;
	// A bomb of the same colour as the piece changes nothing for the neighbours, so they need no
	// check.
	if (piece->color == BatBomb->tag)
		return piece;
	for (const CandyController* beside : level.GetNeighbors(column, row - 1, false))
		if (beside->color == BatBomb->tag)
			return nullptr;
	return piece;
}

void LadybugBomb::Drop(CandyController& victim)
{
	const int c = victim.Column();
	const int r = victim.Row();
	CandyController* bomb = PlayPoolFactory::current->Take(PieceKind::TimeBomb, BatBomb->tag);
	Effects::ShowLeaving("crushed", victim);
	victim.GiveWayTo(*bomb);
	bomb->ShowDrop(BatBomb->WorldPosition(), BatBomb->scale);
	bomb->BombPref->CountDown();
	MainGamePlay::current->level->SetLevelMapCodeAtLocation(PlainPieceCode, c, r);
	// Hidden last, once its colour, place and scale have been passed on to the bomb on the board.
	BatBomb->SetActive(false);
}

void LadybugBomb::TakeBomb(const std::string& color)
{
	BatBomb->tag = color;
	BatBomb->SetActive(true);
	const int picture = Colors::Index(Colors::Pictures, color);
	// A negative index leaves the picture as it was; one beyond BombSprites throws.
	if (auto* renderer = BatBomb->Get<SpriteRenderer>(); renderer && picture >= 0)
		renderer->sprite = BombSprites.at(static_cast<std::size_t>(picture));
}
