#include "platform/Cloud.h"

#include "engine/core/Log.h"

#include <fstream>
#include <nlohmann/json.hpp>

using Json = nlohmann::ordered_json;

struct LocalCloud::Tree
{
	Json root = Json::object();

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

LocalCloud::LocalCloud(Answers& answers, std::filesystem::path file)
    : answers(answers), file(std::move(file)), tree(std::make_unique<Tree>())
{
	if (std::ifstream in{this->file}; in) {
		Json stored = Json::parse(in, nullptr, false);
		if (stored.is_object())
			tree->root = std::move(stored);
	}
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
	SignInResult result = step.reaction == Reaction::Cancelled     ? SignInResult::Cancelled
	    : step.reaction == Reaction::Failed || socialToken.empty() ? SignInResult::Failed
	                                                               : SignInResult::Done;
	Account who = result == SignInResult::Done ? account : Account{};
	answers.Post([done = std::move(done), result, who] { done(result, who); }, step.frames);
}

void LocalCloud::Read(std::string_view path, std::function<void(Node)> done)
{
	Reactions::Step step = reads.Take();
	if (step.reaction == Reaction::Silent)
		return;
	Node node{.failed = step.reaction != Reaction::Done};
	if (!node.failed)
		node.json = At(path);
	answers.Post([done = std::move(done), node] { done(node); }, step.frames);
}

std::string LocalCloud::At(std::string_view path) const
{
	Json::json_pointer place = Tree::Pointer(path);
	return tree->root.contains(place) && !tree->root.at(place).is_null() ? tree->root.at(place).dump() : "";
}

bool LocalCloud::Accept(bool update, std::string_view path, std::string_view json)
{
	constexpr std::size_t Longest = 400;
	if (log.size() >= Longest)
		log.erase(log.begin(), log.begin() + Longest / 2);
	log.push_back({update, std::string(path), std::string(json)});
	return writes.Take().reaction == Reaction::Done;
}

void LocalCloud::Write(std::string_view path, std::string_view json)
{
	if (!Accept(false, path, json))
		return;
	Json value = Json::parse(json, nullptr, false);
	if (value.is_discarded()) {
		Log::Error("The cloud refuses a text that is no JSON, for " + std::string(path));
		return;
	}
	tree->Put(Tree::Pointer(path), std::move(value));
	Keep();
}

void LocalCloud::Update(std::string_view path, std::string_view json)
{
	if (!Accept(true, path, json))
		return;
	Json members = Json::parse(json, nullptr, false);
	if (!members.is_object()) {
		Log::Error("The cloud takes only an object as an update, for " + std::string(path));
		return;
	}
	for (auto& [name, value] : members.items())
		tree->Put(Tree::Pointer(path) / name, value);
	Keep();
}

void LocalCloud::Keep()
{
	if (file.empty())
		return;
	std::filesystem::path fresh = file;
	fresh += ".new";
	std::ofstream out(fresh);
	out << tree->root.dump();
	out.close();
	std::error_code error;
	if (out)
		std::filesystem::rename(fresh, file, error);
}
