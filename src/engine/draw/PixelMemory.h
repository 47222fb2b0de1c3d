#pragma once

// Where the pixels of large pictures lie. Memory that the system hands out for the first time can cost more than all
// that is painted into it. So what one picture gives back is kept for the next, and a game that is watched takes a
// stock while it starts. A copy of the process finds all pixels black, and is made in a fraction of the time.

#include <cstddef>
#include <memory>

namespace PixelMemory {

void* Take(std::size_t bytes);
void GiveBack(void* memory, std::size_t bytes);

// For a vector. New elements are left as the memory was: each will be written anyway, and large pictures are made while
// the game runs.
template <class T>
struct Allocator : std::allocator<T>
{
	T* allocate(std::size_t count) { return static_cast<T*>(Take(count * sizeof(T))); }
	void deallocate(T* memory, std::size_t count) { GiveBack(memory, count * sizeof(T)); }
	void construct(T* element) { ::new (element) T; }
	void construct(T* element, T value) { ::new (element) T(value); }
};

// Returns at once; another thread fetches the stock, and some for the heap, too.
void TakeStock();

} // namespace PixelMemory
