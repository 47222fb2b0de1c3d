/*
 * Takes a component through its life and its waits. Wake and Sleep switch `on`, join or leave the
 * World and call the steps through World::Guard. Routines and delayed calls share one waiting list
 * and are told apart by endsWhenHidden.
 */
#include "engine/core/Component.h"

#include "engine/core/Log.h"
#include "engine/core/World.h"

namespace {

class DelayedCall final : public Waiting
{
public:
	DelayedCall(Component* owner, std::string name, std::function<void()> call, float interval)
	    : Waiting(owner, std::move(name), false), call(std::move(call)), interval(interval)
	{}

	void Due() override
	{
		const Object* object = owner->object;
		const std::string what = name.empty() ? "a delayed call" : name;
		// A copy, because this object is deleted before a single call runs, and a repeated call
		// may delete it while running.
		const std::function<void()> due = call;
		// First, since the call may stop this one.
		if (interval > 0)
			World::Current().WaitSeconds(this, interval);
		else
			delete this;
		World::Guard(object, what.c_str(), due);
	}

	void Stop() override { delete this; }

private:
	std::function<void()> call;
	float interval;
};

} // namespace

Component::~Component()
{
	// Somebody's OnDestroy may have shown it again.
	if (on)
		World::Current().Leave(*this);
	// Each one takes itself out of the list.
	while (!waiting.empty())
		delete waiting.back();
}

void Component::Wake()
{
	if (on)
		return;
	on = true;
	World& world = World::Current();
	world.Join(*this);
	// Awake may delete this component; the Ref tells so without touching a member.
	const Ref<Component> self = this;
	if (!awake) {
		awake = true;
		World::Guard(object, "Awake", [this] { Awake(); });
	}
	// It may have hidden or removed itself.
	if (!self || !on)
		return;
	if (!started)
		world.unstarted.push_back(this);
	World::Guard(object, "OnEnable", [this] { OnEnable(); });
}

void Component::Sleep()
{
	if (!on)
		return;
	// Set before anything else runs, so that a Sleep called from within returns at once.
	on = false;
	World::Current().Leave(*this);
	const Ref<Component> self = this;
	StopRoutines();
	if (self)
		World::Guard(object, "OnDisable", [this] { OnDisable(); });
}

Running Component::Run(Routine routine, std::string name)
{
	if (!IsShown()) {
		Log::Warning("A routine was started on " + object->Path() + ", which is not shown");
		return {};
	}
	auto* run = new RoutineRun(this, std::move(routine), std::move(name));
	const Running running(run);
	run->Step();
	return running;
}

void Component::Stop(bool routines, std::string_view name)
{
	// Gathered first, since stopping one changes the waiting list. Those that end meanwhile read
	// as null below and are passed over.
	std::vector<Ref<Waiting>> meant;
	for (Waiting* one : waiting)
		if (one->endsWhenHidden == routines && (name.empty() || one->name == name))
			meant.emplace_back(one);
	// The latest first. Ending one may end or start others.
	for (auto one = meant.rbegin(); one != meant.rend(); ++one)
		if (*one)
			(*one)->Stop();
}

void Component::StopRoutines()
{
	Stop(true);
}

void Component::After(float seconds, std::function<void()> call, std::string name)
{
	// With an interval of 0 the call comes once and is then deleted.
	Every(seconds, 0, std::move(call), std::move(name));
}

void Component::Every(float first, float interval, std::function<void()> call, std::string name)
{
	World::Current().WaitSeconds(new DelayedCall(this, std::move(name), std::move(call), interval), first);
}

void Component::CancelCalls(std::string_view name)
{
	Stop(false, name);
}
