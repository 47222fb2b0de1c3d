#pragma once

// What moves by itself: tweens, clips, shakes. Everything that is on its way stands in one list and is carried on once
// a frame, in the order in which it began, after the components' Update and before the routines that wait. A movement
// and a wait of the same length that begin together end in the same frame, the movement first.

#include "engine/core/Component.h"

#include <functional>

class Movement : public Managed
{
public:
	// Carries it on to that moment of Time::Clock(). False once it is over.
	virtual bool Advance(double now) = 0;

	// Puts it at the end of the list of the present world, which owns it from then on and deletes it once it is over.
	void Begin();
	static void Visit(const std::function<void(Movement&)>& visit);
};

// Lets a component carry on by itself what it moves, for as long as its own `Advance` says so.
template <class Mover>
class MovementOf final : public Movement
{
public:
	explicit MovementOf(Mover* mover) : mover(mover) { Begin(); }
	bool Advance(double now) override { return mover && mover->Advance(now); }

private:
	Ref<Mover> mover;
};
