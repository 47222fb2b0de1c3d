#include "engine/core/Crew.h"

static bool isAbandoned = false;

void Crew::Abandon()
{
	isAbandoned = true;
}

void Crew::Add(std::function<void()> work)
{
	if (isAbandoned)
		return;
	{
		const std::scoped_lock guard(lock);
		works.push_back(std::move(work));
	}
	filled.notify_one();
	while (threads.size() < size)
		threads.emplace_back([this](const std::stop_token& end) { Serve(end); });
}

void Crew::Serve(const std::stop_token& end)
{
	std::unique_lock guard(lock);
	while (filled.wait(guard, end, [&] { return !works.empty(); })) {
		const auto work = std::move(works.front());
		works.pop_front();
		guard.unlock();
		work();
		guard.lock();
	}
}

#ifdef __SANITIZE_THREAD__
// Pictures share what SDL knows about their formats, under a lock of its own that the thread sanitizer does not see.
extern "C" const char* __tsan_default_suppressions()
{
	return "race:libSDL2-2.0.so\nrace:Picture::Load";
}
#endif
