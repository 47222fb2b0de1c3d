#pragma once

// One game, on however many computers. Games are joined, and none gives way.
//
// An account's place in the cloud has a page for every computer that ever took part, and only that computer writes
// there: what it knows of the game and, for every amount, how much it has added in all, less what was spent on it. The
// game is what all pages say together; the table in Profile.cpp says how for each value.
//
// A page holds totals, never differences, so it may be written late, twice or not at all. It counts its changes. Of two
// readings the one that counts more is right, also for a computer whose own disk has missed the last ones. Each
// remembers the pages of all others, and brings back what the cloud has lost. A copied home begins a page of its own.

#include "data/save/SavedGame.h"

#include <cstdint>
#include <map>

// What a computer has added of each amount, by key; beside them "changes" and, in the cloud, "seen": those of all pages
// that it knew.
using Added = std::map<std::string, std::int64_t>;

struct Page
{
	Added added;
	std::optional<SavedGame> game; // what the computer knows; in the cloud only
};

struct Pages
{
	std::map<std::string, Page> all; // by the computer
	// A copy that was written before there were pages stands in for the page of a computer that is gone.
	bool areFromCopy = false;

	// Reads what stands at an account's place in the cloud. Throws an error that says what is wrong with it.
	static Pages Read(std::string_view node);
	// What every new player begins with. It is on no page, so it counts once.
	static Added FirstStock();
	// A home folder that finds itself elsewhere is a copy. It begins a page of its own before anything changes there.
	static void LeaveCopied();
};
