#pragma once

// Keeps a second copy of the game out of the player's folder, where the two would overwrite each other. The lock ends
// with the process, however that ends.

#include <filesystem>

class FolderLock
{
public:
	explicit FolderLock(const std::filesystem::path& folder);
	~FolderLock();
	FolderLock(const FolderLock&) = delete;
	FolderLock& operator=(const FolderLock&) = delete;

	// By another copy of the game.
	bool IsTaken() const { return taken; }

private:
	int handle = -1;
	bool taken = false;
};
