#include "platform/Answers.h"

#include "engine/core/Log.h"

#include <exception>

void Answers::Post(Call call, int frames)
{
	std::lock_guard lock(mutex);
	waiting.push_back({frames, std::move(call)});
}

void Answers::Run()
{
	std::vector<Call> due;
	{
		std::lock_guard lock(mutex);
		std::vector<Waiting> later;
		for (Waiting& one : waiting) {
			if (--one.frames <= 0)
				due.push_back(std::move(one.call));
			else
				later.push_back(std::move(one));
		}
		waiting = std::move(later);
	}
	// Outside the lock: an answer usually asks the next question.
	for (Call& call : due) {
		try {
			call();
		} catch (const std::exception& error) {
			Log::Error(std::string("An answer could not be handled: ") + error.what());
		}
	}
}

Reactions::Step Reactions::Take()
{
	if (next.empty())
		return usual;
	Step step = next.front();
	next.erase(next.begin());
	return step;
}
