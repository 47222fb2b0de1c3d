#pragma once

// The purple ghost: it flies about like the dark one, or makes a fireball grow over its head and throws it at a piece,
// which catches fire. A hit while the ball grows puts it out.

#include "obstacles/monsters/Ladybug.h"

class JamBlazeMonster : public Ladybug
{
public:
	Ref<Object> Fireball;

	bool FeelsHits() const override { return !isMoving || !flame.IsOver(); }
	void Update() override;

private:
	void TakeHit() override;
	Routine ThrowFlame();
	void StopFlame();
	Running flame;
	Vec3 ballPlace;
};
