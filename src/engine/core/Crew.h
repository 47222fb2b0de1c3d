#pragma once

// Threads that stand ready to help the main one, from the first work on. Each piece is done by the first who comes to
// it: one of the crew, or whoever waits for its result. So nobody ever waits for work that has not begun.
//
// Work may touch copies of its own, what nobody changes before its result has been waited for, and the Log. A Picture
// is such a thing; Ref, Random and Sprite are not: like every object and component they belong to the game's own
// thread.

#include <condition_variable>
#include <deque>
#include <functional>
#include <future>
#include <mutex>
#include <thread>
#include <vector>

class Crew
{
public:
	explicit Crew(std::size_t size) : size(size) {}
	// In a copy of the process, where nobody of any crew is: whoever waits for a result works for it himself.
	static void Abandon();

	template <class Work>
	auto Share(Work work)
	{
		auto result = std::async(std::launch::deferred, std::move(work)).share();
		Add([result] { result.wait(); });
		return result;
	}

private:
	void Add(std::function<void()> work);
	void Serve(const std::stop_token& end);

	std::size_t size;
	std::mutex lock;
	std::condition_variable_any filled;
	std::deque<std::function<void()>> works;
	// They end with the crew, when all work is done. The last member, since they need the others.
	std::vector<std::jthread> threads;
};
