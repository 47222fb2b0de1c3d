/*
 * Collects calls under a lock and counts their frames down once in each Run; those that are due
 * run in the order in which they were posted.
 */
#include "platform/Answers.h"

#include "engine/core/World.h"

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
			// Counts first, so 0 and 1 both mean the next Run, and 3 the third.
			if (--one.frames <= 0)
				due.push_back(std::move(one.call));
			else
				later.push_back(std::move(one));
		}
		waiting = std::move(later);
	}
	// Outside the lock: an answer usually asks the next question.
	for (const Call& call : due)
		World::Guard(nullptr, "an answer", call);
}

Reactions::Step Reactions::Take()
{
	if (next.empty())
		return usual;
	Step step = next.front();
	next.erase(next.begin());
	return step;
}
