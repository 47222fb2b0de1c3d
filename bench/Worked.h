#pragma once

// Measures by the time that this thread has worked, so that other programs do not count.

#include <ctime>

inline double WorkedSeconds()
{
	timespec time;
	clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
	return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}
