#include "platform/Cloud.h"

#include "engine/core/Log.h"
#include "engine/core/OutsideJson.h"
#include "platform/Social.h"

#include <fcntl.h>
#include <fstream>
#include <sys/file.h>
#include <unistd.h>

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

static constexpr const char* GoodTree = ".good";

namespace {

// Held as long as it lives, or as the process does.
class FileLock
{
public:
	explicit FileLock(const std::string& path) : handle(open(path.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600))
	{
		if (handle >= 0)
			flock(handle, LOCK_EX);
	}
	~FileLock()
	{
		if (handle >= 0)
			close(handle);
	}
	FileLock(const FileLock&) = delete;
	FileLock& operator=(const FileLock&) = delete;

private:
	int handle;
};

} // namespace

struct LocalCloud::Tree
{
	Json root = Json::object();
	bool isDamaged = false; // the file, for which `root` stands in

	// Another game may have written since. The last good copy stands in for a damaged file. False if nobody may read.
	bool Load(const fs::path& file)
	{
		if (file.empty())
			return true;
		isDamaged = false;
		for (const char* ending : {"", GoodTree}) {
			std::error_code error;
			const fs::path from = file.string() + ending;
			const fs::file_type type = fs::status(from, error).type();
			if (type == fs::file_type::not_found)
				continue;
			std::ifstream in(from);
			if (type != fs::file_type::regular || !in)
				return false;
			root = ParseOutsideJson(std::string(std::istreambuf_iterator<char>(in), {}));
			if (root.is_object())
				return true;
			isDamaged = true;
		}
		root = Json::object();
		return true;
	}

	std::string At(std::string_view path) const
	{
		const Json::json_pointer place = Pointer(path);
		return root.contains(place) && !root.at(place).is_null() ? root.at(place).dump() : "";
	}

	static Json::json_pointer Pointer(std::string_view path)
	{
		Json::json_pointer pointer;
		while (!path.empty()) {
			std::size_t end = path.find('/');
			if (end != 0)
				pointer.push_back(std::string(path.substr(0, end)));
			path.remove_prefix(end == path.npos ? path.size() : end + 1);
		}
		return pointer;
	}

	void Put(const Json::json_pointer& place, Json value)
	{
		Json* node = &root;
		Json::json_pointer rest = place;
		std::vector<std::string> names;
		for (; !rest.empty(); rest.pop_back())
			names.push_back(rest.back());
		for (auto name = names.rbegin(); name != names.rend(); ++name) {
			if (!node->is_object())
				*node = Json::object();
			node = &(*node)[*name];
		}
		*node = std::move(value);
	}
};

LocalCloud::LocalCloud(Answers& answers, const fs::path& folder) : answers(answers), tree(std::make_unique<Tree>())
{
	KeepIn(folder);
}

void LocalCloud::KeepIn(const fs::path& folder)
{
	file = folder.empty() ? folder : folder / "cloud.json";
}

LocalCloud::~LocalCloud() = default;

void LocalCloud::CheckDependencies(std::function<void(std::string)> done)
{
	Reactions::Step step = dependencies.Take();
	if (step.reaction != Reaction::Silent) {
		const char* status = step.reaction == Reaction::Done ? "Available" : "UnavailableOther";
		answers.Post([done = std::move(done), status] { done(status); }, step.frames);
	}
}

void LocalCloud::SignIn(std::string_view socialToken, std::function<void(SignInResult, Account)> done)
{
	Reactions::Step step = signIns.Take();
	if (step.reaction == Reaction::Silent)
		return;
	const std::string name = step.reaction == Reaction::Done ? LocalSocial::NameIn(socialToken) : "";
	SignInResult result = name.empty() ? SignInResult::Failed : SignInResult::Done;
	if (step.reaction == Reaction::Cancelled)
		result = SignInResult::Cancelled;
	const Account who{LocalSocial::IdOf(name), name};
	answers.Post([done = std::move(done), result, who] { done(result, who); }, step.frames);
}

void LocalCloud::Read(std::string_view path, std::function<void(Node)> done)
{
	Reactions::Step step = reads.Take();
	if (step.reaction == Reaction::Silent)
		return;
	Node node{.failed = step.reaction != Reaction::Done || !tree->Load(file)};
	if (node.failed)
		Note(true);
	else
		node.json = tree->At(path);
	answers.Post([done = std::move(done), node] { done(node); }, step.frames);
}

std::string LocalCloud::At(std::string_view path) const
{
	return tree->Load(file) ? tree->At(path) : "";
}

Reactions::Step LocalCloud::Receive(bool update, std::string_view path, std::string_view json)
{
	constexpr std::size_t Longest = 400;
	if (log.size() >= Longest)
		log.erase(log.begin(), log.begin() + Longest / 2);
	log.push_back({update, std::string(path), std::string(json)});
	const Reactions::Step step = writes.Take();
	if (step.reaction != Reaction::Done)
		Note(true);
	return step;
}

void LocalCloud::Note(bool refused)
{
	if (refused && !refusing)
		Log::Warning("The cloud refuses what it is asked: " + file.string());
	refusing = refused;
}

void LocalCloud::Write(std::string_view path, std::string_view json)
{
	if (Receive(false, path, json).reaction != Reaction::Done)
		return;
	Json value = ParseOutsideJson(json);
	if (value.is_discarded()) {
		Log::Error("The cloud refuses a text that is no JSON, for " + std::string(path));
		return;
	}
	Change([&](Tree& all) { all.Put(Tree::Pointer(path), std::move(value)); });
}

void LocalCloud::Update(std::string_view path, std::string_view json, std::function<void(Refusal)> refused)
{
	if (const Reactions::Step step = Receive(true, path, json); step.reaction != Reaction::Done) {
		const Refusal refusal{step.reaction == Reaction::Cancelled, std::string(path) + " was not updated"};
		if (refused && step.reaction != Reaction::Silent)
			answers.Post([refused = std::move(refused), refusal] { refused(refusal); }, step.frames);
		return;
	}
	Json members = ParseOutsideJson(json);
	if (!members.is_object()) {
		Log::Error("The cloud takes only an object as an update, for " + std::string(path));
		return;
	}
	Change([&](Tree& all) {
		for (auto& [name, value] : members.items())
			all.Put(Tree::Pointer(path) / name, value);
	});
}

void LocalCloud::Change(const std::function<void(Tree&)>& change)
{
	Note(!TryToChange(change));
}

bool LocalCloud::TryToChange(const std::function<void(Tree&)>& change)
{
	if (file.empty()) {
		change(*tree);
		return true;
	}
	std::error_code error;
	fs::create_directories(file.parent_path(), error);
	const FileLock lock(file.string() + ".lock");
	if (!tree->Load(file))
		return false;
	change(*tree);
	const std::string fresh = file.string() + ".new";
	std::ofstream out(fresh);
	out << tree->root.dump();
	out.close();
	if (!out)
		return false;
	// A damaged one is kept, too, for whoever can still make something of it.
	fs::copy_file(
	    file, file.string() + (tree->isDamaged ? ".broken" : GoodTree), fs::copy_options::overwrite_existing, error);
	fs::rename(fresh, file, error);
	return !error;
}
