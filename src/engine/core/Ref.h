#pragma once

// A reference between things that can die: an object, a component. It reads as none once its target has been removed,
// or has been taken from a pool for another life. Keep a Ref in every field; use plain pointers only inside one call.

#include <cstddef>
#include <cstdint>
#include <utility>

class Managed;

// Where a managed thing is looked up. Slots are never freed, only reused with the next life number.
struct Slot
{
	Managed* thing = nullptr;
	std::uint32_t life = 0;
};

// The base of everything that a Ref can point to.
class Managed
{
public:
	Managed();
	virtual ~Managed();
	Managed(const Managed&) = delete;
	Managed& operator=(const Managed&) = delete;

	// Ends all references to the present life. For things that a pool hands out again.
	void BeginNewLife() { ++slot->life; }

private:
	template <class T>
	friend class Ref;
	Slot* slot;
};

template <class T>
class Ref
{
public:
	Ref() = default;
	Ref(std::nullptr_t) {}
	Ref(T* thing) : slot(thing ? thing->slot : nullptr), life(slot ? slot->life : 0) {}
	template <class Derived>
	requires std::is_convertible_v<Derived*, T*> Ref(const Ref<Derived>& other) : Ref(static_cast<T*>(other.Get())) {}

	T* Get() const { return slot && slot->life == life ? static_cast<T*>(slot->thing) : nullptr; }
	T* operator->() const { return Get(); }
	T& operator*() const { return *Get(); }
	operator T*() const { return Get(); }

private:
	Slot* slot = nullptr;
	std::uint32_t life = 0;
};
