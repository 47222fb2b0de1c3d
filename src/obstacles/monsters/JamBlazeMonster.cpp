/*
 * Lets the ghost choose by chance between a flight and a fireball whenever its clock says so.
 * ThrowFlame runs as a routine held in flame, with isMoving set until StopFlame clears it. While
 * flame runs the ghost still feels hits, and TakeHit uses it to break off the throw.
 */
#include "obstacles/monsters/JamBlazeMonster.h"

#include "board/Goals.h"
#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "obstacles/blocks/JamMonster.h"
#include "pieces/CandyController.h"
#include "pieces/Effects.h"

namespace {

constexpr float GrowTime = 2;
constexpr float FlightTime = 0.25f;

const auto jamBlazeMonsterDescription =
    Describe<JamBlazeMonster, Ladybug>("JamBlazeMonster").Field("Fireball", &JamBlazeMonster::Fireball);

} // namespace

void JamBlazeMonster::Update()
{
	if (!StepClock())
		return;
	if (Random::Whole(0, 2, "ghost") == 1) {
		isMoving = true;
		flame = Run(ThrowFlame(), "flame");
	} else {
		MoveAround();
	}
}

Routine JamBlazeMonster::ThrowFlame()
{
	MainGamePlay& board = *MainGamePlay::current;
	// The throw moves the ball away, so StopFlame needs this place to put it back.
	ballPlace = Fireball->position;
	Fireball->scale = {0.1f, 0.1f};
	Fireball->SetActive(true);
	Effects::Move(Fireball).ScaleTo(1, GrowTime).Ease(Ease::InOutQuad).And().TurnBy(-900, GrowTime).Ease(Ease::InQuad);
	co_await Seconds(GrowTime);

	const std::optional<Cell> cell = GetDestination();
	// A destination may hold a piece that cannot burn; then the ball just goes out.
	if (cell && VictimAt(cell->Column, cell->Row)) {
		Effects::Move(Fireball).MoveToWorld(PlaceOf(cell->Column, cell->Row), FlightTime).Ease(Ease::InQuad);
		co_await Seconds(FlightTime);
		// Another piece may stand there by now, or none.
		if (CandyController* piece = VictimAt(cell->Column, cell->Row); piece && board.GameMode == GameModes::Play) {
			JamMonster::Burn(FireKind::Fire, *piece);
			Effects::Sound("CreateFire0");
			board.goals->RecountFires();
		}
	}
	StopFlame();
}

void JamBlazeMonster::StopFlame()
{
	Tween::StopAll(Fireball);
	Fireball->position = ballPlace;
	Fireball->SetActive(false);
	isMoving = false;
}

void JamBlazeMonster::TakeHit()
{
	if (!flame.IsOver()) {
		// A stopped routine does not reach its own StopFlame, so it is called here; otherwise
		// isMoving would stay set.
		flame.Stop();
		StopFlame();
	}
	Ladybug::TakeHit();
}
