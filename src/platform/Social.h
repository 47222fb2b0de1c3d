#pragma once

// Logging in with an account of a social network, which lets the player keep a copy of the progress in the cloud. This
// machine has no such network. The stand-in's accounts are names without a password: it has the game ask for one,
// remembers who is signed in from one start to the next, and can be told to be late, to fail or to say nothing.

#include "platform/Answers.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

class Files;

class Social
{
public:
	// Lets the player choose one of these accounts or name another. Who thinks better of it gives no answer.
	using Ask = std::function<void(std::vector<std::string> known, std::function<void(std::string name)> answer)>;
	using Fields = std::map<std::string, std::string>;

	virtual ~Social() = default;

	// A service that has windows of its own never asks.
	virtual void Start(Ask ask, std::function<void()> done) = 0;
	virtual void ReportActivation() = 0;
	// Asks for the public profile only. There is no answer if the player thinks better of it.
	virtual void LogIn(std::function<void(bool signedIn)> done) = 0;
	virtual void LogOut() = 0;
	virtual bool IsSignedIn() const = 0;
	// Empty while nobody is signed in.
	virtual std::string Token() const = 0;
	virtual std::string UserId() const = 0;

	virtual bool HasPermission(const std::string& permission) const = 0;
	// A story for the player's page, or a request to friends. Nobody waits for the answer.
	virtual void Post(std::string path, Fields fields) = 0;
};

class LocalSocial : public Social
{
public:
	LocalSocial(Answers& answers, Files& files);

	void Start(Ask ask, std::function<void()> done) override;
	void ReportActivation() override {}
	void LogIn(std::function<void(bool)> done) override;
	void LogOut() override { SignIn(""); }
	bool IsSignedIn() const override { return !player.empty(); }
	std::string Token() const override;
	std::string UserId() const override { return IdOf(player); }
	bool HasPermission(const std::string& permission) const override;
	void Post(std::string path, Fields fields) override { posts.emplace_back(std::move(path), std::move(fields)); }

	// As if the player had given that name; an empty one signs out.
	void SignIn(const std::string& name);
	// What the cloud's stand-in makes of a token. Empty if it is none of ours.
	static std::string NameIn(std::string_view token);
	// The same on every device and for "Anna" and "anna", and fit to stand in a path whatever the name holds.
	static std::string IdOf(std::string_view name);

	std::vector<std::string> permissions = {"public_profile"};
	std::vector<std::pair<std::string, Fields>> posts;
	Reactions starts;
	Reactions logIns;

private:
	Answers& answers;
	Files& files;
	Ask ask;
	std::string player;
	std::vector<std::string> known; // the latest first
};
