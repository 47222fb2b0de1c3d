#include "platform/Cloud.h"

#include "engine/core/Log.h"
#include "engine/core/OutsideJson.h"
#include "platform/Social.h"

#include <chrono>
#include <fcntl.h>
#include <fstream>
#include <sys/file.h>
#include <thread>
#include <unistd.h>

namespace fs = std::filesystem;
using Json = nlohmann::json;

static constexpr const char* GoodTree = ".good";
static const Json::json_pointer Accounts("/messages");

namespace {

// Held as long as it lives, or as the process does. Another game needs a moment; who takes longer is not waited for.
class FileLock
{
public:
	explicit FileLock(const std::string& path) : handle(Open(path))
	{
		// Earlier versions made one that nobody else who shares the folder can open.
		if (handle < 0 && unlink(path.c_str()) == 0)
			handle = Open(path);
		for (int tries = 0; tries < 100 && !isHeld; tries++) {
			isHeld = handle >= 0 && flock(handle, LOCK_EX | LOCK_NB) == 0;
			if (!isHeld)
				std::this_thread::sleep_for(std::chrono::milliseconds(1));
		}
	}
	~FileLock()
	{
		if (handle >= 0)
			close(handle);
	}
	FileLock(const FileLock&) = delete;
	FileLock& operator=(const FileLock&) = delete;

	bool IsHeld() const { return isHeld; }

private:
	static int Open(const std::string& path)
	{
		const int own = open(path.c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644);
		return own >= 0 ? own : open(path.c_str(), O_RDONLY | O_CLOEXEC);
	}

	int handle;
	bool isHeld = false;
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
			if (type != fs::file_type::regular)
				return false;
			std::ifstream in(from);
			if (!in)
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
		Json node = root.contains(place) ? root.at(place) : Json();
		const bool isDamagedAccount = !node.is_null() && !node.is_object();
		if (place.parent_pointer() == Accounts && root.contains(Accounts) && !isDamagedAccount)
			for (const auto& [id, stored] : root.at(Accounts).items())
				if (id != place.back() && LocalSocial::PresentId(id) == place.back())
					node[EarlierIds][id] = stored;
		return node.is_null() ? "" : node.dump();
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

// A folder that hangs keeps nobody from closing the game, whose disk has everything. Its work ends with the process.
LocalCloud::~LocalCloud()
{
	if (!work.valid() || work.wait_for(std::chrono::seconds(1)) == std::future_status::ready)
		return;
	static auto& left = *new std::vector<std::pair<std::unique_ptr<Tree>, std::future<void>>>;
	left.emplace_back(std::move(tree), std::move(work));
}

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

void LocalCloud::Work(std::function<void()> task)
{
	if (!worksAside)
		return task();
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
	Work([this, step, path = std::string(path), done = std::move(done)] {
		Node node{.failed = step.reaction != Reaction::Done || !tree->Load(file)};
		if (!node.failed)
			node.json = tree->At(path);
		answers.Post(
		    [this, node, done] {
			    Note(node.failed || refusing);
			    done(node);
		    },
		    step.frames);
	});
}

std::string LocalCloud::At(std::string_view path) const
{
	if (work.valid())
		work.wait();
	return tree->Load(file) ? tree->At(path) : "";
}

void LocalCloud::Update(std::string_view path, Text json, std::function<void(bool)> done)
{
	attempts++;
	const Reactions::Step step = writes.Take();
	if (step.reaction == Reaction::Silent)
		return;
	Work([this, step, path = std::string(path), json = std::move(json), done = std::move(done)] {
		const bool taken = step.reaction == Reaction::Done && Put(path, json());
		answers.Post(
		    [this, taken, done] {
			    Note(!taken);
			    if (done)
				    done(taken);
		    },
		    step.frames);
	});
}

void Cloud::Write(std::string_view path, std::string_view json)
{
	Update("", [all = "{" + Json(path).dump() + ":" + std::string(json) + "}"] { return all; });
}

void LocalCloud::Note(bool refused)
{
	if (refused && !refusing)
		Log::Warning("The cloud refuses what it is asked: " + file.string());
	refusing = refused;
}

bool LocalCloud::Put(const std::string& path, const std::string& members)
{
	const Json json = ParseOutsideJson(members);
	if (!json.is_object()) {
		Log::Error("The cloud takes only an object as an update, for " + path);
		return false;
	}
	std::error_code error;
	std::optional<FileLock> lock;
	if (!file.empty()) {
		fs::create_directories(file.parent_path(), error);
		lock.emplace(file.string() + ".lock");
		if (!lock->IsHeld() || !tree->Load(file))
			return false;
	}
	for (const auto& [name, value] : json.items())
		tree->Put(Tree::Pointer(path) / Tree::Pointer(name), value);
	if (file.empty())
		return true;
	const std::string fresh = file.string() + ".new";
	std::ofstream out(fresh);
	out << tree->root.dump();
	out.close();
	if (!out) {
		fs::remove(fresh, error);
		return false;
	}
	// A damaged one is kept, too, for whoever can still make something of it.
	fs::rename(file, file.string() + (tree->isDamaged ? ".broken" : GoodTree), error);
	fs::rename(fresh, file, error);
	return !error;
}
