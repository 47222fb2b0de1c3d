/*
 * Keeps named contents in a folder, or in a map if the folder's path is empty. Methods that take a
 * name let Place check it before they touch the disk. Write fills and syncs a side file and then
 * renames it over the old one, so a failure on the way leaves the old content readable.
 */
#include "platform/Files.h"

#include <cerrno>
#include <fcntl.h>
#include <fstream>
#include <sstream>
#include <unistd.h>

namespace fs = std::filesystem;

// False unless all of it is on the disk. What has this name is removed first: in a shared folder it may be a link to a
// file that is not ours.
static bool WriteToDisk(const fs::path& file, std::string_view content)
{
	unlink(file.c_str());
	// O_EXCL makes this fail if the name has come back since, and keeps it from following a link.
	const int handle = open(file.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0666);
	if (handle < 0)
		return false;
	while (!content.empty()) {
		// One call may take only a part, so the loop goes on with the rest. After an error some
		// content is left, which makes the result false.
		const ssize_t written = write(handle, content.data(), content.size());
		if (written <= 0)
			break;
		content.remove_prefix(std::size_t(written));
	}
	// Some folders have nothing to be synced.
	const bool isOnDisk = fsync(handle) == 0 || errno == EINVAL;
	// Closing comes first, so that the handle is released even if syncing failed.
	return close(handle) == 0 && isOnDisk && content.empty();
}

Files::Files(fs::path folder) : folder(std::move(folder)) {}

std::optional<fs::path> Files::Place(std::string_view name) const
{
	fs::path path(name);
	// "a/b" and "save/" differ from their own last part; "." and ".." do not, so they are named.
	if (name.empty() || path.filename() != path || name == "." || name == "..")
		return {};
	return folder / path;
}

bool Files::Exists(std::string_view name) const
{
	if (folder.empty())
		return memory.contains(name);
	auto place = Place(name);
	std::error_code error;
	return place && fs::is_regular_file(*place, error);
}

std::optional<std::vector<std::string>> Files::Names() const
{
	std::vector<std::string> names;
	for (const auto& [name, content] : memory)
		names.push_back(name);
	std::error_code error;
	if (!folder.empty())
		for (fs::directory_iterator at(folder, error); !error && at != fs::directory_iterator(); at.increment(error))
			names.push_back(at->path().filename());
	// A folder that does not exist yet counts as empty, not as unreadable.
	return error && error != std::errc::no_such_file_or_directory ? std::nullopt : std::optional(names);
}

std::optional<std::string> Files::Read(std::string_view name) const
{
	if (folder.empty()) {
		auto found = memory.find(name);
		return found == memory.end() ? std::nullopt : std::optional(found->second);
	}
	if (!Exists(name))
		return {};
	std::ifstream in(*Place(name), std::ios::binary);
	std::ostringstream content;
	content << in.rdbuf();
	// The test is on the input: an empty file sets the fail bit of the output stream only, and is
	// read as an empty text.
	return in ? std::optional(std::move(content).str()) : std::nullopt;
}

bool Files::Write(std::string_view name, std::string_view content)
{
	auto place = Place(name);
	if (!place)
		return false;
	if (folder.empty()) {
		memory.insert_or_assign(std::string(name), std::string(content));
		return true;
	}
	// Lying in the same folder, the side file can replace the old one in a single step.
	fs::path fresh = *place;
	fresh += ".new";
	std::error_code error;
	fs::create_directories(folder, error);
	if (!WriteToDisk(fresh, content))
		return false;
	fs::rename(fresh, *place, error);
	return !error;
}

bool Files::AppendLine(std::string_view name, std::string_view line)
{
	auto place = Place(name);
	if (!place)
		return false;
	if (folder.empty()) {
		memory[std::string(name)].append(line).append("\n");
		return true;
	}
	std::ofstream out(*place, std::ios::binary | std::ios::app);
	out << line << '\n';
	// Closing writes out what is buffered, so a failure shows in the result.
	out.close();
	return bool(out);
}

bool Files::Delete(std::string_view name)
{
	if (folder.empty())
		return memory.erase(std::string(name)) > 0;
	auto place = Place(name);
	std::error_code error;
	return place && fs::remove(*place, error);
}
