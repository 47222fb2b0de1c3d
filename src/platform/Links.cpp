#include "platform/Links.h"

#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

bool Links::Open(std::string_view address)
{
	if (!address.starts_with("https://") && !address.starts_with("mailto:"))
		return false;
	if (opened.size() >= 100)
		opened.clear();
	opened.emplace_back(address);
	return Launch(opened.back());
}

bool DesktopLinks::Launch(const std::string& address)
{
	std::string program = "xdg-open", argument = address;
	char* arguments[] = {program.data(), argument.data(), nullptr};
	pid_t child = 0;
	if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0)
		return false;
	std::thread([child] { waitpid(child, nullptr, 0); }).detach();
	return true;
}
