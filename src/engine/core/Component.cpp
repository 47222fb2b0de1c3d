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
		const Ref<DelayedCall> self = this;
		calling = true;
		World::Guard(owner->object, name.empty() ? "a delayed call" : name.c_str(), call);
		if (!self)
			return;
		calling = false;
		if (interval > 0 && !stopped)
			World::Current().WaitSeconds(this, interval);
		else
			delete this;
	}

	void Stop() override
	{
		if (calling)
			stopped = true;
		else
			delete this;
	}

private:
	std::function<void()> call;
	float interval;
	bool calling = false;
	bool stopped = false;
};

} // namespace

Component::~Component()
{
	// Each one takes itself out of the list.
	while (waiting)
		delete waiting; // NOLINT(clang-analyzer-cplusplus.NewDelete)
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

void Component::StopWaiting(bool removed)
{
	// Ending one may end or start others, so begin anew after each.
	for (bool again = true; again;) {
		again = false;
		for (Waiting* at = waiting; at; at = at->next) {
			if (at->endsWhenHidden || removed) {
				const Ref<Waiting> ended = at;
				at->Stop();
				if (!ended) {
					again = true;
					break;
				}
			}
		}
	}
}

void Component::StopRoutines()
{
	StopWaiting(false);
}

void Component::StopRoutines(std::string_view name)
{
	std::vector<Ref<Waiting>> named;
	for (Waiting* at = waiting; at; at = at->next)
		if (at->endsWhenHidden && at->name == name)
			named.emplace_back(at);
	for (const Ref<Waiting>& one : named)
		if (one)
			one->Stop();
}

void Component::After(float seconds, std::function<void()> call, std::string name)
{
	World::Current().WaitSeconds(new DelayedCall(this, std::move(name), std::move(call), 0), seconds);
}

void Component::Every(float first, float interval, std::function<void()> call, std::string name)
{
	World::Current().WaitSeconds(new DelayedCall(this, std::move(name), std::move(call), interval), first);
}

void Component::CancelCalls(std::string_view name)
{
	std::vector<Ref<Waiting>> named;
	for (Waiting* at = waiting; at; at = at->next)
		if (!at->endsWhenHidden && at->name == name)
			named.emplace_back(at);
	for (const Ref<Waiting>& one : named)
		if (one)
			one->Stop();
}
