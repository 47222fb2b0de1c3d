#include "engine/core/Assets.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace {

std::string FindFolder()
{
	if (const char* set = std::getenv("GLIMMERWAY_ASSETS"))
		return set;
	std::error_code error;
	const auto program = std::filesystem::read_symlink("/proc/self/exe", error);
	return (program.parent_path().parent_path() / "assets").string();
}

std::string& Folder()
{
	static std::string folder = FindFolder();
	return folder;
}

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

void Assets::SetFolder(std::string folder)
{
	Folder() = std::move(folder);
}
