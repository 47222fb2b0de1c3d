#pragma once

// A movement in one sentence:
//
//	Tween(piece).MoveTo(cell, 0.3f).Ease(Ease::OutBack).Then([this] { Land(); });
//	Tween(star).ScaleTo(1.2f, 0.1f).ScaleTo(1, 0.2f).And().FadeTo(0, 0.2f);
//	co_await Tween(window).FadeTo(0, 0.2f);
//
// Its steps follow each other; `And` lets the next one begin with the last. A step takes the values that it finds when
// it begins, and ends exactly at those that it is given. Time is scaled game time. A tween ends silently, without what
// was to come after it, when its object is removed or taken from a pool for another life; hiding the object does not
// stop it.

#include "engine/motion/Ease.h"
#include "engine/motion/Motion.h"
#include "engine/motion/Property.h"

class TweenRun;

class Tween
{
public:
	Tween() = default;
	explicit Tween(Object* object);
	// Colour, alpha and fill are those of this component.
	explicit Tween(Component* component);

	// Within the parent, or in the world.
	Tween& MoveTo(Vec3 place, float seconds);
	Tween& MoveBy(Vec3 way, float seconds);
	Tween& MoveToWorld(Vec3 place, float seconds);
	// To an angle the short way round, or on by any angle.
	Tween& TurnTo(float degrees, float seconds);
	Tween& TurnBy(float degrees, float seconds);
	Tween& ScaleTo(Vec2 scale, float seconds);
	Tween& ScaleTo(float scale, float seconds) { return ScaleTo(Vec2{scale, scale}, seconds); }
	Tween& TintTo(Color color, float seconds);
	Tween& FadeTo(float alpha, float seconds);
	Tween& FillTo(float amount, float seconds);
	// Hops to a place; from its own place to the same it jumps on the spot.
	Tween& JumpTo(Vec3 place, float height, float seconds, int jumps = 1);
	// Trembles about its place, less and less, and ends where it stood. Two shakes of one object do not add up.
	Tween& Shake(float seconds, int swings, Vec2 strength);
	// Calls once a frame with the eased part of the way, from 0 to 1. The last call has exactly 1.
	Tween& Each(float seconds, std::function<void(float)> call);
	Tween& Wait(float seconds);
	Tween& Then(std::function<void()> call);

	// The last step's ease; OutQuad if nothing is said.
	Tween& Ease(::Ease ease);
	Tween& And();
	// Plays all steps this many times.
	Tween& Repeat(int times);

	bool IsOver() const { return !run; }
	// Leaves everything as it is, and calls nothing.
	void Stop();
	// Stops all tweens of an object.
	static void StopAll(const Object* object);

	auto operator co_await() const
	{
		return Until([tween = *this] { return tween.IsOver(); });
	}

private:
	// Shows a part of a step's way, last with 1.
	using Show = std::function<void(float part)>;
	// `begin` is called when the step's turn comes: it looks where the object stands, and answers with the way from
	// there.
	Tween& Add(float seconds, std::function<Show(Object&)> begin);
	Tween& Change(const char* property, Property::Values to, float seconds);
	TweenRun* Run() const;

	friend class TweenRun;
	Ref<Movement> run;
	// Whose colour, alpha and fill it changes; of whatever the object shows if none.
	Ref<Component> only;
};
