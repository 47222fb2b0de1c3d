#pragma once

// The cloud database with its accounts: one large tree of JSON, addressed by paths such as "messages/<player>/coins".
// The game never waits for it and never depends on it. The stand-in keeps the tree in a file of this machine, which
// several running games may share, and a last good copy beside it for the day on which it is found damaged. It can be
// told to be late, to fail or to say nothing.

#include "platform/Answers.h"

#include <filesystem>
#include <functional>
#include <future>
#include <memory>
#include <string>
#include <string_view>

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

	// Who reads an account's node finds here, by their ids, those that earlier versions kept for the same account.
	static constexpr const char* EarlierIds = "earlier_ids";

	// One that takes a while to put together. That is done when it is needed, beside the game.
	using Text = std::function<std::string()>;

	virtual ~Cloud() = default;

	// "Available", or why the service cannot be used.
	virtual void CheckDependencies(std::function<void(std::string status)> done) = 0;
	virtual void SignIn(std::string_view socialToken, std::function<void(SignInResult, Account)> done) = 0;
	virtual void SignOut() = 0;

	virtual void Read(std::string_view path, std::function<void(Node)> done) = 0;
	// Puts this JSON text in place of the whole node.
	void Write(std::string_view path, std::string_view json);
	// Puts each member of this JSON object into the node, all or none, and leaves the node's other members alone. The
	// name of a member may be a path.
	virtual void Update(std::string_view path, Text json, std::function<void(bool taken)> done = {}) = 0;
	// Nothing has been written since a question or a change was refused.
	virtual bool IsRefusing() const = 0;
};

class LocalCloud : public Cloud
{
public:
	// Without a folder the tree ends with this object.
	explicit LocalCloud(Answers& answers, const std::filesystem::path& folder = {});
	~LocalCloud() override;

	void CheckDependencies(std::function<void(std::string)> done) override;
	void SignIn(std::string_view socialToken, std::function<void(SignInResult, Account)> done) override;
	void SignOut() override {}
	void Read(std::string_view path, std::function<void(Node)> done) override;
	void Update(std::string_view path, Text json, std::function<void(bool)> done = {}) override;
	bool IsRefusing() const override { return refusing; }

	// From now on it is the cloud in that folder.
	void KeepIn(const std::filesystem::path& folder);
	// What stands at a path now, without asking the script. Empty if nothing does.
	std::string At(std::string_view path) const;

	Reactions dependencies;
	Reactions signIns;
	Reactions reads;
	Reactions writes;
	// How often somebody tried to write, also where the script let it fail.
	int attempts = 0;

	// The file is read and written beside the game. One that plays by itself is faster than any disk: there each frame
	// waits, so that it goes the same way every time.
	bool worksAside = false;

private:
	struct Tree;
	// One after another.
	void Work(std::function<void()> task);
	// All of it reaches the file or nothing, and no other game writes meanwhile.
	bool Put(const std::string& path, const std::string& members);
	void Note(bool refused);

	Answers& answers;
	std::filesystem::path file;
	std::unique_ptr<Tree> tree;
	bool refusing = false;
	// The last to be made and the first to go.
	std::future<void> work;
};
