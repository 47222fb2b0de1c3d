/*
 * Gives lost lives back over time: React starts the countdown at a hit, and Update runs it down
 * while the board rests.
 */
#include "obstacles/blocks/Recover.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"

namespace {

const auto recoverDescription =
    Describe<Recover, Frog>("Recover").Field("HealTime", &Recover::HealTime).Field("MaxLives", &Recover::MaxLives);

} // namespace

// Every hit counts, wherever it comes from. Its chain stops even what pierces others.
void Recover::React(const BlockHit& hit)
{
	// NoteBlast looks at Child, so it has to come before the chain takes the hit.
	if (object->IsDying() || !NoteBlast() || GiveToChain(hit))
		return;
	HealCounter = static_cast<float>(HealTime);
	TakeHit(hit);
}

void Recover::Update()
{
	const MainGamePlay& board = *MainGamePlay::current;
	// An unquiet board only pauses the countdown; a new hit restarts it.
	if (HealCounter <= 0 || HitLives >= MaxLives || !board.IsLanded || board.GameMode != GameModes::Play)
		return;
	HealCounter -= Time::FixedStep;
	if (HealCounter > 0)
		return;
	++HitLives;
	ShowLives();
	HealCounter = HitLives < MaxLives ? static_cast<float>(HealTime) : 0;
}
