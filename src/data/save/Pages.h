#pragma once

// One game, on however many computers. Games are joined, and none gives way.
//
// Each run of the game on each computer has a page: how much it has added of every amount, less what was spent. No
// other run writes there, so a home may be killed, copied or brought back from a backup: nobody goes on with a page
// that somebody else may have, too. A page may be known late, or from another day; of two readings the one that counts
// more changes is right. The amounts of a game are what all its pages come to.
//
// Each computer remembers all pages, and writes them into the account's place in the cloud beside its copy of the game.
// So what one of them has seen is never lost. The table in Profile.cpp says how the copies are joined, value by value.
//
// What an account gets only once, such as a basket of the shop, has a page under its own name. Two computers that have
// given it while they were apart have written the same page (Player::GiveOnce).

#include "data/save/SavedGame.h"
#include "platform/Cloud.h"

#include <cstdint>
#include <map>

using Amounts = std::map<std::string, std::int64_t>; // by the keys of that table

struct Page
{
	std::int64_t changes = 0;
	Amounts added;
	auto operator<=>(const Page&) const = default;
};
using PagesByName = std::map<std::string, Page>; // by the run's number, or the gift's name

// What one computer has written into the cloud.
struct CloudCopy
{
	SavedGame game;
	PagesByName pages;

	// Throws an error that says what is wrong with the text. One without pages is from before there were any, and
	// counts as the page of a computer that is gone.
	static CloudCopy Read(std::string_view text);
	// How much has happened in the game, as far as that computer knows.
	std::int64_t Changes() const;
};

// The pages that this computer knows. It keeps them in the preferences.
class Pages
{
public:
	// A new run of the game begins its page, before anything changes.
	void Begin(const Profile& game);
	void CountChange();
	void Remember(const std::vector<CloudCopy>& copies);
	// Makes the amounts of the game what all pages come to.
	void Settle(Profile& game);

	bool HasGift(const std::string& name) const { return others.contains(name); }
	// What the game has more since the gift goes on the gift's page.
	void AddGift(const std::string& name, const Profile& before, const Profile& after);

	// How much has happened in the game, as far as this computer knows.
	std::int64_t Changes() const;
	// That copy of the game with all pages beside it.
	Cloud::Text Beside(Cloud::Text copy, const Profile& game) const;

private:
	Page Own(const Profile& game) const; // of this run: what the game has more than `began`
	void Store() const;

	PagesByName others; // all but that of this run
	Amounts began;      // the part of the game's amounts that is not from this run
};
