#pragma once

// One game, on however many computers. Games are joined, and none gives way.
//
// An account's place in the cloud has a page for every run of the game on every computer. Only that run writes there:
// for every amount, how much it has added, less what was spent. Each computer's last page also says what it knows of
// the game. The game is what all pages say together; the table in Profile.cpp says how for each value.
//
// A page may be written late, twice or not at all. It counts its changes, and of two readings the one that counts more
// is right. Each computer remembers all pages, and brings back what the cloud has lost. So a home may be killed, copied
// or brought back from a backup: nobody goes on with a page that somebody else may have, too.
//
// The game from before there were pages is one page, too. Every computer that had it and the copy in the cloud may know
// it differently: that of the highest level is right.
//
// What an account gets once, such as a basket of the shop, counts once, though two computers may have given it while
// they were apart (Player::GiveOnce).

#include "data/save/SavedGame.h"

#include <cstdint>
#include <map>

// What a run has added of each amount, by key; beside them "changes" and "seen": those of all pages that it knew. A key
// "<gift>|<key>" is an amount that came with a gift of which an account has only one.
using Added = std::map<std::string, std::int64_t>;

struct Page
{
	Added added;
	std::optional<SavedGame> game; // what the computer knows; in the cloud only
	bool isCopy = false;           // from before there were pages
};

struct Pages
{
	std::map<std::string, Page> all; // by "<home>-<run>"

	// Reads what stands at an account's place in the cloud, or at its places. Throws an error that says what is wrong.
	static Pages Read(std::string_view node);
	// What every new player begins with. It is on no page, so it counts once.
	static Added FirstStock();
	// A new run begins its page before anything changes.
	static void Begin();
};
