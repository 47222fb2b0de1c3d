#pragma once

// The games that have given way on this device: another account's took their place, or another computer's. Each lies
// under the account that it belongs to, in the form of its copy in the cloud, and waits there until that account signs
// in again (Merge). An account has one here, the latest.

#include <map>
#include <string>

struct GamesAside
{
	std::map<std::string, std::string> games; // by account

	static GamesAside Load();
	void Save() const;
};
