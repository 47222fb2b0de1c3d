#pragma once

// The chain of chests that stars open, one after the other. Progress counts from the chest before, so stars beyond one
// chest carry over to the next.

#include "economy/rewards/Award.h"

struct StarAward;

struct StarChests
{
	int have = 0;                    // stars in all
	int base = 0;                    // those that the last chest asked for
	const StarAward* next = nullptr; // none behind the last one

	static StarChests Load();

	int Span() const;
	int Counted() const { return std::min(have - base, Span()); }
	bool CanOpen() const { return next && Counted() >= Span(); }
	// Stores the claim and grants what was inside; empty if it cannot be opened.
	Award Open() const;
};

inline Notice<> StarChestOpened;
