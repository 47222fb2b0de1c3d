#include "platform/FolderLock.h"

#include <cerrno>
#include <fcntl.h>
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
	taken = handle >= 0 && flock(handle, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

FolderLock::~FolderLock()
{
	if (handle >= 0)
		close(handle);
}
