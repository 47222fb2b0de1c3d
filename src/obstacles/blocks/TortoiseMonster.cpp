/*
 * Runs a tortoise that changes between standing above ground, open to special hits, and sitting
 * dug in, by one number, CurType, which React tests and Move changes turn by turn.
 */
#include "obstacles/blocks/TortoiseMonster.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/draw/SpriteRenderer.h"

namespace {

const auto tortoiseMonsterDescription = Describe<TortoiseMonster, Frog>("TortoiseMonster")
                                            .Field("Underground", &TortoiseMonster::Level0)
                                            .Field("UndergroundMax", &TortoiseMonster::UndergroundMax)
                                            .Field("UndergroundPre", &TortoiseMonster::UndergroundPre);

} // namespace

void TortoiseMonster::React(const BlockHit& hit)
{
	if (hit.force == Force::Special && FeelsHits() && !object->IsDying() && NoteBlast())
		TakeHit(hit);
}

void TortoiseMonster::TakeTurn()
{
	Run(Move());
}

Routine TortoiseMonster::Move()
{
	const MainGamePlay& board = *MainGamePlay::current;
	co_await NextFrame();
	co_await board.AtRest();
	// With UndergroundMax 3, CurType runs through 1, 2, 3, 4 and back to 0, so it is up again four
	// turns after the one in which it dug in.
	if (CurType == 0) {
		if (Random::Whole(0, 100, "tortoise") > UndergroundPre)
			co_return;
		CurType = 1;
		spriteRenderer->sprite = Level0;
	} else if (CurType <= UndergroundMax) {
		++CurType;
	} else {
		CurType = 0;
		ShowLives();
	}
}
