#pragma once

// The SQLite file behind the preferences, and all that can go wrong with a file. It never waits for anybody, it reads
// even where it may not write, and it keeps a last good copy beside itself for the day on which it is found damaged.

#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <variant>

struct sqlite3;

class StoreFile
{
public:
	using Value = std::variant<int, float, std::string>;
	// A key without a value is to be deleted.
	using Rows = std::map<std::string, std::optional<Value>, std::less<>>;

	// How the file was found.
	enum class Found
	{
		Sound,    // or not there yet
		Restored, // damaged: it was put aside, and the last good copy stands in
		Lost,     // damaged, and there is no good copy: it was put aside
		Unread    // it is there, but cannot be read; nothing may be written over it
	};

	explicit StoreFile(const std::filesystem::path& place);

	Found Read(Rows& rows);
	// One text out of a store that another process has open. Empty if it cannot be had.
	static std::string Glance(const std::filesystem::path& file, const std::string& key);
	// All or nothing. With `replacing`, nothing else stays in the file; the first write must be such.
	bool Write(const Rows& rows, bool replacing);
	// Makes what the file holds now the last good copy.
	void KeepCopy();
	// Why the last reading or writing failed.
	const std::string& Complaint() const { return complaint; }

private:
	struct Closer
	{
		void operator()(sqlite3* open) const;
	};
	using Connection = std::unique_ptr<sqlite3, Closer>;
	enum class Reading
	{
		Done,
		Damaged,
		Refused
	};

	Reading ReadFrom(const std::filesystem::path& from, Rows& rows);
	bool Open();
	bool PutAside() const;
	std::filesystem::path Beside(const std::string& ending) const { return file.string() + ending; }

	std::filesystem::path file;
	Connection store;
	std::string complaint;
};
