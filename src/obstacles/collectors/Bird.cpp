/*
 * Shows the moods of a waiting bird and its countdown. Clips run in a single idling routine, which
 * Act stops and starts anew with an optional first clip; arrivals and touches both go through it.
 * Two counters, arrived and counted, let the number fall one by one while pieces come in faster.
 * Anger sets in once, in ShowArrival, and lasts: from then on the idle routine ends in the angry
 * clip.
 */
#include "obstacles/collectors/Bird.h"

#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/draw/SpriteRenderer.h"
#include "pieces/Board.h"
#include "pieces/Effects.h"
#include "pieces/PlayPoolFactory.h"

#include <random>

// What a bird does while it waits. Its shots stand in BirdShots.cpp.

namespace {

constexpr float NumDecTime = 0.05f;

const auto birdDescription = Describe<Bird, RocketGun>("Bird")
                                 .Field("PerNum", &Bird::PerNum)
                                 .Field("IdelPer", &Bird::IdelPer)
                                 .Field("BirdDieWait", &Bird::BirdDieWait)
                                 .Field("Angry", &Bird::Angry)
                                 .Field("ClickSoundAngry", &Bird::ClickSoundAngry)
                                 .Field("Trail", &Bird::Tuowei)
                                 .Field("Charge", &Bird::Charge)
                                 .MayLack("Charge", "Trail");

} // namespace

void Bird::Start()
{
	RocketGun::Start();
	Act({});
}

void Bird::Act(std::string clip)
{
	idling.Stop();
	if (Effects::Shown)
		idling = Run(Idle(std::move(clip)), "idle");
}

Routine Bird::Idle(std::string first)
{
	// Not the game's chance: a game goes the same way whether anybody looks or not.
	static std::minstd_rand whim;
	if (!first.empty())
		co_await Seconds(Effects::Animate(*object, first));
	while (!IsAngry) {
		// With 50 and 80, draws from 0 to 49 give Idle1, 50 to 79 Idle2 and 80 to 99 Idle3.
		const auto draw = static_cast<int>(whim() % 100);
		const char* clip = "Idle3";
		if (draw < IdelPer[0])
			clip = "Idle1";
		else if (draw < IdelPer[1])
			clip = "Idle2";
		co_await Seconds(Effects::Animate(*object, clip));
	}
	Effects::Animate(*object, "AngryIdle");
}

void Bird::OnTouchAni()
{
	if (IsShooted)
		return;
	Effects::Sound(IsAngry ? ClickSoundAngry : ClickSound);
	Act(IsAngry ? "" : "Hit");
}

void Bird::ShowArrival()
{
	// Read before arrived grows: a countdown that is still running picks up this arrival in its
	// loop, and a second one beside it would make the number fall too fast.
	const bool isCounting = counted < arrived;
	++arrived;
	if (!isCounting)
		Run(CountDown());
	// This goes by what is claimed, not by what has arrived: with PerNum 0.7, 7 of 10 are enough.
	if (!IsAngry && static_cast<float>(CurCollect) / static_cast<float>(targetNum) >= PerNum)
		GetAngry();
	Act("Hit");
}

// One by one, however many arrive at once.
Routine Bird::CountDown()
{
	while (counted < arrived) {
		co_await Seconds(NumDecTime);
		ShowNumber(targetNum - ++counted);
	}
}

void Bird::GetAngry()
{
	IsAngry = true;
	if (auto* picture = Picture->Get<SpriteRenderer>(); picture && !Angry.IsEmpty())
		picture->sprite = Angry;
	if (object->tag != "pink")
		return;
	constexpr std::string_view own[] = {"pink"};
	lightningColor = PlayPoolFactory::current->GetRandomColor(own, TheLevel().JewelTypes);
	Log::Info("=============lightningColor=" + lightningColor);
	if (Charge && !lightningColor.empty()) {
		Charge->sprite = Sprite("pieces/" + lightningColor);
		Charge->object->SetActive(true);
	}
}
