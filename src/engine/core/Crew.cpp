#include "engine/core/Crew.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

struct Crew::Queue
{
	std::mutex lock;
	std::condition_variable filled;
	std::deque<std::function<void()>> works;

	[[noreturn]] void Serve()
	{
		while (true) {
			std::unique_lock guard(lock);
			filled.wait(guard, [&] { return !works.empty(); });
			const auto work = std::move(works.front());
			works.pop_front();
			guard.unlock();
			work();
		}
	}
};

Crew::Crew(int threads) : queue(*new Queue)
{
	for (int i = 0; i < threads; ++i)
		std::thread([&served = queue] { served.Serve(); }).detach();
}

void Crew::Add(std::function<void()> work)
{
	{
		const std::scoped_lock guard(queue.lock);
		queue.works.push_back(std::move(work));
	}
	queue.filled.notify_one();
}

#ifdef __SANITIZE_THREAD__
// Pictures share what SDL knows about their formats, under a lock of its own that the thread sanitizer does not see.
extern "C" const char* __tsan_default_suppressions()
{
	return "race:libSDL2-2.0.so\nrace:Picture::Load";
}
#endif
