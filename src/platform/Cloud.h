#pragma once

// The cloud database with its accounts: one large tree of JSON, addressed by paths such as "messages/<player>/coins".
// The game never waits for it and never depends on it. The stand-in keeps the tree in a file of this machine, which
// several running games may share, and a last good copy beside it for the day on which it is found damaged. It notes
// every write in its order, and can be told to be late, to fail or to say nothing.

#include "platform/Answers.h"

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class Cloud
{
public:
	struct Account
	{
		std::string id;
		std::string name;
	};
	enum class SignInResult
	{
		Done,
		Cancelled,
		Failed,
	};
	struct Node
	{
		bool failed = false;
		std::string json; // empty if nothing is there
	};

	struct Refusal
	{
		bool cancelled = false; // else it has failed
		std::string why;
	};

	virtual ~Cloud() = default;

	// "Available", or why the service cannot be used.
	virtual void CheckDependencies(std::function<void(std::string status)> done) = 0;
	virtual void SignIn(std::string_view socialToken, std::function<void(SignInResult, Account)> done) = 0;
	virtual void SignOut() = 0;

	virtual void Read(std::string_view path, std::function<void(Node)> done) = 0;
	// Puts this JSON text in place of the whole node.
	virtual void Write(std::string_view path, std::string_view json) = 0;
	// Puts each member of this JSON object into the node and leaves the node's other members alone.
	virtual void Update(std::string_view path, std::string_view json, std::function<void(Refusal)> refused = {}) = 0;
	// Nothing has been written since a question or a change was refused.
	virtual bool IsRefusing() const = 0;
};

class LocalCloud : public Cloud
{
public:
	struct Entry
	{
		bool update = false;
		std::string path;
		std::string json;
		bool operator==(const Entry&) const = default;
	};

	// Without a folder the tree ends with this object.
	explicit LocalCloud(Answers& answers, const std::filesystem::path& folder = {});
	~LocalCloud() override;

	void CheckDependencies(std::function<void(std::string)> done) override;
	void SignIn(std::string_view socialToken, std::function<void(SignInResult, Account)> done) override;
	void SignOut() override {}
	void Read(std::string_view path, std::function<void(Node)> done) override;
	void Write(std::string_view path, std::string_view json) override;
	void Update(std::string_view path, std::string_view json, std::function<void(Refusal)> refused = {}) override;
	bool IsRefusing() const override { return refusing; }

	// From now on it is the cloud in that folder.
	void KeepIn(const std::filesystem::path& folder);
	// What stands at a path now, without asking the script. Empty if nothing does.
	std::string At(std::string_view path) const;

	Reactions dependencies;
	Reactions signIns;
	Reactions reads;
	Reactions writes;
	// Every write that was tried, also those that the script let fail. Only the latest few hundred are kept.
	std::vector<Entry> log;

private:
	struct Tree;
	Reactions::Step Receive(bool update, std::string_view path, std::string_view json);
	void Note(bool refused);
	// All of it reaches the file or nothing, and no other game writes meanwhile.
	void Change(const std::function<void(Tree&)>& change);
	bool TryToChange(const std::function<void(Tree&)>& change);

	Answers& answers;
	std::filesystem::path file;
	std::unique_ptr<Tree> tree;
	bool refusing = false;
};
