#pragma once

// The cloud database with its accounts: texts of JSON that lie at paths such as "messages/<player>/<computer>". The
// game never waits for it and never depends on it. The stand-in keeps each text in a file of its own, in a folder that
// several computers may share. Each writes only its own files there and reads all of them, so nobody needs a lock; and
// a program that keeps such folders alike finds nothing that two have changed. It can be told to be late, to fail or to
// say nothing.

#include "platform/Answers.h"
#include "platform/Files.h"

#include <functional>
#include <future>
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
		std::vector<std::string> texts; // what stands there, and below it
	};

	// Puts a text together. That takes a while, so it is done beside the game, as the text is written.
	using Text = std::function<std::string()>;

	virtual ~Cloud() = default;

	// Why the service cannot be used; an empty text if it can.
	virtual void CheckDependencies(std::function<void(std::string error)> done) = 0;
	virtual void SignIn(std::string_view socialToken, std::function<void(SignInResult, Account)> done) = 0;
	virtual void SignOut() = 0;

	virtual void Read(std::string_view path, std::function<void(Node)> done) = 0;
	// Puts a text in place of what stands there.
	virtual void Write(std::string_view path, Text json, std::function<void(bool taken)> done = {}) = 0;
	void Write(std::string_view path, const std::string& json)
	{
		Write(path, [json] { return json; });
	}
	// Nothing has been written since a question or a change was refused.
	virtual bool IsRefusing() const = 0;
};

class LocalCloud : public Cloud
{
public:
	// Without a folder the texts end with this object.
	explicit LocalCloud(std::shared_ptr<Answers> answers, const std::filesystem::path& folder = {});
	~LocalCloud() override;

	void CheckDependencies(std::function<void(std::string)> done) override;
	void SignIn(std::string_view socialToken, std::function<void(SignInResult, Account)> done) override;
	void SignOut() override {}
	void Read(std::string_view path, std::function<void(Node)> done) override;
	using Cloud::Write;
	void Write(std::string_view path, Text json, std::function<void(bool)> done = {}) override;
	bool IsRefusing() const override { return refusing; }

	// From now on it is the cloud in that folder.
	void KeepIn(const std::filesystem::path& folder);
	// What stands there now, without asking the script.
	Node At(std::string_view path) const;

	Reactions dependencies;
	Reactions signIns;
	Reactions reads;
	Reactions writes;
	// How often somebody tried to write, also where the script let it fail.
	int attempts = 0;

	// The files are read and written beside the game. One that plays by itself is faster than any disk: there each
	// frame waits, so that it goes the same way every time.
	bool worksAside = false;

private:
	// One after another. A task may outlive this cloud, so it shares what it uses; only its answer comes back here.
	void Work(std::function<void()> task);
	void Note(bool refused);

	std::shared_ptr<Answers> answers;
	std::shared_ptr<Files> files;
	bool refusing = false;
	std::future<void> work;
};
