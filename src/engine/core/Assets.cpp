/*
 * Joins names to a folder that is settled at first use, and remembers the first file found
 * lacking. LookForAll reads a list with one name a line and tests whether each can be read.
 */
#include "engine/core/Assets.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <unistd.h>

namespace {

std::string FindFolder()
{
	if (const char* set = std::getenv("GLIMMERWAY_ASSETS"))
		return set;
	std::error_code error;
	const auto program = std::filesystem::read_symlink("/proc/self/exe", error);
	// A program at /opt/game/bin/run gives /opt/game/assets. If the link cannot be read, the path
	// is empty and "assets" in the working directory is used.
	return (program.parent_path().parent_path() / "assets").string();
}

std::string& Folder()
{
	static std::string folder = FindFolder();
	return folder;
}

std::string lacking;

} // namespace

std::string Assets::Path(const std::string& name)
{
	return Folder() + "/" + name;
}

std::string Assets::Read(const std::string& name)
{
	std::ifstream in(Path(name), std::ios::binary);
	std::ostringstream text;
	text << in.rdbuf();
	return std::move(text).str();
}

void Assets::Lack(const std::string& name)
{
	if (lacking.empty())
		lacking = Path(name);
}

void Assets::LookForAll()
{
	constexpr const char* List = "contents.txt";
	std::ifstream list(Path(List));
	if (!list)
		Lack(List);
	for (std::string name; std::getline(list, name);)
		if (access(Path(name).c_str(), R_OK) != 0)
			Lack(name);
}

const std::string& Assets::Lacking()
{
	return lacking;
}

void Assets::SetFolder(std::string folder)
{
	Folder() = std::move(folder);
}
