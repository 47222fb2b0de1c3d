#pragma once

// What projectiles fly to: a piece, an obstacle, a monster. While one is on its way, others choose another target.

#include "engine/core/Component.h"

class FlightTarget : public Component
{
public:
	// Nobody wastes a hammer or a flight on what feels nothing.
	virtual bool FeelsHits() const { return true; }
	// Has just been hit, or is still at work: what comes in this moment is lost.
	virtual bool IsBusy() const { return false; }

	// Something flies towards it. Ends with the next hit, or after 2 seconds.
	bool IsButterflyAttack = false;
	void SetIsButterflyAttack()
	{
		IsButterflyAttack = true;
		CancelCalls("attack");
		After(
		    2, [this] { IsButterflyAttack = false; }, "attack");
	}
};
