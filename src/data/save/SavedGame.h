#pragma once

// What a saved game says: an old file, or a player's copy in the cloud. It is read and checked as a whole before any of
// it touches the player's state, so a broken one changes nothing.

#include "data/player/Profile.h"

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct SavedGame
{
	struct Record
	{
		int level;
		int score;
		int stars;
	};

	// 1 and 2 keep the profile as it is, 3 packs it, 4 has it both ways; 0 if the text does not say.
	int version = 0;
	std::vector<std::pair<const Profile::Field*, Profile::Value>> values;
	std::vector<Record> records;
	std::vector<int> friends;
	std::vector<int> levelAwards;

	// Throws an error that says what is wrong with the text.
	static SavedGame Read(std::string_view json);
	std::optional<int> Number(int Profile::*field) const;
	// False for a text that is no saved game at all: it would wipe the device.
	bool HasProgress() const { return version >= 3 || Number(&Profile::openedLevel); }
	int Level() const { return Number(&Profile::openedLevel).value_or(1); }

	// The earliest versions wrapped their JSON into a binary record. A text without that wrapping comes back as it is;
	// anything else in there is refused.
	static std::string Unwrap(std::string_view file);
	// Text lists such as "[10,12]".
	static std::vector<int> ReadList(std::string_view json);
	static std::string ListText(const std::vector<int>& numbers);

	// The profile's packed form: Base64 twice around gzip.
	static std::string Pack(std::string_view json);
	static std::string Unpack(std::string_view packed);
};
