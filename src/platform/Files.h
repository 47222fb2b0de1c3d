#pragma once

// The folder in which the game may keep files of its own: old saves, accounts, the logs of test runs. Names are plain
// file names in that folder; anything that points out of it is refused.

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Files
{
public:
	// Without a folder the files live in memory and end with this object.
	explicit Files(std::filesystem::path folder = {});

	bool Exists(std::string_view name) const;
	// Of all files there; nothing if the folder cannot be read.
	std::optional<std::vector<std::string>> Names() const;
	std::optional<std::string> Read(std::string_view name) const;
	// The old content stays whole until the new one is on the disk.
	bool Write(std::string_view name, std::string_view content);
	bool AppendLine(std::string_view name, std::string_view line);
	bool Delete(std::string_view name);

	const std::filesystem::path& Folder() const { return folder; }

private:
	std::optional<std::filesystem::path> Place(std::string_view name) const;

	std::filesystem::path folder;
	std::map<std::string, std::string, std::less<>> memory;
};
