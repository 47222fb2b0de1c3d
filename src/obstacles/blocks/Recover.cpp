#include "obstacles/blocks/Recover.h"

#include "board/MainGamePlay.h"
#include "engine/core/Describe.h"
#include "engine/core/World.h"
#include "level/Match.h"

namespace {

const auto recoverDescription =
    Describe<Recover, Frog>("Recover").Field("HealTime", &Recover::HealTime).Field("MaxLives", &Recover::MaxLives);

} // namespace

// From wherever it comes. Its chain takes even what pierces others.
bool Recover::Accepts(const BlockHit& hit)
{
	return IsNewBlast() && !ChainTakes(hit);
}

bool Recover::Takes(const BlockHit& /*hit*/)
{
	HealCounter = static_cast<float>(HealTime);
	return true;
}

void Recover::Update()
{
	const MainGamePlay& board = *MainGamePlay::current;
	if (HealCounter <= 0 || HitLives >= MaxLives || !board.IsLanded || board.GameMode != GameModes::Play)
		return;
	HealCounter -= Time::FixedStep;
	if (HealCounter > 0)
		return;
	++HitLives;
	ShowLives();
	HealCounter = HitLives < MaxLives ? static_cast<float>(HealTime) : 0;
}
