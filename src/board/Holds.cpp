#include "board/Holds.h"

#include "engine/core/World.h"

#include <algorithm>

void Hold::Release()
{
	if (Holds* from = holds)
		std::erase_if(from->entries, [this](const Holds::Entry& entry) { return entry.number == number; });
	holds = nullptr;
}

Hold Holds::Take(const char* what, float seconds)
{
	TakeFor(what, seconds);
	Hold hold;
	hold.holds = this;
	hold.number = entries.back().number;
	return hold;
}

void Holds::TakeFor(const char* what, float seconds)
{
	entries.push_back({nextNumber++, what, Time::Now() + seconds});
}

const char* Holds::First()
{
	if (entries.empty())
		return nullptr;
	const float now = Time::Now();
	std::erase_if(entries, [now](const Entry& entry) { return entry.until < now; });
	return entries.empty() ? nullptr : entries.front().what;
}
