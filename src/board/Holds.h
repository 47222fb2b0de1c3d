#pragma once

// Whatever is under way and may still change the board or the goals takes a hold: butterflies, energy balls, birds,
// icons on their way to a counter. While there is one, the level is not lost and no piece is dealt anew.
//
//	Hold hold = board->holds.Take("butterfly", 3);     // seconds: a flight that never ends stops counting by itself
//
// A hold ends with its variable, so keep it in the routine or the component that does the work; every way out lets go.

#include "engine/core/Ref.h"

#include <utility>
#include <vector>

class Holds;

class Hold
{
public:
	Hold() = default;
	Hold(Hold&& other) noexcept : holds(std::exchange(other.holds, nullptr)), number(other.number) {}
	Hold& operator=(Hold&& other) noexcept
	{
		std::swap(holds, other.holds);
		std::swap(number, other.number);
		return *this;
	}
	~Hold() { Release(); }
	void Release();

private:
	friend class Holds;
	Ref<Holds> holds;
	unsigned number = 0;
};

class Holds : public Managed
{
public:
	// For what first waits until the board rests, as long as that may take.
	static constexpr float UntilRest = 60;

	// `what` is for people who wonder why a board waits; it must be a literal.
	Hold Take(const char* what, float seconds);
	// Holds on its own for exactly that long: for flights that only the eye needs.
	void TakeFor(const char* what, float seconds);
	// What still holds, or null.
	const char* First();
	bool Any() { return First() != nullptr; }

private:
	friend class Hold;
	struct Entry
	{
		unsigned number;
		const char* what;
		float until;
	};
	std::vector<Entry> entries;
	unsigned nextNumber = 1;
};
