/*
 * Plays the cloud with a folder of JSON files. Each request takes its scripted reaction at once,
 * does its file work directly or on another thread, and reports through answers. A silent reaction
 * drops the request without a report. Tasks run one after the other, so a read sees the writes
 * that were asked for before it.
 */
#include "platform/Cloud.h"

#include "engine/core/Log.h"
#include "platform/Social.h"

#include <algorithm>
#include <chrono>

static std::string NameOf(std::string_view path)
{
	std::string name(path);
	std::ranges::replace(name, '/', '.');
	return name;
}

static Cloud::Node ReadFrom(const Files& files, std::string_view path)
{
	const std::optional<std::vector<std::string>> names = files.Names();
	// A folder that cannot be listed makes the node fail; one without matching files gives a good
	// node with no texts.
	Cloud::Node node{.failed = !names};
	for (const std::string& name : names.value_or(std::vector<std::string>()))
		// A program that keeps folders alike may have added something to a name.
		if (name.starts_with(NameOf(path) + ".") && name.ends_with(".json"))
			if (std::optional<std::string> text = files.Read(name))
				node.texts.push_back(std::move(*text));
	return node;
}

LocalCloud::LocalCloud(std::shared_ptr<Answers> answers, const std::filesystem::path& folder)
    : answers(std::move(answers))
{
	KeepIn(folder);
}

void LocalCloud::KeepIn(const std::filesystem::path& folder)
{
	// Tasks under way hold the old Files and finish in the old folder.
	files = std::make_shared<Files>(folder);
}

// A folder that hangs keeps nobody from closing the game, whose disk has everything. Its work ends with the process.
LocalCloud::~LocalCloud()
{
	// The future of std::async waits in its destructor until the task is done. Moved into a list
	// that is never destroyed, it cannot hold up the exit after the one second.
	static auto& left = *new std::vector<std::future<void>>;
	if (work.valid() && work.wait_for(std::chrono::seconds(1)) != std::future_status::ready)
		left.push_back(std::move(work));
}

void LocalCloud::CheckDependencies(std::function<void(std::string)> done)
{
	Reactions::Step step = dependencies.Take();
	if (step.reaction != Reaction::Silent) {
		const char* error = step.reaction == Reaction::Done ? "" : "UnavailableOther";
		answers->Post([done = std::move(done), error] { done(error); }, step.frames);
	}
}

void LocalCloud::SignIn(std::string_view socialToken, std::function<void(SignInResult, Account)> done)
{
	Reactions::Step step = signIns.Take();
	if (step.reaction == Reaction::Silent)
		return;
	const std::string name = step.reaction == Reaction::Done ? LocalSocial::NameIn(socialToken) : "";
	SignInResult result = name.empty() ? SignInResult::Failed : SignInResult::Done;
	// Set last, as the empty name of a cancelled sign-in has already made it Failed.
	if (step.reaction == Reaction::Cancelled)
		result = SignInResult::Cancelled;
	const Account who{LocalSocial::IdOf(name), name};
	answers->Post([done = std::move(done), result, who] { done(result, who); }, step.frames);
}

void LocalCloud::Work(std::function<void()> task)
{
	if (!worksAside)
		return task();
	// The new task takes the future of the one before and waits for it first, which keeps the
	// order. It also leaves work empty, so the assignment itself does not wait.
	work = std::async(std::launch::async, [before = std::move(work), task = std::move(task)]() mutable {
		// Waits for it, and lets go of all that it kept.
		before = {};
		task();
	});
}

void LocalCloud::Read(std::string_view path, std::function<void(Node)> done)
{
	const Reactions::Step step = reads.Take();
	if (step.reaction == Reaction::Silent)
		return;
	Work([this, step, answers = answers, files = files, path = std::string(path), done = std::move(done)] {
		const Node node = step.reaction == Reaction::Done ? ReadFrom(*files, path) : Node{.failed = true};
		answers->Post(
		    [this, node, done] {
			    // A good read does not end a refusal, since writing may still fail; a good write
			    // does.
			    Note(node.failed || refusing);
			    done(node);
		    },
		    step.frames);
	});
}

Cloud::Node LocalCloud::At(std::string_view path) const
{
	// Waits for the last task, and with it for those before, so that pending writes are in the
	// result.
	if (work.valid())
		work.wait();
	return ReadFrom(*files, path);
}

void LocalCloud::Write(std::string_view path, Text json, std::function<void(bool)> done)
{
	attempts++;
	const Reactions::Step step = writes.Take();
	if (step.reaction == Reaction::Silent)
		return;
	Work([this, step, answers = answers, files = files, name = NameOf(path) + ".json", json = std::move(json),
	         done = std::move(done)] {
		// The text is made inside the task, and not at all if the script refuses the write.
		const bool taken = step.reaction == Reaction::Done && files->Write(name, json());
		answers->Post(
		    [this, taken, done] {
			    Note(!taken);
			    if (done)
				    done(taken);
		    },
		    step.frames);
	});
}

void LocalCloud::Note(bool refused)
{
	// Warns at the first refusal in a row; three failed writes give one line, and another comes
	// after a success in between.
	if (refused && !refusing)
		Log::Warning("The cloud refuses what it is asked: " + files->Folder().string());
	refusing = refused;
}
