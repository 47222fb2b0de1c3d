#pragma once

// Outside services answer whenever they like, often from a thread of their own. The game only ever runs on one thread,
// so every answer waits here until the frame takes it out. A stand-in also says here how many frames it takes to
// answer.

#include <functional>
#include <mutex>
#include <vector>

class Answers
{
public:
	using Call = std::function<void()>;

	// From any thread. The call runs in the next frame, or that many frames later.
	void Post(Call call, int frames = 1);

	// Once a frame, on the game's thread. An answer that fails is logged and does not hold up the others.
	void Run();

private:
	struct Waiting
	{
		int frames;
		Call call;
	};
	std::mutex mutex;
	std::vector<Waiting> waiting;
};

// How the stand-in of an outside service reacts. A test lists the reactions in the order in which they will be needed;
// after the last one the usual reaction holds again.
enum class Reaction
{
	Done,
	Failed,
	Cancelled,
	Silent, // no answer ever comes
};

struct Reactions
{
	struct Step
	{
		Reaction reaction = Reaction::Done;
		int frames = 1;
	};
	Step usual;
	std::vector<Step> next;

	Step Take();
};
