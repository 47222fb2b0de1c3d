#pragma once

// Work that spans frames, written from top to bottom like the sentence that describes it:
//
//	Routine ThunderCloud::Strike(Cell target)
//	{
//		co_await Seconds(0.4f);
//		ShowFlash(target);
//		co_await Until([this] { return board->IsLanded; });
//		co_await Fade();
//	}
//
// A routine does nothing until a component runs it: `Run(Strike(cell))`. It then runs at once up to its first wait, and
// ends when that component's object is hidden or removed; a step that is being executed goes on to its next wait. It
// also ends when the object whose code it is has been removed. Parameters are taken by value, except the object itself;
// a lambda with captures is not a coroutine.

#include "engine/core/Ref.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

class Component;
class RoutineRun;

class [[nodiscard]] Routine
{
public:
	struct promise_type;
	using Handle = std::coroutine_handle<promise_type>;

	Routine() = default;
	explicit Routine(Handle body) : body(body) {}
	Routine(Routine&& other) noexcept : body(std::exchange(other.body, {})) {}
	Routine& operator=(Routine&& other) noexcept
	{
		std::swap(body, other.body);
		return *this;
	}
	~Routine()
	{
		if (body)
			body.destroy();
	}

	// Waiting for another routine's end: it belongs to the same run.
	struct Inner;
	Inner operator co_await() &&;

private:
	friend class RoutineRun;
	Handle body;
};

struct Routine::promise_type
{
	RoutineRun* run = nullptr;
	Handle outer; // which waits for this one's end
	// The object whose member function this is, if it is one.
	std::optional<Ref<const Managed>> code;
	std::exception_ptr error;

	promise_type() = default;
	// The compiler offers the parameters of the coroutine, a member function's own object first.
	template <class Self, class... Rest>
	explicit promise_type(Self&& self, Rest&&...)
	{
		RememberCode(&self);
	}
	// An overload, since g++ 12 gives the object a type here that the type traits do not see through.
	void RememberCode(const Managed* self) { code = self; }
	void RememberCode(const void*) {}
	bool CanGoOn() const { return !code || *code; }

	struct End : std::suspend_always
	{
		std::coroutine_handle<> await_suspend(Handle ended) const noexcept;
	};

	Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
	std::suspend_always initial_suspend() const noexcept { return {}; }
	End final_suspend() const noexcept { return {}; }
	void return_void() const {}
	void unhandled_exception() { error = std::current_exception(); }
};

struct Routine::Inner
{
	Routine routine;
	bool await_ready() const { return !routine.body; }
	Handle await_suspend(Handle outer);
	void await_resume() const
	{
		if (routine.body && routine.body.promise().error)
			std::rethrow_exception(routine.body.promise().error);
	}
};

// Something that a component has left to be done later: a running routine or a delayed call. All of them wait in one
// queue of the world.
class Waiting : public Managed
{
public:
	Waiting(Component* owner, std::string name, bool endsWhenHidden);
	~Waiting() override;
	// The wait is over. May delete this.
	virtual void Due() = 0;
	virtual void Stop() = 0;

	Component* const owner;
	const std::string name;
	const bool endsWhenHidden;
};

// A routine on its way, with the inner routines that it waits for.
class RoutineRun final : public Waiting
{
public:
	RoutineRun(Component* owner, Routine routine, std::string name);
	void Step();
	void Due() override;
	void Stop() override;

	// Looked at once a frame; the routine goes on when it holds.
	std::function<bool()> test;
	std::vector<Ref<RoutineRun>> followers;

private:
	friend struct Routine::promise_type::End;
	friend struct Routine::Inner;
	void Finish();
	Routine routine;
	Routine::Handle leaf; // the innermost, which goes on next
	bool stepping = false;
	bool stopped = false;
};

// What `Run` gives back: whether that routine is still on its way, and a way to end it or to wait for its end.
class Running
{
public:
	Running() = default;
	explicit Running(RoutineRun* run) : run(run) {}
	bool IsOver() const { return !run; }
	void Stop()
	{
		if (run)
			run->Stop();
	}

	bool await_ready() const { return IsOver(); }
	void await_suspend(Routine::Handle waiting) const { run->followers.emplace_back(waiting.promise().run); }
	void await_resume() const {}

private:
	Ref<RoutineRun> run;
};

// What a routine can wait for.

struct NextFrame : std::suspend_always
{
	void await_suspend(Routine::Handle waiting) const;
};

// Scaled game time. 0 is one frame.
struct Seconds : std::suspend_always
{
	explicit Seconds(float seconds) : seconds(seconds) {}
	void await_suspend(Routine::Handle waiting) const;
	float seconds;
};

struct NextFixedStep : std::suspend_always
{
	void await_suspend(Routine::Handle waiting) const;
};

// After drawing. Asked for in that phase, it means the next frame's end.
struct EndOfFrame : std::suspend_always
{
	void await_suspend(Routine::Handle waiting) const;
};

// Goes on at once if the test holds already; else it is looked at once a frame.
template <class Test>
class Until
{
	static_assert(std::is_trivially_destructible_v<Test>,
	    "capture numbers, pointers and Refs only: g++ 12 destroys other captures of a co_await twice");

public:
	explicit Until(Test test) : test(std::move(test)) {}
	bool await_ready() { return test(); }
	void await_suspend(Routine::Handle waiting)
	{
		waiting.promise().run->test = [this] { return static_cast<bool>(test()); };
		NextFrame().await_suspend(waiting);
	}
	void await_resume() const {}

private:
	Test test;
};
