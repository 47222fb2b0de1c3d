#pragma once

// Threads that stand ready to help the main one. Each piece of work is done by the first who comes to it: one of the
// crew, or whoever waits for its result. So nobody ever waits for work that has not begun.
//
// Work may touch copies of its own, what nobody changes before its result has been waited for, and the Log. A Picture
// is such a thing; Ref, Random and Sprite are not: like every object and component they belong to the game's own
// thread.

#include <functional>
#include <future>

class Crew
{
public:
	explicit Crew(int threads);

	template <class Work>
	auto Share(Work work)
	{
		auto result = std::async(std::launch::deferred, std::move(work)).share();
		Add([result] { result.wait(); });
		return result;
	}

private:
	struct Queue;
	void Add(std::function<void()> work);

	// Never freed: its threads wait there until the program ends.
	Queue& queue;
};
