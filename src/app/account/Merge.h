#pragma once

// A player signs in, and there are two games: the one on this device and the account's own, which is its copy in the
// cloud or was put aside here. One of them wins as a whole. Which one depends on whose game the device holds, on how
// far each has come, and on whether one is the other's continuation.

#include "data/save/SavedGame.h"

#include <map>

struct Merge
{
	enum class Transfer
	{
		Upload,
		Download,
		ComeBack, // the account's game that was put aside here
		NewStart, // the device's game is somebody else's, and this account has none yet
	};

	std::string account;
	std::string last; // who was signed in here last; empty if nobody was
	SavedGame device;
	std::optional<SavedGame> copy;       // the account's
	std::optional<SavedGame> ownersCopy; // that of whoever was here last
	std::optional<SavedGame> aside;      // the account's
	// The player has been asked which of the two is to win.
	std::optional<bool> deviceWins;

	Transfer Decide() const;
	bool IsOthers() const { return !last.empty() && last != account; }
	// The account's own game; none if it has yet to begin.
	const SavedGame* Theirs() const;
	bool TakesTheirs() const { return Decide() == Transfer::Download || Decide() == Transfer::ComeBack; }
	// What loses its place, by the account that it belongs to.
	std::map<std::string, const SavedGame*> GivingWay() const;
	// Something would go that is ahead of every copy.
	bool MustAsk() const;
};
