/*
 * Moves an object by setting its position anew each frame: constant speed times the time passed,
 * plus a height read from a list of keys. The createMove functions find or add the component and
 * pass on to the initMove ones, which differ only in the keys they give to Begin. From then on
 * Update drives the move, fires the signals and ends it.
 */
#include "app/testers/samples/Move2D.h"

#include "engine/core/World.h"

#include <algorithm>
#include <utility>

static const auto move2DDescription = Describe<Move2D>("Move2D");

Move2D& Move2D::createMove(Object& object)
{
	auto* own = object.Get<Move2D>();
	return own ? *own : *object.Add<Move2D>();
}

Move2D& Move2D::createMove_Line(Object& object, Vec3 end, float time)
{
	return createMove(object).initMove_Line(end, time);
}

Move2D& Move2D::createMove_CurveUp(Object& object, Vec3 end, float time, float height, Steepness steepness)
{
	return createMove(object).initMove_CurveUp(end, time, height, steepness);
}

Move2D& Move2D::createMove_CurveUpDown(Object& object, Vec3 end, float time, float height, Steepness steepness)
{
	return createMove(object).initMove_CurveUpDown(end, time, height, steepness);
}

Move2D& Move2D::createMove_Bounce3(Object& object, Vec3 end, float time, float height, Steepness steepness)
{
	return createMove(object).initMove_Bounce3(end, time, height, steepness);
}

Move2D& Move2D::initMove_Line(Vec3 end, float time)
{
	return Begin(end, time, {});
}

Move2D& Move2D::initMove_CurveUp(Vec3 end, float time, float height, Steepness steepness)
{
	// The last key stands at full height with slope 0, so the object levels out above the end
	// point and does not come down.
	const float slope = steepness.value_or(height * 0.5f);
	return Begin(end, time, {{0, 0, 0, slope}, {time, height}});
}

Move2D& Move2D::initMove_CurveUpDown(Vec3 end, float time, float height, Steepness steepness)
{
	// Height 2 gives a slope of 1, height 5 gives 2.5 + 1 = 3.5.
	const float usual = height >= 3 ? 2.5f + (height - 3) * 0.5f : height * 0.5f;
	const float slope = steepness.value_or(usual);
	return Begin(end, time, {{0, 0, 0, slope}, {time / 2, height}, {time, 0, -slope}});
}

Move2D& Move2D::initMove_Bounce3(Vec3 end, float time, float height, Steepness steepness)
{
	const float slope = steepness.value_or(height);
	// For height 3 the hops reach 3, 1 and 0.5, at 35, 80 and 95 percent of the time, and touch
	// the line at 70, 90 and 100. A landing key has two slopes, down on arrival and up on leaving,
	// which makes the sharp bounce.
	return Begin(end, time,
	    {{0, 0, 0, slope}, {0.35f * time, height}, {0.7f * time, 0, -slope, slope}, {0.8f * time, height / 3},
	        {0.9f * time, 0, -slope, slope}, {0.95f * time, height / 6}, {time, 0, -slope}});
}

Move2D& Move2D::Begin(Vec3 end, float time, std::vector<Key> keys)
{
	anmc = std::move(keys);
	moveEndPosition = end.Flat();
	moveTime = time;
	timeDelta = 0;
	// A time of zero or less would divide by zero; the speed is then zero.
	speed = time > 0 ? end * (1 / time) : Vec3();
	isMoveRuning = true;
	return *this;
}

// From key to key leads a smooth curve that leaves and arrives with their slopes.
float Move2D::HeightAt(float time) const
{
	// Also keeps std::prev below within the list: the first key lies at time 0, so any later time
	// finds a key after it.
	if (anmc.empty() || time <= 0)
		return 0;
	const auto to = std::ranges::find_if(anmc, [time](const Key& key) { return key.time >= time; });
	if (to == anmc.end())
		return anmc.back().height;
	const Key& from = *std::prev(to);
	// In an up-and-down hop of height 2 over 2 seconds, time 0.5 lies halfway to the key at 1.
	// With a first slope of 1 that makes 0.25 * 0.5 + 0.25 * 4 = 1.125.
	const float span = to->time - from.time, t = (time - from.time) / span, rest = 1 - t;
	return rest * rest * ((1 + 2 * t) * from.height + t * span * from.slopeOut) +
	    t * t * ((1 + 2 * rest) * to->height - rest * span * to->slopeIn);
}

void Move2D::Update()
{
	if (!isMoveRuning)
		return;
	object->position = speed * timeDelta + Vec3(0, HeightAt(timeDelta));
	RunTime.Fire(timeDelta);
	timeDelta += Time::Delta();
	if (timeDelta <= moveTime)
		return;
	RunTime.Fire(timeDelta);
	// Whoever is told may begin the next move.
	const Signal over = OverMove;
	// Must come before the copy fires, or it would wipe out the move and the listeners that a
	// listener has just set up.
	StopMove2D();
	over.Fire();
}

// A component stays as long as its object does, so this one is left as if it were new.
void Move2D::StopMove2D()
{
	// Fires nothing, so a move stopped from outside never tells OverMove.
	isMoveRuning = false;
	RunTime = OverMove = {};
}
