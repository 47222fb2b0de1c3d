#include "engine/core/Heap.h"

#include <cstdint>
#include <cstdlib>
#include <thread>
#ifdef __GLIBC__
#include <malloc.h>
#include <sys/mman.h>
#endif

void Heap::TakeStock()
{
#ifdef __GLIBC__
	constexpr int megabyte = 1 << 20;
	// What is larger than this would be given back when it is freed.
	mallopt(M_MMAP_THRESHOLD, 32 * megabyte);
	mallopt(M_TRIM_THRESHOLD, 1024 * megabyte);
	constexpr std::size_t half = 31 * megabyte;
	void* const first = std::malloc(half);
	void* const second = std::malloc(half);
	std::thread([first, second] {
		for (void* part : {first, second}) {
			void* const page = reinterpret_cast<void*>((reinterpret_cast<std::uintptr_t>(part) + 4095) & ~4095ul);
			madvise(page, half - 4096, MADV_HUGEPAGE);
			// Nobody reads it, so the compiler would leave out plain writes.
			for (std::size_t i = 0; i < half; i += 4096)
				static_cast<volatile char*>(part)[i] = 0;
			std::free(part);
		}
	}).detach();
#endif
}
