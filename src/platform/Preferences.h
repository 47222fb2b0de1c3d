#pragma once

// The small values that the game remembers on this device: coins, boosters, settings, the score of every level. Reading
// costs a look into memory. What one frame writes reaches the disk together, when the frame is over: if the process is
// killed, the next start finds all of that frame or nothing of it, never a half.

#include "platform/StoreFile.h"

#include <span>
#include <string_view>
#include <unordered_map>

class Preferences
{
public:
	// Without a file everything stays in memory and ends with this object.
	explicit Preferences(const std::filesystem::path& file = {});
	~Preferences();
	Preferences(const Preferences&) = delete;
	Preferences& operator=(const Preferences&) = delete;

	// A value that was stored as another type reads as the default.
	int GetInt(std::string_view key, int otherwise = 0) const;
	float GetFloat(std::string_view key, float otherwise = 0) const;
	std::string GetText(std::string_view key, std::string_view otherwise = "") const;
	bool Has(std::string_view key) const;

	void SetInt(std::string_view key, int value);
	void SetFloat(std::string_view key, float value);
	void SetText(std::string_view key, std::string_view value);
	void Delete(std::string_view key);
	void DeleteAll(); // for tests
	// Several players share a device. All values but the shared ones are put away for the one who goes, and those of
	// the one who comes are there again, if they were ever here. It is one change, like any other.
	void TakeTurns(const std::string& from, const std::string& to, std::span<const char* const> shared);
	bool HasPlaceOf(const std::string& player) const;
	// What stands before the keys of a player who is away.
	static std::string PlaceOf(const std::string& player) { return player + "/"; }

	// Brings what is written so far to the disk, as one step. The device does this after every frame, so the game needs
	// it only where no frame follows. False if the disk refuses; nothing is lost then, and a later frame tries again.
	bool Flush();
	// The same after a frame: a disk that refuses is asked again only now and then.
	void Frame();

	// How the file was found at the start. Over one that is `Unread` no game must be played.
	StoreFile::Found Found() const { return found; }
	// The disk has refused for some seconds now.
	bool KeepsFailing() const;
	std::string Complaint() const { return store ? store->Complaint() : ""; }

private:
	using Value = StoreFile::Value;
	struct Hash
	{
		using is_transparent = void;
		std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
	};

	template <class T>
	const T* Find(std::string_view key) const;
	void Set(std::string_view key, Value value);

	std::unordered_map<std::string, Value, Hash, std::equal_to<>> values;

	std::optional<StoreFile> store;
	StoreFile::Found found = StoreFile::Found::Sound;
	// What the disk does not have yet: everything, or these keys.
	bool allChanged = false;
	StoreFile::Rows changes;
	int framesRefused = 0; // since the disk began to refuse
};
