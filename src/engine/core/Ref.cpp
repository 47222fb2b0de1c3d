#include "engine/core/Ref.h"

#include <deque>
#include <vector>

namespace {

// A deque keeps every slot at its address while it grows. Both are never destroyed: references in static variables may
// outlive every other static.
std::deque<Slot>& Slots()
{
	static auto* slots = new std::deque<Slot>;
	return *slots;
}

std::vector<Slot*>& FreeSlots()
{
	static auto* slots = new std::vector<Slot*>;
	return *slots;
}

} // namespace

Managed::Managed()
{
	auto& free = FreeSlots();
	if (free.empty()) {
		slot = &Slots().emplace_back();
	} else {
		slot = free.back();
		free.pop_back();
	}
	slot->thing = this;
}

Managed::~Managed()
{
	slot->thing = nullptr;
	slot->life++;
	FreeSlots().push_back(slot);
}
