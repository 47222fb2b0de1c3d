#include "platform/FolderLock.h"

#include <cerrno>
#include <fcntl.h>
#include <stdexcept>
#include <sys/file.h>
#include <unistd.h>

FolderLock::FolderLock(const std::filesystem::path& folder)
{
	if (folder.empty())
		return;
	std::error_code ignored;
	std::filesystem::create_directories(folder, ignored);
	// A folder that cannot be opened is no reason to stop here: the preferences say what is wrong with it.
	handle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
	if (handle >= 0 && flock(handle, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
		close(handle);
		throw std::runtime_error("Glimmerway is running already (with the folder " + folder.string() + ").");
	}
}

FolderLock::~FolderLock()
{
	if (handle >= 0)
		close(handle);
}
