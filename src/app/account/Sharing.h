#pragma once

// The player among friends: how they do, and what is shown to them. All of it is offered.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

#include <map>
#include <optional>
#include <string>

class Sharing : public Component
{
public:
	// The server's records, joined by "!": "friendscore-<account>-<level>-<score>", "progressdata-<Base64>", and
	// "time-<seconds>-<digest>" and "giftbox-<contents>-<digest>", which count only with the right digest.
	void ParseUserData(std::string_view friendsData, const std::string& salt);
	struct Friend
	{
		std::map<int, int> scores; // by level
	};
	std::map<std::string, Friend> friends; // by account
	std::string GiftBox;                   // as the server has sent it
	std::string DigestKey;                 // shared with the server, which signs times and gifts with it

	void Invite();
	void PublishLevelCompleteAction(int levelNumber, int stars, int score);
	std::string AppNamespace; // under which the network knows the game's stories
	std::string LevelPage;    // the address of a level on the web, without its number

	struct Boast
	{
		Picture image;
		std::string message;
	};
	// At the end of the frame it lies in `screenshot`; nothing is sent.
	void TakeScreenshot(int levelNumber) { Run(Photograph(levelNumber)); }
	std::optional<Boast> screenshot;
	std::string BoastMessage; // beside it

	// The player's own portrait is round.
	static Sprite LoadFacebookSprite(const Picture* texture, bool isFriend);
	// The parameters of an event for the network's statistics; nothing is sent.
	static std::map<std::string, std::string> LogEvent(
	    const std::string& eventName, int level, const std::string& name);

private:
	Routine Photograph(int levelNumber);

	std::optional<double> lastStory;
};
