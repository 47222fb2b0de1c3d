#pragma once

// The game's side of the social network and of the cloud, there in every scene: it starts both, logs in and out, and
// offers a newer version. The start screen leads the player through a sign-in. From then on, the game's page in the
// cloud is written here.

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"
#include "platform/Cloud.h"

#include <map>
#include <optional>
#include <string>

class PlatformFactory : public Component
{
public:
	using ConnectionHandler = std::function<void(bool isConnected)>;

	// None while the game quits.
	static PlatformFactory* Current();

	bool IsFacebookInit = false;
	bool IsInitCalled = false;
	void Init();
	bool IsLoggedIn() const;
	// Empty while nobody is logged in. It is as good as a password: never log it.
	std::string GetAccessToken() const;
	// Starts the service first if need be.
	void Login(ConnectionHandler done);
	void Logout();
	// Goes on with the account of the last run; false if there is none. Nobody waits for the cloud, but nothing is
	// written there before its pages have been read.
	bool ResumeAccount();
	bool HasAccount() const;

	std::string dependencyStatus = "UnavailableOther";
	// Once the cloud can be used, asks it for the newest version.
	void InitializeFirebaseAndStart();
	void CheckPackageUpdate();

	// Friends and sharing (PlatformSharing.cpp). All of it down to ParseUserData is offered.
	struct Friend
	{
		std::map<int, int> scores; // by level
	};
	std::map<std::string, Friend> friends; // by account
	std::string GiftBox;                   // as the server has sent it
	std::string AppNamespace;              // under which the network knows the game's stories
	std::string LevelPage;                 // the address of a level on the web, without its number
	std::string BoastMessage;              // beside a picture of the screen
	std::string DigestKey;                 // shared with the server, which signs times and gifts with it

	void InitializeFirebaseAndInit() { CheckPackageUpdate(); }
	std::string GetFBUserId() const;
	static bool IsLoginRewarded();
	// The player's own portrait is round.
	static Sprite LoadFacebookSprite(const Picture* texture, bool isFriend);
	void Invite();
	void PublishLevelCompleteAction(int levelNumber, int stars, int score);
	// The parameters of an event for the network's statistics; nothing is sent.
	static std::map<std::string, std::string> LogEvent(
	    const std::string& eventName, int level, const std::string& name);
	struct Boast
	{
		Picture image;
		std::string message;
	};
	// At the end of the frame it lies in `screenshot`; nothing is sent.
	void TakeScreenshot(int levelNumber) { Run(Photograph(levelNumber)); }
	std::optional<Boast> screenshot;
	// Records joined by "!": "friendscore-<account>-<level>-<score>", "progressdata-<Base64>", and
	// "time-<seconds>-<digest>" and "giftbox-<contents>-<digest>", which count only with the right digest.
	void ParseUserData(std::string_view friendsData, const std::string& salt);

	void Awake() override;
	void OnApplicationQuit() override;

private:
	void StartService(std::function<void()> then);
	Routine JoinGame(Cloud::Account account);
	Routine FollowGame();
	void WritePage(std::function<void(bool taken)> done);
	Routine StartCloud();
	Routine ReadNewestVersion();
	Routine ShowUpdate();
	Routine Photograph(int levelNumber);

	Running resuming;
	std::optional<float> lastStory;
};
