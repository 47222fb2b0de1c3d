#include "engine/core/Routine.h"

#include "engine/core/Component.h"
#include "engine/core/World.h"

Waiting::Waiting(Component* owner, std::string name, bool endsWhenHidden)
    : owner(owner), name(std::move(name)), endsWhenHidden(endsWhenHidden)
{
	owner->waiting.push_back(this);
}

Waiting::~Waiting()
{
	std::erase(owner->waiting, this);
}

Routine::Inner Routine::operator co_await() &&
{
	return {std::move(*this)};
}

Routine::Handle Routine::Inner::await_suspend(Handle outer)
{
	promise_type& inner = routine.body.promise();
	inner.run = outer.promise().run;
	inner.outer = outer;
	inner.run->leaf = routine.body;
	return routine.body;
}

std::coroutine_handle<> Routine::promise_type::End::await_suspend(Handle ended) const noexcept
{
	RoutineRun* run = ended.promise().run;
	const Handle outer = ended.promise().outer;
	run->leaf = outer;
	if (outer && outer.promise().CanGoOn())
		return outer;
	// All is done, unless the outer one's object has gone.
	if (outer)
		run->stopped = true;
	return std::noop_coroutine();
}

RoutineRun::RoutineRun(Component* owner, Routine routine, std::string name)
    : Waiting(owner, std::move(name), true), routine(std::move(routine)), leaf(this->routine.body)
{
	leaf.promise().run = this;
}

void RoutineRun::Step()
{
	if (!leaf.promise().CanGoOn()) {
		Finish();
		return;
	}
	stepping = true;
	leaf.resume();
	stepping = false;
	if (stopped || !leaf)
		Finish();
}

void RoutineRun::Due()
{
	// Not where the test's own object has gone: there the next step ends the routine.
	if (test && leaf.promise().CanGoOn()) {
		try {
			if (!test()) {
				World::Current().WaitFrame(this);
				return;
			}
		} catch (...) {
			World::LogError(owner->object, "a routine's test");
			Finish();
			return;
		}
	}
	test = nullptr;
	Step();
}

void RoutineRun::Stop()
{
	stopped = true;
	if (!stepping) // else the step that is being executed runs on to its next wait
		Finish();
}

void RoutineRun::Finish()
{
	if (routine.body.promise().error) {
		World::Guard(owner->object, name.empty() ? "a routine" : name.c_str(),
		    [this] { std::rethrow_exception(routine.body.promise().error); });
	}
	const std::vector<Ref<RoutineRun>> waitingForThis = std::move(followers);
	const bool cutShort = stopped;
	delete this;
	for (const Ref<RoutineRun>& follower : waitingForThis) {
		if (!follower)
			continue;
		// Whatever ended this one may be about to end those that wait for it, too.
		if (cutShort)
			World::Current().WaitFrame(follower);
		else
			follower->Step();
	}
}

void NextFrame::await_suspend(Routine::Handle waiting) const
{
	World::Current().WaitFrame(waiting.promise().run);
}

void Seconds::await_suspend(Routine::Handle waiting) const
{
	World::Current().WaitSeconds(waiting.promise().run, seconds);
}

void NextFixedStep::await_suspend(Routine::Handle waiting) const
{
	World::Current().WaitFixedStep(waiting.promise().run);
}

void EndOfFrame::await_suspend(Routine::Handle waiting) const
{
	World::Current().WaitEndOfFrame(waiting.promise().run);
}
