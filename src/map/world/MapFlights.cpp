// What flies over the map, mostly to a counter, and what happens when it lands there.

#include "app/sound/MusicFactory.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "hud/Flights.h"
#include "map/world/MapController.h"

static constexpr float FlightStands = 0.5f; // before it sets out

// What SShowShootingEffectFun knows by number.
static constexpr int Life = 1;
static constexpr int LastCoin = 4; // of five

void MapController::GoldFlyEffect(Object* from, Object* to, Fly what)
{
	if (!from || !from->IsShown() || !to || !to->IsShown())
		return;
	constexpr const char* pictures[] = {"interface/coin", "events/shell", "interface/star"};
	// What comes in numbers is scattered all around.
	const float least = what == Fly::Shell ? 0 : -1;
	Flights::current->Fly({.picture = Sprite(pictures[static_cast<int>(what)]),
	    .from = from->WorldPosition() + Vec3{Random::Real(least, 1), Random::Real(least, 1)},
	    .size = {1.2f, 1.2f},
	    .to = to,
	    .seconds = FlightStands + FlyTime,
	    .arrived = [this, what] { Land(what); },
	    .wait = FlightStands});
}

void MapController::Land(Fly what)
{
	if (what == Fly::Coin)
		MusicFactory::Current()->CoinAddAudio();
	else
		MusicFactory::Current()->PlayStarSound2(1);
	// What is still in the air when the show was cut short has been counted already.
	if (what == Fly::Star && gains.stars > 0)
		CountStar();
}

void MapController::SShowShootingEffectFun(Object* from, Object* to, int type, int number)
{
	Run(ShowShootingEffect(from, to, type, number));
}

Routine MapController::ShowShootingEffect(Ref<Object> from, Ref<Object> to, int type, int number)
{
	co_await NextFrame();
	if (!from || !from->IsShown() || !to || !to->IsShown())
		co_return;
	Object* shot = EndShootingEffectPrefab.at(static_cast<std::size_t>(type)).Make(Object::Find("CanvasH"));
	shot->SetWorldPosition(from->WorldPosition() + Vec3{Random::Real(0, 1), Random::Real(0, 1)});
	co_await Tween(shot).Wait(FlightStands).MoveToWorld(to->WorldPosition(), FlyTime).Ease(Ease::Linear);
	shot->Destroy();
	if (type == Life)
		TopLifeAddEffect();
	else if (number == LastCoin)
		TopsGoldAddEffect();
}
