#pragma once

// Keeps a second copy of the game out of the player's folder, where the two would overwrite each other. The lock ends
// with the process, however that ends.

#include <filesystem>

class FolderLock
{
public:
	// Throws std::runtime_error, with a sentence for the player, if the folder is taken.
	explicit FolderLock(const std::filesystem::path& folder);
	~FolderLock();
	FolderLock(const FolderLock&) = delete;
	FolderLock& operator=(const FolderLock&) = delete;

private:
	int handle = -1;
};
