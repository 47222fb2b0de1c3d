#pragma once

// The small values that the game remembers on this device: coins, boosters, settings, the score of every level. Reading
// costs a look into memory. What one frame writes reaches the disk together, when the frame is over: if the process is
// killed, the next start finds all of that frame or nothing of it, never a half.

#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <variant>

struct sqlite3;
struct sqlite3_stmt;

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
	void DeleteAll();

	// Brings what is written so far to the disk, as one step. The device does this after every frame, so the game needs
	// it only where no frame follows. False if the disk refuses; nothing is lost then, the next frame tries again.
	bool Flush();

private:
	using Value = std::variant<int, float, std::string>;
	struct Hash
	{
		using is_transparent = void;
		std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
	};
	struct Closer
	{
		void operator()(sqlite3* store) const;
		void operator()(sqlite3_stmt* statement) const;
	};
	using Statement = std::unique_ptr<sqlite3_stmt, Closer>;

	template <class T>
	const T* Find(std::string_view key) const;
	void Set(std::string_view key, Value value);
	void Open(const std::filesystem::path& file);
	bool Load();
	Statement Prepare(const char* text);
	bool Run(const char* text);
	bool WriteChanges();

	std::unordered_map<std::string, Value, Hash, std::equal_to<>> values;

	// What the disk does not have yet: a wipe of everything, then these keys. A key without a value is to be deleted.
	bool wiped = false;
	std::map<std::string, std::optional<Value>, std::less<>> changes;
	bool refused = false;

	std::unique_ptr<sqlite3, Closer> store;
	Statement put;
	Statement drop;
};
