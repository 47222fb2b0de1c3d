#pragma once

// Keeps the account's page in the cloud as the game is, in every scene. The start screen leads through a sign-in; the
// account of the last run goes on by itself.

#include "engine/core/Component.h"
#include "platform/Cloud.h"

class PageWriter : public Component
{
public:
	// Goes on with the account of the last run; false if there is none. Nobody waits for the cloud, but nothing is
	// written there before its pages have been read.
	bool ResumeAccount();
	bool HasAccount() const;
	// The game stays on the device, and so does the memory of whose it is.
	void LeaveAccount();

	void Awake() override;
	void OnApplicationQuit() override;

private:
	Routine JoinGame(Cloud::Account account);
	Routine FollowGame();
	void WritePage(std::function<void(bool taken)> done);

	Running resuming;
};
