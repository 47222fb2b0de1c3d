#pragma once

// Opens web pages and mails outside the game. Only https and mailto addresses are passed on.

#include <string>
#include <string_view>
#include <vector>

class Links
{
public:
	virtual ~Links() = default;
	// False if the address is of another kind or nothing here can open it.
	bool Open(std::string_view address);

	// The address of a mail that is ready to be sent. Subject and body may hold anything.
	static std::string Mail(std::string_view to, std::string_view subject, std::string_view body);

	// The latest addresses that were let through.
	std::vector<std::string> opened;

private:
	virtual bool Launch(const std::string&) { return true; }
};

// Hands the address to the desktop's own programs.
class DesktopLinks : public Links
{
	bool Launch(const std::string& address) override;
};
