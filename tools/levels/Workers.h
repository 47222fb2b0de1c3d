#pragma once

// Spreads jobs over the cores. There is one World in a process, so every job runs in a process of its own: what it
// gives back does not depend on which jobs ran before it, and one that crashes takes no other with it.

#include <functional>
#include <optional>
#include <string>

struct Workers
{
	int count = 0; // 0 = one for each core

	// Runs job(0) to job(jobs - 1). `done` is called in this process, in the order of the jobs; the answer of a job
	// that died is none.
	void Run(int jobs, const std::function<std::string(int)>& job,
	    const std::function<void(int, std::optional<std::string>)>& done) const;
};
