#pragma once

// Offered: records of what a player does, for a server that takes them: a level begun, left or ended, a rating given.
// There is none, and the game reads nothing of them. Only that the rating window was opened or closed is told, as an
// event (Reports.h).

#include <array>
#include <span>
#include <string>

struct UserData
{
	std::string message; // "Start", "End", "Pause", "Opinion"
	std::string level;
	std::string type; // "Start", "Win", "Loser", "Quit", "Open", "Cancel" ...
};

struct UserStartData : UserData
{
	UserStartData() = default;
	UserStartData(
	    std::string message, std::string type, std::string key, std::string level, std::span<const int, 4> items);

	std::string key;
	std::array<std::string, 4> item;
};

struct UserEndData : UserData
{
	void SetUserEndData(std::string type, std::string step, std::string star, std::string score,
	    std::span<const int, 3> targets, std::span<const int, 8> items);

	std::string key;
	std::string step;
	std::string star;
	std::string score;
	std::array<std::string, 3> target;
	std::array<std::string, 8> item;
};

struct UserPauseData : UserData
{
	std::string key;
};

struct UserOpinionData : UserData
{
	UserOpinionData(std::string choice, std::string flag);

	std::string choice;
	std::string star;
	std::string flag;
};

struct UserOpinionOpenData : UserData
{
	UserOpinionOpenData();
};

struct UserOpinionCancelData : UserData
{
	UserOpinionCancelData();

	std::string star;
};

// No server takes it.
inline void SendUserOpinionDataToWeb(const UserOpinionData&) {}
// False in the build that testers play.
bool NeedSendUserData(); // offered

void SendUserOpinionOpenDataToWeb(const UserOpinionOpenData& data);
void SendUserOpinionCancelDataToWeb(const UserOpinionCancelData& data);
