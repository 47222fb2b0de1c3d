/*
 * Lets web and mail addresses through, notes them and passes them to Launch, which DesktopLinks
 * overrides to start a program.
 */
#include "platform/Links.h"

#include <cctype>
#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

bool Links::Open(std::string_view address)
{
	if (!address.starts_with("https://") && !address.starts_with("mailto:"))
		return false;
	// Keeps the list from growing without end.
	if (opened.size() >= 100)
		opened.clear();
	opened.emplace_back(address);
	return Launch(opened.back());
}

static std::string Encoded(std::string_view text)
{
	constexpr char digits[] = "0123456789ABCDEF";
	std::string encoded;
	for (const unsigned char letter : text) {
		// Other bytes are written one by one: "é" in UTF-8 becomes "%C3%A9".
		if (letter < 0x80 && (std::isalnum(letter) || letter == '-' || letter == '.' || letter == '_'))
			encoded += static_cast<char>(letter);
		else
			encoded += {'%', digits[letter >> 4], digits[letter & 15]};
	}
	return encoded;
}

std::string Links::Mail(std::string_view to, std::string_view subject, std::string_view body)
{
	return "mailto:" + std::string(to) + "?subject=" + Encoded(subject) + "&body=" + Encoded(body);
}

bool DesktopLinks::Launch(const std::string& address)
{
	std::string program = "xdg-open", argument = address;
	char* arguments[] = {program.data(), argument.data(), nullptr};
	pid_t child = 0;
	if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0)
		return false;
	// An ended child stays a zombie until somebody waits for it; this thread does, so the game
	// need not.
	std::thread([child] { waitpid(child, nullptr, 0); }).detach();
	return true;
}
