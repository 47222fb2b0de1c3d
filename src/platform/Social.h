#pragma once

// Logging in with an account of the social network, which lets the player keep the progress in the cloud. This machine
// has no such network: the stand-in knows one player and does what its script says.

#include "platform/Answers.h"

#include <functional>
#include <string>

class Social
{
public:
	virtual ~Social() = default;

	virtual void Start(std::function<void()> done) = 0;
	virtual void ReportActivation() = 0;
	// Asks for the public profile only. The answer says whether somebody is signed in now.
	virtual void LogIn(std::function<void(bool signedIn)> done) = 0;
	virtual void LogOut() = 0;
	virtual bool IsSignedIn() const = 0;
	// Empty while nobody is signed in.
	virtual std::string Token() const = 0;
	virtual std::string UserId() const = 0;
};

class LocalSocial : public Social
{
public:
	explicit LocalSocial(Answers& answers) : answers(answers) {}

	void Start(std::function<void()> done) override;
	void ReportActivation() override { ++activations; }
	void LogIn(std::function<void(bool)> done) override;
	void LogOut() override { signedIn = false; }
	bool IsSignedIn() const override { return signedIn; }
	std::string Token() const override { return signedIn ? "token-" + player : ""; }
	std::string UserId() const override { return signedIn ? player : ""; }

	std::string player = "local-player";
	bool signedIn = false;
	int activations = 0;
	Reactions starts;
	Reactions logIns;

private:
	Answers& answers;
};
