#pragma once

// The social network, there in every scene: starts it, logs in and out. What a login is good for has rooms of its own
// on the same object: the page in the cloud (PageWriter), newer versions (UpdateController.h), friends (Sharing).

#include "engine/core/Component.h"

#include <functional>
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
	std::string GetFBUserId() const; // offered
	static bool IsLoginRewarded();   // offered
	// Starts the service first if need be.
	void Login(ConnectionHandler done);
	void Logout();

	void Awake() override;

private:
	void StartService(std::function<void()> then);
};
