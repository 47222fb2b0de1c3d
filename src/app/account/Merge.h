#pragma once

// A player signs in, and there are two games: the one on this device and the account's copy in the cloud. One of them
// wins as a whole. Which one depends on whose game the device holds and on how far each has come.

#include <optional>

struct Merge
{
	// Who was signed in here last.
	enum class Last
	{
		Nobody,
		Same,
		Other
	};
	enum class Transfer
	{
		None,
		Upload,
		Download,
		NewStart, // the device's game is somebody else's, and this account has none yet
	};

	Last last = Last::Nobody;
	int level = 1;                 // opened on this device
	std::optional<int> cloudLevel; // none if the account has no copy

	Transfer Decide() const;
};
