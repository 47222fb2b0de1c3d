/*
 * Makes glibc keep freed memory, then fetches and frees one large block, so later allocations find
 * its pages ready.
 */
#include "engine/core/Heap.h"

#include <climits>
#include <cstdlib>
#include <cstring>
#include <thread>
#ifdef __GLIBC__
#include <malloc.h>
#endif

void Heap::TakeStock()
{
#ifdef __GLIBC__
	constexpr std::size_t stock = 48 << 20;
	// Nothing is given back when it is freed.
	mallopt(M_MMAP_MAX, 0);
	mallopt(M_TRIM_THRESHOLD, INT_MAX);
	std::thread([memory = std::malloc(stock)] {
		// Writing is what makes the system supply the pages; a plain memset before free could be
		// optimised away.
		explicit_bzero(memory, stock);
		std::free(memory);
	}).detach();
#endif
}
