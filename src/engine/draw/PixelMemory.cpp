#include "engine/draw/PixelMemory.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <iterator>
#include <malloc.h>
#include <map>
#include <mutex>
#include <new>
#include <sys/mman.h>
#include <thread>

namespace {

constexpr std::size_t Megabyte = 1 << 20;
constexpr std::size_t Stock = 128 * Megabyte;
constexpr std::size_t HeapStock = 16 * Megabyte;
// Addresses cost nothing, only what is written does.
constexpr std::size_t Room = 65536 * Megabyte;
#ifdef __SANITIZE_ADDRESS__
constexpr std::size_t Large = SIZE_MAX; // else nobody would notice who writes beside a picture
#else
constexpr std::size_t Large = 16 * 1024;
#endif

class Reserve
{
public:
	static Reserve& Get()
	{
		static auto& reserve = *new Reserve;
		return reserve;
	}

	// The first gap that is large enough, so that the same memory is used again and again. None if there is none.
	void* Take(std::size_t bytes)
	{
		const std::lock_guard lock(mutex);
		const auto gap = std::ranges::find_if(gaps, [&](const auto& found) { return found.second >= bytes; });
		if (gap == gaps.end())
			return nullptr;
		const auto [start, size] = *gap;
		gaps.erase(gap);
		if (size > bytes)
			gaps.emplace(start + bytes, size - bytes);
		return start;
	}

	bool Owns(const void* memory) const { return room && memory >= room && memory < room + Room; }

	void GiveBack(void* memory, std::size_t bytes)
	{
		const std::lock_guard lock(mutex);
		const auto gap = gaps.emplace(static_cast<char*>(memory), bytes).first;
		if (const auto next = std::next(gap); next != gaps.end() && gap->first + gap->second == next->first) {
			gap->second += next->second;
			gaps.erase(next);
		}
		if (gap == gaps.begin())
			return;
		if (const auto last = std::prev(gap); last->first + last->second == gap->first) {
			last->second += gap->second;
			gaps.erase(gap);
		}
	}

	// Part by part, so that nobody waits long who wants memory meanwhile.
	void Fetch() const
	{
		constexpr std::size_t part = 2 * Megabyte;
		for (std::size_t from = 0; room && from < Stock; from += part)
			madvise(room + from, part, MADV_POPULATE_WRITE);
	}

private:
	Reserve()
	{
		void* const all =
		    mmap(nullptr, Room, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0);
		if (all == MAP_FAILED)
			return;
		madvise(all, Room, MADV_HUGEPAGE);
		madvise(all, Room, MADV_WIPEONFORK);
		room = static_cast<char*>(all);
		gaps.emplace(room, Room);
	}

	char* room = nullptr;
	std::mutex mutex;
	std::map<char*, std::size_t> gaps; // where each begins, and how long it is
};

std::size_t WholeLines(std::size_t bytes)
{
	constexpr std::size_t line = 64; // of the processor's cache
	return (bytes + line - 1) / line * line;
}

} // namespace

void* PixelMemory::Take(std::size_t bytes)
{
	void* const memory = bytes < Large ? nullptr : Reserve::Get().Take(WholeLines(bytes));
	return memory ? memory : ::operator new(bytes);
}

void PixelMemory::GiveBack(void* memory, std::size_t bytes)
{
	if (bytes >= Large && Reserve::Get().Owns(memory))
		Reserve::Get().GiveBack(memory, WholeLines(bytes));
	else
		::operator delete(memory);
}

void PixelMemory::TakeStock()
{
	// What the heap has, it keeps.
	mallopt(M_MMAP_THRESHOLD, 32 * Megabyte);
	mallopt(M_TRIM_THRESHOLD, 1024 * Megabyte);
	void* const heap = std::malloc(HeapStock);
	std::thread([heap] {
		// Nobody reads it, so the compiler would leave out plain writes.
		for (std::size_t i = 0; i < HeapStock; i += 4096)
			static_cast<volatile char*>(heap)[i] = 0;
		std::free(heap);
		Reserve::Get().Fetch();
	}).detach();
}
